#pragma once

#include "engine/object/behaviour.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace pelm {

/// Keeps the depth texture of its camera on.
class CameraDepthMode : public engine::Behaviour {
 private:
  void OnEnable() override { Set(1); }
  void OnDisable() override { Set(0); }
  void Set(int mode) {
    if (auto* camera = object().Get<engine::Camera>()) camera->depth_textures = mode;
  }
};

}  // namespace pelm
