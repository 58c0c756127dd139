#pragma once

#include <string>
#include <vector>

namespace pelm::lua {

struct Chunk {
  std::string name, text;
};

/// The files of the folder "prelude", which run before all other scripts. Each gets the table `host`: functions of the
/// runtime that scripts don't see, and those that the runtime wants from it.
const std::vector<Chunk>& Prelude();

}  // namespace pelm::lua
