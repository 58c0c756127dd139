#include "assets/pack/package_writer.h"

#include <chrono>
#include <filesystem>
#include <map>

#include "assets/files/asset_bundle_md5.h"
#include "assets/files/xor_file_stream.h"
#include "assets/files/zip_helper.h"
#include "assets/pack/bundle_sources.h"
#include "config/cipher/des_helper.h"
#include "config/client/app_const.h"
#include "config/client/client_config.h"
#include "config/data/json_manager.h"
#include "config/files/md5_job.h"
#include "engine/base/parallel.h"
#include "engine/base/service.h"
#include "engine/data/json.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace pelm {

namespace fs = std::filesystem;
using engine::BundleFile;
using engine::Json;
using engine::Must;
using engine::ReadFile;
using engine::WriteFileSoon;

PackageWriter::PackageWriter(std::string folder, const Json& settings)
    : folder_(std::move(folder)), platform_(engine::The<engine::Device>().platform) {
  const std::string text = engine::WriteJson(settings, true);
  settings_ = JsonManager::Deserialize<std::shared_ptr<ClientConfig>>(text).value();
  Must(WriteFileSoon(folder_ + "/resources/ClientConfig.json", text));
}

bool PackageWriter::IsEnciphered() const {
  return !settings_->FileDESEncryptorKey.empty() && !settings_->FileDESEncryptorIV.empty();
}

void PackageWriter::AddText(const std::string& name, const std::string& enciphered_name,
                            const std::string& text) const {
  if (IsEnciphered())
    Must(WriteFileSoon(folder_ + "/" + enciphered_name,
                       DESHelper::Encryptor(text, settings_->FileDESEncryptorKey, settings_->FileDESEncryptorIV)));
  else
    Must(WriteFileSoon(folder_ + "/" + name, text));
}

void PackageWriter::AddFiles(const std::string& source) const {
  for (const std::string& name : engine::FilesIn(source)) {
    const std::string text = Must(ReadFile(source + "/" + name));
    if (name == AppConst::ExtraFileName)
      AddText(name, settings_->encryptExtraName, text);
    else if (name == AppConst::PkgCustomCfgFileName)
      AddText(name, settings_->encryptPkgCustomCfgName, text);
    else
      Must(WriteFileSoon(folder_ + "/" + name, text));
  }
  for (const std::string& name : engine::FoldersIn(source)) {
    constexpr auto kHow = fs::copy_options::recursive | fs::copy_options::skip_existing;
    fs::copy(source + "/" + name, folder_ + "/" + name, kHow);
  }
}

void PackageWriter::AddServerFiles(const std::string& source) const {
  const std::string name = IsEnciphered() ? settings_->encrypServerJsonName : AppConst::LocalServerJsonZipFileName;
  ZipHelper::ZipFileDirectory(source, folder_ + "/" + name);
}

// ---- Bundles.

std::string PackageWriter::StoredName(const std::string& bundle) const {
  return settings_->DESKey.empty() ? bundle : DESHelper::GetRandomFileName();
}

void PackageWriter::AddBundle(const std::string& stored_name, std::string bytes) const {
  XORFileStream::XOR(bytes, settings_->XORKey);
  Must(WriteFileSoon(folder_ + "/" + platform_ + "/" + stored_name, bytes));
}

static std::pair<std::string, std::string> ManifestOf(const std::vector<BundleSource>& bundles) {
  Json dependencies = Json::object(), variants = Json::array();
  for (const BundleSource& bundle : bundles) {
    dependencies[bundle.content.name] = bundle.needs;
    if (!bundle.content.name.ends_with(AppConst::ExtName)) variants.push_back(bundle.content.name);
  }
  return {"AssetBundleManifest.manifest.json", engine::WriteJson({{"bundles", dependencies}, {"variants", variants}})};
}

void PackageWriter::AddBundles(const std::vector<BundleSource>& bundles) const {
  std::vector<AssetBundleMD5> entries(bundles.size());
  std::map<std::string, std::string> names{{platform_, StoredName(platform_)}};
  for (const BundleSource& bundle : bundles) names[bundle.content.name] = StoredName(bundle.content.name);

  engine::ParallelFor(static_cast<int>(bundles.size()), [&](int i) {
    const std::string& name = bundles[i].content.name;
    std::string bytes = BundleFile::Write(bundles[i].content);
    entries[i] = {name, static_cast<int64_t>(bytes.size()), MD5Job::Md5Sum(bytes)};
    AddBundle(names.at(name), std::move(bytes));
  });
  AddBundle(names.at(platform_), BundleFile::Write({platform_, platform_, false, {ManifestOf(bundles)}}));

  Json list = Json::object();
  for (const AssetBundleMD5& entry : entries) {
    list[entry.name] = {{"name", entry.name}, {"size", entry.size}, {"MD5", entry.MD5}};
  }
  const std::string text = engine::WriteJson(list, true), in_platform = platform_ + "/";
  AddText(in_platform + AppConst::FilesSizeName, in_platform + settings_->encryptFileListName, text);
  // The moment tells clients that this is another package, also if it holds the same: they forget what they downloaded.
  const auto moment = std::chrono::system_clock::now().time_since_epoch().count();
  AddText(in_platform + AppConst::FilesMD5Name, in_platform + settings_->encryptFileListMD5Name,
          MD5Job::Md5Sum(text) + "\n" + std::to_string(moment));
  if (!settings_->DESKey.empty()) {
    AddText(in_platform + "ABDESNameDict.json", in_platform + settings_->encrypABDESName,
            JsonManager::Serialize(names));
  }
}

}  // namespace pelm
