#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/object/behaviour.h"
#include "engine/type/callable.h"
#include "scene/scheduler/scene_group.h"

namespace pelm {

enum class SceneSchedulerGCMode { ALWAYS, ON_CHANGE_SCENE, TIME_INTERVAL };

/// Leads from one group of scenes to another. What was loaded once stays, and is only hidden, until it is cleared.
class SceneSchedulerCore {
 public:
  explicit SceneSchedulerCore(engine::Behaviour& owner) : owner_(owner) {}  // on which all of it runs

  // ---- The groups, by the numbers that scripts give them.
  void AddScene(int alias, const std::string& sceneName);
  SceneGroup* FindGroup(int alias);
  bool HasScenes() const { return !loaders_.empty(); }

  /// Called by the next change, or by the present one: when the scenes are loaded, and when they are shown.
  void RegisterLuaCallback(engine::Callable loaded, engine::Callable finished);
  /// Says whether the script has loaded what it needs. Its weight is its share of the progress.
  void RegisterLuaCheckLoading(engine::Callable check, float weight);
  /// If the group's main scene can't be loaded, the player reads so and stays, and neither callback is called.
  void Goto(int alias);
  void Clear();  // everything: also what is under way ends

  engine::SceneObject* Find(const std::string& path) const;

  bool IsBusy() const { return is_busy_; }
  bool InLoading = false;  // from the first thing that one sees of a change to the last
  float LoadProgress() const;

  float FadeDuration = 0.5f;  // seconds
  bool NeedLoading = true;    // shows something while scenes are loaded
  bool KeepLoading = false;   // shows it also if no scene has to be loaded

  // ---- Memory is cleaned up with a change when that is asked for, as often as the mode lets it.
  bool ForceGC = false;  // with every change, in the first mode
  bool GotoGCRequested = false;
  SceneSchedulerGCMode GCMode = SceneSchedulerGCMode::ALWAYS;
  double LastGCTime = 0;  // in real time

 private:
  class Change;

  engine::Routine Switch(int alias);
  bool IsDefined(int alias);  // and the present group too
  SceneGroup BuildLoadSet(int alias);
  bool IsCheckPassed() const;
  bool IsCleanUpDue();
  engine::Routine CleanUp();
  void CountWait();
  void Show(int alias);

  engine::Behaviour& owner_;
  std::vector<std::pair<int, SceneGroup>> groups_;     // these and the loaders in the order of adding
  std::vector<std::shared_ptr<SceneLoader>> loaders_;  // one for each scene, whoever shows it
  SceneGroup load_set_;                                // of the latest change
  int current_ = 0;
  bool is_busy_ = false;
  int clears_ = 0;
  bool has_temp_scene_ = false;

  engine::Callable loaded_, finished_, check_;
  float check_weight_ = 0, wait_progress_ = 0;
  int wait_frames_ = 0;
};

}  // namespace pelm
