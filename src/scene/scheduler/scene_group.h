#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/routine/routine.h"
#include "scene/scheduler/scene_loader.h"

namespace pelm {

/// Scenes that are shown together. One of them is the main one, in which new objects appear.
class SceneGroup {
 public:
  bool NeedPreload = false;  // it comes along with the next change, and stays hidden

  void AddSceneLoader(const std::shared_ptr<SceneLoader>& loader);  // once
  void Union(const SceneGroup& other);                              // takes in what it doesn't have yet
  void SetMainScene(std::string_view sceneName);                    // one that it has
  /// Without one that was set it is the first that is loaded. Null only if the group is empty.
  const SceneLoader* MainScene() const;

  bool Has(const SceneLoader& loader) const;
  bool IsLoaded() const;
  bool LacksScenes() const;    // one couldn't be loaded the last time
  float LoadProgress() const;  // 1 without scenes

  /// Those that aren't loaded, one after the other. One that a script unloads meanwhile is loaded again.
  engine::Routine LoadScene() const;
  void UnloadScene() const;
  void SetVisible(bool visible) const;
  void HideAllBut(const SceneGroup& group) const;

 private:
  std::vector<std::shared_ptr<SceneLoader>> loaders_;
  std::shared_ptr<SceneLoader> main_;
};

}  // namespace pelm
