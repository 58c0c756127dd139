#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Camera;
}

namespace pelm {

/// Opens and closes the panels of the interface. There are none yet.
class PanelManager : public engine::Behaviour {
 public:
  static void Clear() {}                                 // closes all
  static engine::Camera* UICamera() { return nullptr; }  // what sees them; none yet
};

}  // namespace pelm
