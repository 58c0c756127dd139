#include "engine/ui/graphics/graphic.h"

#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphics/graphic_effect.h"
#include "engine/ui/layout/layout.h"

namespace engine {

Area& Graphic::area() const { return Area::On(object()); }

void Graphic::TurnedOn() {
  Area::Enter(*this, &Area::Parts::graphic);
  The<Canvases>().Change();
  Behaviour::TurnedOn();
}

void Graphic::TurnedOff() {
  Area::Leave(*this, &Area::Parts::graphic);
  The<Canvases>().Change();
  Behaviour::TurnedOff();
}

void Graphic::Relayout() {
  if (Area* area = Area::Of(object())) The<Layout>().Mark(*area);
}

const std::vector<Shape>& Graphic::Shapes(float pixels_per_unit) {
  Rect rect = area().GetRect();
  if (is_stale_ || rect != built_for_ || pixels_per_unit != pixels_per_unit_) {
    is_stale_ = false;
    built_for_ = rect;
    pixels_per_unit_ = pixels_per_unit;
    shapes_.clear();
    Build(shapes_);
    for (GraphicEffect* effect : object().All<GraphicEffect>()) {
      if (effect->IsActive()) effect->Apply(shapes_);
    }
    if (tint_ != Color()) ApplyTint();
  }
  return shapes_;
}

void Graphic::ApplyTint() {
  for (Shape& shape : shapes_) {
    for (Vertex& vertex : shape.vertices) {
      Color& color = vertex.color;
      color = {color.r * tint_.r, color.g * tint_.g, color.b * tint_.b, color.a * tint_.a};
    }
  }
}

void Graphic::Describe(TypeOf<Graphic>& type) {
  type.ForScripts("Engine.UI").Property("color", &Graphic::GetColor, &Graphic::SetColor)
      .Field<&Graphic::material>()
      .Field("catchesPointer", &Graphic::catches_pointer);
}

}  // namespace engine
