/*
 * Bends a mesh by scene objects that are found by name. SeenFrom looks for the bones when the mesh
 * is another one or its number of bones has changed, then computes a matrix for each. The renderer
 * follows every bone it finds, so a moving bone counts as a change of its look, and ForgetBones
 * undoes this before a new search and when it is turned off.
 */
#include "engine/render/skinned_mesh_renderer.h"

#include <glm/ext/matrix_transform.hpp>

#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace engine {

/// The highest below an object that has the name.
static SceneObject* FindNamed(SceneObject& top, const std::string& name) {
  std::vector<SceneObject*> level{&top}, next;
  // Goes level by level, so the object nearest to the top wins among equal names. The exchange
  // leaves next empty for the following level.
  for (; !level.empty(); level = std::exchange(next, {})) {
    for (SceneObject* object : level) {
      if (object->name == name) return object;
      for (int i = 0; i < object->ChildCount(); ++i) next.push_back(&object->Child(i));
    }
  }
  return nullptr;
}

void SkinnedMeshRenderer::ForgetBones() {
  for (const Ref<SceneObject>& bone : bones_) {
    // The own object is skipped here and in FindBones, since Renderer already follows it while
    // turned on. Removing it here would end that.
    if (bone && bone != &object()) bone->RemoveFollower(*this);
  }
  bones_.clear();
  bones_of_ = nullptr;
}

void SkinnedMeshRenderer::TurnedOff() {
  ForgetBones();
  MeshRenderer::TurnedOff();
}

void SkinnedMeshRenderer::FindBones() {
  ForgetBones();
  bones_of_ = mesh;
  std::string missing;
  SceneObject& top = object().Parent() ? *object().Parent() : object();
  for (const Mesh::Bone& bone : mesh->bones) {
    SceneObject* found = FindNamed(top, bone.name);
    if (!found) missing += " " + bone.name;
    if (found && found != &object()) found->AddFollower(*this);
    // A missing bone is kept as null, so that indices match the mesh's bones and KnowsBones()
    // doesn't start a search in every frame.
    bones_.emplace_back(found);
  }
  if (!missing.empty()) The<Log>().Warning(object().Path() + " has no bones with these names:" + missing);
}

/// What leads each bone's surroundings from the mesh's own shape to where the bone is now.
std::vector<Matrix4> SkinnedMeshRenderer::FromRest() const {
  std::vector<Matrix4> all;
  all.reserve(bones_.size());
  for (size_t i = 0; i < bones_.size(); ++i) {
    if (!bones_[i]) {
      all.push_back(object().WorldMatrix());
      continue;
    }
    const Mesh::Bone& rest = mesh->bones[i];
    // Read from right to left: shift the bone's rest position to the origin, undo its rest
    // rotation, then apply its present matrix. With rest position (0, 1, 0), no rotation and the
    // bone now at (0, 3, 0), the point (0, 1.5, 0) goes to (0, 3.5, 0).
    all.push_back(glm::translate(bones_[i]->WorldMatrix() * glm::mat4_cast(glm::inverse(FromEuler(rest.rotation))),
                                 -rest.position));
  }
  return all;
}

Renderer::Appearance SkinnedMeshRenderer::SeenFrom(const Camera& camera) {
  if (!mesh || !mesh->IsBent()) return MeshRenderer::SeenFrom(camera);
  if (!KnowsBones()) FindBones();
  return {.mesh = *mesh, .bones = FromRest(), .lasts = true};
}

Transform::Vicinity SkinnedMeshRenderer::RoughPlace() const {
  if (!mesh || !mesh->IsBent()) return MeshRenderer::RoughPlace();
  // Doesn't search for the bones itself, so the place is unknown until SeenFrom has found them.
  if (!KnowsBones()) return {};
  Transform::Vicinity all;
  for (size_t i = 0; i < bones_.size(); ++i) {
    if (!bones_[i]) return {};
    const auto [center, radius] = bones_[i]->RoughPlace(mesh->Extents()[i].Reach(mesh->bones[i].position));
    // Radii can only be merged around one common center: 1, 3 and 2 then give 3. Otherwise the
    // place is unknown.
    if (!center || (i > 0 && center != all.center)) return {};
    all = {center, std::max(all.radius, radius)};
  }
  return all;
}

void SkinnedMeshRenderer::Describe(TypeOf<SkinnedMeshRenderer>& type) {
  type.ForScripts("Engine").Base<MeshRenderer>();
}

}  // namespace engine
