/*
 * Each frame, puts an object of the interface where a world target appears: the main camera
 * projects the target to the screen, and UICamera turns that point back into a position. A frame
 * without target or cameras leaves the object where it was.
 */
#include "script/widgets/ui_world_text_update.h"

#include "engine/object/scenes.h"
#include "engine/render/camera.h"

namespace pelm {

void UI_WorldText_Update::OnStart() {
  const engine::SceneObject* camera = engine::The<engine::Scenes>().FindObject("UICamera");
  if (camera) m_UICamera = camera->Get<engine::Camera>();
}

void UI_WorldText_Update::LateUpdate() {
  const engine::Camera* main = engine::Camera::Main();
  if (!target || !main || !m_UICamera) return;
  object().SetPosition(m_UICamera->ScreenToWorld(main->WorldToScreen(target->Position())) + offset);
}

void UI_WorldText_Update::Describe(engine::TypeOf<UI_WorldText_Update>& type) {
  type.Field<&UI_WorldText_Update::target>().Field<&UI_WorldText_Update::offset>();
}

}  // namespace pelm
