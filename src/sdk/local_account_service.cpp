/*
 * Plays the account service by itself: the field answer decides whether a question is granted,
 * refused or left in silence. Replies go through Report, which posts them to the main thread, so
 * the asking code has returned before its callback runs. The command sets that field, or starts a
 * logout or a switch of accounts directly.
 */
#include "sdk/local_account_service.h"

#include "engine/base/log.h"
#include "engine/base/main_thread.h"
#include "engine/control/commands.h"
#include "sdk/ask_to_quit.h"
#include "sdk/outside_service.h"

namespace pelm {

using engine::The;

std::unique_ptr<AccountService> AccountService::MakeDefault() { return std::make_unique<LocalAccountService>(); }

/// In the next frame, as a real service never answers within the question.
template <class... Arguments>
static void Report(const std::function<void(Arguments...)>& report, std::type_identity_t<Arguments>... arguments) {
  // The callback and its arguments are copied, so a later change of either doesn't touch a reply
  // already posted. The arguments take their types from the callback alone, which lets a plain
  // string become an optional one.
  The<engine::MainThread>().Post([=] {
    if (report) report(arguments...);
  });
}

void LocalAccountService::Initialize() {
  // Refuse still reports success here, as it only turns down the login and the logout.
  if (answer != Answer::Nothing) Report(reports.initialized, true);
}

void LocalAccountService::Login() {
  if (answer == Answer::Nothing) return;
  std::optional<std::string> login;
  if (answer == Answer::SignIn) {
    login = account;
    The<engine::Log>().Info("There is no account service here: the client signs in by itself, unchecked");
  }
  // Under Refuse the login is still empty here, which SDKManager takes as a failed login.
  Report(reports.logged_in, login);
}

void LocalAccountService::Logout() {
  if (answer != Answer::Nothing) Report(reports.logged_out, answer == Answer::SignIn);
}

void LocalAccountService::SwitchTo(std::string other_account) {
  // Kept as well as reported, so that the next Login signs in with the same name.
  account = std::move(other_account);
  Report(reports.switched, account);
}

void LocalAccountService::ShowExit() { The<engine::Routines>().Start(AskToQuit()); }

void LocalAccountService::Pay(const engine::Json& order) {
  The<PaymentRecord>().Send("Pay", order);
  Report(reports.paid, false, std::string("There is no payment service"));
}

void LocalAccountService::Submit(const std::string& event, const engine::Json& data) {
  The<PaymentRecord>().Send(event, data);
}

static engine::RoutineOf<std::string> TellAccountService(engine::Words words) {
  // Another class in the service's place makes the cast null, and the command then ends with an
  // error.
  auto* service = dynamic_cast<LocalAccountService*>(&The<AccountService>());
  if (!service) throw std::runtime_error("there is a real account service");
  using Answer = LocalAccountService::Answer;
  const std::string& what = words[0];
  if (what == "refuse") {
    service->answer = Answer::Refuse;
  } else if (what == "ignore") {
    service->answer = Answer::Nothing;
  } else if (what == "logout") {
    service->Logout();
  } else if ((what == "login" || what == "switch") && words.Count() == 2) {
    // Also ends an earlier "refuse" or "ignore". "login NAME" reports nothing yet and only sets
    // the name for the next Login, while "switch NAME" reports at once.
    service->answer = Answer::SignIn;
    if (what == "switch") service->SwitchTo(words[1]);
    service->account = words[1];
  } else {
    throw std::runtime_error("it can be told: login NAME, switch NAME, logout, refuse, ignore");
  }
  co_return "";
}

void AddAccountCommand() {
  The<engine::Commands>().Add("account", "<what> [name]",
                              "how the account service answers: login NAME, switch NAME, logout, refuse, ignore",
                              TellAccountService);
}

}  // namespace pelm
