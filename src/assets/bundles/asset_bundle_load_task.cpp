/*
 * Loads one bundle for all who asked for it while it was on its way. The task gathers requests,
 * counts as done from the next frame on, and reads the file in OnFinish; CallBack then passes the
 * result to each request.
 */
#include "assets/bundles/asset_bundle_load_task.h"

#include "assets/bundles/bundle_cipher.h"
#include "assets/bundles/bundle_folders.h"
#include "config/client/client.h"
#include "config/device/device_tool.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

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

// A task begun in frame 10 is done from frame 11 on, so requests made in the same frame can still
// join it. No reading happens in between.
bool AssetBundleLoadTask::IsDone() const { return The<engine::Clock>().Frame() > start_frame_; }

std::shared_ptr<LoadedAB> AssetBundleLoadTask::OnFinish() {
  auto bundle = LoadAssetbundleSync(The<BundleFolders>().GetDataReadPath(name_), name_);
  if (!bundle) return nullptr;
  auto loaded = std::make_shared<LoadedAB>(std::move(bundle), type_);
  // One hold for each request, set before anyone gets the bundle.
  for (const Request& request : requests_) loaded->AddDependenciesBy(request.holder);
  // Resident bundles have their assets read ahead, except where memory is low.
  if (type_ == LoadedABType::RESIDENT && DeviceTool::MemoryLevel() != DeviceLevel::Low) loaded->LoadAllAssets();
  return loaded;
}

void AssetBundleLoadTask::CallBack(const std::shared_ptr<LoadedAB>& bundle) const {
  for (const Request& request : requests_) {
    // Guarded one by one, so that a callback that throws doesn't keep the others from theirs. They
    // get null if loading failed.
    if (request.callback) engine::Guard("[UpdateAssetBundleLoad]", [&] { request.callback(bundle); });
  }
}

std::shared_ptr<Bundle> AssetBundleLoadTask::LoadAssetbundleSync(const std::string& folder, const std::string& name) {
  std::shared_ptr<Bundle> bundle;
  engine::Guard(("[BundleLoad] " + name).c_str(), [&] {
    // Bundles in the package are opened through the cipher, which also gives their file names;
    // those from other folders lie there under their plain names. The result stays null if opening
    // fails.
    if (folder == BundleFolders::Package()) {
      const BundleCipher cipher(Client::Client_Config());
      bundle = cipher.Open(folder + cipher.NameOf(name));
    } else {
      bundle = std::make_shared<Bundle>(engine::BundleFile::Open(folder + name, BundleFolders::DoubtDownloads));
    }
  });
  return bundle;
}

}  // namespace pelm
