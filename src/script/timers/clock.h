#pragma once

#include "engine/object/behaviour.h"

namespace engine {
class Text;
}

namespace pelm {

/// Shows developers the game's time, in the upper left corner of the screen.
class Clock : public engine::Behaviour {
 public:
  static void Describe(engine::TypeOf<Clock>& type);

 private:
  void OnCreate() override;
  void Update() override;

  engine::Ref<engine::Text> text_;
};

}  // namespace pelm
