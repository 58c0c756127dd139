#pragma once

#include <string>

#include "framework/facade/manager.h"
#include "scene/scheduler/scene_scheduler_core.h"

namespace pelm {

/// Switches between the game's scenes, as scripts ask for it:
///
///     SceneSchedulerNative.AddScene(1, "Town")
///     SceneSchedulerNative.SetMainScene(1, "Town")
///     SceneSchedulerNative.Goto(1, OnLoaded, OnFinished, nil, 0)
class SceneSchedulerNative : public Manager {
 public:
  static SceneSchedulerNative* Instance();  // null before the start-up has made it

  static bool IsInLoading();  // a change is under way that one can see
  /// In any scene that is loaded, hidden or not; else an active object anywhere.
  static engine::SceneObject* Find(const std::string& path);

  SceneSchedulerCore& Core() { return core_; }

  static void Describe(engine::TypeOf<SceneSchedulerNative>& type);

 private:
  void OnCreate() override;

  SceneSchedulerCore core_{*this};
};

}  // namespace pelm
