/*
 * Turns settings, plain files and bundles into the contents of a package folder. The constructor
 * writes the settings and keeps them parsed, and the other steps take their ciphers from that one
 * object, so names and contents follow the same rules throughout. Texts go out through AddText.
 * Bundles are written in parallel by AddBundles, which then adds the lists that describe them.
 */
#include "assets/pack/package_writer.h"

#include <chrono>
#include <filesystem>
#include <map>

#include "assets/bundles/bundle_cipher.h"
#include "assets/files/asset_bundle_md5.h"
#include "assets/files/zip_helper.h"
#include "assets/pack/bundle_sources.h"
#include "assets/pack/own_files.h"
#include "assets/pack/packed_assets.h"
#include "config/client/app_const.h"
#include "config/client/package_cipher.h"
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
  // The same text is parsed and written, so the writer works with just what the package will say.
  // It goes out unenciphered and under its own name, since it tells how the rest is enciphered.
  const std::string text = engine::WriteJson(settings, true);
  settings_ = JsonManager::Deserialize<std::shared_ptr<ClientConfig>>(text).value();
  Must(WriteFileSoon(folder_ + "/resources/ClientConfig.json", text));
}

void PackageWriter::AddText(const std::string& folder, const std::string& name, const std::string& text) const {
  const PackageCipher cipher(*settings_);
  // Only the name goes through the cipher; the folder in front of it stays as it is.
  Must(WriteFileSoon(folder_ + "/" + folder + cipher.NameOf(name), cipher.Covers(name) ? cipher.Encipher(text) : text));
}

void PackageWriter::AddFiles(const std::string& source) const {
  for (const std::string& name : engine::FilesIn(source)) AddText("", name, Must(ReadFile(source + "/" + name)));
  for (const std::string& name : engine::FoldersIn(source)) {
    // Skipping what exists keeps the ClientConfig.json that the constructor wrote, should the
    // sources hold one in resources too.
    constexpr auto kHow = fs::copy_options::recursive | fs::copy_options::skip_existing;
    fs::copy(source + "/" + name, folder_ + "/" + name, kHow);
  }
  // Works on the copies, after they are in place: it deletes each text that it has packed, and the
  // sources must keep theirs.
  PackAsBytesIn(folder_ + "/resources");
  RememberOwnFiles(source, folder_);
}

void PackageWriter::AddServerFiles(const std::string& source) const {
  const std::string name = PackageCipher(*settings_).NameOf(AppConst::LocalServerJsonZipFileName);
  ZipHelper::ZipFileDirectory(source, folder_ + "/" + name);
}

// ---- Bundles.

static std::pair<std::string, std::string> ManifestOf(const std::vector<BundleSource>& bundles) {
  Json dependencies = Json::object(), variants = Json::array();
  for (const BundleSource& bundle : bundles) {
    dependencies[bundle.content.name] = bundle.needs;
    if (!bundle.content.name.ends_with(AppConst::ExtName)) variants.push_back(bundle.content.name);
  }
  return {"AssetBundleManifest.manifest.json", engine::WriteJson({{"bundles", dependencies}, {"variants", variants}})};
}

void PackageWriter::AddBundles(const std::vector<BundleSource>& bundles) const {
  const BundleCipher cipher(*settings_);
  const std::string folder = platform_ + "/";
  // All names are settled before the parallel loop, so its threads only look them up. The manifest
  // goes by the platform's name.
  std::map<std::string, std::string> names{{platform_, cipher.NewNameFor(platform_)}};
  for (const BundleSource& bundle : bundles) names[bundle.content.name] = cipher.NewNameFor(bundle.content.name);
  const auto add = [&](const std::string& bundle, std::string bytes) {
    cipher.Encipher(bytes);
    Must(WriteFileSoon(folder_ + "/" + folder + names.at(bundle), bytes));
  };

  // One entry more than there are bundles: with 3 bundles, 0 to 2 are theirs and 3 is the
  // manifest's. Each turn of the loop writes its own entry, so no lock is needed.
  std::vector<AssetBundleMD5> entries(bundles.size() + 1);
  const BundleFile::Content manifest{platform_, platform_, false, {ManifestOf(bundles)}};
  engine::ParallelFor(static_cast<int>(entries.size()), [&](int i) {
    const BundleFile::Content& content = i < static_cast<int>(bundles.size()) ? bundles[i].content : manifest;
    std::string bytes = BundleFile::Write(content);
    // Size and MD5 are taken before add enciphers the bytes, so the list describes the plain
    // bundle and not the file on disk. It must also come before the bytes are moved away.
    entries[i] = {content.name, static_cast<int64_t>(bytes.size()), MD5Job::Md5Sum(bytes)};
    add(content.name, std::move(bytes));
  });

  Json list = Json::object();
  for (const AssetBundleMD5& entry : entries) {
    list[entry.name] = {{"name", entry.name}, {"size", entry.size}, {"MD5", entry.MD5}};
  }
  const std::string text = engine::WriteJson(list, true);
  AddText(folder, AppConst::FilesSizeName, text);
  // The moment tells clients that this is another package, also if it holds the same: they forget what they downloaded.
  const auto moment = std::chrono::system_clock::now().time_since_epoch().count();
  // The sum is that of the plain list, also where AddText enciphers the list itself.
  AddText(folder, AppConst::FilesMD5Name, MD5Job::Md5Sum(text) + "\n" + std::to_string(moment));
  if (cipher.HidesNames()) AddText(folder, PackageCipher::kBundleNames, JsonManager::Serialize(names));
}

}  // namespace pelm
