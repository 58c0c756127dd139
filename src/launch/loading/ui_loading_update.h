#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Lets the script module that its object is named after hear of each frame, and of the end.
class UI_Loading_Update : public engine::Behaviour {
 public:
  static void Describe(engine::TypeOf<UI_Loading_Update>& type);

 private:
  void Update() override;
  void OnDisable() override;
};

}  // namespace pelm
