#pragma once

#include "engine/ui/graphics/text.h"

namespace pelm {

/// A text that gets smaller when its area is too small for it.
class ShrinkText : public engine::Text {
 public:
  ShrinkText() : Text({.best_fit = true}) {}

  static void Describe(engine::TypeOf<ShrinkText>& type) { type.ForScripts().Base<engine::Text>(); }
};

}  // namespace pelm
