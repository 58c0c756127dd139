#pragma once

#include "engine/input/pointer.h"
#include "engine/ui/area.h"
#include "engine/ui/graphics/graphic.h"

namespace pelm {

/// Darkens everything but a rectangle.
class HollowOutMask : public engine::Graphic, public engine::HitFilter {
 public:
  /// The hole is where that area is, also when it moves on. Without one there is no hole.
  void SetTarget(engine::Area* area) { target_ = area; }
  bool IsHollowEvent = false;  // touches go through the hole

  bool IsHit(engine::Vector2 pixel, const engine::Camera* camera) const override;

  static void Describe(engine::TypeOf<HollowOutMask>& type);

 private:
  void LateUpdate() override;
  void Build(std::vector<engine::Shape>& shapes) override;

  engine::Ref<engine::Area> target_;
  engine::Rect hole_;
};

}  // namespace pelm
