#pragma once

#include "engine/object/component.h"

namespace engine {

/// Something that moves about. Triggers notice its colliders, on its object and below, and are noticed by them.
///
/// It is moved by its object's transform alone; nothing here falls or is pushed.
class RigidBody : public Component {
 public:
  // Kept for those who ask.
  bool uses_gravity = true;
  int constraints = 0;  // bits: 2, 4, 8 for the axes that it can't move along, 16, 32, 64 for those it can't turn about

  static void Describe(TypeOf<RigidBody>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

}  // namespace engine
