/*
 * Gives scripts one place from which to steer a battle: timelines, pausing, effects and the
 * camera. Timelines come out of pools below the skill root, while pausing and stopping go out as
 * signals to whoever listens. The camera calls share parts that GetBattleCameraRoot looks up and
 * OfVisit keeps. That method has to run first, since the other camera calls read the stored parts
 * without searching and do nothing while these are empty.
 */
#include "battle/ormun_battle_engine.h"

#include <filesystem>

#include "actor/camera/control/touch_camera.h"
#include "assets/pools/pool_module.h"
#include "battle/camera/battle_camera.h"
#include "battle/ormun_battle_formation.h"
#include "battle/timeline/battle_signals.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/device/files.h"
#include "engine/object/scenes.h"
#include "framework/game_clock.h"
#include "framework/game_modules.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

// ---- Timelines.

OrmunCmtTimeLineCtrl* OrmunBattleEngine::PlayTimeLine(const std::string& name, SceneObject* owner, SceneObject* target,
                                                      PlayTimeLineMode mode, bool loop, CameraAnimMode camera_mode) {
  SceneObject& root = PoolRoot(PoolRootType::SKILL);
  // The pool goes by the name of the timeline. Each copy that has the component is preloaded by
  // the callback, before PlayTimeLine lends one out.
  const auto pool = Module<PoolModule>().CreatePool(name, nullptr, 1, false, &root, [](SceneObject& copy) {
    if (auto* timeline = copy.Get<OrmunCmtTimeLineCtrl>()) timeline->PreloadSync();
  });
  if (!pool) {
    DebugLog::LogErrorFormat("[PlayTimeLine]PlayTimeLine:kPool == null");
    return nullptr;
  }
  // Looked at before anything is lent, so that a prefab of the wrong sort gets its own message. A
  // pool without a prefab passes, and a failure then shows at Lend.
  if (pool->Prefab() && !pool->Prefab()->Get<OrmunCmtTimeLineCtrl>()) {
    DebugLog::LogErrorFormat("[PlayTimeLine]no OrmunCmtTimeLineCtrl:{0}", name);
    return nullptr;
  }
  auto* timeline =
      Lend<OrmunCmtTimeLineCtrl>(*pool, root.Position(), engine::kNoRotation, owner, target, mode, loop, camera_mode);
  if (!timeline) DebugLog::LogErrorFormat("[PlayTimeLine]Create TimeLine Spawn failed:{0}", name);
  return timeline;
}

void OrmunBattleEngine::Pause(bool pause) {
  // Set before the signal, so that a listener who asks the clock already finds the new state.
  OfVisit<GameClock>().is_battle_paused = pause;
  OfVisit<BattleSignals>().on_pause.Raise(pause);
}

void OrmunBattleEngine::StopAllTimeLine() { OfVisit<BattleSignals>().on_stop.Raise(); }

void OrmunBattleEngine::Clear() {
  // Comes before the pools are cleared, so that the signal reaches timelines while their copies
  // still exist.
  StopAllTimeLine();
  Module<PoolModule>().Clear(true);
}

void OrmunBattleEngine::Release() {
  StopAllTimeLine();
  Module<PoolModule>().Release();
}

// ---- The camera.

namespace {
struct CameraParts {
  engine::Ref<BattleCamera> rig;
  engine::Ref<TouchCamera> touch;
};
}  // namespace

// Fills the parts in order and stops at the first that is missing. If just the TouchCamera is
// missing, the rig stays stored, and GetBattleCameraRoot does not search again.
static void FindParts(CameraParts& parts) {
  const SceneObject* camera = The<engine::Scenes>().FindObject("BattleCamera/CameraNode/Camera");
  if (!camera) return DebugLog::LogErrorFormat("[GetBattleCamera]no BattleCamera/CameraNode/Camera node in this scene");
  parts.rig = camera->Get<BattleCamera>();
  if (!parts.rig) return DebugLog::LogErrorFormat("[GetBattleCamera]no BattleCamera component on camera node");
  parts.touch = camera->Get<TouchCamera>();
  if (!parts.touch) DebugLog::LogErrorFormat("[GetBattleCamera]no TouchCamera component on camera node");
}

SceneObject* OrmunBattleEngine::GetBattleCameraRoot() {
  SceneObject* root = The<engine::Scenes>().FindObject("BattleCamera");
  if (!root) {
    DebugLog::LogErrorFormat("[GetBattleCameraRoot]no BattleCamera node in this scene");
    return nullptr;
  }
  auto& parts = OfVisit<CameraParts>();
  // Searches again as long as there is no rig, so a call made too early does no lasting harm.
  if (!parts.rig) FindParts(parts);
  return root;
}

