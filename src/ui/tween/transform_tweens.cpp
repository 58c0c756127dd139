/*
 * Applies tweens of rotation and area size, and describes these and the position tween for
 * templates and scripts.
 */
#include "ui/tween/transform_tweens.h"

namespace pelm {

void uTweenRotation::ApplyFactor(float factor, bool /*is_finished*/) {
  // Blends the three angles and not the quaternions, so from 0 to 360 degrees is a full turn
  // instead of none.
  SetQuaternionValue(engine::FromEuler(Between(std::clamp(factor, 0.0f, 1.0f))));
}

void uTweenRect::ApplyFactor(float factor, bool /*is_finished*/) {
  SetValue(Between(factor));
  Area().SetSizeDelta(Value());
}

void uTweenPosition::Describe(engine::TypeOf<uTweenPosition>& type) {
  DescribeKind(type).Computed("cachedRectTransform", &uTweenPosition::Area);
}

void uTweenRotation::Describe(engine::TypeOf<uTweenRotation>& type) {
  DescribeKind(type, false)
      .Field<&uTweenRotation::target>()
      .Computed("QuaternionValue", &uTweenRotation::QuaternionValue, &uTweenRotation::SetQuaternionValue);
}

void uTweenRect::Describe(engine::TypeOf<uTweenRect>& type) {
  DescribeKind(type).Computed("cacheRectTransform", &uTweenRect::Area);
}

}  // namespace pelm
