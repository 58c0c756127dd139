/*
 * Copies the anchors, pivot and offsets of the surrounding area to a new one, then moves it.
 */
#include "actor/panel/place_on_panel.h"

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"

namespace pelm {

void PlaceOnPanel(engine::SceneObject& object, engine::Vector3 place) {
  if (engine::Area::Of(object)) return;
  engine::Area& area = object.Add<engine::Area>();
  const engine::Area* outer = area.Outer();
  if (!outer) return;
  area.SetAnchors(outer->AnchorMin(), outer->AnchorMax());
  area.SetPivot(outer->Pivot());
  area.SetOffsets(outer->OffsetMin(), outer->OffsetMax());
  // Comes last, since the offsets also determine where the area lies.
  area.SetAnchoredPosition3D(place);
}

}  // namespace pelm
