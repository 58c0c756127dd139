/*
 * Gives scripts and the rest of the game one scheduler for scenes. OnCreate records the instance
 * and picks from the device's memory how readily memory is cleaned up. The functions for scripts
 * reach the scheduler through the file's own Core(), which throws before the start-up, whereas
 * IsInLoading and Find also give an answer without an instance.
 */
#include "scene/scheduler/scene_scheduler_native.h"

#include <stdexcept>

#include "config/device/device_tool.h"
#include "engine/base/clock.h"
#include "engine/object/scenes.h"
#include "engine/type/type_of.h"

namespace pelm {

static engine::Ref<SceneSchedulerNative> instance;

SceneSchedulerNative* SceneSchedulerNative::Instance() { return instance.Get(); }

void SceneSchedulerNative::OnCreate() {
  instance = this;
  // The less memory, the easier a clean-up is had: ALWAYS grants it when forced or requested,
  // ON_CHANGE_SCENE on request, and TIME_INTERVAL on request once the interval is over.
  switch (DeviceTool::MemoryLevel()) {
    case DeviceLevel::Low:
      core_.GCMode = SceneSchedulerGCMode::ALWAYS;
      break;
    case DeviceLevel::Medium:
      core_.GCMode = SceneSchedulerGCMode::ON_CHANGE_SCENE;
      break;
    case DeviceLevel::High:
      core_.GCMode = SceneSchedulerGCMode::TIME_INTERVAL;
      break;
  }
  // The interval counts from the start-up, so early requests in TIME_INTERVAL mode are refused
  // until it has passed.
  core_.LastGCTime = engine::The<engine::Clock>().RealTime();
}

bool SceneSchedulerNative::IsInLoading() { return instance && instance->core_.InLoading; }

engine::SceneObject* SceneSchedulerNative::Find(const std::string& path) {
  return instance ? instance->core_.Find(path) : engine::The<engine::Scenes>().FindObject(path);
}

static SceneSchedulerCore& Core() {
  if (!instance) throw std::logic_error("there is no scheduler for scenes before the start-up");
  return instance->Core();
}

void SceneSchedulerNative::Describe(engine::TypeOf<SceneSchedulerNative>& type) {
  using engine::Callable;
  // The lambdas write pelm::Core() in full because plain Core would find the member function,
  // which needs an object.
  type.ForScripts()
      .Base<Manager>()
      .Static("IsBusy", [] { return pelm::Core().IsBusy(); })
      .Static("SetFadeDuration", [](float seconds) { pelm::Core().FadeDuration = seconds; })
      .Static("SetNeedLoading",
              [](bool need, bool keep) {
                pelm::Core().NeedLoading = need;
                pelm::Core().KeepLoading = keep;
              })
      .Static("SetForceGC", [](bool force) { pelm::Core().ForceGC = force; })
      .Static("GetLoadProgress", [] { return pelm::Core().LoadProgress(); })
      .Static("AddScene", [](int alias, std::string name) { pelm::Core().AddScene(alias, name); })
      .Static("SetMainScene",
              [](int alias, std::string name) {
                // An unknown alias is ignored without a word, so AddScene has to come before this.
                if (SceneGroup* group = pelm::Core().FindGroup(alias)) group->SetMainScene(name);
              })
      .Static("SetPreloadScene",
              [](int alias) {
                if (SceneGroup* group = pelm::Core().FindGroup(alias)) group->NeedPreload = true;
              })
      .Static("NextGotoGC", [] { pelm::Core().GotoGCRequested = true; })
      .Static("Goto",
              [](int alias, Callable loaded, Callable finished, Callable check, float checkWeight) {
                // Registered before Goto, because Switch takes the check and the callbacks from
                // there. If a change is under way, Goto is refused, but that change goes on with
                // these new callbacks.
                pelm::Core().RegisterLuaCallback(loaded, finished);
                pelm::Core().RegisterLuaCheckLoading(check, checkWeight);
                pelm::Core().Goto(alias);
              })
      .Static("ClearScene", [] { pelm::Core().Clear(); })
      .Static("ClearScene",
              [](int alias) {
                // Unlike the form without an alias, this keeps the group itself and doesn't stop a
                // change that is under way.
                if (const SceneGroup* group = pelm::Core().FindGroup(alias)) group->UnloadScene();
              })
      .Static<&SceneSchedulerNative::Find>();
}

}  // namespace pelm
