/*
 * Finds a layer's number by name, as "UI" gives 5; an empty name matches none.
 */
#include "engine/object/layers.h"

#include <algorithm>

namespace engine {

std::optional<int> Layers::Find(std::string_view name) const {
  auto found = std::ranges::find(names_, name);
  if (name.empty() || found == names_.end()) return {};
  return static_cast<int>(found - names_.begin());
}

}  // namespace engine
