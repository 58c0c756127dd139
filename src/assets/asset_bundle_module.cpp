/*
 * Finds the bundle for a template, picture, sound, scene or script, has BundleTable load and hold
 * it, and then takes the asset out of it. Asynchronous requests go through LoadAssetAsync, which
 * waits for the bundle and then, if the asset isn't there yet, queues an AssetLoad that Update
 * works off frame by frame. Synchronous ones go through LoadAssetSync, which only looks into
 * bundles that are already loaded. So Initialize has to come first, then PreloadOnStart, which
 * also fills the table that template names are looked up in.
 */
#include "assets/asset_bundle_module.h"

#include <algorithm>

#include "assets/bundles/asset_bundle_load_task.h"
#include "assets/bundles/bundle_folders.h"
#include "assets/pools/pool_ctrl.h"
#include "assets/pools/pool_module.h"
#include "assets/resource_manager.h"
#include "assets/ui_config.h"
#include "config/client/app_const.h"
#include "config/client/client.h"
#include "config/data/json_manager.h"
#include "config/device/device_tool.h"
#include "config/log/debug_log.h"
#include "config/log/script_stack.h"
#include "config/servers/debug_config.h"
#include "config/texts/language_mgr.h"
#include "engine/asset/data_file.h"
#include "engine/asset/template.h"
#include "engine/audio/sound_clip.h"
#include "engine/base/loading_time.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/material/sprite.h"
#include "engine/object/scenes.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::The;
using engine::Type;

static engine::Ref<AssetBundleModule> instance;

AssetBundleModule* AssetBundleModule::GetInst() { return instance.Get(); }

/// The one that the update has chosen, or else the package's. Null if there is none.
static std::shared_ptr<AssetBundleManifest> GetMainBundleManifest() {
  // An updated manifest wins. Otherwise the package's is read on the spot, from the bundle that is
  // named after the platform.
  if (const auto& manifest = The<BundleFolders>().manifest) return manifest;
  const auto bundle =
      AssetBundleLoadTask::LoadAssetbundleSync(BundleFolders::Package(), The<engine::Device>().platform);
  return bundle ? bundle->Load<AssetBundleManifest>("AssetBundleManifest") : nullptr;
}

// Can be called again: the object is made once and outlives scene changes, while its contents are
// reset and the settings read anew.
void AssetBundleModule::Initialize() {
  if (!instance) {
    auto& object = The<engine::Scenes>().Active().Create("AssetBundleModule");
    object.SurviveSceneChanges();
    instance = object.Add<AssetBundleModule>();
    DebugLog::LogFormat("[AssetBundleModule.Initialize]Initialize instance");
  }
  // Has to come before the variant names are set below, since it empties them. The language
  // variant stays empty until PreloadOnStart asks for it.
  instance->AssetBundleModuleReset();

  instance->AssetBundleManifestObject = GetMainBundleManifest();

  instance->ConfigVariantName = DebugConfig::Instance().GetConfigType();
  if (instance->ConfigVariantName.empty()) {
    DebugLog::LogWarningFormat("[AssetBundleModule.Initialize]config type is empty");
  }
  instance->ReviewUIVariantName = engine::Lower(Client::Client_Config().ReviewUI);
  instance->ReviewArtVariantName = engine::Lower(Client::Client_Config().ReviewArtContent);
  // Only devices with much memory put off the release of bundles.
  instance->ReleaseMode = DeviceTool::MemoryLevel() == DeviceLevel::High ? AssetBundleReleaseMode::DELAY
                                                                         : AssetBundleReleaseMode::IMMEDIATELY;
}

void AssetBundleModule::AssetBundleModuleReset() {
  asset_loads_.clear();
  UnloadAll();
  ConfigVariantName = LanguageVariantName = ReviewUIVariantName = ReviewArtVariantName = "";
}

void AssetBundleModule::GetLanguageGameSetting() { LanguageVariantName = LanguageMgr::Instance().Variant(); }

std::string AssetBundleModule::GetABFileName(const std::string& name, const std::string& extension) {
  // emplace leaves an entry that exists as it is, so the first extension given for a name stays.
  static std::map<std::string, std::string> names;
  return names.emplace(name, name + extension).first->second;
}

static std::string FileOf(const std::string& name) { return AssetBundleModule::GetABFileName(name, AppConst::ExtName); }

// ---- Every frame.

void AssetBundleModule::Update() {
  // Noted before the updates, so that the listener is called in the very frame in which the last
  // load ends, and not in idle frames.
  const bool was_loading = IsLoadingAB();
  UpdateLoadTasks();
  UpdateAssetLoads();
  // The listener is taken out before it is called, so it can register another one without losing
  // it when it returns.
  if (was_loading && !IsLoadingAB() && finish_listener_) std::exchange(finish_listener_, {})();
}

