#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/render/renderer.h"

namespace pelm {

/// Lays another material over figures, and takes it away again: a curse, a shield of ice.
class MaterialTool : public engine::SharedObject {
 public:
  static std::shared_ptr<engine::Material> LoadFromResource(const std::string& name);  // out of the package; or none
  static void AddMaterial(engine::SceneObject* object, std::shared_ptr<engine::Material> material);
  static void RemoveMaterial(engine::SceneObject* object, const std::shared_ptr<engine::Material>& material);

  static void Describe(engine::TypeOf<MaterialTool>& type);
};

/// Gives a renderer one of several looks.
class MaterialHolder : public engine::Component {
 public:
  engine::Ref<engine::Renderer> Render;
  std::vector<std::shared_ptr<engine::Material>> Mats;

  void SetRenderMat(int index);  // nothing outside of the list

  static void Describe(engine::TypeOf<MaterialHolder>& type);
};

}  // namespace pelm
