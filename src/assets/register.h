#pragma once

namespace pelm {

/// Lets scripts and scenes find the classes of this folder by name, and lets bundles hold its files.
void RegisterAssets();

}  // namespace pelm
