/*
 * Starts the bundle system and turns requests for templates into numbered, cancellable loads. The
 * state lies in Loads, which belongs to the visit: the open requests own their callbacks, and
 * preloads counts what has to be given back. A load goes to AssetBundleModule; when it comes back,
 * KeepOrUnhold settles the hold on the bundle, and then the request is answered if it is still
 * open. ReleaseResource counts down, and the last release ends the pool and gives up the hold.
 * Reset drops all of this at once.
 */
#include "assets/resource_manager.h"

#include <map>

#include "assets/asset_bundle_module.h"
#include "assets/bundle_load_manager.h"
#include "assets/pools/pool_module.h"
#include "assets/ui_config.h"
#include "config/log/debug_log.h"
#include "config/log/script_stack.h"
#include "config/my_component_ctrl.h"
#include "config/visit.h"
#include "engine/base/log.h"
#include "engine/material/sprite.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::SceneObject;

ResourceManager& ResourceManager::GetInst() { return MyComponentCtrl::Only<ResourceManager>("_ResourceManager"); }

// ---- The start.

void ResourceManager::LoadResource(std::function<void()> completion) {
  DebugLog::LogFormat("[ResMgr] Init ab system.");
  // Queued before the flags are looked at, so that all three cases, loaded, loading and not
  // started, are served by the one list that OnLoaded empties.
  if (completion) waiting_.push_back(std::move(completion));
  if (ResourceLoadOk) return OnLoaded();
  if (ResourceLoading) return;
  ResourceLoading = true;
  BundleLoadManager::GetInst().ABLoadMgrInit([self = engine::Ref(this)] {
    if (!self) return;
    // Comes before OnLoaded, so the completions find the UI configuration already loaded.
    engine::The<UIConfig>().Load();
    self->OnLoaded();
  });
}

void ResourceManager::OnLoaded() {
  ResourceLoadOk = true;
  ResourceLoading = false;
  // The list is taken out before the calls. A completion that calls LoadResource again finds
  // ResourceLoadOk set and runs its own new list, without touching the one being walked.
  for (const auto& completion : std::exchange(waiting_, {})) engine::Guard("[ResMgr]", completion);
}

bool ResourceManager::CheckAndListenLoadFinish(std::function<void()> listener) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return bundles && bundles->CheckAndListenLoadFinish(std::move(listener));
}

// ---- Requests. What they lead to looks here whether it is still wanted.

namespace {

using Callback = ResourceManager::Callback;

/// What was asked for and has to be given back. Its bundle is held once, however often that was.
struct Preload {
  int count = 0;
  // Set when the first wanted load arrives. It stays false if the release comes before that.
  bool is_held = false;
  bool has_pool = false;
};

struct Loads {
  // The only lasting owner of the callbacks: erasing an entry makes the weak pointer in its
  // Request expire, and that is how a request is given up.
  std::map<int, std::shared_ptr<const Callback>> requests;
  int latest_request = 0;
  std::map<std::string, Preload> preloads;
  // Only its lifetime matters. Reset replaces it, and the weak pointers that Season handed out
  // expire.
  std::shared_ptr<const void> season = std::make_shared<char>();
};

struct Request {
  int id = ++OfVisit<Loads>().latest_request;
  std::weak_ptr<const Callback> callback;

