#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Counts minutes and seconds down in the text of its object, in game time.
class UITimer : public engine::Behaviour {
 public:
  float LeftTime = 0;  // seconds
  bool AutoStart = false;

  static void Describe(engine::TypeOf<UITimer>& type);

 private:
  void OnStart() override { is_running_ = AutoStart; }
  void Update() override;

  bool is_running_ = false;
};

}  // namespace pelm
