#pragma once

#include <functional>

namespace pelm {

class UI_Login_Panel_Update;

/// Gets the player's account from the platform's service, for the login panel. The service answers when it likes,
/// perhaps after the panel has gone.
class PlatformLogin {
 public:
  explicit PlatformLogin(UI_Login_Panel_Update& panel) : panel_(panel) {}

  void Begin();      // when the panel opens: asks for an account, unless the service has already named one
  void Start();      // asks the player to log in there
  void Resume();     // after a pause of the client, in which the question may have been lost
  void EnterGame();  // with that account; without one the player has to log in first

 private:
  void Start(std::function<void()> then);
  void GoOn();

  UI_Login_Panel_Update& panel_;
  int attempts_ = 0;  // since the button was pressed
  static inline bool has_failed_ = false;
};

}  // namespace pelm