/// Reads for a while only, so that the picture doesn't stand still.
void AssetBundleModule::UpdateAssetLoads() {
  // One time limit for all loads of this frame. When it is used up, the remaining loads aren't
  // read any further, but those that are done still finish.
  const engine::LoadingTime time;
  for (const auto& load : std::vector(asset_loads_)) {  // calls may change the list
    if (!load->CanBegin()) continue;
    while (!load->IsRead() && time.IsLeft()) load->Continue();
    // A call made earlier in this loop may have reset the module. The load is then in the copy
    // only, erase returns 0 and its callbacks stay silent. Taking it off the list before OnFinish
    // also keeps new requests from joining a load that is already finishing.
    if (load->IsDone() && std::erase(asset_loads_, load) > 0) load->OnFinish();
  }
}

bool AssetBundleModule::CheckAndListenLoadFinish(std::function<void()> listener) {
  if (!IsLoadingAB()) return false;
  finish_listener_ = std::move(listener);
  return true;
}

// ---- Any asset.

static std::string HolderOr(const std::string& holder) { return holder.empty() ? LoadedAB::RootReference : holder; }

// Takes the hold and waits for the bundle; the second half, getting the asset, happens in `read`.
// An empty holder becomes the root reference. `wanted` is captured by reference, so the Type has
// to live until the bundle is there.
void AssetBundleModule::LoadAssetAsync(const std::string& bundle, const std::string& asset, LoadedABType type,
                                       AssetLoadCallBack callback, const std::string& holder, const Type& wanted) {
  const auto read = [this, asset, callback, &wanted](const std::shared_ptr<LoadedAB>& loaded) {
    if (!callback) return;
    // Without an asset name the answer is null even if the bundle has loaded, so null doesn't tell
    // such a caller that something failed.
    if (loaded && !asset.empty())
      GetAssetAsync(loaded, asset, wanted, callback);
    else
      callback(nullptr);
  };
  LoadAssetBundle(RemapVariantName(bundle), HolderOr(holder), type, read);
}

// Answers at once if the asset is loaded. Otherwise requests for the same bundle, asset and type
// share one AssetLoad, so the asset is read once for all of them.
void AssetBundleModule::GetAssetAsync(const std::shared_ptr<LoadedAB>& bundle, const std::string& asset,
                                      const Type& wanted, const AssetLoadCallBack& callback) {
  if (bundle->bundle().IsLoaded(asset, wanted)) return callback(bundle->GetAsset(asset, wanted));
  auto load = std::ranges::find_if(asset_loads_, [&](const auto& load) { return load->IsFor(*bundle, asset, wanted); });
  if (load == asset_loads_.end()) {
    // insert may move the list's storage, so `load` takes the iterator it returns. It points to
    // the new entry at the end.
    load = asset_loads_.insert(load, std::make_shared<AssetLoad>(bundle, asset, wanted));
  }
  (*load)->AddCallBack(callback);
}

std::shared_ptr<engine::SharedObject> AssetBundleModule::LoadAssetSync(const std::string& bundle,
                                                                       const std::string& asset,
                                                                       const std::string& holder, const Type& wanted) {
  const std::string name = RemapVariantName(bundle);
  // Never starts a load: a bundle that isn't there yet is an error of the caller, who should have
  // preloaded it.
  if (const auto loaded = GetLoadedAssetBundle(name, holder)) return loaded->GetAsset(asset, wanted);
  DebugLog::LogErrorFormat("[LoadAssetBundleSync]must preload before use this method:{0},{1}", name, asset);
  LogScriptStack();
  return nullptr;
}

// ---- Templates.

bool AssetBundleModule::HasPrefab(const std::string& name) const {
  return template_bundles_.contains(engine::Lower(name));
}

std::optional<std::string> AssetBundleModule::BundleOfPrefab(const std::string& name) const {
  const auto known = template_bundles_.find(engine::Lower(name));
  if (known != template_bundles_.end()) return known->second;
  DebugLog::LogErrorFormat("[LoadPrefabAsync]no this prefab:{0}", engine::Lower(name));
  return {};
}

// The cast isn't checked, so the asset must have been asked for with the type engine::Template, as
// both callers do.
static engine::SceneObject* ObjectOf(const std::shared_ptr<engine::SharedObject>& asset) {
  return asset ? &static_cast<engine::Template&>(*asset).object() : nullptr;
}

