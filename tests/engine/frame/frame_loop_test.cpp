/*
 * Checks that the frame loop takes new callbacks while it runs one, and that an exception in one
 * step is logged while the rest of the frame goes on.
 */
#include "engine/frame/frame_loop.h"

#include "engine/asset/template.h"
#include "engine/input/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::FrameLoop;
using engine::Ref;
using engine::SceneObject;
using engine::The;

class FrameLoops : public tests::World {};

TEST_F(FrameLoops, TakeNewPartsFromWithinOne) {
  static int calls = 0;  // the frame loop goes on after the test
  The<FrameLoop>().At(FrameLoop::Phase::LateTick, [count = &calls] {
    // With the count at 0 this adds 100 callbacks to a later phase of the same frame. The
    // increment after it makes 1 and they make 100 more, so 101; in later frames the count is no
    // longer 0 and nothing is added.
    for (int i = 0; *count == 0 && i < 100; ++i) The<FrameLoop>().At(FrameLoop::Phase::Draw, [] { ++calls; });
    ++*count;
  });
  Frames();
  EXPECT_EQ(calls, 101);
}

TEST_F(FrameLoops, GoOnWhereAStepFails) {
  struct Broken : engine::Component, engine::HitFilter {
    bool IsHit(engine::Vector2, const engine::Camera*) const override { throw engine::NoObject("the hole is gone"); }
  };
  auto& canvas = Make("canvas").Add<engine::Canvas>();
  auto& image = Make("image", &canvas.object()).Add<engine::Image>();
  image.object().Add<Broken>();
  Ref<SceneObject> doomed = Make("doomed");
  engine::Template original(std::make_unique<SceneObject>("original"));
  original.object().Destroy();
  // Asked for after the original, whose destruction ends up in the log; that this object still
  // goes shows that the failure stops nothing behind it.
  doomed->Destroy();
  // Pressing at the canvas's position hits the image, whose filter throws.
  tests::Finger(1).Press(canvas.object().Position());
  image.object().DestroyNow();
  ExpectLogged("the hole is gone");  // gestures ask,
  ExpectLogged("the hole is gone");  // and pointers
  ExpectLogged("original");
  EXPECT_FALSE(doomed);
}

}  // namespace
