#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/material/material.h"
#include "engine/material/mesh.h"
#include "engine/object/component.h"

namespace engine {

class Camera;

/// Something that cameras see.
///
/// Its materials are shared with all others that use them. Whoever wants to change only this one's look asks for its
/// own material: that is a copy from the first time on.
class Renderer : public Component {
 public:
  static const std::vector<Renderer*>& AllActive();

  const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return materials_; }
  void SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials);
  std::shared_ptr<Material> SharedMaterial() const;  // the first; none if there is none
  void SetSharedMaterial(std::shared_ptr<Material> material);

  std::shared_ptr<Material> OwnMaterial(size_t index = 0);  // none if there is none
  std::vector<std::shared_ptr<Material>> OwnMaterials();

  ShaderValues overrides;  // stand before the values of its materials, without changing them

  // Among what lets shine through, higher orders are in front. Layers other than "Default" are in front of it.
  std::string sorting_layer = "Default";
  int order = 0;

  /// What this looks like from a camera.
  struct Appearance {
    std::shared_ptr<const Mesh> mesh;  // none: nothing
    Matrix4 to_world{1};
    std::shared_ptr<Texture> texture;  // stands before that of the material
  };
  virtual Appearance SeenFrom(const Camera& camera) = 0;
  /// What is used where it has no material.
  virtual const Material& DefaultMaterial() const;

  static void Describe(TypeOf<Renderer>& type);

 protected:
  void TurnedOn() override;
  void TurnedOff() override;

 private:
  std::vector<std::shared_ptr<Material>> materials_;
  std::vector<bool> is_own_;
};

class MeshRenderer : public Renderer {
 public:
  std::shared_ptr<Mesh> mesh;

  Appearance SeenFrom(const Camera& camera) override;
  static void Describe(TypeOf<MeshRenderer>& type);
};

}  // namespace engine
