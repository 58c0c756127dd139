#include "assets/bundles/bundle_cipher.h"

#include <map>
#include <stdexcept>

#include "assets/bundles/bundle_folders.h"
#include "assets/files/streaming_assets_loader.h"
#include "assets/files/xor_file_stream.h"
#include "config/cipher/des_helper.h"
#include "config/client/package_cipher.h"
#include "config/data/json_manager.h"
#include "config/log/debug_log.h"
#include "engine/asset/bundle.h"

namespace pelm {

using Names = std::map<std::string, std::string>;  // of files, by those of their bundles

static Names ReadNames() {
  const PackageCipher cipher;
  const bool is_enciphered = cipher.Covers(PackageCipher::kBundleNames);
  const std::string path = BundleFolders::Package() + cipher.NameOf(PackageCipher::kBundleNames);
  if (is_enciphered) DebugLog::LogFormat("{0}加密后的文件:{1}", PackageCipher::kBundleNames, path);
  const auto text = StreamingAssetsLoader::LoadString(path, is_enciphered);
  return text ? JsonManager::Deserialize<Names>(*text).value_or(Names()) : Names();
}

std::string BundleCipher::NameOf(const std::string& bundle) const {
  if (!HidesNames()) return bundle;
  static Names names;  // the package stays as it is while the client runs
  if (names.empty()) names = ReadNames();
  const auto known = names.find(bundle);
  if (known == names.end()) throw std::runtime_error("the package has no such bundle");
  return known->second;
}

std::shared_ptr<engine::Bundle> BundleCipher::Open(const std::string& path) const {
  if (settings_.XORKey) return StreamingAssetsLoader::LoadXORBundle(path, settings_.XORKey);
  return std::make_shared<engine::Bundle>(engine::BundleFile::Open(path));
}

bool BundleCipher::HidesNames() const { return !settings_.DESKey.empty(); }

std::string BundleCipher::NewNameFor(const std::string& bundle) const {
  return HidesNames() ? DESHelper::GetRandomFileName() : bundle;
}

void BundleCipher::Encipher(std::string& bytes) const { XORFileStream::XOR(bytes, settings_.XORKey); }

}  // namespace pelm
