/*
 * Fills the queue panel with text and binds its button to the given action. The text can be
 * changed later on its own, which leaves the button's action as it is.
 */
#include "login/queue/ui_login_queue_panel_update.h"

#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "script/behaviour/on_click.h"
#include "script/panels/panel_manager.h"

namespace pelm {

using engine::SceneObject;

void UI_LoginQueue_Panel_Update::ShowContent(const std::string& text, ClickAction action) {
  UpdateContent(text);
  // An empty action is replaced before it is bound. The replacement holds this, so it must not run
  // after the panel is gone.
  if (!action) action = [this](SceneObject&) { CloseUI(); };
  OnClick(&m_Btn->object(), std::move(action));
}

void UI_LoginQueue_Panel_Update::UpdateContent(const std::string& text) { m_TextContent->SetText(text); }

void UI_LoginQueue_Panel_Update::CloseUI() { PanelManager::ClosePanelUI(&object(), true); }

void UI_LoginQueue_Panel_Update::Describe(engine::TypeOf<UI_LoginQueue_Panel_Update>& type) {
  type.Field<&UI_LoginQueue_Panel_Update::m_TextContent>()
      .Field<&UI_LoginQueue_Panel_Update::m_TextBtn>()
      .Field<&UI_LoginQueue_Panel_Update::m_Btn>();
}

}  // namespace pelm
