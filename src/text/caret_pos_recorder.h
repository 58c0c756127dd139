#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Remembers where the player last wrote in the input field on its object, so that a smiley that they pick elsewhere
/// lands there.
class CaretPosRecorder : public engine::Behaviour {
 public:
  void Insert(const std::string& text);

  static void Describe(engine::TypeOf<CaretPosRecorder>& type);

 private:
  void LateUpdate() override;

  size_t place_ = 0;  // in bytes
};

}  // namespace pelm
