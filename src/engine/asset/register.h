#pragma once

namespace engine {

/// Lets templates, scripts and tools find the classes of this folder by name.
void RegisterAsset();

}  // namespace engine
