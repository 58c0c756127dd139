#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// An entry of a file list: how a content file has to be.
struct AssetBundleMD5 {
  std::string name;  // below the platform's folder
  int64_t size = 0;
  std::string MD5;

  static int64_t GetFileSize(const std::string& path);  // 0 if there is no such file
  /// The digest of some of the parts in a row, without anything between them.
  static std::string GenerateSrcAssetsMD5(const std::vector<std::string>& parts, int start, int count);

  static void Describe(engine::TypeOf<AssetBundleMD5>& type);
};

}  // namespace pelm
