#pragma once

namespace pelm {

/// Lets templates, scripts and tools find the classes of this folder by name.
void RegisterScene();

}  // namespace pelm
