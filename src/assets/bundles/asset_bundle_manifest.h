#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/type/object.h"

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// Which asset bundles there are, and which of them need others. It lies in a bundle of its own, which has the name of
/// the platform.
class AssetBundleManifest : public engine::SharedObject {
 public:
  std::map<std::string, std::vector<std::string>> bundles;  // each with those that it needs
  std::vector<std::string> variants;                        // those that come in several variants

  std::vector<std::string> DependenciesOf(const std::string& bundle) const;
  std::vector<std::string> AllDependenciesOf(const std::string& bundle) const;  // with those that they need

  static void Describe(engine::TypeOf<AssetBundleManifest>& type);
};

}  // namespace pelm
