#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// For trying out a list: the one on its object, or below it, gets fifty items that stay empty.
class UILevelScrollView : public engine::Behaviour {
 private:
  void OnStart() override;
};

}  // namespace pelm
