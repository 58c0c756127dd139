/*
 * Collects the tweens of a target once at the start, and plays those of one group when the chosen
 * pointer event arrives. Tweens added to the target later are not among them.
 */
#include "ui/tween/u_play_tween.h"

namespace pelm {

void uPlayTween::OnStart() {
  if (!tweenTarget) tweenTarget = object();
  const auto found = inCludeChildren ? tweenTarget->AllBelow<uTweener>() : tweenTarget->All<uTweener>();
  tweens_.assign(found.begin(), found.end());
}

void uPlayTween::Play(Trigger event) {
  if (event != trigger) return;
  // Goes over a copy, so the loop stays valid if playing a tween leads to a change of the list.
  for (const auto& tween : std::vector(tweens_)) {
    if (!tween || tween->tweenGroup != tweenGroup) continue;
    if (playDirection == uTweener::Direction::Toggle)
      tween->Toggle();
    else
      tween->Play(playDirection == uTweener::Direction::Forward);
  }
}

void uPlayTween::Describe(engine::TypeOf<uPlayTween>& type) {
  type.Field<&uPlayTween::tweenTarget>()
      .Field<&uPlayTween::playDirection>()
      .Field<&uPlayTween::trigger>()
      .Field<&uPlayTween::tweenGroup>()
      .Field<&uPlayTween::inCludeChildren>();
}

}  // namespace pelm
