#pragma once

#include "login/login_manager.h"

namespace pelm {

// What the player is told when it doesn't go on, and asked before he leaves. Each ends with his answer, and leads to
// what he can do next.

engine::Routine ShowLoginFailedBox();                                         // no server can be reached
engine::Routine ShowReloginFailedBox();                                       // the server can't be reached any more
engine::Routine ShowReloginRefusedBox(LoginManager::ErrorCodeVerify error);   // it doesn't let the player back in
engine::Routine ShowVerifyErrorBox(LoginManager::ErrorCodeVerify error);      // a server has refused the login
engine::Routine ShowActivateErrorBox(LoginManager::ErrorCodeActivate error);  // it has refused a new account's code
engine::Routine ShowLogoutBox(Packet::LogoutNtf::Reason reason);              // the server has ended the game

engine::Routine TellOfLogout();
engine::Routine AskForAnotherAccount();

}  // namespace pelm
