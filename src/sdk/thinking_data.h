#pragma once

#include <map>
#include <string>

#include "config/client/client.h"
#include "engine/base/service.h"
#include "engine/device/device.h"
#include "engine/type/value.h"

namespace pelm {

/// What the event analytics learn. Nothing in a build for a store's review.
class ThinkingData {
 public:
  static void SetGroupID(int group);
  /// Says in the ticket of a login which client and which device this is.
  template <class Token>
  static void FillLoginToken(Token& token) {
    token.set_app_version(Client::Version);
    token.set_hardware(engine::The<engine::Device>().model);
  }
  static void CallTrack(const std::string& event, const std::map<std::string, engine::Value>& values);
};

}  // namespace pelm
