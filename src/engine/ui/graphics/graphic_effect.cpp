/*
 * Passes a change of an effect on to the graphic of its object, if there is one.
 */
#include "engine/ui/graphics/graphic_effect.h"

#include "engine/object/scene_object.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

void GraphicEffect::Redraw() {
  if (auto* graphic = object().Get<Graphic>()) graphic->Redraw();
}

}  // namespace engine
