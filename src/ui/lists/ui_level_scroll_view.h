#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// For trying out a list: gives the one on its object, or below it, fifty items that nobody fills.
class UILevelScrollView : public engine::Behaviour {
 private:
  void OnStart() override;
};

}  // namespace pelm
