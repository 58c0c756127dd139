#pragma once

#include <string>

#include "assets/pools/pool_ctrl.h"
#include "engine/ui/graphics/text.h"
#include "text/ui_image_text.h"

namespace pelm {

/// A number or a text that pops up over a fighter, and goes back to its pool after a while.
class BattleTextPoolCtrl : public PoolCtrl {
 public:
  engine::Ref<engine::Text> textComponent;
  engine::Ref<UIImageText> ImgText;
  float DelayReleaseTime = 1;  // seconds

  // Filling it starts that time.
  void SetImageNum(int number);  // without its sign
  void SetSprite(int index);     // a single picture
  void SetValue(const std::string& text);

  static void Describe(engine::TypeOf<BattleTextPoolCtrl>& type);
};

}  // namespace pelm
