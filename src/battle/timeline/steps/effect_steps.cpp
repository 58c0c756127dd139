/*
 * Shows pooled effects during battle steps: on a figure, at a place of the battle, over the
 * panels, or between fighter and target. PreloadSync makes the step's pool, OnPlay borrows an
 * effect through Create and places it, and OnStop stops its particles and gives it back. The
 * effect can vanish with its figure in between, so Pause, Show and OnStop ask Effect() afresh.
 * EffectBrake holds what a pause has to restore.
 */
#include "battle/timeline/steps/effect_steps.h"

#include "assets/pools/pool_module.h"
#include "battle/ormun_battle_formation.h"
#include "battle/timeline/ormun_cmt_time_line_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/state_machine.h"
#include "engine/object/scenes.h"
#include "engine/render/particle_system.h"
#include "engine/render/trail_renderer.h"
#include "framework/game_modules.h"
#include "framework/timers/linear_move_timer.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::TypeOf;
using engine::Vector3;

// ---- All of them.

void EffectBrake::SetPauseSpeeds(const SceneObject& effect, bool pause) {
  constexpr float kForever = 1'000'000;
  // Resuming first keeps the true speeds: a second pause in a row would otherwise save the halted
  // zeros. It also makes a call with pause false a plain resume.
  Resume();
  if (!pause) return;
  const auto set = [this]<class T>(T& part, float T::*value, float halted) {
    resume_.push_back([part = engine::Ref(part), value, before = std::exchange(part.*value, halted)] {
      if (part) (*part).*value = before;
    });
  };
  for (auto* player : effect.AllBelow<engine::ClipPlayer>()) {
    for (engine::ClipState* clip : player->States()) set(*clip, &engine::ClipState::speed, 0);
  }
  for (auto* machine : effect.AllBelow<engine::StateMachine>()) set(*machine, &engine::StateMachine::speed, 0);
  // A trail is drawn from its past points, so a time of 0 would wipe it out; this long one keeps
  // it standing through the pause.
  for (auto* trail : effect.AllBelow<engine::TrailRenderer>()) set(*trail, &engine::TrailRenderer::time, kForever);
  for (auto* particles : effect.AllBelow<engine::ParticleSystem>()) {
    resume_.push_back([particles = engine::Ref(particles), before = particles->PlaybackSpeed()] {
      if (particles) particles->SetPlaybackSpeed(before);
    });
    particles->SetPlaybackSpeed(0);
  }
}

void EffectBrake::Resume() {
  // The list is emptied before anything runs, so each value is restored once and a further Resume
  // does nothing.
  for (const auto& resume : std::exchange(resume_, {})) resume();
}

void EffectStep::PreloadSync() {
  if (Prefab) {
    // Create and OnDestroy find this pool by the same PoolName(), which is built from the prefab's
    // name, so Prefab must not change once the pool is there.
    Module<PoolModule>().CreatePool(PoolName(), Prefab.Get(), 1, false, &PoolRoot(PoolRootType::SKILL));
  }
}

SceneObject* EffectStep::Create(EffectSettings settings) {
  settings.lifetime = 0;
  settings.prefab = Prefab.Get();
  effect_ = settings.prefab ? CreateEffect(PoolName(), settings) : nullptr;
  return Effect();
}

/// It may have gone with the figure that wore it.
SceneObject* EffectStep::Effect() const { return effect_ && effect_->IsInitialized() ? &effect_->object() : nullptr; }

void EffectStep::Pause(bool paused) {
  if (Effect()) brake_.SetPauseSpeeds(*Effect(), paused);
}

void EffectStep::OnStop(bool force) {
  // The brake must be let go before the release, or an effect stopped during a pause would go back
  // to its pool still halted.
  brake_.Resume();
  if (!Effect()) return;
  for (auto* particles : Effect()->AllBelow<engine::ParticleSystem>(true)) particles->Stop();
  // effect_ is already empty when Release runs, so a second OnStop does nothing. A
  // DelayReleaseTime of 0.5 gives the particles half a second to fade, a forced stop none.
  std::exchange(effect_, nullptr)->Release(force ? 0 : DelayReleaseTime);
}

void EffectStep::OnDestroy() {
  auto* pools = The<GameModules>().Get<PoolModule>();
  if (pools && pools->CheckPoolExist(PoolName())) pools->Clear(false, PoolName());
}

// ---- On a figure.

void OrmunCmtEffectOnNode::OnPlay() {
  OrmunActorCtrl& actor = *Actor(EffectTarget == eEffectTarget::TARGET);
  SceneObject* node = actor.GetRoot(EffectNode);
  SceneObject* effect = node ? Create({.pauses_with_battle = timeline().IsCanPause}) : nullptr;
  if (!effect) return;
  effect->SetPosition(node->Position());
  effect->SetForward(actor.object().Forward());
  effect->SetLocalScale(OwnerObject()->LocalScale());
  if (IsFollow) {
    actor.Wear(*effect->Get<PoolCtrl>(), *node);
    if (IsResetRot) effect->SetLocalRotation(engine::kNoRotation);
  } else if (!actor.IsShow()) {  // the effect can be seen all the same
    effect->SetPosition(node->Position() + engine::kUp * OrmunActorCtrl::kHiddenDepth);
  }
}

