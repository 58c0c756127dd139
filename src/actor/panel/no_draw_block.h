#pragma once

#include "engine/ui/graphics/raw_image.h"

namespace pelm {

/// A TouchArea by the name that scripts know: it takes what touches it, and can't be seen.
class NoDrawBlock : public engine::TouchArea {
 public:
  static void Describe(engine::TypeOf<NoDrawBlock>& type) { type.ForScripts().Base<engine::TouchArea>(); }
};

}  // namespace pelm
