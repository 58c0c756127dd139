/*
 * Puts a hole and an arrow over a target, reports the player's touches, and waits for objects to
 * appear. SetTarget keeps the target, and Fit lays the proxy over it and gives the proxy to the
 * mask as its hole. The arrow's place comes from the proxy and not from the target, so Fit has to
 * run before ArrowFollow. Update repeats both while following. Results reach scripts through
 * callables that they set beforehand.
 */
#include "battle/tutorial/tutorial_helper.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "scene/scheduler/scene_scheduler_native.h"

namespace pelm {

using engine::Area;
using engine::Camera;
using engine::Rect;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using engine::Vector3;

// ---- The hole and the arrow.

void TutorialHelper::SetTarget(SceneObject* target, bool hollow_event) {
  // Null leaves the former target in place; ReleaseFollow is what lets go of it.
  if (!target) return;
  target_ = target;
  Fit(true);
  if (m_hollowMask) m_hollowMask->IsHollowEvent = hollow_event;
}

/// Pixels around an object and what is below it.
static std::optional<Rect> OnScreen(const SceneObject& target) {
  auto* canvas = target.GetAbove<engine::Canvas>();
  // What is on a canvas is seen by the camera of the outermost canvas, everything else by the main
  // camera. A canvas without a camera has its places in pixels already.
  const Camera* eye = canvas ? canvas->Outermost().Eye() : Camera::Main();
  if (!eye && !canvas) return {};
  const auto pixel = [&](float x, float y) {
    const Vector3 place = target.ToWorld({x, y, 0});
    return Vector2(eye ? eye->WorldToScreen(place) : place);
  };
  const Rect box = Area::Bounds(target, target);
  const Vector2 a = pixel(box.x, box.y), b = pixel(box.Right(), box.Top());
  // Sorted, because in a turned or mirrored object the first corner may lie above or to the right
  // of the second, and the size would be negative.
  const Vector2 min = glm::min(a, b), size = glm::max(a, b) - min;
  return Rect{min.x, min.y, size.x, size.y};
}

std::optional<Rect> TutorialHelper::PlaceOfTarget() const {
  // Under the same root the bounds can be had directly in this object's coordinates. Otherwise
  // they go by way of screen pixels, out through the target's camera and in through the panel's.
  // The caller makes sure that there is a target.
  if (&target_->Root() == &object().Root()) return Area::Bounds(*target_, object());
  const auto pixels = OnScreen(*target_);
  auto* canvas = object().GetAbove<engine::Canvas>();
  const Area* panel = Area::Of(object());
  if (!pixels || !canvas || !panel) return {};
  const Camera* eye = canvas->Outermost().Eye();
  const auto min = panel->LocalPoint({pixels->x, pixels->y}, eye);
  const auto max = panel->LocalPoint({pixels->Right(), pixels->Top()}, eye);
  if (!min || !max) return {};
  return Rect{min->x, min->y, max->x - min->x, max->y - min->y};
}

void TutorialHelper::Fit(bool with_size) {
  // Noted before the early returns, so a fit that fails is also tried again only after a second.
  if (with_size) fitted_at_ = The<engine::Clock>().Time();
  if (!target_ || !m_transProxy) return;
  const auto place = PlaceOfTarget();
  if (!place) return;
  const bool is_on_panel = &target_->Root() == &object().Root();
  // The block moves only for a target under the same root; otherwise it stays where it was.
  for (Area* area : {m_transProxy.Get(), is_on_panel ? m_transBlock.Get() : nullptr}) {
    if (!area) continue;
    if (with_size) area->SetSize({place->width, place->height});
    // The centre is in this object's coordinates but is set as a local position, which fits as
    // long as the areas' parents share that frame.
    area->object().SetLocalPosition(Vector3(place->Center(), 0));
  }
  if (with_size && m_hollowMask) m_hollowMask->SetTarget(m_transProxy.Get());
}

void TutorialHelper::ArrowFollow(ElementSide side) {
  if (!m_transProxy) return ReleaseFollow();
  is_following_ = true;
  side_ = std::clamp(side, ElementSide::Top, ElementSide::LeftTop);  // scripts may give any number
  if (m_arrowParent) m_arrowParent->SetLocalPosition(Vector3(ArrowPosition(), 0));
}

Vector2 TutorialHelper::ArrowPosition() const {
  // In the order of ElementSide, which serves as the index. For RightTop, a proxy at (100, 50) of
  // size (60, 40) and an offset of (35, 25), the arrow stands at (100 + 30 + 35, 50 + 20 + 25) =
  // (165, 95).
  static constexpr Vector2 kSides[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
  const Vector2 side = kSides[static_cast<int>(side_)];
  return Vector2(m_transProxy->object().LocalPosition()) + side * (m_transProxy->Size() / 2.0f + m_arrowOffset);
}

// The mask isn't told, so the hole stays where the proxy was last.
void TutorialHelper::ReleaseFollow() {
  if (m_arrowParent) m_arrowParent->SetLocalPosition(engine::kZero);
  target_ = nullptr;
  is_following_ = false;
}

void TutorialHelper::Update() {
  if (The<engine::Clock>().Time() - fitted_at_ >= 1) Fit(true);  // it may have grown
  if (is_following_ && target_) {
    // Between the fits with size, once a second, only the place is brought up to date.
    Fit(false);
    ArrowFollow(side_);
  }
  if (AnyClickAction) LookForClick();
}

// ---- The player.

void TutorialHelper::LookForClick() {
  const auto& fingers = The<engine::Input>().Fingers();
  // A click takes two updates: one sees a finger go down, a later one sees a finger go up. It
  // needn't be the same finger.
  if (!is_pressed_) {
    is_pressed_ = std::ranges::any_of(fingers, &engine::Finger::went_down);
  } else if (std::ranges::any_of(fingers, &engine::Finger::went_up)) {
    is_pressed_ = false;
    // A copy, because the action may set AnyClickAction anew while it runs.
    const engine::Callable action = AnyClickAction;
    action();
  }
}

void TutorialHelper::ForwardEvent(SceneObject* target) {
  if (!target || !m_forward) return;
  m_forward->Target = target;
  // Only the latest target counts, so earlier subscriptions go first.
  m_forward->SuccessAction.RemoveAll();
  forwarded_ = m_forward->SuccessAction.Subscribe([this] {
    // Ended before the action, which may call ForwardEvent again; ending it afterwards would cut
    // off the new subscription. EventAction is read at the click, so it may be set after
    // ForwardEvent.
    forwarded_.End();
    const engine::Callable action = EventAction;
    action();
  });
}

// ---- What isn't there yet.

static constexpr float kStep = 0.025f;  // seconds between two looks

void TutorialHelper::FindGameObject(const std::string& name, float wait, float timeout, bool /*ignore_active*/) {
  wanted_ = name;
  StartRoutine(Find(wait, timeout));
}

engine::Routine TutorialHelper::Find(float wait, float timeout) {
  // Set FindAction before the search; without it, or without a name, the search ends and tells
  // nobody.
  if (!FindAction || wanted_.empty()) co_return;
  co_await engine::NextFrame();
  // Noted now because timeout counts down. A timeout of 0 or less searches without end; one of 10
  // allows about 400 looks. Time spent while a scene loads isn't taken off.
  const bool gives_up = timeout > 0;
  engine::Ref<SceneObject> found;
  while (!found) {
    while (SceneSchedulerNative::IsInLoading()) co_await engine::Seconds(kStep);
    found = The<engine::Scenes>().FindObject(wanted_);
    if (found) break;
    co_await engine::Seconds(kStep);
    timeout -= kStep;
    if (gives_up && timeout <= 0) {
      const engine::Callable action = FindAction;
      action();
      co_return;
    }
  }
  if (wait > 0) co_await engine::Seconds(wait);
  const engine::Callable action = FindAction;
  action(found.Get());
}

void TutorialHelper::Wait(float seconds, engine::Callable action) {
  CallAfter(seconds, [action] { action(); });
}

void TutorialHelper::CoypBatch(const std::vector<std::string>& names, SceneObject* parent) {
  for (const std::string& name : names) {
    const SceneObject* original = The<engine::Scenes>().FindObject(name);
    if (!original) continue;
    SceneObject& copy = original->Copy(parent);
    // Set after copying, so that the copy stands where the original does, wherever the new parent
    // is.
    copy.SetPosition(original->Position());
    copy.SetRotation(original->Rotation());
  }
}

// ---- Scripts.

void Describe(engine::TypeOf<ElementSide>& type) { type.ForScripts().AllConstants(); }

void TutorialHelper::Describe(engine::TypeOf<TutorialHelper>& type) {
  using Self = TutorialHelper;
  type.ForScripts()
      .Field<&Self::m_transProxy>()
      .Field<&Self::m_transBlock>()
      .Field<&Self::m_hollowMask>()
      .Field<&Self::m_forward>()
      .Field<&Self::m_arrowParent>()
      .Field<&Self::m_arrowOffset>();

  // These names come from the members, so renaming one changes what scripts have to call.
  type.Method<&Self::SetTarget>()
      .Method<&Self::ArrowFollow>()
      .Method<&Self::ReleaseFollow>()
      .Field<&Self::AnyClickAction>()
      .Method<&Self::ForwardEvent>()
      .Field<&Self::EventAction>()
      .Method<&Self::FindGameObject>()
      .Field<&Self::FindAction>()
      .Method<&Self::Wait>()
      .Method<&Self::CoypBatch>();
}

}  // namespace pelm
