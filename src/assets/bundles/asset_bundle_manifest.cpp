#include "assets/bundles/asset_bundle_manifest.h"

#include <algorithm>

#include "engine/type/type_of.h"

namespace pelm {

std::vector<std::string> AssetBundleManifest::DependenciesOf(const std::string& bundle) const {
  const auto known = bundles.find(bundle);
  return known == bundles.end() ? std::vector<std::string>() : known->second;
}

std::vector<std::string> AssetBundleManifest::AllDependenciesOf(const std::string& bundle) const {
  std::vector<std::string> all = DependenciesOf(bundle);
  for (size_t i = 0; i < all.size(); ++i) {
    for (const std::string& further : DependenciesOf(all[i])) {
      if (further != bundle && std::ranges::count(all, further) == 0) all.push_back(further);
    }
  }
  return all;
}

void AssetBundleManifest::Describe(engine::TypeOf<AssetBundleManifest>& type) {
  type.Field<&AssetBundleManifest::bundles>().Field<&AssetBundleManifest::variants>();
}

}  // namespace pelm
