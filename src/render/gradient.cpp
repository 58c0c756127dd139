/*
 * Tints a graphic by height: SetColors stores two colours and calls Redraw, and Apply multiplies
 * the colour of each corner with a mix of them.
 */
#include "render/gradient.h"

#include "engine/type/type_of.h"

namespace pelm {

void Gradient::SetColors(engine::Color top, engine::Color bottom) {
  this->top = top;
  this->bottom = bottom;
  Redraw();
}

void Gradient::Apply(std::vector<engine::Shape>& shapes) {
  float low = INFINITY, high = -INFINITY;
  for (const engine::Shape& shape : shapes) {
    for (const engine::Vertex& corner : shape.vertices) {
      low = std::min(low, corner.position.y);
      high = std::max(high, corner.position.y);
    }
  }
  for (engine::Shape& shape : shapes) {
    for (engine::Vertex& corner : shape.vertices) {
      // With heights from 10 to 30, a corner at 15 gets 0.25, a quarter of the way from bottom to
      // top. Without any difference in height, top is used and nothing is divided by 0.
      const float part = high > low ? (corner.position.y - low) / (high - low) : 1;
      const engine::Color tint = engine::Lerp(bottom, top, part);
      corner.color = {corner.color.r * tint.r, corner.color.g * tint.g, corner.color.b * tint.b,
                      corner.color.a * tint.a};
    }
  }
}

void Gradient::Describe(engine::TypeOf<Gradient>& type) {
  type.ForScripts().Field<&Gradient::top>().Field<&Gradient::bottom>().Method<&Gradient::SetColors>();
}

}  // namespace pelm
