#include "assets/files/asset_bundle_md5.h"

#include <filesystem>

#include "config/files/md5_job.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

int64_t AssetBundleMD5::GetFileSize(const std::string& path) {
  return engine::IsFile(path) ? static_cast<int64_t>(std::filesystem::file_size(path)) : 0;
}

std::string AssetBundleMD5::GenerateSrcAssetsMD5(const std::vector<std::string>& parts, int start, int count) {
  std::string text;
  for (int i = 0; i < count; ++i) text += parts.at(start + i);
  return MD5Job::Md5Sum(text);
}

void AssetBundleMD5::Describe(engine::TypeOf<AssetBundleMD5>& type) {
  type.Lenient()
      .Field<&AssetBundleMD5::name>()
      .Field<&AssetBundleMD5::size>()
      .Field<&AssetBundleMD5::MD5>();
}

}  // namespace pelm
