#pragma once

namespace pelm {

/// Makes the classes of this folder known to scripts and templates.
void RegisterConfig();

}  // namespace pelm
