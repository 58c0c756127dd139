#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/asset/bundle_file.h"

namespace pelm {

/// An asset bundle that is about to be packed.
struct BundleSource {
  engine::BundleFile::Content content;
  std::set<std::string> needs;  // the bundles that its files refer to
};

/// Every folder in `folder` becomes a bundle: "ui_common" is ui_common.ormun3d, and "ui_common.en" its English variant.
/// The bundle lua_config_client also gets the table PrefabDict, which says where each template is. Throws if a file is
/// broken.
std::vector<BundleSource> ReadBundleSources(const std::string& folder);

}  // namespace pelm
