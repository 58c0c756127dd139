#pragma once

#include <memory>

#include "engine/material/sprite.h"
#include "engine/object/component.h"

namespace pelm {

/// Remembers how a button looks usually and how it looks when it is grey. UITools sets it.
class UIButtonHelper : public engine::Component {
 public:
  std::shared_ptr<engine::Sprite> normal, gray;

  static void Describe(engine::TypeOf<UIButtonHelper>& type);
};

}  // namespace pelm
