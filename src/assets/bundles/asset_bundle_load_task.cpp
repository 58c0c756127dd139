#include "assets/bundles/asset_bundle_load_task.h"

#include <map>

#include "assets/bundles/bundle_folders.h"
#include "assets/files/streaming_assets_loader.h"
#include "config/client/client.h"
#include "config/data/json_manager.h"
#include "config/device/device_tool.h"
#include "config/log/debug_log.h"
#include "engine/base/clock.h"

namespace pelm {

using engine::Bundle;
using engine::The;

AssetBundleLoadTask::AssetBundleLoadTask(std::string name, LoadedABType type, std::vector<std::string> dependencies)
    : name_(std::move(name)),
      type_(type),
      dependencies_(std::move(dependencies)),
      start_frame_(The<engine::Clock>().Frame()) {}

void AssetBundleLoadTask::AddCallBack(std::string holder, AssetBundleLoadCallBack callback) {
  requests_.push_back({std::move(holder), std::move(callback)});
}

bool AssetBundleLoadTask::IsDone() const { return The<engine::Clock>().Frame() > start_frame_; }

std::shared_ptr<LoadedAB> AssetBundleLoadTask::OnFinish() {
  auto bundle = LoadAssetbundleSync(The<BundleFolders>().FolderOf(name_), name_);
  if (!bundle) return nullptr;
  auto loaded = std::make_shared<LoadedAB>(std::move(bundle), type_);
  for (const Request& request : requests_) loaded->AddDependenciesBy(request.holder);
  if (type_ == LoadedABType::RESIDENT && DeviceTool::MemoryLevel() != DeviceLevel::Low) loaded->bundle().LoadAll();
  return loaded;
}

void AssetBundleLoadTask::CallBack(const std::shared_ptr<LoadedAB>& bundle) const {
  for (const Request& request : requests_) {
    if (request.callback) engine::Guard("[UpdateAssetBundleLoad]", [&] { request.callback(bundle); });
  }
}

/// The names under which the package keeps its bundles, if it doesn't keep them under their own.
static std::string GetABDESName(const std::string& name) {
  if (Client::Client_Config().DESKey.empty()) return name;
  static std::map<std::string, std::string> names;
  if (names.empty()) {
    const bool is_enciphered = Client::CheckABDESFlieIsEncrypt();
    const std::string path =
        BundleFolders::Package() + (is_enciphered ? Client::Client_Config().encrypABDESName : "ABDESNameDict.json");
    if (is_enciphered) DebugLog::LogFormat("ABDESNameDict.json加密后的文件:{0}", path);
    if (const auto text = StreamingAssetsLoader::LoadString(path, is_enciphered))
      names = JsonManager::Deserialize<std::map<std::string, std::string>>(*text).value_or(names);
  }
  const auto known = names.find(name);
  if (known == names.end()) throw std::runtime_error("the package has no such bundle");
  return known->second;
}

std::shared_ptr<Bundle> AssetBundleLoadTask::LoadAssetbundleSync(const std::string& folder, const std::string& name) {
  std::shared_ptr<Bundle> bundle;
  engine::Guard(("[BundleLoad] " + name).c_str(), [&] {
    const bool is_in_package = folder == BundleFolders::Package();
    const std::string path = folder + (is_in_package ? GetABDESName(name) : name);
    const int key = is_in_package ? Client::Client_Config().XORKey : 0;
    bundle = key ? StreamingAssetsLoader::LoadXORBundle(path, key)
                 : std::make_shared<Bundle>(engine::BundleFile::Open(path));
  });
  return bundle;
}

}  // namespace pelm
