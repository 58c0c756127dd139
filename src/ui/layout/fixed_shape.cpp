/*
 * Keeps shapes steady across screens: one component chooses each frame which side a canvas scales
 * by, the other derives one side of an area from the other when enabled.
 */
#include "ui/layout/fixed_shape.h"

#include "engine/object/scene_object.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "ui/layout/area_length.h"

namespace pelm {

void UpdateMatchWidthOrHeight::Update() {
  if (!scaler_) scaler_ = object().GetBelow<engine::CanvasScaler>();
  if (!scaler_ || scaler_->reference.x <= 0 || scaler_->reference.y <= 0) return;
  const engine::Vector2 scale = engine::The<engine::Screen>().Size() / scaler_->reference;
  // With a reference of 1920x1080, a screen of 2400x1080 gives scales 1.25 and 1, so the height is
  // matched.
  scaler_->match = scale.x >= scale.y ? 1 : 0;
}

void RectFixedScale::OnEnable() {
  if (StandSize.x == 0 || StandSize.y == 0) return;
  engine::Area& area = engine::Area::On(object());
  // A StandSize of 200x100 and a width of 300 give a height of 150. The zero check above keeps
  // this from dividing by zero.
  if (BaseOnWidth)
    SetLength(area, engine::kVertical, area.Width() * StandSize.y / StandSize.x);
  else
    SetLength(area, engine::kHorizontal, area.Height() * StandSize.x / StandSize.y);
}

void RectFixedScale::Describe(engine::TypeOf<RectFixedScale>& type) {
  type.Field<&RectFixedScale::StandSize>().Field<&RectFixedScale::BaseOnWidth>();
}

}  // namespace pelm
