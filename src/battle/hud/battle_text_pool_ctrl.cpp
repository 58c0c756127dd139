/*
 * Fills a pooled text or picture, and with each filling calls Release with the delay after which
 * it goes back.
 */
#include "battle/hud/battle_text_pool_ctrl.h"

#include <climits>
#include <cstdlib>

#include "engine/type/type_of.h"

namespace pelm {

void BattleTextPoolCtrl::SetImageNum(int number) {
  // -35 shows as 35. The lowest int has no positive counterpart, so it is raised by one before
  // std::abs.
  if (ImgText) ImgText->SetValue(std::abs(std::max(number, -INT_MAX)));
  Release(DelayReleaseTime);
}

void BattleTextPoolCtrl::SetSprite(int index) {
  if (ImgText) ImgText->SetSprite(index);
  Release(DelayReleaseTime);
}

void BattleTextPoolCtrl::SetValue(const std::string& text) {
  if (textComponent) textComponent->SetText(text);
  Release(DelayReleaseTime);
}

void BattleTextPoolCtrl::Describe(engine::TypeOf<BattleTextPoolCtrl>& type) {
  type.Base<PoolCtrl>()
      .Field<&BattleTextPoolCtrl::textComponent>()
      .Field<&BattleTextPoolCtrl::ImgText>()
      .Field<&BattleTextPoolCtrl::DelayReleaseTime>();
}

}  // namespace pelm
