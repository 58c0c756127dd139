/*
 * Advances the animated components that are turned on; each is in the list only between its base
 * class's turning on and turning off.
 */
#include "engine/animation/animated.h"

namespace engine {

void Animated::TurnedOn() {
  Behaviour::TurnedOn();
  The<Animations>().active_.Join(*this);
}

void Animated::TurnedOff() {
  The<Animations>().active_.Leave(*this);
  Behaviour::TurnedOff();
}

void Animations::Advance(float seconds) {
  active_.ForEach([&](Animated& animated) { animated.Guarded("an animation", [&] { animated.Advance(seconds); }); });
}

}  // namespace engine
