/*
 * Runs changes that take time: Tweens holds the states of those under way, advances them and drops
 * the ones that are done. A Tween is a handle to such a state, so its methods act on a tween that
 * has already been started. The functions at the end read the value to start from at once and hand
 * over a lambda that sets the values in between. These lambdas hold plain references, so a state
 * must see that its owner still exists before it calls them.
 */
#include "engine/tween/tween.h"

#include <algorithm>

#include "engine/audio/sound_source.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

// Tweens::Start fills the first three members by their order, so they must stay in front.
struct Tween::State {
  Ref<Object> owner;
  float seconds;
  std::function<void(float)> apply;
  std::function<void()> arrived;
  Ease ease = Ease::Linear;
  bool is_unscaled = false;
  bool is_done = false;
  double passed = 0;
  uint64_t started = The<Clock>().Frame();

  void Advance() {
    const Clock& clock = The<Clock>();
    if (!owner) is_done = true;
    // A tween that was started by another's function is reached in the same pass. It waits for the
    // next frame, as do all others.
    if (is_done || started == clock.Frame()) return;
    passed += is_unscaled ? clock.UnscaledFrameTime() : clock.FrameTime();
    // A tween of 0 seconds goes straight to its end and never gets to the division.
    if (passed + 1e-5 < seconds) {  // frame times don't add up exactly
      // If the function fails, the tween ends instead of failing again in each frame.
      if (!Guard("A tween", [&] { apply(Eased(ease, static_cast<float>(passed / seconds))); })) is_done = true;
      return;
    }
    // Set before the functions are called, so that they find the tween done, and it stays so if
    // they fail.
    is_done = true;
    Guard("The end of a tween", [&] {
      // The goal is applied as 1 and not by way of Eased, whose OutExpo only gets to 1023/1024.
      // The owner is asked for again afterwards, since this call may have destroyed it.
      apply(1);
      if (arrived && owner) arrived();
    });
  }
};

// This and the next two need a tween that was started; a default one has no state to write to.
Tween Tween::With(Ease ease) const {
  state_->ease = ease;
  return *this;
}

Tween Tween::Unscaled() const {
  state_->is_unscaled = true;
  return *this;
}

Tween Tween::Then(std::function<void()> arrived) const {
  state_->arrived = std::move(arrived);
  return *this;
}

void Tween::Stop() const {
  if (state_) state_->is_done = true;
}

// A tween whose owner is gone counts as done at once, even before Advance has noticed.
bool Tween::IsDone() const { return !state_ || state_->is_done || !state_->owner; }

Tween::Wait Tween::operator co_await() const& { return Wait(*this); }
Tween::Wait SimpleTween::operator co_await() const { return Wait(*this); }

Tween Tweens::Start(Object& owner, float seconds, std::function<void(float)> apply) {
  // The list and the handle share the state, so the tween goes on when the handle is dropped.
  return Tween(running_.emplace_back(new Tween::State{owner, seconds, std::move(apply)}));
}

void Tweens::Advance() {
  for (size_t i = 0; i < running_.size(); ++i) {  // it may grow meanwhile
    // Held by a copy, because a function that starts a tween may move the elements of the list.
    auto tween = running_[i];
    tween->Advance();
  }
  auto ended = std::ranges::stable_partition(running_, [](const auto& tween) { return !tween->is_done; });
  // They are taken off the list before their functions are cleared: that destroys what the lambdas
  // hold, and a destructor that started a tween would change the list.
  std::vector<std::shared_ptr<Tween::State>> gone(ended.begin(), ended.end());
  running_.erase(ended.begin(), ended.end());
  for (const auto& tween : gone) {  // who keeps a Tween doesn't keep what its functions hold
    tween->apply = nullptr;
    tween->arrived = nullptr;
  }
}

SimpleTween MoveTo(SceneObject& object, Vector3 position, float seconds) {
  return Change(object, object.Position(), position, seconds, [&object](Vector3 now) { object.SetPosition(now); });
}

SimpleTween MoveLocallyTo(SceneObject& object, Vector3 local_position, float seconds) {
  return Change(object, object.LocalPosition(), local_position, seconds,
                [&object](Vector3 now) { object.SetLocalPosition(now); });
}

SimpleTween TurnTo(SceneObject& object, Quaternion rotation, float seconds) {
  return The<Tweens>().Start(object, seconds, [&object, from = object.Rotation(), rotation](float part) {
    // slerp takes the shorter way round, and normalize removes rounding errors from the length.
    object.SetRotation(glm::normalize(glm::slerp(from, rotation, part)));
  });
}

SimpleTween ScaleTo(SceneObject& object, Vector3 local_scale, float seconds) {
  return Change(object, object.LocalScale(), local_scale, seconds,
                [&object](Vector3 now) { object.SetLocalScale(now); });
}

SimpleTween SlideTo(Area& area, Vector2 anchored_position, float seconds) {
  return Change(area, area.AnchoredPosition(), anchored_position, seconds,
                [&area](Vector2 now) { area.SetAnchoredPosition(now); });
}

SimpleTween ColorTo(Graphic& graphic, Color color, float seconds) {
  return The<Tweens>().Start(graphic, seconds, [&graphic, from = graphic.GetColor(), color](float part) {
    graphic.SetColor(Lerp(from, color, part));
  });
}

SimpleTween ColorTo(Material& material, const std::string& name, Color color, float seconds) {
  return The<Tweens>().Start(material, seconds,
                             [&material, name, from = ValueOf(material.values->colors, name), color](float part) {
                               material.values.Edit().colors[name] = Lerp(from, color, part);
                             });
}

SimpleTween FadeTo(Graphic& graphic, float alpha, float seconds) {
  return Change(graphic, graphic.GetColor().a, alpha, seconds, [&graphic](float now) {
    // Read anew at each step, so that changes to red, green and blue in the meantime are kept.
    Color color = graphic.GetColor();
    color.a = now;
    graphic.SetColor(color);
  });
}

SimpleTween FadeTo(CanvasGroup& group, float alpha, float seconds) {
  return Change(group, *group.alpha, alpha, seconds, [&group](float now) { group.alpha = now; });
}

SimpleTween FadeTo(SoundSource& source, float volume, float seconds) {
  return Change(source, source.volume, volume, seconds, [&source](float now) { source.volume = now; });
}

Tween CallLater(Object& owner, float seconds, std::function<void()> action) {
  // Nothing is changed on the way; only the end matters. Even with 0 seconds the action waits for
  // a later frame.
  return The<Tweens>().Start(owner, seconds, [](float) {}).Then(std::move(action));
}

}  // namespace engine
