#pragma once

#include <memory>
#include <set>
#include <string>

namespace pelm {

class AssetBundleManifest;

/// Where the files of asset bundles lie: in the package, but for those that were downloaded. Folders end with "/".
class BundleFolders {
 public:
  // Whoever downloads bundles says so here: their names, and the manifest that lists them and those of the package.
  std::set<std::string> downloaded;
  std::shared_ptr<AssetBundleManifest> manifest;  // null: the package's

  std::string GetDataReadPath(const std::string& bundle) const {
    return downloaded.contains(bundle) ? Downloads() : Package();
  }

  static std::string Package();
  static std::string Downloads();
  // What these begin with. Each platform has a folder of its own there.
  static std::string SPath_Url();
  static std::string DPath_Url();

  /// Some of the downloads are damaged: the next start looks at each of them, and replaces those.
  static void DoubtDownloads();
  static constexpr const char* kDoubt = "DownloadsAreDamaged";  // the preference that says so
};

}  // namespace pelm
