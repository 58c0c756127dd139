#pragma once

#include "tools/figures/figure.h"

namespace figures {

/// A bird that keeps people company.
Figure MakePuffin(const std::string& name);

}  // namespace figures
