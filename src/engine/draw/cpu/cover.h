#pragma once

#include "engine/draw/item.h"

namespace engine {

/// The largest rectangle in which an item surely hides everything below it. Worked out once.
const Region& CoverOf(const Item& item);

}  // namespace engine
