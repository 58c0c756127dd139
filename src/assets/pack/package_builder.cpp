#include "assets/pack/package_builder.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <stdexcept>

#include "assets/bundles/asset_bundle_manifest.h"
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

namespace {

constexpr const char* kStampName = "/sources.txt";  // in the package: what it was made from

std::string Read(const std::string& path) {
  engine::FileContent content = engine::ReadFile(path);
  if (!content) throw std::runtime_error(content.error);
  return std::move(content.bytes);
}

/// Doesn't wait for the disk: a package that isn't whole has no stamp yet.
void Write(const std::string& path, std::string_view bytes) {
  fs::create_directories(fs::path(path).parent_path());
  if (!(std::ofstream(path, std::ios::binary) << bytes).flush()) throw std::runtime_error("can't write " + path);
}

/// Changes whenever a source changes, or the program that packs them.
std::string StampOf(const std::string& source, PackageForm form) {
  std::vector<std::string> lines;
  const auto add = [&](const fs::path& path) {
    lines.push_back(path.string() + " " + std::to_string(fs::file_size(path)) + " " +
                    std::to_string(fs::last_write_time(path).time_since_epoch().count()) + "\n");
  };
  for (const auto& entry : fs::recursive_directory_iterator(source)) {
    if (entry.is_regular_file()) add(entry.path());
  }
  add(fs::read_symlink("/proc/self/exe"));
  std::ranges::sort(lines);
  std::string stamp = form == PackageForm::Enciphered ? "enciphered\n" : "";
  for (const std::string& line : lines) stamp += line;
  return stamp;
}

void MakeKeys(Json& config) {
  config["XORKey"] = (DESHelper::GetRandomSeed() & 0xFF) | 1;
  config["DESKey"] = DESHelper::GetEncryptorKey();
  config["FileDESEncryptorKey"] = DESHelper::GetEncryptorKey();
  config["FileDESEncryptorIV"] = DESHelper::GetEncryptorIV();
  for (const char* name : {"encryptFileListName", "encryptFileListMD5Name", "encryptExtraName",
                           "encryptPkgCustomCfgName", "encrypABDESName", "encrypServerJsonName"}) {
    config[name] = DESHelper::GetRandomFileName();
  }
}

/// A package that is being made, in the form that its settings ask for.
class Package {
 public:
  Package(std::string folder, const Json& config) : folder_(std::move(folder)) {
    const std::string text = engine::WriteJson(config, true);
    config_ = JsonManager::Deserialize<std::shared_ptr<ClientConfig>>(text).value();
    Write(folder_ + "/resources/ClientConfig.json", text);
  }

  /// Copies what the package's sources hold as it is.
  void AddFiles(const std::string& source) const {
    for (const std::string& name : engine::FilesIn(source)) {
      const std::string text = Read(source + "/" + name);
      if (name == AppConst::ExtraFileName)
        AddText(name, config_->encryptExtraName, text);
      else if (name == AppConst::PkgCustomCfgFileName)
        AddText(name, config_->encryptPkgCustomCfgName, text);
      else
        Write(folder_ + "/" + name, text);
    }
    for (const std::string& name : engine::FoldersIn(source)) {
      constexpr auto kHow = fs::copy_options::recursive | fs::copy_options::skip_existing;
      fs::copy(source + "/" + name, folder_ + "/" + name, kHow);
    }
  }

  void AddServerFiles(const std::string& source) const {
    const std::string name = IsEnciphered() ? config_->encrypServerJsonName : AppConst::LocalServerJsonZipFileName;
    ZipHelper::ZipFileDirectory(source, folder_ + "/" + name);
  }

  void AddBundles(const std::vector<BundleSource>& bundles) const {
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
    AddText(in_platform + AppConst::FilesSizeName, in_platform + config_->encryptFileListName, text);
    AddText(in_platform + AppConst::FilesMD5Name, in_platform + config_->encryptFileListMD5Name, MD5Job::Md5Sum(text));
    if (!config_->DESKey.empty()) {
      AddText(in_platform + "ABDESNameDict.json", in_platform + config_->encrypABDESName,
              JsonManager::Serialize(names));
    }
  }

 private:
  bool IsEnciphered() const { return !config_->FileDESEncryptorKey.empty() && !config_->FileDESEncryptorIV.empty(); }

  void AddText(const std::string& name, const std::string& enciphered_name, const std::string& text) const {
    if (IsEnciphered())
      Write(folder_ + "/" + enciphered_name,
            DESHelper::Encryptor(text, config_->FileDESEncryptorKey, config_->FileDESEncryptorIV));
    else
      Write(folder_ + "/" + name, text);
  }

  std::string StoredName(const std::string& bundle) const {
    return config_->DESKey.empty() ? bundle : DESHelper::GetRandomFileName();
  }
  void AddBundle(const std::string& stored_name, std::string bytes) const {
    XORFileStream::XOR(bytes, config_->XORKey);
    Write(folder_ + "/" + platform_ + "/" + stored_name, bytes);
  }

  static std::pair<std::string, std::string> ManifestOf(const std::vector<BundleSource>& bundles) {
    Json dependencies = Json::object(), variants = Json::array();
    for (const BundleSource& bundle : bundles) {
      dependencies[bundle.content.name] = bundle.needs;
      if (!bundle.content.name.ends_with(AppConst::ExtName)) variants.push_back(bundle.content.name);
    }
    return {"AssetBundleManifest.manifest.json",
            engine::WriteJson({{"bundles", dependencies}, {"variants", variants}})};
  }

  const std::string folder_;
  const std::string platform_ = engine::The<engine::Device>().platform;
  std::shared_ptr<ClientConfig> config_;
};

}  // namespace

bool BuildPackage(const std::string& source, const std::string& target, PackageForm form) {
  const std::string stamp = StampOf(source, form);
  if (engine::ReadFile(target + kStampName).bytes == stamp) return false;
  if (engine::IsFolder(target) && !engine::IsFile(target + kStampName)) {
    throw std::runtime_error(target + " is there already, and no package that could be replaced");
  }

  const std::string fresh = target + ".new";
  fs::remove_all(fresh);
  Json config = engine::ParseJson(Read(source + "/package/resources/ClientConfig.json"));
  if (form == PackageForm::Enciphered) MakeKeys(config);
  const Package package(fresh, config);
  package.AddFiles(source + "/package");
  if (engine::IsFolder(source + "/server")) package.AddServerFiles(source + "/server");
  package.AddBundles(ReadBundleSources(source + "/bundles"));
  Write(fresh + kStampName, stamp);
  fs::remove_all(target);
  fs::rename(fresh, target);
  return true;
}

}  // namespace pelm
