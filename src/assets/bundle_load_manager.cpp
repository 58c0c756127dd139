/*
 * Runs the start of the asset bundles as a routine that can be stopped, and offers helpers for
 * bundle names and copies of templates. A start sets up AssetBundleModule, waits for its preload,
 * calls back and then marks the bundles as ready.
 */
#include "assets/bundle_load_manager.h"

#include "assets/asset_bundle_module.h"
#include "config/files/cache_stream.h"
#include "config/log/debug_log.h"
#include "config/my_component_ctrl.h"

namespace pelm {

static constexpr std::string_view kEnding = ".ormun3d";

BundleLoadManager& BundleLoadManager::GetInst() {
  return MyComponentCtrl::Only<BundleLoadManager>("_BundleLoadManager");
}

void BundleLoadManager::ABLoadMgrInit(std::function<void()> initOK) {
  // Ends a start that is still waiting, so that its callback doesn't come as well.
  start_.Stop();
  start_ = StartRoutine(Start(std::move(initOK)));
}

engine::Routine BundleLoadManager::Start(std::function<void()> initOK) {
  // Has to come first, as GetInst returns null before it.
  AssetBundleModule::Initialize();
  co_await AssetBundleModule::GetInst()->PreloadOnStart();
  // Runs before the flag is set, so during a first start the callback still sees IsBundleInitOk as
  // false.
  if (initOK) initOK();
  IsBundleInitOk = true;
  DebugLog::LogFormat("[BundleLoad]Initialize finish.");
  CacheStream::Clear();
}

std::string BundleLoadManager::FullABNameToShortABName(std::string_view name) {
  std::string short_name(name.substr(name.rfind('/') + 1));
  // Removes the ending wherever it occurs, not just at the end.
  for (size_t at; (at = short_name.find(kEnding)) != short_name.npos;) short_name.erase(at, kEnding.size());
  return short_name;
}

std::string BundleLoadManager::FullAssetNameToShortAssetName(std::string_view name) {
  name.remove_prefix(name.rfind('/') + 1);  // npos + 1 is the whole name
  // Cuts at the last dot only, so "a.b.template" gives "a.b". Without a dot the name stays whole.
  return std::string(name.substr(0, name.rfind('.')));
}

engine::SceneObject* BundleLoadManager::InstantiateObject(const engine::SceneObject* prefab, const std::string& name,
                                                          engine::SceneObject* parent) {
  if (!prefab) return nullptr;
  auto copy = engine::CopyOf(*prefab);
  copy->name = name;  // before anything in it wakes up
  // The template's own scale, position and rotation are dropped, so the copy sits exactly on its
  // parent.
  copy->SetLocalScale(engine::kOne);
  copy->SetLocalPosition(engine::kZero);
  copy->SetLocalRotation(engine::kNoRotation);
  return &engine::SceneObject::Place(std::move(copy), parent);
}

}  // namespace pelm
