#pragma once

#include "tools/figures/figure.h"

namespace figures {

/// All that a person can do.
std::vector<Move> MovesOf(const Figure& person);

}  // namespace figures
