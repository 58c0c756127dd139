#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/material/material.h"
#include "engine/material/mesh.h"
#include "engine/object/component.h"
#include "engine/object/follower.h"
#include "engine/object/transform.h"
#include "engine/type/seen.h"

namespace engine {

class Camera;

/// Something that cameras see. What they see of it are its Appearance, its place, its layer and what is Seen of it.
///
/// Its materials are shared with all others that use them. Whoever wants to change only this one's look asks for its
/// own material: that is a copy from the first time on.
class Renderer : public Component, protected Follower {
 public:
  static const std::vector<Renderer*>& AllActive();
  /// Rises when one moves, comes or goes, and what it was when this one did so last.
  static uint64_t Changes();
  uint64_t ChangedAt() const { return changed_at_; }

  const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return materials_; }
  void SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials);
  std::shared_ptr<Material> SharedMaterial() const;  // the first; null if there is none
  void SetSharedMaterial(std::shared_ptr<Material> material);

  std::shared_ptr<Material> OwnMaterial(size_t index = 0);  // null if there is none
  std::vector<std::shared_ptr<Material>> OwnMaterials();

  Seen<ShaderValues> overrides;  // stand before the values of its materials, without changing them

  // Among what lets shine through, higher orders are in front. Layers other than "Default" are in front of it.
  Seen<std::string> sorting_layer{"Default"};
  Seen<int> order = 0;

  /// What this looks like from a camera.
  struct Appearance {
    std::shared_ptr<const Mesh> mesh;  // null: nothing
    Matrix4 to_world{1};
    std::shared_ptr<Texture> texture;  // stands before that of the material
    std::vector<Matrix4> bones;        // for each of the mesh's, what leads from there into the world
    /// It stays so until the object moves or something is set that is Seen. Else it's asked for in every frame.
    bool lasts = false;
  };
  virtual Appearance SeenFrom(const Camera& camera) = 0;
  /// Where all of it is while a move is pending. Not known for those that may look different from each camera.
  virtual Transform::Vicinity RoughPlace() const { return {}; }
  /// What is used where it has no material.
  virtual const Material& DefaultMaterial() const;

  static void Describe(TypeOf<Renderer>& type);

 protected:
  void Changed();  // what it looks like, and not only by what is Seen
  void TurnedOn() override;
  void TurnedOff() override;

 private:
  void ObjectMoved() override;

  std::vector<std::shared_ptr<Material>> materials_;
  std::vector<bool> is_own_;
  uint64_t changed_at_ = 0;
};

class MeshRenderer : public Renderer {
 public:
  Seen<std::shared_ptr<Mesh>> mesh;

  Appearance SeenFrom(const Camera& camera) override;
  Transform::Vicinity RoughPlace() const override;
  static void Describe(TypeOf<MeshRenderer>& type);
};

}  // namespace engine
