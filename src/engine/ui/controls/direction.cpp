/*
 * Converts between pointers or value ranges and fractions of a track, mirrored for Left and Down.
 */
#include "engine/ui/controls/direction.h"

#include "engine/render/camera.h"

namespace engine {

static bool IsBackward(Direction direction) { return direction == Direction::Left || direction == Direction::Down; }

std::optional<float> PartUnder(const PointerEvent& event, const Area& track, Direction direction) {
  std::optional<Vector2> point = track.LocalPoint(event.position, event.camera.Get());
  Axis axis = AxisOf(direction);
  float length = track.Size()[axis];
  if (!point || length <= 0) return {};
  // The point counts from the pivot: 50 on a length of 200 with pivot 0.5 gives 0.75.
  float part = (*point)[axis] / length + track.Pivot()[axis];
  return IsBackward(direction) ? 1 - part : part;
}

void Cover(Area& area, Direction direction, float from, float to) {
  Axis axis = AxisOf(direction);
  Vector2 min = area.AnchorMin(), max = area.AnchorMax();
  // Left with 0 to 0.3 covers the anchors 0.7 to 1.
  min[axis] = IsBackward(direction) ? 1 - to : from;
  max[axis] = IsBackward(direction) ? 1 - from : to;
  area.SetAnchors(min, max);
}

}  // namespace engine
