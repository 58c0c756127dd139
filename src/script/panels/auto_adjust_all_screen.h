#pragma once

#include "engine/object/component.h"

namespace pelm {

enum class AllScreenAlignment { NONE, LEFT, RIGHT, LEFT_AND_RIGHT };

/// Says which edges of a very wide screen its object keeps to. Panels stay in the middle there; see PanelManager.
class AutoAdjustAllScreen : public engine::Component {
 public:
  AllScreenAlignment Align = AllScreenAlignment::NONE;

  static void Describe(engine::TypeOf<AutoAdjustAllScreen>& type);
};

}  // namespace pelm
