#pragma once

namespace engine {

/// How something gets from one value to another: "In" sets off gently, "Out" arrives gently, "InOut" does both.
///
/// Sine, Quad, Cubic, Quart, Quint, Expo and Circ are ever more abrupt. Back, Elastic and Spring go past the goal and
/// return, and Bounce falls back from it. The numbers stand in templates.
enum class Ease {
  Linear = 0,
  InQuad = 1,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InSine,
  OutSine,
  InOutSine,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  Spring = 23,
  InBounce,
  OutBounce,
  InOutBounce,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
};

/// How far it has got after a part of the time, both 0 to 1. Unknown numbers are linear.
float Eased(Ease ease, float part);

}  // namespace engine
