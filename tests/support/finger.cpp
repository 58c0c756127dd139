/*
 * Turns gestures into input events and runs one frame after each, so that the world meets every
 * step by itself.
 */
#include "tests/support/finger.h"

#include "engine/base/service.h"
#include "engine/control/hand.h"
#include "engine/frame/run_frame.h"

namespace tests {

using engine::The;
using engine::Vector2;

static void Frame() { engine::RunFrame(1 / 60.0f); }

void Finger::Press(Vector2 pixel) {
  The<engine::Input>().Press(id_, pixel);
  Frame();
}

void Finger::Move(Vector2 pixel) {
  The<engine::Input>().Move(id_, pixel);
  Frame();
}

void Finger::Release() {
  The<engine::Input>().Lift(id_);
  Frame();
}

void Finger::Tap(Vector2 pixel) {
  Press(pixel);
  Release();
}

void Finger::Tap(engine::SceneObject& object) { Tap(engine::WhereToPress(object)); }

void Finger::Drag(Vector2 from, Vector2 to) {
  Press(from);
  // A drag takes four frames: from (0, 0) to (100, 40) it presses, stops at (50, 20), arrives and
  // lifts.
  Move((from + to) / 2.0f);
  Move(to);
  Release();
}

}  // namespace tests
