#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/type/callable.h"

namespace pelm {

/// What the bridge has to know of the player. The player's state provides it.
struct PlayerFacts {
  uint64_t id = 0;
  std::string nickname;
  int64_t level = 0, vip_level = 0, balance = 0, power = 0;
  int64_t server_time = 0;  // seconds
};

/// The player's role as the platform gets to know it.
struct RoleAttribute {
  uint64_t id = 0;
  std::string nickname;
  int64_t level = 0;
  std::string roleCT, roleLUT;  // seconds of its creation and its latest rise, as text

  std::string ToText() const;
};

/// The bridge to the platform's account and payment service (AccountService).
class SDKManager {
 public:
  static SDKManager& Instance();
  SDKManager();

  // ---- What happened there. Whoever acts on a flag clears it.
  static inline bool isLogoutSucc = false;       // the player has logged out
  static inline bool isSwitchAcc = false;        // the player has changed the account
  static inline bool hasReceiveRelogin = false;  // one of both, for the login panel
  static inline bool isShouldRelogin = false;
  static inline bool hasCallSDKLogin = false;
  static inline bool hasCallInitialize = false;
  static inline std::optional<std::string> loginSDKCBInfo;  // of the latest login, for the game's servers

  static inline bool SupportThirdPay = false, SupportWebActivity = false;
  static inline std::map<std::string, std::string> platformConfig;  // "app_id", "channel_id", "extra_params"
  static inline std::function<PlayerFacts()> player;                // set by the player's state

  void Init();        // prepares the service
  void Initialize();  // forgets the login and what was reported

  // ---- Accounts. Until the service is ready, each login asks it anew to prepare.
  void Login(std::function<void()> succeeded);
  void SetLoginFailedListener(std::function<void()> listener) { login_failed_ = std::move(listener); }
  void Logout();
  void LogoutDoNotNeedRep();  // the game doesn't follow with a logout of its own
  void ExitGame();
  void OnSDKLoginGame(const std::string& user_id, const std::string& user_name, const std::string& token);

  /// The order is a JSON object. The script learns whether it was paid, and what the service said.
  void Pay(const std::string& order, engine::Callable paid);

  // ---- What the platform is told of the role.
  void OnRoleCreate(uint64_t id, const std::string& nickname, uint64_t creation_time);
  void OnPlyerLogin(uint64_t creation_time);
  void OnRoleLogin();
  void OnValueChanged(uint32_t value, int64_t change, int32_t source);
  void OnTutorialComplete();
  void OnPlayerNameChange(const std::string& name);
  void OnChangeLanguage(const std::string& language);  // of no interest there

 private:
  RoleAttribute& TakeRole();  // from the player as they are now
  void Submit(const std::string& event);

  enum class State { Unprepared, Preparing, Ready } state_ = State::Unprepared;
  bool login_waits_ = false;  // for the service to be ready
  bool logout_needs_no_answer_ = false;
  std::function<void()> login_succeeded_, login_failed_;
  engine::Callable paid_;
  std::optional<RoleAttribute> role_;
  std::string user_id_, user_name_, user_token_;
};

}  // namespace pelm
