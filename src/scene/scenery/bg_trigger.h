#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Makes a background without end out of two planes: when the player comes to one, the other goes ahead of it. It is
/// the trigger below a plane; they are tagged "Plane_1" and "Plane_2".
class BgTrigger : public engine::Behaviour {
 private:
  void OnTriggerEnter(engine::Collider& other) override;
};

}  // namespace pelm
