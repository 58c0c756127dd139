#pragma once

#include <functional>
#include <memory>

#include "engine/routine/routine.h"
#include "net/net.h"

namespace pelm {

class LoginManager;
class ProcessGameEnter;

/// The ways into the game, and back onto its server. The client is on one at a time: a new way ends the former one,
/// with all that it shows.
class LoginRoad {
 public:
  explicit LoginRoad(LoginManager& login);
  ~LoginRoad();

  /// Calls `then` if the client is up to date; if the servers have something newer, it goes back to the launcher. While
  /// that is being found out, a second call does nothing.
  void Recheck(std::function<void()> then);
  void Login();     // from the account to the game server, and through its queue. The connection is kept from then on
  void Activate();  // the same for a new account, with its code
  void Relogin();   // back onto the game server, and the same from then on
  void Leave(engine::Routine farewell);  // ends the way, and runs that in its place
  void End();

  bool IsUnderWay() const { return !way_.IsDone(); }  // also while the player is in the game

  ProcessGameEnter& GameEnter();  // what the game server says before the login is through counts, too

 private:
  void SetOff(engine::Routine way);
  engine::Routine RecheckRoutine(std::function<void()> then);
  engine::Routine LoginRoutine();
  engine::Routine ActivateRoutine();
  engine::Routine ReloginRoutine();
  engine::RoutineOf<Outcome> EnterServer();

  LoginManager& login_;
  engine::RoutineHandle way_, check_;  // check_ is the same routine as way_, while that is a check
  std::unique_ptr<ProcessGameEnter> game_enter_;
};

}  // namespace pelm
