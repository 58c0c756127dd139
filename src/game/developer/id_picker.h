#pragma once

#include <algorithm>
#include <optional>
#include <string>

#include "config/data/config_table.h"

namespace pelm {

/// Steps through the ids of a data table, one row after the other.
class IdPicker {
 public:
  void Step(int by) { index_ = std::max(0, index_ + by); }
  /// The nearest id from here on that isn't below `from` and lies before `end`; 0 if there is none.
  int Pick(const std::string& table, int from, int end);

 private:
  std::optional<ConfigTable> table_;
  int index_ = 0;
};

}  // namespace pelm
