/*
 * Keeps one pool per name in a map and hands out copies. A request goes through CreatePool, which
 * finds or builds the pool, taking the template from the asset bundles if the caller brings none,
 * and stamps the entry with the game time. CreateObject then borrows a copy from that pool.
 * CollectIdlePools goes by the stamp to choose pools to end, and Clear ends them, giving a
 * template back to the bundles if the pool was built with one from there.
 */
#include "assets/pools/pool_module.h"

#include "assets/asset_bundle_module.h"
#include "assets/pools/pool_ctrl.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/base/clock.h"
#include "engine/object/scenes.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

constexpr const char* kOwnerTag = "_Pool";  // under which the asset bundles note that a pool holds a template

void Describe(engine::TypeOf<PoolRootType>& type) { type.ForScripts().AllConstants(); }

SceneObject& PoolRoot(PoolRootType type) {
  return RootObject(type == PoolRootType::ACTOR ? "ActorRoot" : "SkillRoot");
}

namespace {
struct Roots {
  std::map<std::string, engine::Ref<SceneObject>> by_name;
  ~Roots() {
    for (const auto& [name, root] : by_name) {
      if (root) root->Destroy();
    }
  }
};
}  // namespace

SceneObject& RootObject(const std::string& name) {
  // The entry is filled through this reference. If its object has been destroyed meanwhile, it
  // tests as null and is looked up or made again.
  engine::Ref<SceneObject>& root = OfVisit<Roots>().by_name[name];
  if (!root) root = The<engine::Scenes>().FindObject(name);
  if (!root) {
    root = The<engine::Scenes>().Active().Create(name);
    root->SurviveSceneChanges();
  }
  return *root;
}

SceneObject* PoolModule::Load(const std::string& name) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  SceneObject* prefab = bundles ? bundles->LoadPrefabSync(name, kOwnerTag) : nullptr;
  if (!prefab) DebugLog::LogErrorFormat("ResourceManager.Load:null == kPrefab : {0}", name);
  return prefab;
}

PoolModule::PoolPtr PoolModule::CreatePool(const std::string& name, SceneObject* prefab, int preloadCount,
                                           bool activateChildren, SceneObject* parent,
                                           GameObjectPool::InitializeFunc initFunc) {
  auto known = pools_.find(name);
  if (known == pools_.end()) {
    // Noted before Load fills in prefab. Afterwards each template would look like the caller's,
    // and Clear would never give the bundles' own back.
    const bool is_from_bundle = !prefab;
    if (!prefab) prefab = Load(name);
    if (!prefab) return nullptr;
    auto pool =
        std::make_shared<GameObjectPool>(name, prefab, preloadCount, std::move(initFunc), activateChildren, parent);
    known = pools_.insert_or_assign(name, Entry{std::move(pool), is_from_bundle, 0}).first;
  } else {
    GameObjectPool& pool = *known->second.pool;
    if (!pool.Prefab()) pool.SetPrefab(prefab ? prefab : Load(name));
    if (!pool.Parent()) pool.SetParent(parent);
  }
  known->second.last_use = The<engine::Clock>().Time();
  return known->second.pool;
}

SceneObject* PoolModule::CreateObject(const std::string& name, SceneObject* prefab, bool activateChildren,
                                      engine::Vector3 position, engine::Quaternion rotation, SceneObject* parent) {
  if (!parent) {
    if (!root_) root_ = The<engine::Scenes>().FindObject("PoolRoot");
    if (!root_) root_ = The<engine::Scenes>().Active().Create("PoolRoot");
    parent = root_.Get();
  }
  PoolPtr pool = CreatePool(name, prefab, 0, activateChildren, parent);
  if (!pool) {
    DebugLog::LogErrorFormat("CreatePool null : {0}", name);
    return nullptr;
  }
  const PoolCtrl* copy = Lend(*pool, position, rotation, false);
  if (!copy) {
    DebugLog::LogErrorFormat("CreateObject null : {0}", name);
    return nullptr;
  }
  return &copy->object();
}

void PoolModule::Clear(bool immediately, const std::string& name) {
  auto gone = pools_.extract(name);  // first, because what ends with a copy may ask for pools
  if (!gone) return;
  gone.mapped().pool->ClearAll(immediately);
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  if (bundles && gone.mapped().is_from_bundle) bundles->ReleaseResource(name, kOwnerTag, true);
}

void PoolModule::Clear(bool immediately) {
  // Clear takes entries out of pools_, so the names are copied before the first one goes.
  std::vector<std::string> names;
  for (const auto& [name, entry] : pools_) names.push_back(name);
  for (const std::string& name : names) Clear(immediately, name);
}

void PoolModule::Release() {
  // Goes through a copy of the map, so a change to pools_ during UnSpawnAll can't upset the loop,
  // and its shared pointers keep the pools alive.
  for (const auto& [name, entry] : std::map(pools_)) entry.pool->UnSpawnAll();
}

void PoolModule::OnUpdate() {
  const double now = The<engine::Clock>().Time();
  // With the defaults there must be at least 6 pools, and after a collection at time 100 the next
  // comes at 130 or later.
  if (!GCPoolActive || pools_.size() <= GCAbove || now - last_collection_ < GCInterval) return;
  last_collection_ = now;
  CollectIdlePools(GCTime);
}

void PoolModule::CollectIdlePools(double idle_time) {
  std::vector<std::string> idle;
  for (const auto& [name, entry] : pools_) {
    // Counts those already chosen as gone: of 8 pools with GCAbove at 5, at most 3 are picked, in
    // order of name and not of idleness.
    if (pools_.size() - idle.size() <= GCAbove) break;
    const double unused = The<engine::Clock>().Time() - entry.last_use;
    // The comparison is strict, so GCNow, which passes 0, spares a pool asked for at this same
    // moment.
    if (entry.pool->GetActiveCount() == 0 && unused > idle_time) idle.push_back(name);
  }
  for (const std::string& name : idle) Clear(GCImmediately, name);
}

}  // namespace pelm
