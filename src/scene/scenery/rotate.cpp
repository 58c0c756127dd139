/*
 * Adds to angles of its own, taken from the object at the start, and writes them back each frame.
 */
#include "scene/scenery/rotate.h"

#include "engine/base/clock.h"
#include "engine/object/scene_object.h"

namespace pelm {

void Rotate::OnStart() { angles_ = object().Euler(); }

void Rotate::Update() {
  angles_.y += 100 * engine::The<engine::Clock>().FrameTime();
  object().SetEuler(angles_);
}

}  // namespace pelm
