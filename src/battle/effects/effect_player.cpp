/*
 * Plays a glow, a flight along a curve and a flash, one after the other, in a single routine.
 * OnCreate works out the points of the flight once, from the place where the object stands then.
 * PlayEffect resets the looks and starts Play, and both the end of Play and an early OnDisable
 * bring the object back to its start and switch it off.
 */
#include "battle/effects/effect_player.h"

#include "engine/animation/state_machine.h"
#include "engine/tween/tween.h"
#include "render/geometry/curves.h"

namespace pelm {

using engine::Ref;
using engine::SceneObject;

static void Show(const Ref<SceneObject>& object, bool show) {
  if (object) object->SetActive(show);
}

void EffectPlayer::OnCreate() {
  constexpr int kPoints = 20;
  start_ = object().Position();
  if (intervalTrans && toTrans) {
    // Starts at 1, since the object already stands at point 0. The steps are 0.05, 0.1 and so on
    // up to 1, which is toTrans itself.
    for (int i = 1; i <= kPoints; ++i)
      way_.push_back(Bezier(start_, intervalTrans->Position(), toTrans->Position(), static_cast<float>(i) / kPoints));
  }
  HideEffects();
}

void EffectPlayer::PlayEffect(float /*x*/, float /*y*/, float /*z*/, float playTime, float delayTime, float flashTime) {
  flash_time_ = flashTime;
  HideEffects();
  // GoHome has switched the object off after an earlier flight.
  object().SetActive(true);
  StartRoutine(Play(playTime, delayTime));
}

engine::Routine EffectPlayer::Play(float play_time, float delay_time) {
  is_finished_ = false;
  const Ref<SceneObject> icon = object().Find("Image_Icon");
  const Ref<engine::StateMachine> animation = object().Get<engine::StateMachine>();
  if (animation) animation->SetEnabled(true);
  Show(holdEffect, true);
  Show(icon, true);
  co_await engine::Seconds(delay_time);

  if (animation) animation->SetEnabled(false);
  Show(holdEffect, false);
  Show(icon, false);
  Show(moveEffect, true);
  // Each point gets the same share of the time: 2 seconds over 20 points are 0.1 each. Without a
  // curve the list is empty, the division is never reached, and the flash follows at once.
  for (const engine::Vector3& point : way_)
    co_await engine::MoveTo(object(), point, play_time / static_cast<float>(way_.size()));

  Show(moveEffect, false);
  Show(highlightEffect, true);
  co_await engine::Seconds(flash_time_);
  Show(highlightEffect, false);
  // Set before GoHome switches the object off, so that OnDisable returns early and does not tidy
  // up a second time.
  is_finished_ = true;
  GoHome();
}

void EffectPlayer::GoHome() {
  object().SetPosition(start_);
  object().SetActive(false);
}

void EffectPlayer::HideEffects() {
  if (holdEffect && holdEffect->IsActiveSelf()) {
    if (auto* animation = object().Get<engine::StateMachine>()) animation->SetEnabled(false);
  }
  Show(holdEffect, false);
  Show(moveEffect, false);
  Show(highlightEffect, false);
}

void EffectPlayer::OnDisable() {
  if (is_finished_) return;
  HideEffects();
  GoHome();
}

void EffectPlayer::Describe(engine::TypeOf<EffectPlayer>& type) {
  type.ForScripts()
      .Field<&EffectPlayer::holdEffect>()
      .Field<&EffectPlayer::moveEffect>()
      .Field<&EffectPlayer::highlightEffect>()
      .Field<&EffectPlayer::intervalTrans>()
      .Field<&EffectPlayer::toTrans>()
      .Method<&EffectPlayer::PlayEffect>();
}

}  // namespace pelm
