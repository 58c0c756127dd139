#include "engine/animation/animated.h"

#include <algorithm>

#include "engine/base/log.h"

namespace engine {

void Animated::TurnedOn() {
  Behaviour::TurnedOn();
  The<Animations>().active_.push_back(this);
}

void Animated::TurnedOff() {
  std::ranges::replace(The<Animations>().active_, this, nullptr);
  Behaviour::TurnedOff();
}

void Animations::Advance(float seconds) {
  std::erase(active_, nullptr);
  for (size_t i = 0; i < active_.size(); ++i) {  // what they set may make others come and go
    if (active_[i]) Guard("An animation", [&] { active_[i]->Advance(seconds); });
  }
}

}  // namespace engine
