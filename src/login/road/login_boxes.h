#pragma once

#include "login/login_manager.h"
#include "net/net.h"

namespace pelm {

// What players are told when it doesn't go on, and asked before they leave. Each ends with the answer, and leads to
// what they can do next.

engine::Routine ShowLoginFailedBox();                                         // no server can be reached
engine::Routine ShowVerifyErrorBox(LoginManager::ErrorCodeVerify error);      // a server has refused the login
engine::Routine ShowActivateErrorBox(LoginManager::ErrorCodeActivate error);  // it has refused a new account's code
engine::Routine ShowLogoutBox(int reason);                                    // the server has ended the game

/// After a failed attempt to come back onto the game server: whether there is to be another one.
engine::RoutineOf<bool> AskToComeBack(Outcome outcome);

engine::Routine TellOfLogout();
engine::Routine AskForAnotherAccount();

}  // namespace pelm
