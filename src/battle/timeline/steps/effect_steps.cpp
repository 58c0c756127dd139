#include "battle/timeline/steps/effect_steps.h"

#include "assets/pools/pool_module.h"
#include "battle/ormun_battle_formation.h"
#include "battle/timeline/ormun_cmt_time_line_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/state_machine.h"
#include "engine/object/scenes.h"
#include "engine/render/particle_system.h"
#include "framework/game_modules.h"
#include "framework/timers/linear_move_timer.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::TypeOf;
using engine::Vector3;

// ---- All of them.

void EffectBrake::Set(SceneObject& effect, bool halted) {
  constexpr float kForever = 1'000'000;
  const float speed = halted ? 0 : 1;
  for (auto* player : effect.AllBelow<engine::ClipPlayer>()) {
    for (engine::ClipState* clip : player->States()) clip->speed = speed;
  }
  for (auto* machine : effect.AllBelow<engine::StateMachine>()) machine->speed = speed;
  for (auto* particles : effect.AllBelow<engine::ParticleSystem>()) particles->SetPlaybackSpeed(speed);
  if (halted) {
    for (auto* trail : effect.AllBelow<engine::TrailRenderer>())
      trail_times_.emplace_back(trail, std::exchange(trail->time, kForever));
  } else {
    for (const auto& [trail, time] : std::exchange(trail_times_, {})) {
      if (trail) trail->time = time;
    }
  }
}

void EffectStep::PreloadSync() {
  if (Prefab) {
    Module<PoolModule>().CreatePool(PoolName(), Prefab.Get(), 1, false, &PoolRoot(PoolRootType::SKILL));
  }
}

SceneObject* EffectStep::Create(EffectSettings settings) {
  settings.lifetime = 0;
  settings.prefab = Prefab.Get();
  effect_ = settings.prefab ? CreateEffect(PoolName(), settings) : nullptr;
  return Effect();
}

void EffectStep::Pause(bool paused) {
  if (effect_) brake_.Set(effect_->object(), paused);
}

void EffectStep::OnStop(bool force) {
  const auto effect = std::exchange(effect_, nullptr);
  if (!effect) return;
  brake_.Set(effect->object(), false);
  for (auto* particles : effect->object().AllBelow<engine::ParticleSystem>(true)) particles->Stop();
  effect->Release(force ? 0 : DelayReleaseTime);
}

void EffectStep::OnDestroy() {
  auto* pools = The<GameModules>().Get<PoolModule>();
  if (pools && pools->CheckPoolExist(PoolName())) pools->Clear(false, PoolName());
}

// ---- On a figure.

void OrmunCmtEffectOnNode::OnPlay() {
  constexpr float kOutOfSight = 1000;
  OrmunActorCtrl* actor = EffectTarget == eEffectTarget::TARGET ? Target() : Owner();
  SceneObject* node = actor ? actor->GetRoot(EffectNode) : nullptr;
  SceneObject* effect = node ? Create({.pauses_with_battle = timeline().IsCanPause}) : nullptr;
  if (!effect) return;
  effect->SetPosition(node->Position());
  effect->SetForward(actor->object().Forward());
  effect->SetLocalScale(OwnerObject()->LocalScale());
  if (IsFollow) {
    effect->SetParent(node);
    if (IsResetRot) effect->SetLocalRotation(engine::kNoRotation);
  } else if (!actor->IsShow()) {
    effect->SetPosition(node->Position() + engine::kUp * kOutOfSight);
  }
}

void OrmunCmtEffectOnNode::Show(bool show) {
  if (Effect()) Effect()->SetActive(show);
}

void OrmunCmtEffectOnNode::OnStop(bool force) {
  Show(true);  // so that it can fade
  EffectStep::OnStop(force);
}

// ---- At a place of the battle.

std::optional<Vector3> OrmunCmtEffectOnPos::Place() const {
  const auto& formation = OrmunBattleFormation::Instance();
  if (PosType == EffectPosType::SCENE_CENTER) return formation.SceneCenter;
  const OrmunActorCtrl* actor = PosType < EffectPosType::TARGET_COLUMN ? Owner() : Target();
  if (!actor) return {};
  switch (PosType) {
    case EffectPosType::SELF_COLUMN:
    case EffectPosType::TARGET_COLUMN: return formation.GetColumnFrontPos(actor->ForceID, actor->FormationID);
    case EffectPosType::SELF_ROW_CENTER:
    case EffectPosType::TARGET_ROW_CENTER: return formation.GetRowCenter(actor->ForceID, actor->FormationID);
    default: return formation.GetFormationCenterPos(actor->ForceID);
  }
}

