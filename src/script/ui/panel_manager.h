#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Opens and closes the panels of the interface. There are none yet.
class PanelManager : public engine::Behaviour {
 public:
  static void Clear() {}  // closes all
};

}  // namespace pelm
