#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/scene_object.h"
#include "engine/routine/routine.h"

namespace pelm {

/// One scene that the scheduler keeps. It comes hidden, and stays loaded until it is unloaded.
class SceneLoader : public std::enable_shared_from_this<SceneLoader> {
 public:
  explicit SceneLoader(std::string name) : name_(std::move(name)) {}

  const std::string& SceneName() const { return name_; }
  bool IsLoaded() const { return is_loaded_; }
  bool IsMissing() const { return is_missing_; }
  float LoadProgress() const { return progress_; }

  /// Out of its asset bundle, where it isn't built into the client. False, and an error in the log, if it can't be had.
  engine::RoutineOf<bool> LoadScene();
  void UnloadScene();

  void SetVisible(bool visible);
  engine::SceneObject* Find(std::string_view path) const;  // "Root/Child", hidden or not

 private:
  engine::Routine FetchBundle();
  void Enter(engine::Scene& scene);

  std::string name_;
  bool is_loaded_ = false, is_from_bundle_ = false;
  bool is_missing_ = false;  // the latest load has brought nothing
  float progress_ = 0;
  std::vector<engine::Ref<engine::SceneObject>> roots_;  // as the scene brought them
};

}  // namespace pelm