void AssetBundleModule::LoadPrefabAsync(const std::string& name, PrefabCallBack callback, const std::string& holder) {
  const auto bundle = BundleOfPrefab(name);
  if (!bundle) return LogScriptStack();
  const auto relay = [callback](const auto& asset) {
    if (callback) callback(ObjectOf(asset));
  };
  // Only the table lookup uses small letters; within the bundle the asset is looked for under the
  // name as it was given.
  LoadAssetAsync(*bundle, name, LoadedABType::UNLOAD_BY_DEPENDENCES, relay, holder, Type::Of<engine::Template>());
}

engine::SceneObject* AssetBundleModule::LoadPrefabSync(const std::string& name, const std::string& holder) {
  const auto bundle = BundleOfPrefab(name);
  return bundle ? ObjectOf(LoadAssetSync(*bundle, name, holder, Type::Of<engine::Template>())) : nullptr;
}

std::shared_ptr<GameObjectPool> AssetBundleModule::PreloadPrefabSync(const std::string& name, PoolRootType root) {
  // Handed to the pool for its copies. A copy without a PoolCtrl needs no preparation.
  const auto prepare = [](engine::SceneObject& copy) {
    if (auto* ctrl = copy.Get<PoolCtrl>()) ctrl->PreloadSync();
  };
  return Module<PoolModule>().CreatePool(name, nullptr, 1, false, &PoolRoot(root), prepare);
}

// Builds the bundle's name and holder in the same way as loading does, so that the hold given up
// is the one that was taken. The holder must therefore be the same as then, and empty again if it
// was empty. Names of bundles aren't put into small letters here, though LoadBGM and
// LoadSceneAsync do that when they load.
void AssetBundleModule::ReleaseResource(const std::string& name, const std::string& holder, bool isTemplate) {
  const auto bundle = isTemplate ? BundleOfPrefab(name) : FileOf(name);
  if (bundle) Release(RemapVariantName(*bundle), HolderOr(holder));
}

// ---- Pictures, sounds and scenes.

void AssetBundleModule::LoadSprite(int type, int id, SpriteCallBack callback, bool /*unloadMode*/) {
  const UIABConfigClass* row = The<UIConfig>().Look(type, id);
  // An id without a row gets no call at all.
  if (!row) return;
  const std::string bundle = FileOf(engine::Lower(row->ABName)), name = row->AssetName;
  // A row with a gap is reported, but the request goes on. An empty asset name then ends in a call
  // with null.
  if (row->ABName.empty() || name.empty()) {
    DebugLog::LogErrorFormat("NULL>>BundleName:{0},AssetName:{1},Type:{2},Id:{3}", bundle, name,
                             static_cast<UIConfigTypeEnum>(type), id);
    LogScriptStack();
  }
  // Copies everything it needs, since it may run in a later frame, when this call has long
  // returned.
  const auto relay = [=](const std::shared_ptr<engine::SharedObject>& sprite) {
    if (!sprite) DebugLog::LogErrorFormat("[LoadSprite] sprite load error:{0},{1}", bundle, name);
    if (callback) callback(std::static_pointer_cast<engine::Sprite>(sprite));
  };
  LoadAssetAsync(bundle, name, LoadedABType::RELEASE_ROOT_ON_CHANGE_SCENE, relay, "", Type::Of<engine::Sprite>());
}

/// Each piece of music is alone in a bundle of its name.
void AssetBundleModule::LoadBGM(const std::string& name,
                                std::function<void(std::shared_ptr<engine::SoundClip> clip)> callback) {
  const auto relay = [callback](const std::shared_ptr<engine::SharedObject>& clip) {
    if (callback) callback(std::static_pointer_cast<engine::SoundClip>(clip));
  };
  LoadAssetAsync(FileOf(engine::Lower(name)), name, LoadedABType::UNLOAD_BY_DEPENDENCES, relay, "",
                 Type::Of<engine::SoundClip>());
}

// All sound effects lie in the one bundle "se", which PreloadOnStart loads as resident. Until that
// is done, this logs an error and returns null.
std::shared_ptr<engine::SoundClip> AssetBundleModule::LoadSE(const std::string& name) {
  return std::static_pointer_cast<engine::SoundClip>(
      LoadAssetSync(FileOf("se"), name, "", Type::Of<engine::SoundClip>()));
}

void AssetBundleModule::LoadSceneAsync(const std::string& name, std::function<void()> callback) {
  const auto relay = [callback](const auto&) {
    if (callback) callback();
  };
  // The empty asset name stops at the bundle, as a scene isn't handed out as an asset.
  LoadAssetAsync(FileOf(engine::Lower(name)), "", LoadedABType::UNLOAD_BY_DEPENDENCES, relay);
}

