#pragma once

#include "login/ui_login_queue_panel_update.h"

namespace pelm {

/// Tells players who have to wait for the game server about their place in its queue.
class LoginQueueManager {
 public:
  static LoginQueueManager& Instance();

  /// Opens the panel, or changes the one that is open. What a click on its button does comes along.
  void ShowLoginQueueUI(const std::string& text, UI_LoginQueue_Panel_Update::ClickAction action);

  // These do nothing while there is no panel, also while it is still loading.
  void UpdateContent(const std::string& text);
  void CloseNoticeUI();

 private:
  engine::Ref<UI_LoginQueue_Panel_Update> panel_;
};

}  // namespace pelm
