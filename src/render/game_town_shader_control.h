#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// The look of the town: scripts find the one of the current scene here.
class GameTownShaderControl : public engine::Behaviour {
 public:
  static GameTownShaderControl* GetInst() { return current_.Get(); }  // null outside of the town

  static void Describe(engine::TypeOf<GameTownShaderControl>& type);

 private:
  void OnCreate() override { current_ = this; }

  static inline engine::Ref<GameTownShaderControl> current_;
};

}  // namespace pelm
