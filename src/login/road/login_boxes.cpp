#include "login/road/login_boxes.h"

#include <map>

#include "net/net.h"
#include "script/boxes/question.h"
#include "sdk/sdk_manager.h"
#include "text/language_service.h"

namespace pelm {

using engine::Routine;
using engine::RoutineOf;

static std::string Hint(int number) { return LanguageService::Instance().GetFromFileWithParam(TextType::HINT, number); }

static RoutineOf<Answer> AskHint(int number) {
  UI_MessageBox_Info box;
  box.ContentText = Hint(number);
  return Ask(std::move(box));
}

// ---- It doesn't go on

Routine ShowLoginFailedBox() {
  const Answer answer = co_await AskHint(10);
  if (answer == Answer::Ok) LoginManager::Instance()->RetryLogin();
}

Routine ShowReloginFailedBox() {
  Answer answer = Answer::None;
  while (answer == Answer::None) answer = co_await AskHint(10);  // a change of scenes takes boxes away
  if (answer == Answer::Ok) LoginManager::Instance()->Relogin();
  if (answer == Answer::Cancel) LoginManager::Instance()->JumpToCheckUpdate();
}

Routine ShowReloginRefusedBox(LoginManager::ErrorCodeVerify error) {
  co_await ShowVerifyErrorBox(error);
  if (error == LoginManager::VERIFY_ERROR_GAME_OVERLOAD) co_await ShowReloginFailedBox();  // there may be room later
}

Routine ShowVerifyErrorBox(LoginManager::ErrorCodeVerify error) {
  static const std::map<int, int> hints = {
      {LoginManager::VERIFY_ERROR_LOGIN_PARAM, 1},        {LoginManager::VERIFY_ERROR_LOGIN_PASSWORD, 1},
      {LoginManager::VERIFY_ERROR_LOGIN_FIRSTCREATE, 33}, {LoginManager::VERIFY_ERROR_GAME_VERIFY, 9},
      {LoginManager::VERIFY_ERROR_GAME_OVERLOAD, 40},
  };
  LoginManager& login = *LoginManager::Instance();
  if (error == LoginManager::VERIFY_ERROR_LOGIN_ACTIVATE) co_return login.OpenActivationPanel();

  const auto hint = hints.find(error);
  co_await Confirm(Hint(hint == hints.end() ? 38 : hint->second));  // if it goes away unread, the way on is the same
  if (error == LoginManager::VERIFY_ERROR_LOGIN_FIRSTCREATE) login.OpenActivationPanel();
  if (error == LoginManager::VERIFY_ERROR_GAME_VERIFY) {
    Net::Instance().Disconnect();
    login.JumpToCheckUpdate();
  }
}

Routine ShowActivateErrorBox(LoginManager::ErrorCodeActivate error) {
  static const std::map<int, int> hints = {
      {LoginManager::ACTIVATE_ERROR_PARAM, 29},
      {LoginManager::ACTIVATE_ERROR_NOCODE, 29},
      {LoginManager::ACTIVATE_ERROR_REUSE, 30},
  };
  const auto hint = hints.find(error);
  const bool was_read = co_await Confirm(Hint(hint == hints.end() ? 31 : hint->second));
  if (was_read) LoginManager::Instance()->OpenActivationPanel();
}

Routine ShowLogoutBox(Packet::LogoutNtf::Reason reason) {
  static const std::map<int, int> hints = {
      {Packet::LogoutNtf::LOGOUT_KICKOUT, 15},
      {Packet::LogoutNtf::LOGOUT_REPLACE, 11},
      {Packet::LogoutNtf::LOGOUT_CLOSE, 32},
  };
  if (const auto hint = hints.find(reason); hint != hints.end()) co_await Confirm(Hint(hint->second));
  LoginManager::Instance()->JumpToCheckUpdate();
}

// ---- Before he leaves

Routine TellOfLogout() {
  const bool was_read = co_await Confirm(Hint(45));
  if (was_read) SDKManager::Instance().Logout();
}

Routine AskForAnotherAccount() {
  const Answer answer = co_await AskHint(12);
  if (answer == Answer::Ok) SDKManager::Instance().Logout();
}

}  // namespace pelm
