/*
 * Lets scripts set figures walking over a map, and passes them the taps and drags made on it.
 * MovePlayer starts the routine Walk, which goes from point to point with tweens, and ways_ holds
 * an entry for each figure under way. CreatePlayer reads that entry too, because a model can
 * finish loading after its figure was sent off. Gestures go through view_ or a ray into the scene,
 * and then to the callbacks that scripts registered. The static Lua_ functions reach the isle
 * through the shared instance, which is set in OnCreate.
 */
#include "scene/isle/isle_of_conquest_scene_control.h"

#include "actor/camera/camera_near_plane.h"
#include "actor/camera/control/head_look_camera.h"
#include "actor/figure/ormun_actor_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/base/random.h"
#include "engine/input/gestures.h"
#include "engine/physics/collider_2d.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "engine/type/type_of.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::Vector2;
using engine::Vector3;

static engine::Ref<IsleOfConquestSceneControl> instance;

IsleOfConquestSceneControl::IsleOfConquestSceneControl() = default;
IsleOfConquestSceneControl* IsleOfConquestSceneControl::Instance() { return instance.Get(); }

void IsleOfConquestSceneControl::OnCreate() {
  instance = this;
  view_.Begin(object());
}

void IsleOfConquestSceneControl::OnEnable() {
  // Exchanges the zoom of the other scenes for the isle's own, which is 0 the first time. If the
  // others stood at 0.5 and the isle is left at 0.3, OnDisable puts 0.5 back and keeps 0.3 for the
  // next visit. The two swaps must stay paired.
  std::swap(HeadLookCamera::Patch_DistancePect, zoom_);
  auto& gestures = The<engine::Gestures>();
  tap_ = gestures.OnTap([this](const engine::TapGesture& tap) { Tap(tap); });
  pan_ = gestures.OnPan([this](const engine::PanGesture& pan) { Pan(pan); },
                        [this](const engine::PanGesture& pan) {
                          // A copy, so that the function stays alive while it runs even if it
                          // clears or replaces the handlers.
                          const auto tell = OnGesturePanCompleteCallback;
                          if (tell) tell(pan.Position().x, pan.Position().y);
                        });
}

void IsleOfConquestSceneControl::OnDisable() {
  tap_ = nullptr;
  pan_ = nullptr;
  std::swap(HeadLookCamera::Patch_DistancePect, zoom_);
}

void IsleOfConquestSceneControl::Update() {
  SceneCharCtrl::Update();
  if (UpdateFun) UpdateFun();
}

// ---- Figures.

void IsleOfConquestSceneControl::Clear() {
  while (!ways_.empty()) StopWalk(ways_.begin()->first);
  // The walks are stopped before this, as StopWalk still looks the figures up. Each StopWalk takes
  // its entry out of ways_, which ends the loop.
  SceneCharCtrl::Clear();
}

void IsleOfConquestSceneControl::CreatePlayer(const std::string& id, const std::string& model, float scale,
                                              std::function<void(SceneObject*)> loaded) {
  // NewDoll takes the scale in whole hundredths, cut off and not rounded: 1.255 becomes 125. The
  // exact number is set on the object once it has loaded.
  const NewDoll plan{.model = model,
                     .scale = static_cast<int>(scale * 100),
                     .name = id,
                     .parent = m_dollRoot,
                     .type = DollTypeEnum::Player};
  // The isle may be gone by the time the model is there, so it is held by a Ref and tested before
  // each use.
  CreateSceneDoll(plan, [isle = engine::Ref(this), id, scale, loaded = std::move(loaded)](DollControl& doll) {
    doll.object().SetLocalScale(engine::kOne * scale);
    OrmunActorCtrl* actor = doll.ActorCtrl();
    if (actor) actor->object().SetLocalRotation(engine::kNoRotation);
    if (actor && isle && isle->ways_.contains(id)) actor->PlayAnim(AnimType::WALK);  // it has set out before
    if (actor && loaded) loaded(&actor->object());
    // Asked after loaded has run, which may itself have sent the figure off. A figure under way is
    // left to Walk, which sets the flag when the walk ends.
    if (isle && isle->ways_.contains(id)) return;
    doll.SetCustomCtrlModel(false, true);
    doll.IsCustomCtrlModel = true;
  });
}

void IsleOfConquestSceneControl::PlayPlayerAnime(int id, AnimType kind, bool stopsDying) {
  // Figures are kept under text, so 12 finds the one created as "12". A figure whose actor isn't
  // there gets the same warning as an unknown one.
  DollControl* doll = FindDoll(std::to_string(id));
  OrmunActorCtrl* actor = doll ? doll->ActorCtrl() : nullptr;
  if (!actor) return DebugLog::LogWarningFormat("Can't find player Doll for id={0}", id);
  if (stopsDying) actor->Anim().Stop(AnimType::DIE);
  actor->PlayAnim(kind);
}

