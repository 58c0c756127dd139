#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/math.h"
#include "engine/type/ref.h"

namespace engine {

class Follower;
class PendingMove;
class Placement;
class Scene;
class SceneObject;

/// Where a scene object stands: its parent and children, its position, rotation and scale.
///
/// "Local" is within the parent, everything else is in the world. Every scene object is one.
class Transform : public Object {
 public:
  Vector3 LocalPosition() const { return Settle(), position_; }
  Quaternion LocalRotation() const { return Settle(), rotation_; }
  Vector3 LocalScale() const { return Settle(), scale_; }
  void SetLocalPosition(Vector3 position);
  void SetLocalRotation(Quaternion rotation);  // an all-zero one is none
  void SetLocalScale(Vector3 scale);
  Vector3 LocalEuler() const { return ToEuler(LocalRotation()); }
  void SetLocalEuler(Vector3 degrees) { SetLocalRotation(FromEuler(degrees)); }

  Vector3 Position() const { return Vector3(WorldMatrix()[3]); }
  Quaternion Rotation() const;
  Vector3 Scale() const;  // exact only where no turned parent is stretched
  void SetPosition(Vector3 position);
  void SetRotation(Quaternion rotation);
  Vector3 Euler() const { return ToEuler(Rotation()); }
  void SetEuler(Vector3 degrees) { SetRotation(FromEuler(degrees)); }

  Vector3 Right() const { return Rotation() * kRight; }
  Vector3 Up() const { return Rotation() * kUp; }
  Vector3 Forward() const { return Rotation() * kForward; }
  void SetForward(Vector3 direction) { SetRotation(LookRotation(direction)); }
  void LookAt(Vector3 point, Vector3 up = kUp) { SetRotation(LookRotation(point - Position(), up)); }

  const Matrix4& WorldMatrix() const;
  Vector3 ToWorld(Vector3 local_point) const { return Vector3(WorldMatrix() * Vector4(local_point, 1)); }
  /// The way back. Where the object is flat, with a scale of 0, everything lies at 0.
  Matrix4 ToLocalMatrix() const;
  Vector3 ToLocal(Vector3 point) const { return Vector3(ToLocalMatrix() * Vector4(point, 1)); }
  Vector3 DirectionToWorld(Vector3 local) const { return Rotation() * local; }

  /// A ball around another object.
  struct Vicinity {
    const Transform* center = nullptr;  // null: not known
    float radius = 0;                   // in the center's own units
  };
  /// For somebody who may be too far away to care where exactly a PendingMove leads: what is within `radius` of this
  /// object can't leave that ball, however the joints between them turn. Not known if no move is pending.
  Vicinity RoughPlace(float radius) const;

  SceneObject* Parent() const { return parent_; }
  SceneObject& Root() const;
  bool IsBelow(const Transform& other) const;  // or the same
  /// Gives it a parent, or makes it a root object. It stays where it stands in the world, or keeps its local values.
  void SetParent(SceneObject* parent, bool stay = true);

  int ChildCount() const { return static_cast<int>(children_.size()); }
  SceneObject& Child(int index) const;  // throws std::out_of_range
  /// The children as they are now. They may be moved and destroyed while one goes through the list.
  std::vector<SceneObject*> Children() const;
  /// A child by name, or one further below by "A/B/C". Inactive ones too.
  SceneObject* Find(std::string_view path) const;
  /// Where it stands, for people: "A/B/C" from the root on.
  std::string Path() const;
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // clamped

  void AddFollower(Follower& follower) { followers_.push_back(&follower); }
  void RemoveFollower(Follower& follower) { std::erase(followers_, &follower); }

 protected:
  friend class PendingMove;
  friend class Placement;
  friend class Scene;
  friend class Scenes;
  friend class SceneObject;
  friend std::unique_ptr<SceneObject> CopyOf(const SceneObject& original);
  Transform() = default;

 private:
  std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
  void Moved();
  void Settle() const {
    if (pending_move_) MakePendingMove();
  }
  void MakePendingMove() const;
  void TellChildrenChanged();  // the nearest placement from here up

  Vector3 position_ = kZero, scale_ = kOne;
  Quaternion rotation_ = kNoRotation;
  mutable Matrix4 world_{1};
  mutable bool is_stale_ = true;  // the matrix, and then that of everything below is too
  mutable bool is_told_ = true;   // followers here and below know that it is stale
  mutable PendingMove* pending_move_ = nullptr;
  std::vector<Follower*> followers_;

  SceneObject* parent_ = nullptr;
  Scene* scene_ = nullptr;  // null for a template and its parts
  std::vector<std::unique_ptr<SceneObject>> children_;
  Placement* placement_ = nullptr;
  bool is_gone_ = false;  // or about to be: it stays where it is
};

}  // namespace engine
