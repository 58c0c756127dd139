#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// What managers and views have in common for scripts: nothing but the name.
class Base : public engine::Behaviour {
 public:
  static void Describe(engine::TypeOf<Base>& type);
};

}  // namespace pelm
