#pragma once

#include "engine/object/component.h"

namespace pelm {

/// The number of the sound that a click on its object makes.
class SoundID : public engine::Component {
 public:
  int soundID = 201;

  static void Describe(engine::TypeOf<SoundID>& type);
};

}  // namespace pelm
