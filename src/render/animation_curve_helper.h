#pragma once

#include "engine/animation/curve.h"
#include "engine/object/component.h"

namespace pelm {

/// A curve that a designer drew, for scripts that move something along it.
class AnimationCurveHelper : public engine::Component {
 public:
  engine::Curve curve;
  float Evaluate(float time) const { return curve.At(time); }

  static void Describe(engine::TypeOf<AnimationCurveHelper>& type);
};

}  // namespace pelm
