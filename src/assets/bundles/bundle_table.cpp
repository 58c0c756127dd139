#include "assets/bundles/bundle_table.h"

#include <algorithm>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/variants.h"
#include "config/log/debug_log.h"
#include "engine/base/clock.h"
#include "engine/base/loading_time.h"

namespace pelm {

using engine::The;

BundleTable::BundleTable() = default;
BundleTable::~BundleTable() = default;

std::string BundleTable::RemapVariantName(const std::string& name) {
  const auto known = variant_names_.find(name);
  if (known != variant_names_.end()) return known->second;
  static const std::vector<std::string> none;
  const auto& variants = AssetBundleManifestObject ? AssetBundleManifestObject->variants : none;
  const VariantChoice choice = ChooseVariant(
      name, variants, {ConfigVariantName, LanguageVariantName, ReviewUIVariantName, ReviewArtVariantName});
  if (!choice.is_fitting) {
    DebugLog::LogErrorFormat(
        "[RemapVariantName]Ambigious asset bundle variant chosen because there was no matching active variant: {0}",
        choice.bundle);
  }
  return variant_names_[name] = choice.bundle;
}

// ---- Loading.

void BundleTable::LoadAssetBundle(const std::string& name, const std::string& holder, LoadedABType type,
                                  AssetBundleLoadCallBack callback) {
  const auto on_its_way = std::ranges::find(load_tasks_, name, &AssetBundleLoadTask::name);
  if (on_its_way != load_tasks_.end()) return (*on_its_way)->AddCallBack(holder, std::move(callback));

  if (const auto loaded = bundles_.find(name); loaded != bundles_.end()) {
    const std::shared_ptr<LoadedAB> bundle = loaded->second;
    if (type == LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE) bundle->Type = type;
    bundle->AddDependenciesBy(holder);
    if (callback) callback(bundle);
    return;
  }
  auto task = std::make_shared<AssetBundleLoadTask>(name, type, LoadDependencies(name));
  task->AddCallBack(holder, std::move(callback));
  load_tasks_.push_back(std::move(task));
}

/// Returns those that the bundle has to wait for.
std::vector<std::string> BundleTable::LoadDependencies(const std::string& name) {
  std::vector<std::string> dependencies;
  if (!AssetBundleManifestObject) return dependencies;
  being_requested_.push_back(name);
  for (const std::string& needed : AssetBundleManifestObject->DependenciesOf(name)) {
    const std::string bundle = RemapVariantName(needed);
    if (bundle.empty()) {
      DebugLog::LogErrorFormat("[LoadDependencies] there is an empty dependence:{0}", name);
    } else if (std::ranges::count(being_requested_, bundle) > 0) {
      DebugLog::LogErrorFormat("[LoadDependencies] {0} and {1} need each other", name, bundle);
    } else {
      LoadAssetBundle(bundle, name, LoadedABType::UNLOAD_BY_DEPENDENCES);
      dependencies.push_back(bundle);
    }
  }
  being_requested_.pop_back();
  return dependencies;
}

/// One that couldn't be loaded isn't waited for any longer.
bool BundleTable::IsWaiting(const AssetBundleLoadTask& task) const {
  return std::ranges::any_of(task.Dependeccies(), [&](const std::string& needed) {
    return std::ranges::count(load_tasks_, needed, &AssetBundleLoadTask::name) > 0;
  });
}

/// Opens for a while only, so that the picture doesn't stand still: enciphered bundles are read as a whole.
void BundleTable::UpdateLoadTasks() {
  const engine::LoadingTime time;
  for (const auto& task : std::vector(load_tasks_)) {  // calls may change the table
    if (!time.IsLeft()) return;
    if (!task->IsDone() || IsWaiting(*task) || std::erase(load_tasks_, task) == 0) continue;
    const std::shared_ptr<LoadedAB> bundle = task->OnFinish();
    if (bundle) {
      bundle->needed = task->Dependeccies();
      std::erase_if(bundle->needed, [&](const std::string& needed) { return !bundles_.contains(needed); });
      bundles_[bundle->name()] = bundle;
    } else {
      ReleaseDependencies(task->name(), task->Dependeccies());
    }
    task->CallBack(bundle);
  }
}

std::shared_ptr<LoadedAB> BundleTable::GetLoadedAssetBundle(const std::string& name, const std::string& holder) {
  const auto loaded = bundles_.find(name);
  std::set<std::string> seen;
  if (loaded == bundles_.end() || !IsWhole(*loaded->second, seen)) return nullptr;
  if (!holder.empty()) loaded->second->AddDependenciesBy(holder);
  return loaded->second;
}

/// Whether everything is there that it was loaded with, and so on.
bool BundleTable::IsWhole(const LoadedAB& bundle, std::set<std::string>& seen) const {
  return std::ranges::all_of(bundle.needed, [&](const std::string& name) {
    if (!seen.insert(name).second) return true;
    const auto needed = bundles_.find(name);
    return needed != bundles_.end() && IsWhole(*needed->second, seen);
  });
}

// ---- Letting go.

void BundleTable::Release(const std::string& bundle, const std::string& holder) {
  const auto loaded = bundles_.find(bundle);
  if (loaded != bundles_.end() && loaded->second->RemoveDependenciesBy(holder)) RemoveUnused(*loaded->second);
}

void BundleTable::ReleaseDependencies(const std::string& name, const std::vector<std::string>& needed) {
  for (const std::string& bundle : needed) Release(bundle, name);
}

/// Scenes are large and go at once. Everything else waits for a clean-up of the memory, and mostly for a while.
void BundleTable::RemoveUnused(LoadedAB& bundle) {
  constexpr double kDelay = 15;  // seconds
  if (bundle.bundle().HoldsScenes())
    RemoveAssetBundle(std::string(bundle.name()));
  else if (ReleaseMode == AssetBundleReleaseMode::DELAY || !IsGCInThisLoading)
    bundle.DelayRemoveTime = The<engine::Clock>().RealTime() + kDelay;
  else if (bundle.DelayRemoveTime)
    bundle.DelayRemoveTime = 0;
  else
    RemoveAssetBundle(std::string(bundle.name()));
}

void BundleTable::RemoveAssetBundle(const std::string& name) {
  const auto bundle = bundles_.extract(name);
  if (!bundle) return DebugLog::LogErrorFormat("[RemoveAssetBundleBundle]no this loaded bundle:{0}", name);
  ReleaseDependencies(name, bundle.mapped()->needed);
}

void BundleTable::ReleaseDependenceOnChangeScene() {
  for (const auto& [name, bundle] : std::map(bundles_)) {
    if (bundle->Type != LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE || !bundles_.contains(name)) continue;
    if (bundle->RemoveRootReference()) RemoveUnused(*bundle);
  }
}

void BundleTable::CheckDelayRemoveAB() {
  const double now = The<engine::Clock>().RealTime();
  const auto is_due = [&](const auto& entry) { return entry.second->DelayRemoveTime.value_or(now + 1) <= now; };
  for (auto due = bundles_.begin(); (due = std::ranges::find_if(bundles_, is_due)) != bundles_.end();) {
    const std::shared_ptr<LoadedAB> bundle = due->second;
    bundle->DelayRemoveTime.reset();
    if (bundle->IsNoDependenciesBy()) RemoveAssetBundle(bundle->name());  // with others that only it has held
  }
}

void BundleTable::UnloadAll() {
  load_tasks_.clear();
  bundles_.clear();
  variant_names_.clear();
}

}  // namespace pelm
