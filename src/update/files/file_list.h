#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/files/asset_bundle_md5.h"

namespace pelm {

/// How content files have to be: those of the server, of the package, or those that were downloaded and found whole.
///
///     { "ui_shop.ormun3d": { "name": "ui_shop.ormun3d", "size": 1234, "MD5": "9e10…" } }
class FileList {
 public:
  /// An empty text is an empty list. Throws BadJson or BadValue if it can't be read. Names that lead out of the
  /// content's folder, or that the client's own files there have, are left out, with a line in the log.
  static FileList Parse(std::string_view text);
  std::string ToText() const;

  const AssetBundleMD5* Find(const std::string& name) const;
  bool Has(const std::string& name) const { return Find(name) != nullptr; }
  /// Whether both have that file, and it is the same.
  bool Agrees(const FileList& other, const std::string& name) const;

  /// The digest of the manifest, which is no content file. Empty if the list doesn't name it.
  const std::string& ManifestMD5() const { return manifest_md5_; }

  void Set(AssetBundleMD5 entry);
  const std::vector<AssetBundleMD5>& Entries() const { return entries_; }  // in the order of the file

 private:
  std::vector<AssetBundleMD5> entries_;
  std::unordered_map<std::string, size_t> places_;
  std::string manifest_md5_;
};

}  // namespace pelm
