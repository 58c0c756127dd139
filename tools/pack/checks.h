#pragma once

#include <string>

namespace pelm {

/// Looks at all that is about to be packed. Throws std::runtime_error, which lists all mistakes, if the game wouldn't
/// run with it. What is only odd becomes a warning in the log.
void CheckSources(const std::string& folder);

}  // namespace pelm
