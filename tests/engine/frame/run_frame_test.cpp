/*
 * Runs whole frames and checks what must hold across their steps: callbacks added midway still
 * run, a failing step or a closed window stops nothing, and fixed steps and pauses keep their own
 * time. Frames takes a number of frames and their length in seconds, so time passes without
 * waiting. Callbacks given to the loop stay there after a test, which is why their counters are
 * static.
 */
#include "engine/frame/run_frame.h"

#include "engine/asset/template.h"
#include "engine/base/frame_loop.h"
#include "engine/draw/window.h"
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
    // Draw comes after LateTick, so the 100 new callbacks run in this very frame and, with the
    // increment below, make 101. Later frames find a count above 0 and add no more.
    for (int i = 0; *count == 0 && i < 100; ++i) The<FrameLoop>().At(FrameLoop::Phase::Draw, [] { ++calls; });
    ++*count;
  });
  Frames();
  EXPECT_EQ(calls, 101);
}

TEST_F(FrameLoops, GoOnAfterTheWindowHasEnded) {
  setenv("DISPLAY", ":0", 0);
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);  // nobody answers there, and asking loses some memory
  // The window is made and destroyed in one statement, so both frames run after its end.
  std::make_unique<engine::Window>(engine::Window::Look{.title = "Test"}, engine::Window::PaintedBy::Cpu).reset();
  Frames(2);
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
  // The failure of this one is logged, and the object destroyed next has to go all the same.
  original.object().Destroy();
  doomed->Destroy();
  tests::Finger(1).Press(canvas.object().Position());
  image.object().DestroyNow();
  ExpectLogged("the hole is gone");  // gestures ask,
  ExpectLogged("the hole is gone");  // and pointers
  ExpectLogged("original");
  EXPECT_FALSE(doomed);
}

TEST_F(FrameLoops, FixedStepsHaveAClockOfTheirOwn) {
  struct Listener : engine::Behaviour {
    std::vector<double> times;
    void FixedUpdate() override { times.push_back(The<engine::Clock>().FixedTime()); }
  };
  auto& listener = Make("listener").Add<Listener>();
  Frames(1, 0.05f);
  // A frame of 0.05 seconds has room for two steps of 0.02; the second reads 0.04, and 0.01 is
  // left over.
  ASSERT_EQ(listener.times.size(), 2u);
  EXPECT_NEAR(listener.times[1], 0.04, 1e-6);
  Frames(1, 3600);  // the phone was asleep
  // An hour would be 180000 steps, but just 20 are added to the first 2. Both clocks agree
  // afterwards, so no backlog is carried into the next frames.
  EXPECT_EQ(listener.times.size(), 22u);
  EXPECT_EQ(The<engine::Clock>().FixedTime(), The<engine::Clock>().Time());
}

// Writes through a pointer after waiting, so the string has to outlive the routine.
static engine::Routine Play(std::string* done) {
  co_await engine::Seconds(1);
  *done += "game time ";
}
static engine::Routine WaitForAServer(std::string* done) {
  co_await engine::UnscaledSeconds(1);
  *done += "real time ";
}

TEST_F(FrameLoops, GameTimeStandsStillDuringAPause) {
  std::string done;
  auto play = The<engine::Routines>().Start(Play(&done)), wait = The<engine::Routines>().Start(WaitForAServer(&done));
  static int pictures = 0;
  The<FrameLoop>().At(FrameLoop::Phase::Draw, [] { ++pictures; });
  The<FrameLoop>().SetPaused(true);
  // Two seconds pass, enough for the wait in real time, while game time stands still and nothing
  // is drawn.
  Frames(20, 0.1f);
  EXPECT_EQ(done, "real time ");
  EXPECT_EQ(pictures, 0);
  The<FrameLoop>().SetPaused(false);
  // 1.2 seconds are a little more than the one that the routine waits for, so rounding can't make
  // it late; each of the 12 frames draws once.
  Frames(12, 0.1f);
  EXPECT_EQ(done, "real time game time ");
  EXPECT_EQ(pictures, 12);
}

}  // namespace
