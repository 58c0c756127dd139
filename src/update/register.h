#pragma once

namespace pelm {

/// Lets scripts find the classes of this folder by name.
void RegisterUpdate();

}  // namespace pelm
