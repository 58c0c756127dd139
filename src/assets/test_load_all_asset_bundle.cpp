/*
 * Opens the bundles listed in the platform's manifest and loads what they hold, writing the
 * outcome to the log. The scene names are collected first, because a bundle with scenes can only
 * be loaded through them. For each bundle its dependencies are opened before it, and then the
 * contents of those newly opened are loaded. bundles_ keeps them open between steps and tells
 * which are done; of a bundle's variants it holds one at a time.
 */
#include "assets/test_load_all_asset_bundle.h"

#include <algorithm>
#include <filesystem>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/asset_bundle_manifest.h"
#include "assets/bundles/bundle_folders.h"
#include "config/data/json_manager.h"
#include "engine/asset/template.h"
#include "engine/base/text.h"
#include "engine/data/format.h"
#include "engine/device/device.h"
#include "engine/scene/scene_files.h"

namespace pelm {

using engine::Format;
using engine::The;

/// "icons.ormun3d.en" is the variant "en".
static std::string VariantOf(const std::string& bundle) {
  const auto parts = engine::Split(bundle, '.');
  return parts.size() < 3 ? "" : std::string(parts[2]);
}

// Takes off the last ending only: "town.ormun3d" becomes "town", but "icons.ormun3d.en" becomes
// "icons.ormun3d", which is the same for all its variants.
static std::string WithoutEnding(const std::string& bundle) { return std::filesystem::path(bundle).stem(); }

void TestLoadAllAssetBundle::OnStart() {
  LoadSceneConfig();
  CheckLoadAllABIsNormal();
}

void TestLoadAllAssetBundle::LoadSceneConfig() {
  // The extra names go in first, so they count even if the configuration can't be read.
  scene_names_ = extraSceneNames;
  auto config = JsonManager::DeserializeFile<std::map<std::string, std::vector<std::string>>>(scene_config);
  if (!config) return;
  // If the key is missing, this adds an empty list instead of failing.
  const std::vector<std::string>& names = (*config)["scene_name"];
  scene_names_.insert(scene_names_.end(), names.begin(), names.end());
}

std::string TestLoadAllAssetBundle::GetSceneName(const std::string& bundle) const {
  const std::string wanted = engine::Lower(WithoutEnding(bundle));
  // Case is ignored on both sides, but the listed spelling is returned: the bundle
  // "scenes_town.ormun3d" finds "Scenes_Town", and that name goes to the scene loader.
  const auto found = std::ranges::find(scene_names_, wanted, engine::Lower);
  return found == scene_names_.end() ? "" : *found;
}

void TestLoadAllAssetBundle::CheckLoadAllABIsNormal() {
  bundles_.clear();
  // The bundle that holds the manifest is named after the platform. Without it there is nothing to
  // go through, so a failure here throws instead of being logged.
  const auto bundle =
      AssetBundleLoadTask::LoadAssetbundleSync(BundleFolders::Package(), The<engine::Device>().platform);
  const auto manifest = bundle ? bundle->Load<AssetBundleManifest>("AssetBundleManifest") : nullptr;
  if (!manifest) throw std::runtime_error("Nothing says which bundles there are in " + BundleFolders::Package());
  for (const auto& [name, dependencies] : manifest->bundles) CheckWithDependencies(*manifest, name);
}

void TestLoadAllAssetBundle::CheckWithDependencies(const AssetBundleManifest& manifest, const std::string& name) {
  std::vector<std::string> needed = manifest.AllDependenciesOf(name);
  for (const std::string& other : needed) {
    const std::string variant = VariantOf(other);
    // Looked at before anything is opened, so a dependency is reported for each bundle that needs
    // it, even if it is already open.
    if (!variant.empty() && engine::Lower(variant) != "cn")
      The<engine::Log>().Info(Format("【资源包{0}】引用了非CN的变体资源{1}", name, other));
  }
  // Assets find those of other bundles only once these are open.
  needed.push_back(name);
  // The test itself does the opening. What stays in the list was opened just now; bundles that
  // were open before or failed to open drop out, so their contents aren't loaded here.
  std::erase_if(needed, [&](const std::string& bundle) { return bundles_.contains(bundle) || !Open(bundle); });
  for (const std::string& bundle : needed) {
    const auto open = bundles_.find(bundle);
    if (open == bundles_.end()) continue;  // another variant of it has taken its place
    open->second->HoldsScenes() ? LoadScene(bundle) : LoadAssets(bundle);
    if (bundle == name) The<engine::Log>().Info("已经加载出来资源：" + name);
  }
}

bool TestLoadAllAssetBundle::Open(const std::string& name) {
  // Done before the load, so the other variant is gone even if this one then fails to open.
  RemoveOtherVariant(name);
  auto bundle = AssetBundleLoadTask::LoadAssetbundleSync(BundleFolders::Package(), name);
  if (!bundle) return The<engine::Log>().Error(Format("【加载AssetBundle】{0}加载失败", name)), false;
  bundles_[name] = std::move(bundle);
  return true;
}

void TestLoadAllAssetBundle::RemoveOtherVariant(const std::string& name) {
  if (VariantOf(name).empty()) return;
  std::erase_if(bundles_, [&](const auto& loaded) {
    const std::string& other = loaded.first;
    // With "icons.ormun3d.cn" open, a call for "icons.ormun3d.en" removes it, since both are
    // "icons.ormun3d" without their last ending.
    if (VariantOf(other).empty() || WithoutEnding(other) != WithoutEnding(name)) return false;
    The<engine::Log>().Info("移除相同的变体资源：" + name + "另一个变体资源：" + other);
    return true;
  });
}

void TestLoadAllAssetBundle::LoadAssets(const std::string& name) {
  auto& log = The<engine::Log>();
  log.Info(Format("开始加载资源{0}的所有资源", name));
  // A shared pointer of its own keeps the bundle alive through the loop, whatever happens to the
  // entry in bundles_.
  const auto bundle = bundles_[name];
  for (const std::string& file : bundle->Names(engine::Type::Of<engine::SharedObject>())) {
    const auto asset = bundle->Load(file);
    if (!asset) continue;  // the log says why
    // Only templates can be copied into the scene; for other assets loading is the whole test.
    if (const auto* original = dynamic_cast<const engine::Template*>(asset.get())) {
      log.Warning("开始实例化资源：" + file);
      if (instantiateAssets) original->Copy().SetParent(&object());
      log.Warning(Format("实例化资源:{0}成功", file));
    }
    log.Warning("成功加载出的Object资源：" + file);
  }
  log.Info(Format("成功加载出来{0}的所有资源：", name));
}

void TestLoadAllAssetBundle::LoadScene(const std::string& name) {
  const std::string scene = GetSceneName(name);
  The<engine::Log>().Info("开始加载场景 1：" + scene);
  // A scene that isn't listed is reported and skipped. Others are added to what is open, because
  // replacing the current scene would end this object in the middle of its work.
  if (scene.empty())
    The<engine::Log>().Error("在场景配置SceneInfo.json中未找到场景:" + WithoutEnding(name));
  else
    The<engine::SceneFiles>().Load(scene, engine::Scenes::Mode::Additive);
  The<engine::Log>().Info("开始加载场景 2：" + scene);
}

void TestLoadAllAssetBundle::Describe(engine::TypeOf<TestLoadAllAssetBundle>& type) {
  type.Field<&TestLoadAllAssetBundle::scene_config>()
      .Field<&TestLoadAllAssetBundle::extraSceneNames>()
      .Field<&TestLoadAllAssetBundle::instantiateAssets>();
}

}  // namespace pelm
