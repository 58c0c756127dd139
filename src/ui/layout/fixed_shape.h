#pragma once

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class CanvasScaler;
}

namespace pelm {

/// Lets a canvas keep the width of its reference on high screens, and its height on wide ones. The scaler is on its
/// object or below.
class UpdateMatchWidthOrHeight : public engine::Behaviour {
 private:
  void Update() override;

  engine::Ref<engine::CanvasScaler> scaler_;
};

/// Gives an area the shape of a reference whenever it is enabled.
class RectFixedScale : public engine::Component {
 public:
  engine::Vector2 StandSize{0, 0};
  bool BaseOnWidth = true;  // keeps its width; else its height

  static void Describe(engine::TypeOf<RectFixedScale>& type);

 private:
  void OnEnable() override;
};

}  // namespace pelm
