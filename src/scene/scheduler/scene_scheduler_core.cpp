/*
 * Takes the game from one group of scenes to another in a coroutine that runs on the owner. Goto
 * turns a request down while another change is under way, and otherwise starts Switch, which loads
 * hidden scenes, tells the script, waits for its check, cleans up memory if that is due, and lets
 * Show reveal the new group. Callbacks into scripts can call Clear in the middle of this, so
 * Switch compares the count of clears after them and leaves if it has moved.
 */
#include "scene/scheduler/scene_scheduler_core.h"

#include <algorithm>

#include "assets/asset_bundle_module.h"
#include "config/log/debug_log.h"
#include "config/texts/string_const.h"
#include "engine/base/clock.h"
#include "engine/data/format.h"
#include "engine/object/scenes.h"
#include "engine/type/convert.h"
#include "launch/loading/loading_manager.h"
#include "script/boxes/ui_message_box_manager.h"
#include "script/host/lua_manager.h"

namespace pelm {

using engine::The;

static constexpr const char* kTempScene = "_TEMPSCENE_";  // is there while everything else is cleared

/// A change that is under way. However it ends, the scheduler is free for the next one; but if all was cleared, that
/// one has said already how things are.
class SceneSchedulerCore::Change {
 public:
  explicit Change(SceneSchedulerCore& core) : core_(core), clears_(core.clears_) { core_.is_busy_ = true; }
  ~Change() {
    // After Clear another change may have begun already, and its busy flag and callbacks must not
    // be wiped by the end of this one.
    if (IsCleared()) return;
    if (core_.InLoading) LoadingManager::Abort();  // something has failed
    core_.InLoading = BundleTable::IsGCInThisLoading = false;
    core_.is_busy_ = false;
    core_.loaded_ = core_.finished_ = core_.check_ = {};
  }
  Change(const Change&) = delete;

  bool IsCleared() const { return core_.clears_ != clears_; }

