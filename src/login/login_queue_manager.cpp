/*
 * Shows the player's place in the login queue in a panel that is created on first use and then
 * kept in panel_. UpdateContent and CloseNoticeUI do nothing while there is no panel.
 */
#include "login/login_queue_manager.h"

#include "engine/object/scene_object.h"
#include "script/ui/panel_manager.h"

namespace pelm {

LoginQueueManager& LoginQueueManager::Instance() {
  static LoginQueueManager manager;
  return manager;
}

void LoginQueueManager::ShowLoginQueueUI(const std::string& text, UI_LoginQueue_Panel_Update::ClickAction action) {
  if (panel_) return panel_->ShowContent(text, std::move(action));
  // Takes text and action by value, in case the panel is ready only after this call has returned.
  const auto show = [this, text, action](engine::SceneObject& panel) {
    panel_ = panel.Get<UI_LoginQueue_Panel_Update>();
    if (panel_) panel_->ShowContent(text, action);
  };
  PanelManager::CreatePanel("UI_LoginQueue_Panel", show, false);
}

void LoginQueueManager::UpdateContent(const std::string& text) {
  if (panel_) panel_->UpdateContent(text);
}

void LoginQueueManager::CloseNoticeUI() {
  if (panel_) panel_->CloseUI();
}

}  // namespace pelm
