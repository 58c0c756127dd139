/*
 * Passes text and action on to the content of one owned panel, through a callback when it opens
 * and directly afterwards.
 */
#include "login/queue/login_queue_manager.h"

#include "config/visit.h"

namespace pelm {

LoginQueueManager& LoginQueueManager::Instance() { return OfVisit<LoginQueueManager>(); }

void LoginQueueManager::ShowLoginQueueUI(const std::string& text, UI_LoginQueue_Panel_Update::ClickAction action) {
  // Captures by value, because text is a reference and the callback may outlive it.
  panel_.Show([=](engine::SceneObject& panel) {
    if (auto* content = panel.Get<UI_LoginQueue_Panel_Update>()) content->ShowContent(text, action);
  });
}

void LoginQueueManager::UpdateContent(const std::string& text) {
  if (auto* content = panel_.Get<UI_LoginQueue_Panel_Update>()) content->UpdateContent(text);
}

void LoginQueueManager::CloseNoticeUI() { panel_.Close(true); }

}  // namespace pelm
