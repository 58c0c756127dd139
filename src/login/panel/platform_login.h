#pragma once

#include <functional>

namespace pelm {

class UI_Login_Panel_Update;

/// Gets the player's account from the platform's service, for the login panel. The service answers when it likes,
/// perhaps after the panel has gone.
class PlatformLogin {
 public:
  explicit PlatformLogin(UI_Login_Panel_Update& panel) : panel_(panel) {}

  void Begin();      // when the panel opens: asks, unless the service has said by itself who he is
  void Start();      // asks him to log in there
  void Resume();     // he was away, and so may be the question
  void EnterGame();  // with his account, for which he may have to log in first

 private:
  void Start(std::function<void()> then);
  void GoOn();

  UI_Login_Panel_Update& panel_;
  int attempts_ = 0;  // since he has pressed the button
  static inline bool has_failed_ = false;
};

}  // namespace pelm
