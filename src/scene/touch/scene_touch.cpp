/*
 * Turns taps and slides of the finger into calls of on_tap and on_drag. Begin registers for both
 * kinds of gesture; Tap sorts out those that don't count and casts a ray into the scene, while
 * Drag measures how far the finger is from where it began. The two meet in is_dragging_, by which
 * a slide can keep a tap from counting.
 */
#include "scene/touch/scene_touch.h"

#include "actor/camera/camera_module.h"
#include "engine/input/gestures.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "framework/game_modules.h"
#include "script/behaviour/delay_lua_fun.h"

namespace pelm {

using engine::The;

SceneTouch::Hits ThingsAt(engine::Vector2 pixel) {
  constexpr float kSight = 1000;
  auto* module = CameraModule::Find();
  // The main camera stands in only if there is no module. A module without a camera gives no hits.
  const engine::Camera* camera = module ? module->GetCamera() : engine::Camera::Main();
  return camera ? The<engine::Physics>().RaycastAll(camera->ScreenRay(pixel), kSight) : SceneTouch::Hits();
}

void SceneTouch::Begin() {
  // tap_ also marks that Begin has run, so a second call without End doesn't register twice.
  if (tap_) return;
  auto& gestures = The<engine::Gestures>();
  tap_ = gestures.OnTap([this](const engine::TapGesture& tap) { Tap(tap); }, engine::Gestures::From::Anywhere);
  pad_ = std::make_shared<engine::TouchPad>();
  pad_->on_touch.Add([this](const engine::TouchPad& pad) { Drag(pad); });
  pad_->on_end.Add([this](const engine::TouchPad&) { began_at_.reset(), is_dragging_ = false; });
  gestures.Add(pad_);
}

void SceneTouch::End() {
  tap_ = nullptr;
  pad_ = nullptr;
  began_at_.reset();
  is_dragging_ = false;
}

void SceneTouch::LetThrough(const std::string& part) const {
  if (tap_) The<engine::Gestures>().LetThrough(part);
}

void SceneTouch::Tap(const engine::TapGesture& tap) {
  if (DelayLuaFun::IsInCountDown()) return;
  // Comes before the other conditions, so it is called even for a tap that is then ignored.
  DelayLuaFun::SetNow();
  if (ignores_all || !IsOpen(tap) || (drags_are_no_taps && is_dragging_)) return;
  const Hits hits = ThingsAt(tap.Position());
  if (!hits.empty() && on_tap) on_tap(hits);
}

bool SceneTouch::IsOpen(const engine::Gesture& gesture) const {
  if (reaches_everywhere || !gesture.BeganOverInterface()) return true;
  // With open_part {0.5, 0.5} on a screen of 1920 by 1080, a tap at (900, 500) can pass, but one
  // at (1000, 500) can't, since 1000 is not below 960. The default {0, 0} leaves no such part.
  const engine::Vector2 open = open_part * The<engine::Screen>().Size(), at = gesture.Position();
  return at.x < open.x && at.y < open.y && !gesture.Control();
}

void SceneTouch::Drag(const engine::TouchPad& pad) {
  if (DelayLuaFun::IsInCountDown() || ignores_all) return;
  // The first call sets the start, so its distance is 0. Later, on_drag gets that start and not
  // the present position. If the finger comes back, the calls pause, but is_dragging_ holds until
  // the touch ends.
  if (!began_at_) began_at_ = pad.Position();
  if (glm::distance(*began_at_, pad.Position()) <= least_drag) return;
  is_dragging_ = true;
  if (on_drag) on_drag(*began_at_);
}

}  // namespace pelm
