#pragma once

#include <cstdint>
#include <string>

#include "engine/data/date_time.h"

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// What scripts do once a day: each flag remembers, from run to run, the day on which it was set.
class DailyFlag {
 public:
  /// Whether it was set today. The year doesn't count.
  static bool HasFlag(const std::string& key);
  static void SetFlag(const std::string& key);

  static uint64_t ZeroClickRemained();  // seconds until midnight

  static inline engine::DateTime BeginTime = *engine::DateTime::Of(1970, 1, 1);  // for the scripts alone

  static void Describe(engine::TypeOf<DailyFlag>& type);
};

}  // namespace pelm
