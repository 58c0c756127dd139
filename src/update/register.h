#pragma once

namespace pelm {

/// Lets templates, scenes and scripts find the classes of this folder by name.
void RegisterUpdate();

}  // namespace pelm
