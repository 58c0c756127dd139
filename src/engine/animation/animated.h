#pragma once

#include "engine/base/service.h"
#include "engine/object/active_list.h"
#include "engine/object/behaviour.h"

namespace engine {

/// A component that moves its object and what is below it by clips.
class Animated : public Behaviour {
 public:
  /// Makes it as new: its clips are at their start, and what they moved is where they found it.
  virtual void Restart() = 0;

 protected:
  friend class Animations;
  virtual void Advance(float seconds) = 0;

  void TurnedOn() override;
  void TurnedOff() override;
};

/// All components that animate something. The frame loop lets them go on when everything has acted, and before the
/// late updates, which so find things where they will be seen.
class Animations {
 public:
  void Advance(float seconds);

 private:
  friend class Animated;
  ActiveList<Animated> active_;
};

}  // namespace engine
