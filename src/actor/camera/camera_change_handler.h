#pragma once

#include "engine/object/component.h"

namespace engine {
class Camera;
}

namespace pelm {

/// On a camera: the screen that its view was made for.
class AdjustCamFovCfg : public engine::Component {
 public:
  float DefaultWidth = 1334, DefaultHeight = 750;
  bool IsAdjust = false;  // the view has been fitted to the real screen

  static void Describe(engine::TypeOf<AdjustCamFovCfg>& type);
};

/// Widens the view of a new main camera where the screen is narrower than it was made for, so that nothing is cut off
/// at the sides.
class CameraChangeHandler {
 public:
  void OnCameraChange(engine::Camera* camera);

  /// By how much it has to be wider. Where the screen is wide enough, that's what the last narrow one needed.
  float GetFovScale(float designWidth, float designHeight);

 private:
  float scale_ = 1;
};

}  // namespace pelm