// ---- Scripts and tables.

/// "a/b/c" is the file c in the bundle "Lua_a_b", with the suffix behind that name.
std::shared_ptr<engine::DataFile> AssetBundleModule::LoadTextAsset(std::string path, const std::string& extension,
                                                                   const std::string& suffix) {
  // LoadLua("Base/Game_C") on a 64-bit system gives the folder "Base", so the bundle "Lua_Base_64"
  // and in it the file "Game_C.lua". A path without a slash, or with its only slash in front,
  // stays whole and is looked for in the bundle "Lua" plus suffix.
  std::string bundle = "Lua";
  if (const size_t slash = path.rfind('/'); slash != path.npos && slash > 0) {
    std::string folder = path.substr(0, slash);
    std::ranges::replace(folder, '/', '_');
    bundle += "_" + folder;
    path = path.substr(slash + 1);
  }
  if (!path.ends_with(extension)) path += extension;
  return std::static_pointer_cast<engine::DataFile>(
      LoadAssetSync(FileOf(bundle + suffix), path, "", Type::Of<engine::DataFile>()));
}

std::optional<std::string> AssetBundleModule::LoadLua(const std::string& path) {
  // Compiled for 64 bits, the client takes scripts from bundles of their own, told apart by the
  // suffix.
  const auto file = LoadTextAsset(path, ".lua", sizeof(void*) == 8 ? "_64" : "");
  return file ? std::optional(file->bytes) : std::nullopt;
}

std::optional<std::string> AssetBundleModule::LoadConfigBytes(const std::string& path, const std::string& extension) {
  const auto file = LoadTextAsset("Config/" + path, extension);
  return file ? std::optional(file->bytes) : std::nullopt;
}

std::optional<std::string> AssetBundleModule::LoadConfigString(const std::string& path, const std::string& extension) {
  const auto file = LoadTextAsset("Config/" + path, extension);
  return file ? std::optional(file->Text()) : std::nullopt;
}

// ---- What has to be there before the scripts start.

engine::Routine AssetBundleModule::PreloadOnStart() {
  std::vector<std::string> bundles = {FileOf("shader"), FileOf("se")};
  if (AssetBundleManifestObject) {
    for (const auto& [name, dependencies] : AssetBundleManifestObject->bundles) {
      // Script bundles only. Those with "lua_config" in their name are left out, as the ones
      // needed are loaded by name below.
      if (name.find("lua") != name.npos && name.find("lua_config") == name.npos) bundles.push_back(name);
    }
  }
  // Not awaited yet: these load alongside the tables, and the last line waits for them.
  const auto scripts_and_more = LoadResident(bundles);
  for (const char* name : {"lua_config_client", "lua_config_normal", "lua_config_proto", "lua_config_ui"}) {
    const auto table = LoadResident({FileOf(name)});
    co_await engine::Until([&] { return *table == 0; });
  }
  // Comes after the config bundles, since the dictionary is itself a config file. The language has
  // to be set before the texts are requested, because the variant of a bundle's name is settled at
  // the time of the request.
  LoadTemplateDict();
  GetLanguageGameSetting();
  const auto texts = LoadResident({FileOf("lua_config_string")});  // in that language
  co_await engine::Until([&] { return *texts == 0 && *scripts_and_more == 0; });
}

std::shared_ptr<const size_t> AssetBundleModule::LoadResident(const std::vector<std::string>& bundles) {
  // Shared with the callbacks, which may come after the caller has let go of it. Two bundles count
  // 2, 1, 0, and if both are there already, it is 0 on return.
  const auto left = std::make_shared<size_t>(bundles.size());
  for (const std::string& bundle : bundles) {
    LoadAssetAsync(bundle, "", LoadedABType::RESIDENT, [left](const auto&) { --*left; });
  }
  return left;
}

void AssetBundleModule::LoadTemplateDict() {
  // Emptied first, so that a table that is missing or can't be read leaves no template known,
  // rather than old ones.
  template_bundles_.clear();
  engine::Guard("The table of templates", [&] {
    const auto text = ResourceManager::LoadConfig("client/PrefabDict");
    using Dictionary = std::map<std::string, std::string>;
    // The keys are kept as they are in the file. They have to be in small letters there, or the
    // lookups, which lower the name, won't find them.
    if (text) template_bundles_ = JsonManager::Deserialize<Dictionary>(*text).value_or(Dictionary());
  });
}

}  // namespace pelm
