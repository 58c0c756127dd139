#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/service.h"
#include "engine/data/json_forward.h"

namespace pelm {

/// The platform's service for accounts and payments. It answers through its reports, on the main thread, in a later
/// frame than the question. SDKManager is the only one that talks to it.
class AccountService {
 public:
  struct Reports {
    std::function<void(bool succeeded)> initialized;
    std::function<void(std::optional<std::string> login)>
        logged_in;  // the text that the game's servers check, or empty
    std::function<void(bool succeeded)> logged_out;
    std::function<void(std::string login)> switched;  // the player chose another account there
    std::function<void(bool succeeded, const std::string& result)> paid;
  };
  Reports reports;

  static std::unique_ptr<AccountService> MakeDefault();  // a LocalAccountService
  virtual ~AccountService() = default;

  virtual void Initialize() = 0;
  virtual void Login() = 0;
  virtual void Logout() = 0;
  virtual void ShowExit() = 0;  // asks the player whether to leave
  virtual void Pay(const engine::Json& order) = 0;
  virtual void Submit(const std::string& event, const engine::Json& data) = 0;  // what happened to the player's role
};

}  // namespace pelm