void OrmunBattleEngine::ActiveBattleCamera(bool active) {
  if (auto& rig = OfVisit<CameraParts>().rig) rig->SetEnabled(active);
}

void OrmunBattleEngine::ActiveTouchCamera(bool active) {
  if (auto& touch = OfVisit<CameraParts>().touch) touch->Active(active);
}

void OrmunBattleEngine::CameraLookAtActor(OrmunActorCtrl* actor, bool evolution) {
  auto& rig = OfVisit<CameraParts>().rig;
  // A rig that ActiveBattleCamera has switched off is left alone here. CameraLookAtPos makes no
  // such check.
  if (actor && rig && rig->IsEnabled()) rig->CameraLook(actor->object(), evolution, false);
}

void OrmunBattleEngine::CameraLookAtPos(int place, bool immediate) {
  constexpr std::string_view kNodes[] = {"Node1_EnemyFront", "Node2_Default", "Node3_SelfRangeAttack",
                                         "Node4_WinSelfFront", "Node5_BattleTactics"};
  // Places count from 1, so place 2 is kNodes[1], "Node2_Default". 0 and 6 are refused with a
  // message.
  if (place < 1 || place > static_cast<int>(std::size(kNodes)))
    return DebugLog::LogErrorFormat("[CameraLookAtPos]pos is out of range");
  // A force of 0 or below counts as 1 and leads to "BattleCamera/Force1". Each force has nodes of
  // its own under the same names, so one place means different spots for the two sides.
  const int force = std::max(1, OrmunBattleFormation::Instance().PlayerForce);
  const SceneObject* side = The<engine::Scenes>().FindObject("BattleCamera/Force" + std::to_string(force));
  auto& rig = OfVisit<CameraParts>().rig;
  // Returns without a message, unlike a missing node further down.
  if (!side || !rig) return;
  SceneObject* node = side->Find(kNodes[place - 1]);
  if (!node) return DebugLog::LogErrorFormat("[GetBattleCamera]no target pos:{0}", place);
  rig->CameraLook(*node, false, immediate);
}

// ---- Scripts.

static int& PlayerForce() {
  // OfVisit finds its object by type, so a struct of its own keeps this number apart from others.
  struct Force {
    int value = 0;
  };
  return OfVisit<Force>().value;  // scripts keep it here; the battle goes by that of the formation
}

void OrmunBattleEngine::Describe(engine::TypeOf<OrmunBattleEngine>& type) {
  using Self = OrmunBattleEngine;
  type.ForScripts()
      .Constructor<>()
      .StaticProperty(
          "PlayerForce", [] { return PlayerForce(); }, [](int force) { PlayerForce() = force; })
      .Static("GetActorRoot", [] { return &PoolRoot(PoolRootType::ACTOR); })
      .Static("GetSkillRoot", [] { return &PoolRoot(PoolRootType::SKILL); })
      .Static("GetPSRoot", [] { return &EffectRoot(); });

  type.Static<&Self::PlayTimeLine>()
      .Static<&Self::Pause>()
      .Static<&Self::StopAllTimeLine>()
      .Static<&Self::Clear>()
      .Static<&Self::Release>()
      .Static("CreateEffect",
              [](const std::string& name, SceneObject* parent, bool below_parent, float lifetime, bool pauses,
                 SceneObject* prefab) {
                // Scripts pass a flat list of arguments. They are matched to the options by name
                // here, so their order in the lambda is what scripts depend on.
                return CreateEffect(name, {.lifetime = lifetime,
                                           .pauses_with_battle = pauses,
                                           .place = parent,
                                           .stays_below_place = below_parent,
                                           .prefab = prefab});
              })
      .Static("PlayEffectOnPosition", [](const std::string& name, float x, float y, float z, float lifetime) {
        return PlayEffectOnPosition(name, {x, y, z}, lifetime);
      });

  type.Static<&Self::GetBattleCameraRoot>()
      .Static<&Self::ActiveBattleCamera>()
      .Static<&Self::ActiveTouchCamera>()
      .Static<&Self::CameraLookAtActor>()
      .Static<&Self::CameraLookAtPos>();
}

std::vector<std::string> OrmunBattleVersion::GetPathFileList(const std::string& path) {
  std::vector<std::string> files = engine::FilesIn(path);
  // FilesIn is given the folder, and its results are joined to it again: "data" and "a.txt" become
  // "data/a.txt". A folder that already ends in a slash gets no second one.
  for (std::string& file : files) file = std::filesystem::path(path) / file;
  return files;
}

void OrmunBattleVersion::Describe(engine::TypeOf<OrmunBattleVersion>& type) {
  type.ForScripts().Constructor<>().Static<&OrmunBattleVersion::GetPathFileList>();
}

}  // namespace pelm
