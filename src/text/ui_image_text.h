#pragma once

#include <memory>
#include <vector>

#include "engine/material/sprite.h"
#include "engine/object/behaviour.h"
#include "engine/ui/graphics/image.h"

namespace pelm {

/// A number in pictures, one for each digit, from left to right.
class UIImageText : public engine::Behaviour {
 public:
  std::vector<std::shared_ptr<engine::Sprite>> atlas;  // 0 to 9, then the minus sign, then whatever SetSprite shows
  engine::Ref<engine::Image> base;                     // shows the first; the others are its copies
  float spacing = 0;

  void SetValue(int number);
  void SetSprite(int index);  // a single picture in its own size

  static void Describe(engine::TypeOf<UIImageText>& type);

 private:
  void Show(const std::vector<int>& pictures);

  std::vector<engine::Ref<engine::Image>> images_;  // the copies
};

}  // namespace pelm