void OrmunCmtEffectOnNode::Show(bool show) {
  if (Effect()) Effect()->SetActive(show);
}

// Showing has to come first, because the base gives the effect away and Effect() is null from then
// on.
void OrmunCmtEffectOnNode::OnStop(bool force) {
  Show(true);  // so that it can fade
  EffectStep::OnStop(force);
}

// ---- At a place of the battle.

bool OrmunCmtEffectOnPos::CanBegin() const {
  // Counts on the order of EffectPosType: values before TARGET_COLUMN need the fighter, those from
  // it on the target. SCENE_CENTER comes last but needs no actor, so it is tested first.
  // OwnerObject() is needed in each case, for OnPlay takes the direction from it.
  return OwnerObject() && (PosType == EffectPosType::SCENE_CENTER || Actor(PosType >= EffectPosType::TARGET_COLUMN));
}

Vector3 OrmunCmtEffectOnPos::Place() const {
  const auto& formation = OrmunBattleFormation::Instance();
  if (PosType == EffectPosType::SCENE_CENTER) return formation.SceneCenter;
  const OrmunActorCtrl& actor = *Actor(PosType >= EffectPosType::TARGET_COLUMN);
  switch (PosType) {
    case EffectPosType::SELF_COLUMN:
    case EffectPosType::TARGET_COLUMN: return formation.GetColumnFrontPos(actor.ForceID, actor.FormationID);
    case EffectPosType::SELF_ROW_CENTER:
    case EffectPosType::TARGET_ROW_CENTER: return formation.GetRowCenter(actor.ForceID, actor.FormationID);
    default: return formation.GetFormationCenterPos(actor.ForceID);
  }
}

void OrmunCmtEffectOnPos::OnPlay() {
  SceneObject* effect = Create();
  if (!effect) return;
  effect->SetPosition(Place());
  effect->SetForward(OwnerObject()->Forward());
  effect->SetLocalScale(IsScale ? OwnerObject()->LocalScale() : engine::kOne);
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
  // Stopping does not remove what a trail has already drawn, so it is wiped here, or it could
  // still show when the pooled effect is used again.
  for (auto* trail : effect.AllBelow<engine::TrailRenderer>()) trail->Clear();
}

void OrmunCmtTrack::OnPlay() {
  constexpr float kBeamLength = 10;  // of an effect at its usual size
  SceneObject *from = Owner()->GetRoot(SelfNode), *to = Target()->GetRoot(TargetNode);
  SceneObject* effect = from && to ? Create() : nullptr;
  if (!effect) return;
  const auto& formation = OrmunBattleFormation::Instance();
  Vector3 goal = to->Position();
  if (Mode == TrackMode::FLY_TO_TARGET_ROW_CENTER)
    goal = formation.GetRowCenter(Target()->ForceID, Target()->FormationID);
  else if (Mode == TrackMode::FLY_TO_TARGET_FORMATION_CENTER || Mode == TrackMode::POINT_TO_TARGET_FORMATION_CENTER)
    goal = formation.GetFormationCenterPos(Target()->ForceID);

  const bool is_beam = Mode >= TrackMode::POINT_TO_POINT;
  // A flight faces the target's node even if it goes to the centre of a row or formation; a beam
  // faces its goal.
  const Vector3 way = (is_beam ? goal : to->Position()) - from->Position();
  Vector3 scale = OwnerObject()->LocalScale();
  // Only the length is stretched: over a distance of 25, z becomes 25 / 10 = 2.5, while x and y
  // keep the fighter's scale.
  if (is_beam) scale.z = glm::length(way) / kBeamLength;
  effect->SetPosition(from->Position());
  if (way != engine::kZero) effect->SetForward(way);
  effect->SetLocalScale(scale);
  ShowFlight(*effect, true);
  // To the target it flies with the node as anchor and no offset; to a centre there is no anchor,
  // and the offset is the place itself. A beam already reaches its goal and needs no flight.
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
  // The flight ends first, since it moves the effect that the base is about to give away. Meshes
  // and trails then vanish at once, while particles can still fade during DelayReleaseTime.
  flight_.Clear();
  if (Effect()) ShowFlight(*Effect(), false);
  EffectStep::OnStop(force);
}

// ---- Templates.

void OrmunCmtEffectOnNode::Describe(TypeOf<OrmunCmtEffectOnNode>& type) {
  using Self = OrmunCmtEffectOnNode;
  DescribeBase(type);
  // DelayReleaseTime is listed here and not in DescribeBase, so OrmunCmtUIEffect, which calls only
  // that, does not describe it.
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
