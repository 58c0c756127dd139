/*
 * Keeps the list of active renderers, their materials and a count of changes that all renderers
 * share. Whatever alters a look ends in Changed(), which stamps the renderer with the new count,
 * so a caller can compare stamps instead of looks. While turned on, a renderer follows its object,
 * and so moves are stamped too.
 */
#include "engine/render/renderer.h"

#include "engine/material/texture.h"
#include "engine/object/active_list.h"
#include "engine/object/scene_object.h"

namespace engine {

static ActiveList<Renderer> active_renderers;
static uint64_t changes = 0;

const std::vector<Renderer*>& Renderer::AllActive() { return active_renderers.All(); }

uint64_t Renderer::Changes() { return changes; }
// Counts up before stamping, so no two changes get the same number, and 0 means that there has
// been none yet.
void Renderer::Changed() { changed_at_ = ++changes; }
void Renderer::ObjectMoved() { Changed(); }

void Renderer::TurnedOn() {
  active_renderers.Join(*this);
  object().AddFollower(*this);
  Changed();
}

void Renderer::TurnedOff() {
  active_renderers.Leave(*this);
  object().RemoveFollower(*this);
  Changed();
}

void Renderer::SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials) {
  materials_ = std::move(materials);
  // Keeps one flag for each material, as OwnMaterial indexes both lists alike. Whatever is set
  // counts as shared, even a copy that came from OwnMaterial.
  is_own_.assign(materials_.size(), false);
  Changed();
}

std::shared_ptr<Material> Renderer::SharedMaterial() const { return materials_.empty() ? nullptr : materials_[0]; }

void Renderer::SetSharedMaterial(std::shared_ptr<Material> material) {
  // An empty list has no first slot to replace, so it becomes a list of one. Otherwise the further
  // materials stay.
  if (materials_.empty()) return SetSharedMaterials({std::move(material)});
  materials_[0] = std::move(material);
  is_own_[0] = false;
  Changed();
}

std::shared_ptr<Material> Renderer::OwnMaterial(size_t index) {
  if (index >= materials_.size() || !materials_[index]) return nullptr;
  // Copies only once: a second call finds the flag set and returns the same material, with the
  // changes made to it.
  if (!is_own_[index]) materials_[index] = materials_[index]->Copy();  // looks the same
  is_own_[index] = true;
  return materials_[index];
}

std::vector<std::shared_ptr<Material>> Renderer::OwnMaterials() {
  // Empty slots stay null, so the result has the same indices as the shared materials.
  for (size_t i = 0; i < materials_.size(); ++i) OwnMaterial(i);
  return materials_;
}

const Material& Renderer::DefaultMaterial() const {
  static const Material plain;
  return plain;
}

void Renderer::Describe(TypeOf<Renderer>& type) {
  type.ForScripts("Engine")
      .Property("sharedMaterials", &Renderer::SharedMaterials, &Renderer::SetSharedMaterials)
      .Field<&Renderer::overrides>()
      .Field("sortingLayer", &Renderer::sorting_layer)
      .Field<&Renderer::order>()
      .Method<&Renderer::SharedMaterial>()
      .Method<&Renderer::SetSharedMaterial>()
      .Method("OwnMaterial", [](Renderer& self) { return self.OwnMaterial(); })
      .Method<&Renderer::OwnMaterials>();
}

Renderer::Appearance MeshRenderer::SeenFrom(const Camera&) {
  return {.mesh = *mesh, .to_world = object().WorldMatrix(), .lasts = true};
}

Transform::Vicinity MeshRenderer::RoughPlace() const {
  if (!mesh) return {};
  float reach = 0;
  // The largest reach from the object's origin covers all extents of the mesh.
  for (const Extent& extent : mesh->Extents()) reach = std::max(reach, extent.Reach(kZero));
  return object().RoughPlace(reach);
}

void MeshRenderer::Describe(TypeOf<MeshRenderer>& type) {
  type.ForScripts("Engine").Base<Renderer>().Field<&MeshRenderer::mesh>();
}

}  // namespace engine