  explicit Request(Callback call) {
    const auto held = std::make_shared<const Callback>(std::move(call));
    callback = held;
    OfVisit<Loads>().requests[id] = held;
  }
  bool IsGivenUp() const { return callback.expired(); }
  void Answer(engine::Object* thing) const {
    // Checked before the erase: after Reset the numbers start again at 1, and a late answer to an
    // old request 1 must not remove the new one. The pointer also keeps the callback alive once
    // its entry is gone.
    const auto call = callback.lock();
    if (!call) return;
    OfVisit<Loads>().requests.erase(id);
    if (*call) (*call)(thing);
  }
};

bool IsPanel(const std::string& name) { return name.find("_Panel") != name.npos; }

void Unhold(const std::string& name) {
  if (AssetBundleModule* bundles = AssetBundleModule::GetInst()) bundles->ReleaseResource(name, "", true);
}

/// Every load takes a hold on the template's bundle. Gives it back if it is one too many.
void KeepOrUnhold(const std::string& name, bool is_wanted) {
  auto& preloads = OfVisit<Loads>().preloads;
  // Panels that were never counted keep a hold for each load, and ReleaseResource gives these back
  // one by one.
  if (is_wanted && IsPanel(name) && !preloads.contains(name)) return;
  const auto preload = preloads.find(name);
  // Two loads of "Hero" make count 2. The first to arrive sets is_held and keeps its hold, the
  // second gives its own back. A load that failed, was given up, or arrives after the last release
  // gives its hold back too.
  if (is_wanted && preload != preloads.end() && !preload->second.is_held)
    preload->second.is_held = true;
  else
    Unhold(name);
}

int Load(const std::string& name, Callback callback) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  const Request request(std::move(callback));
  if (!bundles) {
    DebugLog::LogErrorFormat("[ResMgr] There are no bundles yet to load {0} from", name);
    // The callback runs here, before the caller has received the request's number.
    request.Answer(nullptr);
    return request.id;
  }
  bundles->LoadPrefabAsync(name, [=](SceneObject* prefab) {
    // Has to come before Answer, which erases the request. Afterwards IsGivenUp would be true, and
    // the hold would go back even for a template in use.
    KeepOrUnhold(name, prefab && !request.IsGivenUp());
    request.Answer(prefab);
  });
  return request.id;
}

}  // namespace

// Only silences the answer. The count in preloads stays as it is, so the ReleaseResource for this
// request is still due.
void ResourceManager::CloseCallBack(int request) { OfVisit<Loads>().requests.erase(request); }
bool ResourceManager::IsWanted(int request) { return OfVisit<Loads>().requests.contains(request); }
std::weak_ptr<const void> ResourceManager::Season() { return OfVisit<Loads>().season; }

void ResourceManager::Reset() {
  OfVisit<Loads>() = {};
  ResourceManager& self = GetInst();
  // If no start was under way, ResourceLoadOk and the bundles stay as they are. Otherwise those
  // waiting for the start are dropped without a call.
  if (!std::exchange(self.ResourceLoading, false)) return;
  BundleLoadManager::GetInst().GiveUpStart();
  self.waiting_.clear();
}

// ---- Templates.

int ResourceManager::LoadPrefabAsync(const std::string& name, Callback callback) {
  // Counted when asked for, not on arrival, so that a release in between finds the entry.
  if (!IsPanel(name)) ++OfVisit<Loads>().preloads[name].count;
  return Load(name, std::move(callback));
}

SceneObject* ResourceManager::LoadPrefabSync(const std::string& name) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return bundles ? bundles->LoadPrefabSync(name) : nullptr;
}

int ResourceManager::LoadPrefabAsyncAndCreatePool(const std::string& name, Callback callback, PoolRootType root) {
  Preload& preload = OfVisit<Loads>().preloads[name];
  ++preload.count;
  // Marked before Load, because the answer can come while Load is still running. Panels are
  // counted here as well, since their pool has to be ended by ReleaseResource.
  preload.has_pool = true;
  const int id = Load(name, [=](engine::Object*) {
    AssetBundleModule* bundles = AssetBundleModule::GetInst();
    const auto pool = bundles ? bundles->PreloadPrefabSync(name, root) : nullptr;
    if (callback) callback(pool.get());
  });
  auto& requests = OfVisit<Loads>().requests;
  const auto unanswered = requests.find(id);
  // GetInst can't be null here: without bundles, Load has already answered and erased the request,
  // and the first condition fails.
  if (unanswered != requests.end() && !AssetBundleModule::GetInst()->HasPrefab(name)) {
    requests.erase(unanswered);  // the bundles tell nobody of a name that they don't know
    if (callback) callback(nullptr);
  }
  return id;
}

