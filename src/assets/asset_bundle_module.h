#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "assets/bundles/asset_load.h"
#include "assets/bundles/bundle_table.h"

namespace engine {
class DataFile;
class SoundClip;
class Sprite;
}  // namespace engine

namespace pelm {

class GameObjectPool;
enum class PoolRootType;

/// Hands out what lies in the asset bundles, and loads them for it.
///
/// Whoever asks for something holds its bundle, under a name of their own or as one of many, until ReleaseResource.
/// Calls come at once if what they wait for is there already, else in a later frame, and in the order of asking. They
/// get null if there is no such thing.
class AssetBundleModule : public BundleTable {
 public:
  static AssetBundleModule* GetInst();  // null before Initialize
  static void Initialize();             // begins anew, with what the package and the settings say now
  void AssetBundleModuleReset();        // unloads all, and drops the callbacks that wait

  /// Loads what has to be there before the scripts start, and ends when it is.
  engine::Routine PreloadOnStart();

  // ---- Assets. Templates go by their name alone; a name that there isn't is an error in the log, and no call comes.
  bool HasPrefab(const std::string& name) const;
  using PrefabCallBack = std::function<void(engine::SceneObject* prefab)>;
  void LoadPrefabAsync(const std::string& name, PrefabCallBack callback, const std::string& holder = "");
  /// A numbered picture of the interface, see UIManager. It lives as long as somebody shows it, whatever the mode.
  using SpriteCallBack = std::function<void(std::shared_ptr<engine::Sprite> sprite)>;
  void LoadSprite(int type, int id, SpriteCallBack callback, bool unloadMode = true);
  void LoadBGM(const std::string& name, std::function<void(std::shared_ptr<engine::SoundClip> clip)> callback);
  void LoadSceneAsync(const std::string& name, std::function<void()> callback);  // it can be opened then
  /// Any asset of any bundle. Without a name it only loads the bundle.
  void LoadAssetAsync(const std::string& bundle, const std::string& asset, LoadedABType type,
                      AssetLoadCallBack callback, const std::string& holder = "",
                      const engine::Type& wanted = engine::Type::Of<engine::SharedObject>());

  // ---- Assets at once, out of bundles that are loaded. If theirs isn't, that is an error in the log, and null.
  engine::SceneObject* LoadPrefabSync(const std::string& name, const std::string& holder = "");
  std::shared_ptr<engine::SharedObject> LoadAssetSync(
      const std::string& bundle, const std::string& asset, const std::string& holder = "",
      const engine::Type& wanted = engine::Type::Of<engine::SharedObject>());
  std::shared_ptr<engine::SoundClip> LoadSE(const std::string& name);
  /// A pool of copies of a template. It holds that too.
  std::shared_ptr<GameObjectPool> PreloadPrefabSync(const std::string& name, PoolRootType root);
  std::optional<std::string> LoadLua(const std::string& path);  // "Base/Game_C"
  // "client/PrefabDict" with ".json": as it is, or as text.
  std::optional<std::string> LoadConfigBytes(const std::string& path, const std::string& extension);
  std::optional<std::string> LoadConfigString(const std::string& path, const std::string& extension);

  /// Gives up one hold: on the bundle of a template, or on a bundle by its own name.
  void ReleaseResource(const std::string& name, const std::string& holder, bool isTemplate);

  bool IsLoadingAB() const { return IsLoadingBundles() || !asset_loads_.empty(); }
  /// Calls `listener` once, when nothing is loading any more. It takes the place of a former one. Returns false,
  /// without a call, if nothing is loading now.
  bool CheckAndListenLoadFinish(std::function<void()> listener);

  void GetLanguageGameSetting();  // takes the variant of the client's language
  /// It remembers its answers: later calls with this name get the first one, whatever their extension.
  static std::string GetABFileName(const std::string& name, const std::string& extension);

 private:
  void Update() override;
  void UpdateAssetLoads();
  void GetAssetAsync(const std::shared_ptr<LoadedAB>& bundle, const std::string& asset, const engine::Type& wanted,
                     const AssetLoadCallBack& callback);
  std::optional<std::string> BundleOfPrefab(const std::string& name) const;
  std::shared_ptr<engine::DataFile> LoadTextAsset(std::string path, const std::string& extension,
                                                  const std::string& suffix = "");
  /// Returns how many are on their way. It is 0 in the end, also if some can't be loaded.
  std::shared_ptr<const size_t> LoadResident(const std::vector<std::string>& bundles);
  void LoadTemplateDict();

  std::vector<std::shared_ptr<AssetLoad>> asset_loads_;
  std::function<void()> finish_listener_;
  std::map<std::string, std::string> template_bundles_;  // by the templates' names in small letters
};

}  // namespace pelm
