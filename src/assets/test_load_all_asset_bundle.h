#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/behaviour.h"

namespace engine {
class Bundle;
}

namespace pelm {

class AssetBundleManifest;

/// For those who make content: put into a scene of its own, it loads everything that the package's bundles hold. The
/// log then says what is broken, missing, or needs a variant that not everybody has.
class TestLoadAllAssetBundle : public engine::Behaviour {
 public:
  // Scenes can only be loaded by names that stand in one of these.
  std::string scene_config = "Assets/LuaFramework/Config/client/SceneInfo.json";  // {"scene_name": ["Scenes_Town"]}
  std::vector<std::string> extraSceneNames;

  bool instantiateAssets = true;  // puts a copy of every template below this object

  static void Describe(engine::TypeOf<TestLoadAllAssetBundle>& type);

 private:
  void OnStart() override;
  void LoadSceneConfig();
  std::string GetSceneName(const std::string& bundle) const;  // "" if there is no such scene

  void CheckLoadAllABIsNormal();
  void CheckWithDependencies(const AssetBundleManifest& manifest, const std::string& name);
  bool Open(const std::string& name);
  void RemoveOtherVariant(const std::string& name);
  void LoadAssets(const std::string& name);
  void LoadScene(const std::string& name);

  std::vector<std::string> scene_names_;
  std::map<std::string, std::shared_ptr<engine::Bundle>> bundles_;  // that are loaded, by name
};

}  // namespace pelm
