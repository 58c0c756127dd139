#pragma once

namespace pelm {

/// The platform's account and payment service. There is none yet, so these flags stay down, and the channel is
/// what is set here.
class SDKManager {
 public:
  static SDKManager& Instance();

  static inline bool isLogoutSucc = false;  // the player has logged out there
  static inline bool isSwitchAcc = false;   // or changed the account
  static inline int ChannelId = 0;          // the shop or site that the client came from
  static int GetGroupChannel() { return ChannelId + 520000; }

  void Initialize() { isLogoutSucc = isSwitchAcc = false; }
};

}  // namespace pelm
