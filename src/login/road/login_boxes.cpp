/*
 * Shows a numbered hint, waits for the player, and then takes the next step through LoginManager
 * or SDKManager. Local tables turn error codes into hint numbers, with a fallback for codes they
 * lack. The routines differ in what an unread box means: some go on regardless, some do nothing,
 * and one asks again.
 */
#include "login/road/login_boxes.h"

#include <map>

#include "net/messages/login.pb.h"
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

/// What follows is the same if the box goes away unread.
static Routine ConfirmRefusal(LoginManager::ErrorCodeVerify error) {
  // A code without an entry here gets hint 38, so a refusal is never silent. For example,
  // VERIFY_ERROR_GAME_OVERLOAD shows 40.
  static const std::map<int, int> hints = {
      {LoginManager::VERIFY_ERROR_LOGIN_PARAM, 1},        {LoginManager::VERIFY_ERROR_LOGIN_PASSWORD, 1},
      {LoginManager::VERIFY_ERROR_LOGIN_FIRSTCREATE, 33}, {LoginManager::VERIFY_ERROR_GAME_VERIFY, 9},
      {LoginManager::VERIFY_ERROR_GAME_OVERLOAD, 40},
  };
  const auto hint = hints.find(error);
  co_await Confirm(Hint(hint == hints.end() ? 38 : hint->second));
}

Routine ShowVerifyErrorBox(LoginManager::ErrorCodeVerify error) {
  const bool needs_code =
      error == LoginManager::VERIFY_ERROR_LOGIN_ACTIVATE || error == LoginManager::VERIFY_ERROR_LOGIN_FIRSTCREATE;
  // A missing activation goes straight to the activation panel without a box, while FIRSTCREATE
  // first shows hint 33 and then opens the same panel.
  if (error != LoginManager::VERIFY_ERROR_LOGIN_ACTIVATE) co_await ConfirmRefusal(error);
  if (needs_code) LoginManager::Instance()->OpenActivationPanel();
  if (error == LoginManager::VERIFY_ERROR_GAME_VERIFY) LoginManager::Instance()->JumpToCheckUpdate();
}

RoutineOf<bool> AskToComeBack(Outcome outcome) {
  // Copied before the routine first waits, so that both tests below judge the same refusal even if
  // the member changes meanwhile.
  const LoginManager::ErrorCodeVerify error = LoginManager::Instance()->errorcode_verify;
  if (outcome == Outcome::Refused) co_await ConfirmRefusal(error);
  // Only a full server is worth another try: it shows hint 40 and then asks with hint 10. Other
  // refusals end with false, and an unreachable server goes straight to the question.
  if (outcome == Outcome::Refused && error != LoginManager::VERIFY_ERROR_GAME_OVERLOAD) co_return false;
  Answer answer = Answer::None;
  while (answer == Answer::None) answer = co_await AskHint(10);  // a change of scenes takes boxes away
  co_return answer == Answer::Ok;
}

Routine ShowActivateErrorBox(LoginManager::ErrorCodeActivate error) {
  static const std::map<int, int> hints = {
      {LoginManager::ACTIVATE_ERROR_PARAM, 29},
      {LoginManager::ACTIVATE_ERROR_NOCODE, 29},
      {LoginManager::ACTIVATE_ERROR_REUSE, 30},
  };
  const auto hint = hints.find(error);
  // If the box goes away unread, the activation panel stays closed.
  const bool was_read = co_await Confirm(Hint(hint == hints.end() ? 31 : hint->second));
  if (was_read) LoginManager::Instance()->OpenActivationPanel();
}

Routine ShowLogoutBox(int reason) {
  static const std::map<int, int> hints = {
      {Packet::LogoutNtf::LOGOUT_KICKOUT, 15},
      {Packet::LogoutNtf::LOGOUT_REPLACE, 11},
      {Packet::LogoutNtf::LOGOUT_CLOSE, 32},
  };
  // An unlisted reason shows no box, but still leads to the update check.
  if (const auto hint = hints.find(reason); hint != hints.end()) co_await Confirm(Hint(hint->second));
  LoginManager::Instance()->JumpToCheckUpdate();
}

// ---- Before they leave

Routine TellOfLogout() {
  const bool was_read = co_await Confirm(Hint(45));
  if (was_read) SDKManager::Instance().Logout();
}

Routine AskForAnotherAccount() {
  const Answer answer = co_await AskHint(12);
  if (answer == Answer::Ok) SDKManager::Instance().Logout();
}

}  // namespace pelm