/// A script's table may change while one goes through it.
static std::vector<std::pair<std::string, engine::Value>> EntriesOf(const engine::Table& table) {
  std::vector<std::pair<std::string, engine::Value>> entries;
  table.ForEach([&](const engine::Value& key, const engine::Value& value) {
    entries.emplace_back(key.As<std::string>(), value);
  });
  return entries;
}

void ResourceManager::PreloadPrefabListAsync(const engine::Table& names, const Callback& callback) {
  for (const auto& [name, root] : EntriesOf(names)) {
    // The callback comes once for each name, not once for the list. The numbers are dropped, so
    // CloseCallBack can't be used on single ones.
    LoadPrefabAsyncAndCreatePool(name, callback, root.As<PoolRootType>());
  }
}

void ResourceManager::ReleaseResource(const std::string& name) {
  auto& preloads = OfVisit<Loads>().preloads;
  const auto known = preloads.find(name);
  if (known == preloads.end()) {
    if (IsPanel(name)) return Unhold(name);
    DebugLog::LogErrorFormat("[ReleaseResource]not preload this assetbundle:{0}", name);
    return LogScriptStack();
  }
  if (--known->second.count > 0) return;
  // Copied, because the erase destroys the entry. That comes before Clear, so calls made while the
  // copies end no longer find it; the bundle is let go last, after the copies made from it.
  const Preload preload = known->second;
  preloads.erase(known);
  if (preload.has_pool) Module<PoolModule>().Clear(true, name);
  if (preload.is_held) Unhold(name);
}

void ResourceManager::ClearPoolByList(const engine::Table& names) {
  for (const auto& [name, value] : EntriesOf(names)) {
    // Takes one off the count, so a pool that was asked for twice outlives the first call.
    if (Module<PoolModule>().CheckPoolExist(name)) ReleaseResource(name);
  }
}

void ResourceManager::Print() {
  for (const auto& [name, preload] : OfVisit<Loads>().preloads) DebugLog::LogFormat("[m_kPreloadDict]{0}", name);
}

void ResourceManager::Describe(engine::TypeOf<ResourceManager>& type) {
  using Text = const std::string&;
  // Default arguments don't come along with a function's address, so the shorter forms are given
  // as lambdas. LoadPrefabAsyncAndCreatePool is offered without its root, which is then OTHER.
  type.ForScripts("LuaFramework")
      .Static<&LoadPrefabAsync>()
      .Static("LoadPrefabAsync", [](Text name) { return LoadPrefabAsync(name); })
      .Static<&LoadPrefabSync>()
      .Static("LoadPrefabAsyncAndCreatePool",
              [](Text name, Callback callback) { return LoadPrefabAsyncAndCreatePool(name, callback); })
      .Static("LoadPrefabAsyncAndCreatePool", [](Text name) { return LoadPrefabAsyncAndCreatePool(name); })
      .Method("PreloadPrefabListAsync",
              [](ResourceManager&, engine::Table names, Callback callback) { PreloadPrefabListAsync(names, callback); })
      .Static<&CloseCallBack>()
      .Static<&ReleaseResource>()
      .Method("ClearPoolByList", [](ResourceManager&, engine::Table names) { ClearPoolByList(names); })
      .Method("Print", [](ResourceManager&) { Print(); })
      .Static<&PreloadLog>()
      .Static<&CheckAndListenLoadFinish>();

  type.Static<&LoadConfig>()
      .Static<&LoadConfigBytes>()
      .Static<&LoadMultiVersionConfig>()
      .Static<&LoadMultiVersionConfigBytes>()
      .Static<&LoadMultiLngConfig>()
      .Static<&LoadMultiLngConfigBytes>()
      .Static<&GetConfigFileMD5>()
      .Static<&GetConfigVariantName>()
      .Static<&LoadFile>()
      .Static<&LoadLuaFile>()
      .Static<&LoadPrefabFromResource>()
      .Static<&LoadSpriteFromResources>()
      .Static<&GetResourceSaveVersion>()
      .Static<&GetResourceSaveLastVersion>();
}

}  // namespace pelm
