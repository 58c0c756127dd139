/*
 * Keeps a graphic's shapes until something they depend on changes, and tells the canvases when to
 * look again. Redraw only marks the shapes stale; SharedShapes builds them when it is next asked,
 * passes them through the object's active effects and lays the tint over the result. While it is
 * on, the graphic is entered in its object's area and follows the object's moves.
 */
#include "engine/ui/graphics/graphic.h"

#include "engine/material/material.h"
#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphics/graphic_effect.h"
#include "engine/ui/graphics/mask.h"
#include "engine/ui/layout/layout.h"

namespace engine {

Area& Graphic::area() const { return Area::On(object()); }

void Graphic::TurnedOn() {
  Area::Enter(*this, &Area::Parts::graphic);
  object().AddFollower(*this);
  The<Canvases>().Change();
  Behaviour::TurnedOn();
}

void Graphic::TurnedOff() {
  Area::Leave(*this, &Area::Parts::graphic);
  object().RemoveFollower(*this);
  // The canvases' entry points back at this graphic, so both ends of the link are cut here.
  if (shown_) std::exchange(shown_, nullptr)->graphic = nullptr;
  The<Canvases>().Change();
  Behaviour::TurnedOff();
}

void Graphic::ObjectMoved() {
  if (shown_) The<Canvases>().Change(*shown_);
}

void Graphic::Redraw() {
  is_stale_ = true;
  // The stale mark is already set, so a graphic that changes while it is off is still built anew
  // when it is next asked for.
  if (!IsActive()) return;
  if (shown_) {
    shown_->is_redrawn = true;
    The<Canvases>().Change(*shown_);
  }
  const Mask* mask = area().parts.mask;
  if (mask && mask->ByGraphic()) The<Canvases>().ChangeAll();  // it cuts others
}

void Graphic::Relayout() {
  if (Area* area = Area::Of(object())) The<Layout>().Mark(*area);
}

std::shared_ptr<const std::vector<Shape>> Graphic::SharedShapes(float pixels_per_unit) {
  Rect rect = area().GetRect();
  // The rectangle and the pixel density are compared here, so a new size of the area needs no call
  // of Redraw.
  if (!is_stale_ && rect == built_for_ && pixels_per_unit == pixels_per_unit_) return shapes_;
  // Cleared before Build, so that a Redraw during the building leaves the shapes stale for the
  // next time.
  is_stale_ = false;
  built_for_ = rect;
  pixels_per_unit_ = pixels_per_unit;
  std::vector<Shape> shapes;
  Build(shapes);
  for (GraphicEffect* effect : object().All<GraphicEffect>()) {
    if (effect->IsActive()) effect->Apply(shapes);
  }
  // After the effects, so that shadows and outlines are tinted too.
  if (tint_ != Color()) ApplyTint(shapes);
  if (shapes_ && *shapes_ == shapes) return shapes_;  // so that the picture can stay as it is
  shapes_ = std::make_shared<const std::vector<Shape>>(std::move(shapes));
  return shapes_;
}

std::optional<Rect> Graphic::Bounds() const {
  std::optional<Rect> reach = Reach();
  float beyond = 0;
  // Effects that are off count as well. Reaches of 2 and 3 add up to 5 and make a width of 100
  // into 110; a single infinite one makes the bounds unknown.
  for (const GraphicEffect* effect : object().All<GraphicEffect>()) beyond += effect->Reach();
  if (!reach || !std::isfinite(beyond)) return {};
  return Rect{reach->x - beyond, reach->y - beyond, reach->width + 2 * beyond, reach->height + 2 * beyond};
}

void Graphic::ApplyTint(std::vector<Shape>& shapes) const {
  for (Shape& shape : shapes) {
    for (Vertex& vertex : shape.vertices) {
      Color& color = vertex.color;
      color = {color.r * tint_.r, color.g * tint_.g, color.b * tint_.b, color.a * tint_.a};
    }
  }
}

void Graphic::Describe(TypeOf<Graphic>& type) {
  type.ForScripts("Engine.UI")
      .Property("color", &Graphic::GetColor, &Graphic::SetColor)
      .Field<&Graphic::material>()
      .Field("catchesPointer", &Graphic::catches_pointer);
}

}  // namespace engine
