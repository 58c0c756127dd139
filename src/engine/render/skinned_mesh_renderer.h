#pragma once

#include <vector>

#include "engine/render/renderer.h"

namespace engine {

/// The surface of a figure: each part of its mesh goes where the bones that it follows go.
///
/// The bones are scene objects with the names that the mesh gives them, anywhere beside this one or below. Where there
/// is none of a name, that part keeps its shape and stays with this object.
class SkinnedMeshRenderer : public MeshRenderer {
 public:
  Appearance SeenFrom(const Camera& camera) override;
  Transform::Vicinity RoughPlace() const override;

  static void Describe(TypeOf<SkinnedMeshRenderer>& type);

 private:
  void TurnedOff() override;
  bool KnowsBones() const { return bones_of_ == *mesh && bones_.size() == mesh->bones.size(); }
  void FindBones();
  void ForgetBones();
  std::vector<Matrix4> FromRest() const;

  std::shared_ptr<Mesh> bones_of_;  // the mesh that they were looked for
  std::vector<Ref<SceneObject>> bones_;
};

}  // namespace engine