void OrmunCmtEffectOnPos::OnPlay() {
  const auto place = Place();
  const SceneObject* owner = OwnerObject();
  SceneObject* effect = place && owner ? Create() : nullptr;
  if (!effect) return;
  effect->SetPosition(*place);
  effect->SetForward(owner->Forward());
  effect->SetLocalScale(IsScale ? owner->LocalScale() : engine::kOne);
}

// ---- Over the battle's panels.

void OrmunCmtUIEffect::OnPlay() {
  SceneObject* node =
      The<engine::Scenes>().FindObject("UICanvas/GUIRoot/UI_Battle_Effects_Panel/Node_EffectsParent");
  if (!node) {
    return DebugLog::LogErrorFormat(
        "[OrmunCmtUIEffect]no UI node:UICanvas//GUIRoot//UI_Battle_Effects_Panel//Node_EffectsParent");
  }
  SceneObject* effect = Create({.place = node, .stays_below_place = true});
  if (!effect) return;
  effect->SetParent(node);
  effect->SetLocalPosition(engine::kZero);
}

// ---- From one to the other.

static void ShowFlight(const SceneObject& effect, bool show) {
  for (auto* particles : effect.AllBelow<engine::ParticleSystem>()) show ? particles->Play() : particles->Stop();
  for (auto* mesh : effect.AllBelow<engine::MeshRenderer>()) mesh->SetEnabled(show);
  if (show) return;
  for (auto* trail : effect.AllBelow<engine::TrailRenderer>()) trail->Clear();
}

void OrmunCmtTrack::OnPlay() {
  constexpr float kBeamLength = 10;  // of an effect at its usual size
  SceneObject* from = Owner() ? Owner()->GetRoot(SelfNode) : nullptr;
  SceneObject* to = Target() ? Target()->GetRoot(TargetNode) : nullptr;
  SceneObject* effect = from && to ? Create() : nullptr;
  if (!effect) return;
  const auto& formation = OrmunBattleFormation::Instance();
  Vector3 goal = to->Position();
  if (Mode == TrackMode::FLY_TO_TARGET_ROW_CENTER)
    goal = formation.GetRowCenter(Target()->ForceID, Target()->FormationID);
  else if (Mode == TrackMode::FLY_TO_TARGET_FORMATION_CENTER || Mode == TrackMode::POINT_TO_TARGET_FORMATION_CENTER)
    goal = formation.GetFormationCenterPos(Target()->ForceID);

  const bool is_beam = Mode >= TrackMode::POINT_TO_POINT;
  const Vector3 way = (is_beam ? goal : to->Position()) - from->Position();
  Vector3 scale = OwnerObject()->LocalScale();
  if (is_beam) scale.z = glm::length(way) / kBeamLength;
  effect->SetPosition(from->Position());
  if (way != engine::kZero) effect->SetForward(way);
  effect->SetLocalScale(scale);
  ShowFlight(*effect, true);
  if (Mode == TrackMode::FLY_TO_TARGET)
    Fly(to, engine::kZero);
  else if (!is_beam)
    Fly(nullptr, goal);
}

void OrmunCmtTrack::Fly(SceneObject* anchor, Vector3 offset) {
  flight_.AddTimer(std::make_shared<LinearMoveTimer>(
      0, Length(),
      LinearMove{
          .moveTime = Length(), .mover = *Effect(), .anchor = anchor, .offset = offset, .power = Acceleration}));
}

void OrmunCmtTrack::OnStop(bool force) {
  flight_.Clear();
  if (Effect()) ShowFlight(*Effect(), false);
  EffectStep::OnStop(force);
}

// ---- Templates.

void OrmunCmtEffectOnNode::Describe(TypeOf<OrmunCmtEffectOnNode>& type) {
  using Self = OrmunCmtEffectOnNode;
  DescribeBase(type);
  type.Field("DelayReleaseTime", &EffectStep::DelayReleaseTime)
      .Field<&Self::EffectTarget>()
      .Field<&Self::EffectNode>()
      .Field<&Self::IsFollow>()
      .Field<&Self::IsResetRot>();
}

void OrmunCmtEffectOnPos::Describe(TypeOf<OrmunCmtEffectOnPos>& type) {
  using Self = OrmunCmtEffectOnPos;
  DescribeBase(type);
  type.Field("DelayReleaseTime", &EffectStep::DelayReleaseTime).Field<&Self::PosType>().Field<&Self::IsScale>();
}

void OrmunCmtTrack::Describe(TypeOf<OrmunCmtTrack>& type) {
  using Self = OrmunCmtTrack;
  DescribeBase(type);
  type.Field("DelayReleaseTime", &EffectStep::DelayReleaseTime)
      .Field<&Self::Mode>()
      .Field<&Self::SelfNode>()
      .Field<&Self::TargetNode>()
      .Field<&Self::Acceleration>();
}

}  // namespace pelm
