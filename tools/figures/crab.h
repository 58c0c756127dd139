#pragma once

#include "tools/figures/figure.h"

namespace figures {

/// A crab as large as a cat. It runs sideways, as crabs do.
Figure MakeCrab(const std::string& name);

}  // namespace figures
