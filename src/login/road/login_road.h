#pragma once

#include <memory>

#include "engine/routine/routine.h"

namespace pelm {

class LoginManager;
class ProcessGameEnter;

/// The ways into the game, each a routine that the LoginManager starts. Each runs beside the others until it has
/// arrived, tells the player why not, or ends with all of them.
class LoginRoad {
 public:
  explicit LoginRoad(LoginManager& login);
  ~LoginRoad();

  engine::Routine Login();     // from the account to the game server, and through its queue
  engine::Routine Activate();  // the same way for a new account, with its code
  engine::Routine Relogin();   // back onto the game server, from where the connection has dropped

  /// Whether the client may log in. If the servers have something newer, it is on its way to the launcher instead. Who
  /// asks while that is being found out is told no.
  engine::RoutineOf<bool> IsUpToDate();

  ProcessGameEnter& GameEnter();  // what the game server says before the login is through counts, too
  void End();                     // whatever is under way

 private:
  void KeepConnection();
  engine::Routine ReloginAfterDrop();

  LoginManager& login_;
  engine::RoutineHandle check_, keeper_;
  std::unique_ptr<ProcessGameEnter> game_enter_;
};

}  // namespace pelm
