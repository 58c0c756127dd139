/*
 * Scales a button by starting a uTweenScale for each pointer event, back to the scale it had at
 * the start when the finger leaves.
 */
#include "ui/tween/u_button_scale.h"

#include "ui/tween/transform_tweens.h"

namespace pelm {

void uButtonScale::OnStart() {
  if (!tweenTarget) tweenTarget = engine::Area::On(object());
  normal_scale_ = tweenTarget->object().LocalScale();
}

void uButtonScale::ScaleTo(engine::Vector3 scale, float seconds) {
  if (!tweenTarget) return;
  engine::SceneObject& button = tweenTarget->object();
  // Sets off from the present scale, so a change in the middle of another doesn't jump.
  uTweenScale::Begin(button, button.LocalScale(), scale, seconds);
}

void uButtonScale::Describe(engine::TypeOf<uButtonScale>& type) {
  type.Field<&uButtonScale::tweenTarget>()
      .Field<&uButtonScale::enter>()
      .Field<&uButtonScale::down>()
      .Field<&uButtonScale::duration>();
}

}  // namespace pelm
