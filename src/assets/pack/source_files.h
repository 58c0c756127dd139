#pragma once

#include <string>
#include <utility>
#include <vector>

namespace pelm {

/// The path of each file, and its bytes.
using SourceFiles = std::vector<std::pair<std::string, std::string>>;

/// All files in a folder and below it, by their paths there. Throws std::runtime_error if one can't be read.
SourceFiles ReadSourceFiles(const std::string& folder);

}  // namespace pelm