// Breaks a walk off where the figure stands, without calling its finished function. An id that
// isn't walking is let through, so MovePlayer needn't ask first.
void IsleOfConquestSceneControl::StopWalk(const std::string& id) {
  const auto way = ways_.extract(id);
  if (!way) return;
  way.mapped().routine.Stop();
  way.mapped().move.Stop();
  way.mapped().turn.Stop();
  if (DollControl* doll = FindDoll(id)) doll->IsCustomCtrlModel = true;
}

void IsleOfConquestSceneControl::MovePlayer(const std::string& id, std::vector<float> path,
                                            std::function<void()> finished) {
  StopWalk(id);
  // The entry must be there before Start, because Walk can run to its end inside that call and
  // erases the entry itself. Made afterwards, it would stay behind and CreatePlayer would take the
  // figure for a walking one.
  ways_[id];  // it may end at once
  // Not a routine of this object, which would end half-way when the isle is hidden.
  const auto routine = The<engine::Routines>().Start(Walk(this, id, std::move(path), std::move(finished)));
  // After an immediate end the entry is gone, or belongs to a new walk that finished has started
  // for the same id. IsDone keeps the old routine from overwriting the new one's handle.
  if (const auto way = ways_.find(id); way != ways_.end() && !routine.IsDone()) way->second.routine = routine;
}

// Takes everything by value, since the routine goes on after MovePlayer has returned.
engine::Routine IsleOfConquestSceneControl::Walk(engine::Ref<IsleOfConquestSceneControl> isle, std::string id,
                                                 std::vector<float> path, std::function<void()> finished) {
  constexpr float kTurnTime = 0.2f;  // seconds; on a shorter way a figure doesn't turn
  engine::Ref<DollControl> doll = isle->FindDoll(id);
  // Without a figure the walk counts as finished, so a script that waits for it goes on. The entry
  // is erased first, as at the normal end.
  if (!doll) {
    isle->ways_.erase(id);
    if (finished) finished();
    DebugLog::LogErrorFormat("找不到PlayerDoll：{0}", id);
    co_return;
  }
  if (doll->ActorCtrl()) doll->ActorCtrl()->PlayAnim(AnimType::WALK);
  doll->SetCustomCtrlModel(false, true);
  // Three numbers make a point, and a remainder is ignored: seven numbers give two points. An
  // empty path goes straight to the end.
  for (size_t i = 0; i + 2 < path.size(); i += 3) {
    const Vector3 target(path[i], path[i + 1], path[i + 2]), way = target - doll->object().Position();
    // 16 metres at speed 8 take 2 seconds. The lower bound keeps a speed of 0 or less from giving
    // an endless or negative time.
    const float seconds = glm::length(way) / std::max(isle->WalkSpeed, 0.001f);
    Way& under_way = isle->ways_[id];
    under_way.move = MoveTo(doll->object(), target, seconds);
    // At speed 8 this leaves out ways under 1.6 metres. It also leaves out a target where the
    // figure already stands, which has no direction to look in.
    if (seconds >= kTurnTime) under_way.turn = TurnTo(doll->object(), engine::LookRotation(way), kTurnTime);
    // The wait is on a copy, because StopWalk can remove the entry meanwhile. For the same reason
    // under_way isn't used after it.
    const engine::Tween move = under_way.move;
    co_await move;
    // Figure or isle may have gone during the wait; then the walk ends without telling anyone.
    if (!doll || !isle) co_return;
  }
  doll->IsCustomCtrlModel = true;
  if (doll->ActorCtrl()) doll->ActorCtrl()->PlayAnim(AnimType::NONE);
  // Erased before finished is called, which may start the next walk of this figure. The other way
  // round, the new walk would find this entry and stop the routine it is called from.
  isle->ways_.erase(id);
  if (finished) finished();
}

// ---- Fingers.

void IsleOfConquestSceneControl::Tap(const engine::TapGesture& tap) {
  constexpr float kSight = 1000;
  constexpr uint32_t kMap = 1;  // the layer "Default"
  const engine::Camera* camera = IsleView::CurCamera();
  if (!camera || !OnGestureTapCallback) return;
  const auto hit = The<engine::Physics>().Raycast(camera->ScreenRay(tap.Position()), kSight, kMap);
  // Scripts get the parent of what the ray hit, not the object with the collider.
  OnGestureTapCallback(hit && hit->object ? hit->object->Parent() : nullptr);
}

void IsleOfConquestSceneControl::Pan(const engine::PanGesture& pan) {
  // Scripts are told how far the view really went, after the limits of the isle, and not how far
  // the finger did. The view moves even when nobody listens.
  const Vector3 way = view_.Push(pan.Delta());
  if (OnGesturePanCallback) OnGesturePanCallback(way.x, way.z);
}

