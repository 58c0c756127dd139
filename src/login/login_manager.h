#pragma once

#include <optional>

#include "engine/event/event.h"
#include "framework/facade/manager.h"
#include "net/messages/login.pb.h"
#include "script/ui/owned_panel.h"

namespace pelm {

/// The road from the account into the game. It hears the servers' answers already, but nobody walks it yet.
class LoginManager : public Manager {
 public:
  static LoginManager* Instance();  // none before its first frame

  bool IsInGame() const { return false; }
  void ShowLoginPanel();
  void Logout();
  /// Logs out and returns to the launcher, which looks for updates.
  void JumpToCheckUpdate();

  // ---- What the servers answer. A failure is told first; its code is there when the handler has returned.
  enum ErrorCodeVerify {
    VERIFY_ERROR_NONE,
    VERIFY_ERROR_LOGIN_PARAM,
    VERIFY_ERROR_LOGIN_PASSWORD,
    VERIFY_ERROR_LOGIN_ACTIVATE,
    VERIFY_ERROR_LOGIN_FIRSTCREATE,
    VERIFY_ERROR_GAME_VERIFY,
    VERIFY_ERROR_GAME_OVERLOAD
  } errorcode_verify = VERIFY_ERROR_NONE;
  enum ErrorCodeActivate {
    ACTIVATE_ERROR_NONE,
    ACTIVATE_ERROR_PARAM,
    ACTIVATE_ERROR_NOCODE,
    ACTIVATE_ERROR_REUSE,
    ACTIVATE_ERROR_UNKNOWN
  } errorcode_activate = ACTIVATE_ERROR_NONE;
  engine::Event<bool> LoginVerifiedHandler, LoginActivatedHandler, GameVerifiedHandler;

  void OnLoginVerifyRep(bool succeeded, std::optional<Packet::Token> token);
  void OnLoginActivateRep(bool succeeded) { LoginActivatedHandler.Raise(succeeded); }
  void OnGameVerifyRep(bool succeeded) { GameVerifiedHandler.Raise(succeeded); }

  // ---- And what they say by themselves.
  void QueueToEnterGame(int place);
  void ReadyToEnterGame();
  void OnLogout(Packet::LogoutNtf::Reason reason);

 private:
  void OnStart() override;

  std::optional<Packet::Token> token_;  // of the latest login
  OwnedPanel panel_{"ui_login_panel"};
  engine::RoutineHandle return_;  // to the launcher
};

}  // namespace pelm
