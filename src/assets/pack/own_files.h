#pragma once

#include <string>
#include <vector>

namespace pelm {

/// A package remembers what its own files held in the sources, for new versions of its content don't have these.
void RememberOwnFiles(const std::string& files, const std::string& package);

/// The names of those that have changed since.
std::vector<std::string> ChangedOwnFiles(const std::string& files, const std::string& package);

}  // namespace pelm