 private:
  SceneSchedulerCore& core_;
  int clears_;
};

// ---- The groups.

void SceneSchedulerCore::AddScene(int alias, const std::string& sceneName) {
  // Alias 0 is refused because current_ uses 0 for having no group yet.
  if (alias == 0 || sceneName.empty()) {
    return DebugLog::LogErrorFormat("[SceneLoad] Invalid argument to add scene. alias={0}, sceneName={1}", alias,
                                    sceneName);
  }
  SceneGroup* group = FindGroup(alias);
  if (!group) group = &groups_.emplace_back(alias, SceneGroup()).second;
  // Groups share a loader by the scene's name: adding "Town" to alias 1 and then to alias 2 makes
  // one loader that both groups hold.
  auto loader = std::ranges::find(loaders_, sceneName, &SceneLoader::SceneName);
  if (loader == loaders_.end()) loader = loaders_.insert(loader, std::make_shared<SceneLoader>(sceneName));
  group->AddSceneLoader(*loader);
}

// The pointer goes into the vector groups_, so it is good only until a new alias is added or Clear
// runs. Look the group up again after a wait or a call into scripts.
SceneGroup* SceneSchedulerCore::FindGroup(int alias) {
  const auto found = std::ranges::find(groups_, alias, &std::pair<int, SceneGroup>::first);
  return found == groups_.end() ? nullptr : &found->second;
}

engine::SceneObject* SceneSchedulerCore::Find(const std::string& path) const {
  for (const auto& loader : loaders_) {
    if (engine::SceneObject* found = loader->Find(path)) return found;
  }
  return The<engine::Scenes>().FindObject(path);
}

// ---- A change of scenes.

void SceneSchedulerCore::RegisterLuaCallback(engine::Callable loaded, engine::Callable finished) {
  loaded_ = std::move(loaded);
  finished_ = std::move(finished);
}

void SceneSchedulerCore::RegisterLuaCheckLoading(engine::Callable check, float weight) {
  check_ = std::move(check);
  check_weight_ = weight;
}

void SceneSchedulerCore::Goto(int alias) {
  if (is_busy_) {
    return DebugLog::LogWarningFormat("[SceneLoad] Scene({0}) is loading... you can NOT go to the specified scene({1})",
                                      current_, alias);
  }
  if (alias == current_) return DebugLog::LogWarningFormat("[SceneLoad] Scene({0}) is the current scene.", alias);
  owner_.StartRoutine(Switch(alias));
}

static bool IsLoadingAssets() {
  const AssetBundleModule* bundles = AssetBundleModule::GetInst();
  return bundles && bundles->IsLoadingAB();
}

static void Call(engine::Callable callback) {  // a copy, for it may ask for another change, which forgets this one
  if (callback) callback();
}

static void TellMissing(const std::string& scene) {
  const std::string text = engine::Format(StringConst::GetText(105), scene);
  const auto close = [] { UI_MessageBox_Manager::GetInst().CloseUI(); };
  UI_MessageBox_Manager::GetInst().ShowMessageBox_OK({.ContentText = text, .OkFunc = close});
}

engine::Routine SceneSchedulerCore::Switch(int alias) {
  BundleTable::IsGCInThisLoading = IsCleanUpDue();
  if (!IsDefined(alias)) co_return;
  // Stands after IsDefined, so that an undefined alias doesn't mark the scheduler as busy.
  const Change change(*this);

  load_set_ = BuildLoadSet(alias);
  const bool is_loaded = load_set_.IsLoaded(), is_checked = IsCheckPassed();
  if (change.IsCleared()) co_return;
  LoadingManager display;
  display.LoadingType = is_loaded && is_checked ? DisplayLoadingType::Fade : DisplayLoadingType::Scene;
  display.FadeDuration = FadeDuration;
  wait_progress_ = 0;
  wait_frames_ = 0;
  InLoading = true;

  // With NeedLoading set and KeepLoading not, a change between loaded scenes goes uncovered unless
  // assets are being loaded at that moment.
  bool is_covered = IsLoadingAssets() || (NeedLoading && (!is_loaded || KeepLoading));
  if (is_covered) co_await display.Start();
  while (IsLoadingAssets()) co_await engine::NextFrame();

  load_set_.SetVisible(false);
  if (!is_loaded || !is_checked) co_await load_set_.LoadScene();
  // Without its main scene the new group can't be shown. The former group, hidden above, is shown
  // again, and current_ keeps its alias; on the first change it is 0 and there is nothing to go
  // back to.
  if (const SceneLoader& main = *FindGroup(alias)->MainScene(); !main.IsLoaded()) {
    if (current_ != 0) Show(current_);
    if (is_covered) owner_.StartRoutine(display.Complete());
    co_return TellMissing(main.SceneName());
  }
  Call(loaded_);
  if (change.IsCleared()) co_return;

  if (AssetBundleModule* bundles = AssetBundleModule::GetInst(); bundles && BundleTable::IsGCInThisLoading) {
    bundles->ReleaseDependenceOnChangeScene();
    bundles->CheckDelayRemoveAB();
  }
  // A check that passed before the loading isn't asked again. Otherwise it is asked once a frame,
  // and the wait counts towards the progress.
  for (bool is_ready = is_checked; !is_ready; is_ready = IsCheckPassed()) {
    co_await engine::NextFrame();
    CountWait();
  }
  if (change.IsCleared()) co_return;
  // Whether to clean up was settled at the start of Switch, so taking the request back here
  // doesn't cancel the clean-up below.
  if (GotoGCRequested) {
    co_await engine::NextFrame();
    GotoGCRequested = false;
  }
  if (BundleTable::IsGCInThisLoading) co_await CleanUp();

  // The callback or the check may have started to load assets since the first look, so a change
  // that began uncovered can still be covered here.
  if (IsLoadingAssets() && !is_covered) {
    is_covered = true;
    co_await display.Start();
  }
  while (IsLoadingAssets()) {
    CountWait();
    co_await engine::NextFrame();
  }

  Show(alias);
  if (is_covered) owner_.StartRoutine(display.Complete());
  InLoading = BundleTable::IsGCInThisLoading = false;
  Call(finished_);
  // The finished callback still runs as part of this change, so a Goto from it is turned down. If
  // it calls Clear instead, current_ has to stay 0.
  if (!change.IsCleared()) current_ = alias;
}

bool SceneSchedulerCore::IsDefined(int alias) {
  if (!FindGroup(alias)) {
    DebugLog::LogErrorFormat("[SceneLoad] to-scene({0}) is undefined", alias);
  } else if (current_ != 0 && !FindGroup(current_)) {
    DebugLog::LogErrorFormat("[SceneLoad] from-scene({0}) is undefined", current_);
  } else {
    return true;
  }
  return false;
}

/// What is seen now, what is to be seen, and what comes along. A missing place is tried again only on the way to it.
SceneGroup SceneSchedulerCore::BuildLoadSet(int alias) {
  SceneGroup all;
  // IsDefined has made sure that both groups exist. The present one belongs to the set so that
  // Show can hide its scenes afterwards.
  if (current_ != 0) all.Union(*FindGroup(current_));
  all.Union(*FindGroup(alias));
  for (const auto& [number, group] : groups_) {
    if (group.NeedPreload && !group.LacksScenes()) all.Union(group);
  }
  return all;
}

bool SceneSchedulerCore::IsCheckPassed() const {
  const engine::Callable check = check_;
  if (!check) return true;
  const engine::Value answer = check(std::vector<std::string>{""});
  // A plain false means not yet, and so does no value at all. Other values pass, even the number
  // 0.
  const bool* flag = answer.If<bool>();
  return flag ? *flag : !answer.IsNone();  // as scripts see it
}

/// Nobody knows how long it will take: half of it is over after 30 frames, two thirds after 60.
void SceneSchedulerCore::CountWait() {
  ++wait_frames_;
  wait_progress_ = 1 - 30 / (static_cast<float>(wait_frames_) + 30);
}

// With a weight of 0.2, scenes fully loaded and a wait of 30 frames, this gives 1 * 0.8 + 0.2 *
// 0.5 = 0.9. The weight isn't clamped, so it has to lie between 0 and 1.
float SceneSchedulerCore::LoadProgress() const {
  return load_set_.LoadProgress() * (1 - check_weight_) + check_weight_ * wait_progress_;
}

void SceneSchedulerCore::Show(int alias) {
  const SceneGroup group = *FindGroup(alias);  // what appears may add others
  load_set_.HideAllBut(group);
  group.SetVisible(true);
  auto& scenes = The<engine::Scenes>();
  if (engine::Scene* main = scenes.Find(group.MainScene()->SceneName()))
    scenes.SetActive(*main);
  else
    DebugLog::LogErrorFormat("[SceneLoad] None of the scenes is there that should be shown now");
  engine::Scene* temporary = scenes.Find(kTempScene);
  // The group's main scene has been made active before the temporary one goes. The exchange stands
  // first in the condition, so the flag is reset even if that scene isn't found.
  if (std::exchange(has_temp_scene_, false) && temporary) scenes.Unload(*temporary);
}

// ---- Memory.

bool SceneSchedulerCore::IsCleanUpDue() {
  constexpr double kInterval = 600;  // seconds
  if (GCMode == SceneSchedulerGCMode::ALWAYS) return ForceGC || GotoGCRequested;
  // Past this line the mode is TIME_INTERVAL and a clean-up has been requested. With the last one
  // at 100 s, a request at 700 s is refused and one at 701 s is granted. Granting it moves
  // LastGCTime, so ask once per change.
  if (GCMode == SceneSchedulerGCMode::ON_CHANGE_SCENE || !GotoGCRequested) return GotoGCRequested;
  const double now = The<engine::Clock>().RealTime();
  if (now <= LastGCTime + kInterval) return false;
  DebugLog::LogFormat("[SceneSchedulerGCMode.TIME_INTERVAL GC]{0},{1}", LastGCTime, now);
  LastGCTime = now;
  return true;
}

/// What C++ doesn't hold any more has gone already.
engine::Routine SceneSchedulerCore::CleanUp() {
  if (auto* scripts = LuaManager::Find()) scripts->LuaGC();
  co_await engine::NextFrame();
}

void SceneSchedulerCore::Clear() {
  // Counted up before anything is torn down, so that a Change that ends from here on leaves the
  // scheduler's state alone.
  ++clears_;
  has_temp_scene_ = true;
  auto& scenes = The<engine::Scenes>();
  engine::Scene* temporary = scenes.Find(kTempScene);
  scenes.SetActive(temporary ? *temporary : scenes.Create(kTempScene));
  // Goes over a copy, so the loop holds even if unloading leads to changes in loaders_. The
  // temporary scene is active by now, in place of one that is about to go.
  for (const auto& loader : std::vector(loaders_)) loader->UnloadScene();
  // Ends a Switch that is waiting, which would otherwise go on with groups that are erased below.
  owner_.StopRoutines();
  LoadingManager::Abort();
  loaders_.clear();
  groups_.clear();
  current_ = 0;
  is_busy_ = false;
}

}  // namespace pelm
