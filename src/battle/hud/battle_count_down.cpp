/*
 * Lowers a number whenever the game clock enters a new second, and writes it into the text.
 */
#include "battle/hud/battle_count_down.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

void BattleCountDown::Update() {
  const int second = static_cast<int>(std::ceil(engine::The<engine::Clock>().FixedTime()));
  // Takes one away even if several seconds have passed since the last frame. At a time of 12.3 the
  // second is 13, and it stays so up to 13.0.
  if (std::exchange(m_currentTime, second) < second) --m_countNumber;
  auto* text = object().Get<engine::Text>();
  if (text && m_countNumber >= 0) text->SetText(std::to_string(m_countNumber));
}

void BattleCountDown::Describe(engine::TypeOf<BattleCountDown>& type) {
  type.ForScripts()
      .Method<&BattleCountDown::SetStartTime>()
      .Field<&BattleCountDown::m_currentTime>()
      .Field<&BattleCountDown::m_countNumber>();
}

}  // namespace pelm
