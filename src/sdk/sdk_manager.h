#pragma once

namespace pelm {

/// The platform's account and payment service. There is none yet, so these flags stay down.
class SDKManager {
 public:
  static SDKManager& Instance();

  static inline bool isLogoutSucc = false;  // the player has logged out there
  static inline bool isSwitchAcc = false;   // or changed the account
  void Initialize() { isLogoutSucc = isSwitchAcc = false; }
};

}  // namespace pelm
