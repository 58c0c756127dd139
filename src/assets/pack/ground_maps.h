#pragma once

#include <string>
#include <vector>

#include "assets/pack/source_files.h"

namespace pelm {

struct BundleSource;

/// Makes the maps that figures need to walk through the scenes, for that takes long. Each lies beside its scene, where
/// the scene's Ground names it. A scene that can't be read here, or is ambiguous, makes its own when it is entered; the
/// log says why.
///
/// `resources` is the folder of the package's own assets. What is new or changed there is returned.
SourceFiles AddGroundMaps(std::vector<BundleSource>& bundles, const std::string& resources);

}  // namespace pelm
