#pragma once

#include "engine/object/component.h"

namespace engine {

/// Something that moves about. Triggers notice its colliders, on its object and below, and are noticed by them.
///
/// It is moved by its object's transform alone; nothing here falls or is pushed.
class RigidBody : public Component {
 public:
  static void Describe(TypeOf<RigidBody>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
};

}  // namespace engine
