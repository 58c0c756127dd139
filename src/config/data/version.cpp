#include "config/data/version.h"

#include "config/log/debug_log.h"
#include "engine/data/number_text.h"

namespace pelm {

std::optional<std::vector<int>> ReadVersion(std::string_view version, size_t count) {
  std::vector<int> numbers;
  for (std::string_view part : engine::Split(version, '.')) {
    if (numbers.size() == count) break;
    const auto number = engine::ParseInteger(part);
    if (!number) {
      DebugLog::LogErrorFormat("This is no version: \"{0}\"", version);
      return {};
    }
    numbers.push_back(*number);
  }
  return numbers;
}

}  // namespace pelm
