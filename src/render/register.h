#pragma once

namespace pelm {

/// Lets templates and scripts find the classes of this folder by name.
void RegisterRender();

}  // namespace pelm
