/*
 * Gives each Graphic at and below its object the same overlay material when it starts.
 */
#include "render/add_gui_overlay_shader.h"

#include "assets/resource_manager.h"
#include "engine/base/log.h"
#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/graphic.h"

namespace pelm {

void AddGUIOverlayShader::OnStart() {
  // Shared by all instances and kept once loaded. A failed load leaves it null, so the next start
  // tries again.
  static std::shared_ptr<engine::Material> material;
  if (!material) material = ResourceManager::LoadFromLocalRes<engine::Material>("Material/MatOverlay");
  if (!material)
    return engine::The<engine::Log>().Error("!!!AddGUIOverlayShader Error: Shader(UI/Overlay) not find!!!");
  for (engine::Graphic* graphic : object().AllBelow<engine::Graphic>(true)) graphic->material = material;
}

}  // namespace pelm
