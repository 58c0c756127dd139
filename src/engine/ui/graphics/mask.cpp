/*
 * Enters a mask in its object's area while it is on, and has the canvases look again when it or
 * its settings change. Pointers are tested against the area, even when the graphic does the
 * cutting.
 */
#include "engine/ui/graphics/mask.h"

#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

void Mask::TurnedOn() {
  Area::Enter(*this, &Area::Parts::mask);
  The<Canvases>().Change();
}

void Mask::TurnedOff() {
  Area::Leave(*this, &Area::Parts::mask);
  The<Canvases>().Change();
}

// Also null if the object has no graphic, whatever the setting says.
Graphic* Mask::Shape() const { return by_graphic_ ? object().Get<Graphic>() : nullptr; }

void Mask::SetByGraphic(bool by_graphic) {
  by_graphic_ = by_graphic;
  The<Canvases>().ChangeAll();
}

void Mask::SetShowsGraphic(bool shows) {
  shows_graphic_ = shows;
  The<Canvases>().Change();
}

bool Mask::IsHit(Vector2 pixel, const Camera* camera) const {
  const Area* area = Area::Of(object());
  // A mask that is off or has no area lets pointers through.
  return !IsActive() || !area || area->Contains(pixel, camera);
}

void Mask::Describe(TypeOf<Mask>& type) {
  type.ForScripts("Engine.UI")
      .Property("byGraphic", &Mask::ByGraphic, &Mask::SetByGraphic)
      .Property("showsGraphic", &Mask::ShowsGraphic, &Mask::SetShowsGraphic);
}

}  // namespace engine
