/*
 * Computes how far a movement has got from the part of its time that has passed. Apart from Linear
 * and Spring, each kind has one function for setting off, from which Out and InOut make the other
 * two. Eased clamps the time and picks the function; nothing keeps any state.
 */
#include "engine/tween/ease.h"

#include <algorithm>
#include <cmath>

namespace engine {

static constexpr float kPi = 3.14159265f;

// ---- The ways to set off. Arriving is the same backwards.

template <int kPower>
static float Power(float t) {
  float result = t;
  for (int i = 1; i < kPower; ++i) result *= t;
  return result;
}
static float Sine(float t) { return 1 - std::cos(t * kPi / 2); }
static float Expo(float t) { return std::exp2(10 * (t - 1)); }  // begins at 1/1024
static float Circ(float t) { return 1 - std::sqrt(1 - t * t); }
// A template argument rather than a parameter, so that each instance has the form of Way, which
// takes the time alone.
template <int kOvershoot>  // in millionths
static float Back(float t) {
  constexpr float kBy = kOvershoot / 1e6f;
  // This is below zero until t reaches kBy / (kBy + 1), which is about 0.63 for 1.70158.
  return t * t * ((kBy + 1) * t - kBy);
}
static float Elastic(float t) {
  // The ends are given exactly, for the formula yields -1/2048 at 0.
  if (t <= 0 || t >= 1) return t;
  return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - 0.075f) * 2 * kPi / 0.3f);
}
static float Bounce(float t) {
  t = (1 - t) * 2.75f;  // backwards, in units of half the longest of the four hops
  // A hop is a parabola that touches 0 at both ends: for the second, 0.5 * 0.5 + 0.75 = 1. It
  // rises to 1 - 0.75 = 0.25.
  auto hop = [t](float middle, float height) { return 1 - ((t - middle) * (t - middle) + height); };
  if (t < 1) return hop(0, 0);
  if (t < 2) return hop(1.5f, 0.75f);
  if (t < 2.5f) return hop(2.25f, 0.9375f);
  return hop(2.625f, 0.984375f);
}

static float Spring(float t) {
  return (std::sin(t * kPi * (0.2f + 2.5f * t * t * t)) * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
}

using Way = float (*)(float);
// For Power<2> at 0.25 this is 1 - 0.75 * 0.75 = 0.4375.
static float Out(Way in, float t) { return 1 - in(1 - t); }
// Both halves meet at 0.5. For Power<2>, 0.25 gives 0.125 and 0.75 gives 0.875.
static float InOut(Way in, float t) { return t < 0.5f ? in(2 * t) / 2 : (1 + Out(in, 2 * t - 1)) / 2; }

float Eased(Ease ease, float t) {
  // Beyond 1, the root in Circ and the power in Spring would not be numbers.
  t = std::clamp(t, 0.0f, 1.0f);
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InQuad:
      return Power<2>(t);
    case Ease::OutQuad:
      return Out(Power<2>, t);
    case Ease::InOutQuad:
      return InOut(Power<2>, t);
    case Ease::InCubic:
      return Power<3>(t);
    case Ease::OutCubic:
      return Out(Power<3>, t);
    case Ease::InOutCubic:
      return InOut(Power<3>, t);
    case Ease::InQuart:
      return Power<4>(t);
    case Ease::OutQuart:
      return Out(Power<4>, t);
    case Ease::InOutQuart:
      return InOut(Power<4>, t);
    case Ease::InQuint:
      return Power<5>(t);
    case Ease::OutQuint:
      return Out(Power<5>, t);
    case Ease::InOutQuint:
      return InOut(Power<5>, t);
    case Ease::InSine:
      return Sine(t);
    case Ease::OutSine:
      return Out(Sine, t);
    case Ease::InOutSine:
      return InOut(Sine, t);
    case Ease::InExpo:
      return Expo(t);
    case Ease::OutExpo:
      return Out(Expo, t);
    case Ease::InOutExpo:
      return InOut(Expo, t);
    case Ease::InCirc:
      return Circ(t);
    case Ease::OutCirc:
      return Out(Circ, t);
    case Ease::InOutCirc:
      return InOut(Circ, t);
    case Ease::Spring:
      return Spring(t);
    case Ease::InBounce:
      return Bounce(t);
    case Ease::OutBounce:
      return Out(Bounce, t);
    case Ease::InOutBounce:
      return InOut(Bounce, t);
    case Ease::InBack:
      return Back<1'701'580>(t);
    case Ease::OutBack:
      return Out(Back<1'701'580>, t);
    case Ease::InOutBack:
      // InOut halves the swing, so a larger number is used: it goes back by 0.2 instead of 0.1, of
      // which 0.1 remains.
      return InOut(Back<2'594'910>, t);
    case Ease::InElastic:
      return Elastic(t);
    case Ease::OutElastic:
      return Out(Elastic, t);
    case Ease::InOutElastic:
      return InOut(Elastic, t);
  }
  // Numbers without a name, such as 22, end up here.
  return t;
}

}  // namespace engine
