#pragma once

#include <set>
#include <string>

namespace pelm {

/// Where the files of asset bundles lie: in the package, but for those that were downloaded. Folders end with "/".
class BundleFolders {
 public:
  std::set<std::string> downloaded;  // by name; whoever downloads bundles says so here

  std::string FolderOf(const std::string& bundle) const {
    return downloaded.contains(bundle) ? Downloads() : Package();
  }

  static std::string Package();
  static std::string Downloads();
};

}  // namespace pelm
