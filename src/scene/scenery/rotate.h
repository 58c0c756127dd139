#pragma once

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Turns its object about the vertical, by 100 degrees in a second.
class Rotate : public engine::Behaviour {
 private:
  void OnStart() override;
  void Update() override;

  engine::Vector3 angles_{0, 0, 0};
};

}  // namespace pelm
