#pragma once

#include <vector>

namespace pelm {

struct BundleSource;

/// Makes the maps that figures need to walk through the scenes, for that takes long. Each lies beside its scene, where
/// the scene's Ground names it. A scene that can't be read here, or is ambiguous, makes its own when it is entered; the
/// log says why.
void AddGroundMaps(std::vector<BundleSource>& bundles);

}  // namespace pelm
