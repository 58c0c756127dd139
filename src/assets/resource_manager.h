#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "assets/pools/pool_module.h"
#include "engine/asset/resources.h"
#include "engine/object/behaviour.h"

namespace engine {
class Sprite;
}

namespace pelm {

/// Hands out templates, tables and scripts, for scripts and for the client's own classes. AssetBundleModule does the
/// loading.
///
/// Callbacks get null if there is no such thing. A template is given back with ReleaseResource, once for each request;
/// with the last one its pool goes too. Panels needn't keep count of theirs.
class ResourceManager : public engine::Behaviour {
 public:
  static ResourceManager& GetInst();  // made on first use; survives scene changes

  /// Starts the asset bundles, and calls when they are there; at once if they already are.
  void LoadResource(std::function<void()> completion);
  bool ResourceLoadOk = false;   // they are there
  bool ResourceLoading = false;  // they are on their way. To have them started anew, clear both
  /// Calls once, when no bundle is loading any more. False, and no call, if none is now.
  static bool CheckAndListenLoadFinish(std::function<void()> listener);

  // ---- Templates. Requests have numbers, by which one can give them up.
  using Callback = std::function<void(engine::Object* thing)>;
  static int LoadPrefabAsync(const std::string& name, Callback callback = {});
  static engine::SceneObject* LoadPrefabSync(const std::string& name);  // only out of a bundle that is loaded
  /// Calls with a GameObjectPool of its copies.
  static int LoadPrefabAsyncAndCreatePool(const std::string& name, Callback callback = {},
                                          PoolRootType root = PoolRootType::OTHER);
  /// The same for all names in a script's table {name = PoolRootType}.
  static void PreloadPrefabListAsync(const engine::Table& names, const Callback& callback);
  static void CloseCallBack(int request);
  static bool IsWanted(int request);  // it hasn't been answered yet, nor given up
  static void ReleaseResource(const std::string& name);
  static void ClearPoolByList(const engine::Table& names);  // gives back those that have a pool
  /// Forgets all requests, what is to be given back, and a start that is under way: the next one begins anew.
  static void Reset();
  static std::weak_ptr<const void> Season();  // it expires with that
  static void Print();                        // what is to be given back
  static void PreloadLog() {}                 // scripts call it

  // ---- Tables, by a path such as "client/PrefabDict". All forms of a name read the same file.
  static std::optional<std::string> LoadConfig(const std::string& path);  // empty before there are bundles
  static std::optional<std::string> LoadConfigBytes(const std::string& path);
  static std::optional<std::string> LoadMultiVersionConfig(const std::string& path);
  static std::optional<std::string> LoadMultiVersionConfigBytes(const std::string& path) {
    return LoadConfigBytes(path);
  }
  static std::optional<std::string> LoadMultiLngConfig(const std::string& path);
  static std::optional<std::string> LoadMultiLngConfigBytes(const std::string& path);
  static std::string GetConfigFileMD5(const std::string& path);  // throws if there is no such table
  static std::string GetConfigVariantName();

  static std::optional<std::string> LoadFile(const std::string& path, const std::string& extension);
  static std::optional<std::string> LoadLuaFile(const std::string& path);  // "Base/Game_C"

  // ---- What is built into the package.
  template <class T>
  static std::shared_ptr<T> LoadFromLocalRes(const std::string& path) {
    return engine::The<engine::Resources>().Load<T>(path);
  }
  template <class T>
  static std::shared_ptr<T> LoadAllFromLocalRes(const std::string& path, size_t index) {
    const auto all = engine::The<engine::Resources>().LoadAll<T>(path);
    return index < all.size() ? all[index] : nullptr;
  }
  static engine::SceneObject* LoadPrefabFromResource(const std::string& path);
  static std::shared_ptr<engine::Sprite> LoadSpriteFromResources(const std::string& path, const std::string& name);

  static std::string GetResourceSaveVersion();      // "1.0.2.17": that of the resources in the package
  static std::string GetResourceSaveLastVersion();  // "17"

  static void Describe(engine::TypeOf<ResourceManager>& type);

 private:
  void OnLoaded();

  std::vector<std::function<void()>> waiting_;  // for the bundles
};

}  // namespace pelm
