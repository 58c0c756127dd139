#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// The panel that asks the player to wait, on the root of its template. It shows itself only after a while, so that
/// nobody sees it when there is an answer soon.
class FloatDelayCtrl : public engine::Behaviour {
 public:
  void StartTimeCounter(float delayTime, bool isHideText);

  static void Describe(engine::TypeOf<FloatDelayCtrl>& type);

 private:
  engine::Routine TimeDelay(float seconds, bool hides_text);
};

}  // namespace pelm
