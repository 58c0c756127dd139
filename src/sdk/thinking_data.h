#pragma once

#include <map>
#include <string>

#include "engine/type/value.h"

namespace pelm {

/// What the event analytics learn. Nothing in a build for a store's review.
class ThinkingData {
 public:
  static void SetGroupID(int group);
  static void CallTrack(const std::string& event, const std::map<std::string, engine::Value>& values);
};

}  // namespace pelm
