/*
 * Gives an area the size that its content prefers along one axis and leaves the other as it is.
 */
#include "engine/ui/layout/content_fit.h"

#include "engine/type/type_of.h"
#include "engine/ui/canvas.h"

namespace engine {

void ContentFit::SizeArea(Axis axis) {
  Canvas* canvas = area().parts.canvas;
  // A canvas that fills the screen keeps its size.
  if (!fits_[axis] || (canvas && canvas->FillsScreen())) return;
  Vector2 size = area().Size();
  size[axis] = WishOf(area(), axis).preferred;
  area().SetSize(size);
}

void ContentFit::Describe(TypeOf<ContentFit>& type) {
  type.ForScripts("Engine.UI")
      .Property("width", &ContentFit::Width, &ContentFit::SetWidth)
      .Property("height", &ContentFit::Height, &ContentFit::SetHeight);
}

}  // namespace engine
