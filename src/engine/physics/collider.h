#pragma once

#include <memory>
#include <vector>

#include "engine/math/math.h"
#include "engine/object/component.h"
#include "engine/object/follower.h"

class btCollisionObject;
class btCollisionShape;

namespace engine {

class Mesh;

/// A body for rays to hit and triggers to notice. It goes wherever its object goes; nothing pushes it.
///
/// A trigger tells the behaviours on both objects when it meets a RigidBody: see Behaviour::OnTriggerEnter.
class Collider : public Component, private Follower {
 public:
  ~Collider() override;

  bool is_trigger = false;  // a space that one can walk into; rays hit it all the same

  Vector3 Center() const { return center_; }  // in the object's own space
  void SetCenter(Vector3 center);

  /// Its surface in the world: three corners for each triangle, clockwise as seen from outside.
  virtual std::vector<Vector3> Triangles() const;

  static void Describe(TypeOf<Collider>& type);

 protected:
  Collider();
  virtual std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const = 0;
  void Reshape();  // to be called when something changed that the shape depends on

 private:
  friend class Physics;

  void TurnedOn() override;
  void TurnedOff() override;
  void ObjectMoved() override;
  void Settle();  // gives the body the object's place and size

  Vector3 center_{0, 0, 0};
  static constexpr Vector3 kNoScale{NAN, NAN, NAN};
  Vector3 shaped_for_ = kNoScale;  // the object's scale when the shape was made
  bool is_settled_ = false;
  std::unique_ptr<btCollisionShape> shape_;
  std::unique_ptr<btCollisionObject> body_;
};

class BoxCollider : public Collider {
 public:
  Vector3 Size() const { return size_; }
  void SetSize(Vector3 size) { size_ = size, Reshape(); }

  static void Describe(TypeOf<BoxCollider>& type);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  Vector3 size_{1, 1, 1};
};

class SphereCollider : public Collider {
 public:
  float Radius() const { return radius_; }
  void SetRadius(float radius) { radius_ = radius, Reshape(); }

  static void Describe(TypeOf<SphereCollider>& type);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  float radius_ = 0.5f;
};

/// An upright cylinder with round ends: a person.
class CapsuleCollider : public Collider {
 public:
  float Radius() const { return radius_; }
  float Height() const { return height_; }  // with both ends
  void SetRadius(float radius) { radius_ = radius, Reshape(); }
  void SetHeight(float height) { height_ = height, Reshape(); }

  static void Describe(TypeOf<CapsuleCollider>& type);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  float radius_ = 0.5f, height_ = 2;
};

/// For what no simple shape fits: the ground of a valley. Triggers don't notice two of them that meet.
class MeshCollider : public Collider {
 public:
  const std::shared_ptr<Mesh>& GetMesh() const { return mesh_; }
  void SetMesh(std::shared_ptr<Mesh> mesh) { mesh_ = std::move(mesh), Reshape(); }
  std::vector<Vector3> Triangles() const override;

  static void Describe(TypeOf<MeshCollider>& type);

 private:
  std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;
  std::shared_ptr<Mesh> mesh_;
};

}  // namespace engine
