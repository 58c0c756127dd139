#pragma once

#include <memory>
#include <string>

#include "framework/facade/manager.h"
#include "login/answer_event.h"

namespace Packet {
class Token;
}

namespace pelm {

class LoginRoad;
class OwnedPanel;

/// Leads from the account into the game and out again. Here is what others ask of it, what it asks the servers, and
/// what they answer; the LoginRoad is the way itself.
class LoginManager : public Manager {
 public:
  static LoginManager* Instance();  // null before its first frame
  LoginManager();
  ~LoginManager() override;

  // ---- The login panel, in the login scene.
  void ShowLoginPanel();
  bool IsLoginPanelComing() const;
  bool HasShownLogin() const { return is_login_shown_; }
  void CloseLogin();
  bool IsInGame() const;  // the panel was shown, and its scene has been left

  // ---- Into the game.
  std::string Account, Password, ActiveCode;  // what is sent to the login server
  void LoginAs(std::string account, std::string password);
  void Login();              // if the client is up to date; else it goes back to the launcher
  void RetryLogin();         // after a connection has failed
  bool IsLoggingIn() const;  // from Login on, and as long as the login lasts
  void AccountLogin();       // without that check
  void OpenActivationPanel();
  void Activate();  // sends the code, and then goes on as after a login
  void Relogin();   // connects anew, and goes on where the connection has dropped
  engine::Callable LoginSuccessHandler, GameReadyHandler;  // of the scripts

  // ---- And out.
  void Logout();             // to the launcher
  void JumpToCheckUpdate();  // to the launcher, and out of the platform's account
  void UnLogin();            // only from the game server, so that the player can log in again
  void ForceLogOut();        // tells the player, and logs out of the platform
  void AccountChange();      // asks first, and then does the same
  void ExitGame();           // asks whether to quit
  bool IsLeaving() const { return !return_.IsDone(); }  // on the way back to the launcher

  // ---- What the servers are asked.
  void LoginVerifyReq();
  void LoginActivateReq();
  void GameVerifyReq(bool isfirst);  // false after a drop

  // ---- What they answer. A failure is told first; its code is there when the handler has returned.
  enum ErrorCodeConnect : int { CONNECT_ERROR_NONE, CONNECT_ERROR_UNUSUAL, CONNECT_ERROR_TIMEOUT };
  enum ErrorCodeVerify : int {
    VERIFY_ERROR_NONE,
    VERIFY_ERROR_LOGIN_PARAM,
    VERIFY_ERROR_LOGIN_PASSWORD,
    VERIFY_ERROR_LOGIN_ACTIVATE,
    VERIFY_ERROR_LOGIN_FIRSTCREATE,
    VERIFY_ERROR_GAME_VERIFY,
    VERIFY_ERROR_GAME_OVERLOAD
  };
  enum ErrorCodeActivate : int {
    ACTIVATE_ERROR_NONE,
    ACTIVATE_ERROR_PARAM,
    ACTIVATE_ERROR_NOCODE,
    ACTIVATE_ERROR_REUSE,
    ACTIVATE_ERROR_UNKNOWN
  };
  ErrorCodeConnect errorcode_connect = CONNECT_ERROR_NONE;  // for scripts
  ErrorCodeVerify errorcode_verify = VERIFY_ERROR_NONE;
  ErrorCodeActivate errorcode_activate = ACTIVATE_ERROR_NONE;
  AnswerEvent LoginVerifiedHandler, LoginActivatedHandler, GameVerifiedHandler;

  void OnLoginVerifyRep(bool succeeded, const Packet::Token* token);  // null if it has failed
  void OnLoginActivateRep(bool succeeded) { LoginActivatedHandler.Raise(succeeded); }
  void OnGameVerifyRep(bool succeeded) { GameVerifiedHandler.Raise(succeeded); }
  uint64_t Accid() const;  // of the latest login, 0 if it has failed

  // ---- And what they say by themselves.
  void QueueToEnterGame(int place);
  void ReadyToEnterGame();
  void OnLogout(int reason);  // a LogoutNtf::Reason

  /// Asks the platform's service whether this user may pay elsewhere. SDKManager::SupportThirdPay has the answer.
  void CheckIsSupportThirdPay(const std::string& userId);
  void TestClientException();  // throws

  static void Describe(engine::TypeOf<LoginManager>& type);

 private:
  void OnStart() override;
  void Update() override;
  void LeaveServer();
  void ReturnToLauncher();

  const std::unique_ptr<LoginRoad> road_;
  std::unique_ptr<OwnedPanel> panel_;     // the login panel
  bool is_login_shown_ = false;           // the panel has been shown since the launcher
  std::unique_ptr<Packet::Token> token_;  // the ticket of the latest login
  engine::RoutineHandle return_;          // to the launcher
};

}  // namespace pelm
