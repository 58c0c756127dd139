/*
 * Puts people and monsters into a level and lets scripts steer them by node number. Load makes a
 * walker in people_ and gives it the idle arrival; later calls look the node up again and do
 * nothing if nobody is there. When a walker stops, its StopMoveFunc leads back here, to an idle
 * animation or to Attack, which reports to the level.
 */
#include "scene/adventure/level_nodes.h"

#include "actor/figure/ormun_actor_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/base/random.h"
#include "engine/navigation/agent.h"
#include "engine/physics/collider.h"
#include "scene/adventure/adventure_level_ctrl.h"
#include "script/host/call_method.h"

namespace pelm {

using engine::SceneObject;
using engine::The;

LevelNodes::LevelNodes(AdventureLevelCtrl& level) : level_(level), people_(level) {}

// Load gives the doll this name and Die removes it by the same one, so both have to build it here:
// node 7 is "Node_7".
static std::string DollName(int node) { return "Node_" + std::to_string(node); }

static DollControl::Loaded Tells(int node, LevelNodes::Loaded loaded) {
  // Owns the callback, as the model may be loaded after the caller has returned, and asks for the
  // model only then.
  return [node, loaded = std::move(loaded)](DollControl& doll) {
    if (loaded) loaded(node, doll.ModelObj(), &doll.object());
  };
}

void LevelNodes::Load(const Plan& plan, const SceneObject& anchor, Loaded loaded) {
  PlayerMoveController& walker = people_.Add(plan.node,
                                             {.model = plan.model,
                                              .scale = plan.scale,
                                              .name = DollName(plan.node),
                                              .parent = level_.EventRoot,
                                              .position = anchor.Position(),
                                              .type = DollTypeEnum::Npc,
                                              .walks = plan.walks},
                                             Tells(plan.node, std::move(loaded)));
  // Percent becomes a factor on the anchor's own scale: 150 gives 1.5, and an anchor of scale 2
  // ends at 3. The cast comes before the division, or 50 / 100 would be 0.
  const float scale = static_cast<float>(plan.scale) / 100;
  walker.PlayerDoll()->SetPosRotScale(anchor.Position(), anchor.LocalRotation(), anchor.LocalScale() * scale);
  walker.SetPlayerSpeed(level_.NodeMoveSpeed, level_.NodeMoveAcceleration);
  walker.SetStopDistance(1.5f);
  SetArrival(plan.node, Arrival::Idle);
}

void LevelNodes::ChangeModel(const Plan& plan, Loaded loaded) {
  // An empty node is passed over in silence; only a walker without a doll is logged.
  if (!Find(plan.node)) return;
  if (DollControl* doll = DollOf(plan.node))
    doll->TryReCreateDoll(plan.model, plan.scale, Tells(plan.node, std::move(loaded)));
  else
    DebugLog::LogErrorFormat("NodeChangeModel Error:controll.PlayerDoll is null,NodePos:{0}", plan.node);
}

// ---- Going.

void LevelNodes::Die(int node, bool isBox, const std::function<void(int)>& dead) {
  if (!Find(node)) return;
  // The doll is fetched while people_ still knows the node, because it is needed after the level
  // has let go of its name. The callback comes last, also for a doll without an actor, but not for
  // an empty node.
  DollControl* doll = DollOf(node);
  level_.RemoveSceneDoll(DollName(node), false);
  if (doll && doll->ActorCtrl()) doll->Die(isBox);
  people_.Forget(node);
  if (dead) dead(node);
}

void LevelNodes::ShowAllBut(int node, bool show) {
  for (const int number : people_.Ids()) {
    PlayerMoveController* walker = Find(number);
    if (number != node && walker) walker->SetShowState(show);
  }
}

static void StandIdle(PlayerMoveController& walker) {
  DollControl* doll = walker.PlayerDoll();
  OrmunActorCtrl* actor = doll ? doll->ActorCtrl() : nullptr;
  if (!actor) return;
  // IDLE2 is asked for only on a draw of 0; IDLE follows in either case.
  if (The<engine::Random>().Whole(0, 2) == 0) actor->PlayAnim(AnimType::IDLE2);
  actor->PlayAnim(AnimType::IDLE);
}

void LevelNodes::SetArrival(int node, Arrival arrival) {
  PlayerMoveController* walker = Find(node);
  if (!walker) return;
  // Emptied first, so that Nothing leaves no earlier arrival behind.
  walker->StopMoveFunc = {};
  if (arrival == Arrival::Nothing) return;
  // Keeps the number and not the doll, so Attack finds whichever model stands there by then. It
  // also holds this, so the walker must not call it after LevelNodes is gone.
  walker->StopMoveFunc = [this, node, arrival](PlayerMoveController& self, engine::Vector3, SceneObject*) {
    if (arrival == Arrival::Idle)
      StandIdle(self);
    else
      Attack(node);
  };
}

void LevelNodes::Attack(int node) {
  DollControl* doll = DollOf(node);
  SceneObject* model = doll ? doll->ModelObj() : nullptr;
  // The level is told of the object that carries the collider, which may lie below the model;
  // without doll, model or collider nothing is told.
  if (auto* collider = model ? model->GetBelow<engine::Collider>() : nullptr) level_.TellEntered(collider->object());
}

void LevelNodes::Wander(int node, engine::Vector3 centre, float range) {
  constexpr int kTries = 30;
  PlayerMoveController* walker = Find(node);
  for (int i = 0; walker && i < kTries; ++i) {
    // If no point is found the centre is tried instead, which passes the range test for any range
    // above 0 but fails if the walker is within 2 of it. With a range of 0 all 30 tries fail and
    // the walker stays.
    const engine::Vector3 target = AdventureLevelCtrl::RandomPoint(centre, range).value_or(centre);
    const bool is_in_range = glm::distance(target, centre) < range;
    const bool is_away = glm::distance(target, walker->object().Position()) > 2;
    bool is_there = false;
    if (!is_in_range || !is_away || !walker->GotoTarget(target, false, is_there)) continue;
    DollControl* doll = walker->PlayerDoll();
    if (const engine::Agent* agent = doll ? doll->NavAgent() : nullptr) {
      // Scripts hear where the agent is really heading, which is asked after GotoTarget has set it
      // off. Without an agent the walk goes on untold.
      CallMethod("EventManager", "OnGlobalEvent", {"AdventureNpcRandomWalkTargetPos", node, agent->Destination()});
    }
    return;
  }
}

}  // namespace pelm
