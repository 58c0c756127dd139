/*
 * Changes the material lists of the skinned renderers below an object, and lets a MaterialHolder
 * pick one material by index. AddMaterial and RemoveMaterial share one walk over the renderers and
 * differ in what they do to the copied list.
 */
#include "battle/effects/material_tool.h"

#include "engine/asset/resources.h"
#include "engine/object/scene_object.h"
#include "engine/render/skinned_mesh_renderer.h"

namespace pelm {

using engine::SceneObject;
using MaterialPtr = std::shared_ptr<engine::Material>;

MaterialPtr MaterialTool::LoadFromResource(const std::string& name) {
  return engine::The<engine::Resources>().Load<engine::Material>("Material/" + name);
}

/// Calls with the materials of every figure that has some.
template <class Change>
static void ChangeMaterials(const SceneObject* object, const MaterialPtr& material, const Change& change) {
  // A material that could not be loaded arrives as null and changes nothing.
  if (!object || !material) return;
  for (auto* renderer : object->AllBelow<engine::SkinnedMeshRenderer>()) {
    std::vector<MaterialPtr> materials = renderer->SharedMaterials();
    if (materials.empty()) continue;
    change(materials);
    // Written back just when the list differs, so removing a material that a renderer does not
    // have leaves that renderer untouched.
    if (materials != renderer->SharedMaterials()) renderer->SetSharedMaterials(std::move(materials));
  }
}

void MaterialTool::AddMaterial(SceneObject* object, MaterialPtr material) {
  ChangeMaterials(object, material, [&](std::vector<MaterialPtr>& materials) { materials.push_back(material); });
}

void MaterialTool::RemoveMaterial(SceneObject* object, const MaterialPtr& material) {
  // Compares pointers, so it takes the same material object that was added. It erases every
  // occurrence: after two calls of AddMaterial, one removal takes both away.
  ChangeMaterials(object, material, [&](std::vector<MaterialPtr>& materials) { std::erase(materials, material); });
}

void MaterialTool::Describe(engine::TypeOf<MaterialTool>& type) {
  type.ForScripts()
      .Static<&MaterialTool::LoadFromResource>()
      .Static<&MaterialTool::AddMaterial>()
      .Static<&MaterialTool::RemoveMaterial>();
}

void MaterialHolder::SetRenderMat(int index) {
  // With three materials, 0 to 2 are taken; -1 and 3 leave the present look.
  if (Render && index >= 0 && index < static_cast<int>(Mats.size())) Render->SetSharedMaterial(Mats[index]);
}

void MaterialHolder::Describe(engine::TypeOf<MaterialHolder>& type) {
  type.ForScripts()
      .Field<&MaterialHolder::Render>()
      .Field<&MaterialHolder::Mats>()
      .Method<&MaterialHolder::SetRenderMat>();
}

}  // namespace pelm
