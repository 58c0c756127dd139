/*
 * Writes the name and the positions of Button_Close into Text_Desc in each Update, so the text
 * follows the button while a layout changes. Both references are used without a check and must be
 * set before the first Update.
 */
#include "script/panels/ui_test_full_panel.h"

#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/text.h"
#include "script/panels/panel_manager.h"

namespace pelm {

void UI_TestFull_Panel::Update() {
  const auto at = Button_Close->Position(), local = Button_Close->LocalPosition();
  const engine::Area* area = engine::Area::Of(*Button_Close);
  // Without an Area the text shows 0 for both anchored coordinates.
  const auto anchored = area ? area->AnchoredPosition() : engine::Vector2(0);
  const engine::Camera* camera = PanelManager::UICamera();
  // The last number is the half_height of the camera that PanelManager names, or 0 if there is
  // none.
  Text_Desc->SetText(engine::Format("name[{0}]\np[{1},{2},{3}]\nlp[{4},{5},{6}]\nap[{7},{8}]\nsize[{9}]",
                                    Button_Close->name, at.x, at.y, at.z, local.x, local.y, local.z, anchored.x,
                                    anchored.y, camera ? camera->half_height : 0));
}

void UI_TestFull_Panel::Describe(engine::TypeOf<UI_TestFull_Panel>& type) {
  type.Field<&UI_TestFull_Panel::Text_Desc>()
      .Field<&UI_TestFull_Panel::Button_Close>()
      .Field<&UI_TestFull_Panel::Text_Close>()
      .Field<&UI_TestFull_Panel::UI_Camera>()
      .Field<&UI_TestFull_Panel::Text_Change>();
}

}  // namespace pelm
