#pragma once

#include <optional>

#include "engine/input/pointer.h"
#include "engine/ui/area.h"

namespace engine {

/// The way in which a value grows along its track.
enum class Direction { Right, Left, Up, Down };

inline Axis AxisOf(Direction direction) { return direction <= Direction::Left ? kHorizontal : kVertical; }

/// Where the pointer is on the track: 0 at the start, 1 at the end. Empty if it can't be told.
std::optional<float> PartUnder(const PointerEvent& event, const Area& track, Direction direction);

/// Stretches an area over a part of the track that it lies in.
void Cover(Area& area, Direction direction, float from, float to);

}  // namespace engine
