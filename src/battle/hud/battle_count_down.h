#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Counts down in the text of its object, a number for each second of the game.
class BattleCountDown : public engine::Behaviour {
 public:
  void SetStartTime(int seconds) { m_countNumber = seconds + 1; }  // the first frame takes one away

  int m_currentTime = 0;  // the second of the game in which it last looked
  int m_countNumber = 0;  // below 0 nothing changes any more

  static void Describe(engine::TypeOf<BattleCountDown>& type);

 private:
  void Update() override;
};

}  // namespace pelm
