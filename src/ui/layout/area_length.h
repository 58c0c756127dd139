#pragma once

#include "engine/ui/area.h"

namespace pelm {

/// Makes an area so long along one axis, whatever its anchors are.
inline void SetLength(engine::Area& area, engine::Axis axis, float length) {
  engine::Vector2 size = area.SizeDelta();
  size[axis] += length - area.Size()[axis];
  if (size != area.SizeDelta()) area.SetSizeDelta(size);
}

}  // namespace pelm
