#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// The road from the account into the game. There is no login yet, so nobody is ever in the game.
class LoginManager : public Manager {
 public:
  static LoginManager* Instance();  // none before its first frame

  bool IsInGame() const { return false; }
  void Logout();
  /// Logs out and returns to the launcher, which looks for updates.
  void JumpToCheckUpdate();

 private:
  void OnStart() override;
};

}  // namespace pelm
