#pragma once

#include "engine/object/behaviour.h"

namespace pelm {

/// Shows all texts and pictures at and below its object in front of the scene.
class AddGUIOverlayShader : public engine::Behaviour {
 private:
  void OnStart() override;
};

}  // namespace pelm
