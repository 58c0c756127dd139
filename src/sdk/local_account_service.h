#pragma once

#include "sdk/account_service.h"

namespace pelm {

/// Stands in for the account service where there is none, so that the client can start: it signs in whoever it is told
/// to, without any check. There is nothing to pay with.
///
/// The command "account" tells it how to answer, and plays what a player does in the platform's own windows.
class LocalAccountService : public AccountService {
 public:
  enum class Answer { SignIn, Refuse, Nothing };
  Answer answer = Answer::SignIn;
  std::string account = "player";

  void SwitchTo(std::string other_account);

  void Initialize() override;
  void Login() override;
  void Logout() override;
  void ShowExit() override;
  void Pay(const engine::Json& order) override;
  void Submit(const std::string& event, const engine::Json& data) override;
};

void AddAccountCommand();

}  // namespace pelm