// ---- Pointers.

void IsleOfConquestSceneControl::SetPointerRot(const SceneObject& target, SceneObject& pointer) {
  constexpr uint32_t kEdge = 32;  // the layer of the lines around the screen
  const engine::Camera *eye = IsleView::CurCamera(), *screen = UIManager::UICamera();
  if (!eye || !screen) return;
  const CameraNearPlane near(*eye);
  Vector3 place = target.Position();
  // A place that the near plane's test rejects is replaced by its projection, so that it still
  // yields a direction on the screen. Without a projection it stays as it is.
  if (!near.IsSeen(place)) place = near.ProjectPoint(place).value_or(place);

  const Vector2 middle(0.5f), at = eye->WorldToViewport(place);
  const auto on_screen = [&](Vector2 point) { return Vector2(screen->ViewportToWorld({point.x, point.y, 0})); };
  // Both points are taken from the viewport of the isle's camera to the world of the interface's
  // camera, where the edge lines lie. The pointer goes where the line from the place to the middle
  // meets one of them, or to the origin if it meets none.
  const auto edge = engine::Collider2D::Linecast(on_screen(at), on_screen(middle), kEdge);
  pointer.SetPosition(edge ? Vector3(edge->point.x, edge->point.y, 0) : engine::kZero);
  // A place exactly in the middle has no direction, and normalizing it would give no valid
  // numbers.
  if (pointer.ChildCount() == 0 || at == middle) return;
  const Vector2 way = glm::normalize(at - middle);
  // Straight down gives 0, right 90, left -90 and up 180 degrees. The clamp catches rounding
  // slightly beyond 1, for which acos has no result.
  const float angle = engine::kDegrees * std::acos(std::clamp(-way.y, -1.0f, 1.0f));  // from straight down
  pointer.Child(0).SetLocalEuler({0, 0, way.x < 0 ? -angle : angle});
}

float IsleOfConquestSceneControl::RandomHeight() const {
  const int count = static_cast<int>(RandomHeightList.size());
  return count == 0 ? 0 : RandomHeightList[The<engine::Random>().Whole(0, count)];
}

void IsleOfConquestSceneControl::Describe(engine::TypeOf<IsleOfConquestSceneControl>& type) {
  using Self = IsleOfConquestSceneControl;
  using Callable = engine::Callable;
  // PlayPlayerAnime is entered twice: the form with two arguments leaves a dying animation alone.
  type.ForScripts()
      .Base<SceneCharCtrl>()
      .Method<&Self::Clear>()
      .Method<&Self::CreatePlayer>()
      .Method<&Self::MovePlayer>()
      .Method("PlayPlayerAnime", [](Self& self, int id, AnimType kind) { self.PlayPlayerAnime(id, kind, false); })
      .Method<&Self::PlayPlayerAnime>()
      .Method("IsInFrustum", [](Self&, SceneObject& object) { return IsleView::IsInFrustum(object.Position()); })
      .Method<&Self::SetPointerRot>()
      .StaticProperty("Instance", &Self::Instance)
      .Computed("UiCamera", [](const Self&) { return UIManager::UICamera(); })
      .Field<&Self::UpdateFun>();

  type.Static("Lua_InitSceneBound",
              [](std::vector<float> points) {
                if (Self* isle = Instance()) isle->view_.SetBound(points);
              })
      .Static("Lua_GetRandomHeight", [] { return instance ? instance->RandomHeight() : 0; })
      .Static("Lua_CameraFollowTarget",
              [](SceneObject& target) {
                if (Self* isle = Instance()) isle->view_.Follow(target);
              })
      .Static("Lua_RegisterGestureEventHandlers",
              [](Callable tap, Callable pan, Callable pan_complete) {
                Self* isle = Instance();
                if (!isle) return;
                // An empty argument leaves the earlier handler in place;
                // Lua_ClearGestureEventHandlers removes all three.
                if (tap) isle->OnGestureTapCallback = [tap](SceneObject* hit) { tap(hit); };
                if (pan) isle->OnGesturePanCallback = [pan](float x, float z) { pan(x, z); };
                if (pan_complete) isle->OnGesturePanCompleteCallback = [=](float x, float y) { pan_complete(x, y); };
              })
      .Static("Lua_ClearGestureEventHandlers", [] {
        Self* isle = Instance();
        if (!isle) return;
        isle->OnGestureTapCallback = {};
        isle->OnGesturePanCallback = {};
        isle->OnGesturePanCompleteCallback = {};
      });

  type.Field<&Self::m_dollRoot>().Field<&Self::WalkSpeed>().Field<&Self::RandomHeightList>().Property(
      "DragSpeed", [](const Self& self) { return self.view_.DragSpeed; },
      [](Self& self, float speed) { self.view_.DragSpeed = speed; });
}

}  // namespace pelm
