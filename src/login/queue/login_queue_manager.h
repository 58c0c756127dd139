#pragma once

#include "login/queue/ui_login_queue_panel_update.h"
#include "script/panels/owned_panel.h"

namespace pelm {

/// Tells players who have to wait for the game server about their place in its queue.
class LoginQueueManager {
 public:
  static LoginQueueManager& Instance();

  /// Opens the panel, or changes the one that is open. A click on its button calls the action.
  void ShowLoginQueueUI(const std::string& text, UI_LoginQueue_Panel_Update::ClickAction action);
  void UpdateContent(const std::string& text);  // of a panel that is there
  void CloseNoticeUI();

 private:
  OwnedPanel panel_{"UI_LoginQueue_Panel"};
};

}  // namespace pelm
