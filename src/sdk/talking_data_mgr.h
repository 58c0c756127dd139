#pragma once

#include <cstdint>
#include <string>

namespace pelm {

/// What the game analytics learn of the player's progress and purchases.
class TalkingDataMgr {
 public:
  static void Init();
  static void SetAccount(const std::string& id, const std::string& name, const std::string& server);
  static void SetLevel(int64_t level);

  static void SetMission(const std::string& mission, int state,
                         const std::string& reason);  // 0 begun, 1 done, 2 failed
  static void Purchase(const std::string& item, int count, double price);
  /// The data is a JSON object.
  static void SetEvent(const std::string& id, const std::string& data);
};

}  // namespace pelm
