/*
 * Plays touches with one or two fingers and checks what tap, pan and area gestures tell. Gestures
 * are shared pointers given to the engine's Gestures; their callbacks write into the global list
 * calls, which TakeCalls returns and empties. LeftPanel stands in for the interface, so that a
 * touch can begin over a control. Distances are given in centimetres, and the fixture's resolution
 * makes one of them 100 pixels.
 */
#include "engine/input/gestures.h"

#include "engine/device/device.h"
#include "engine/input/pointers.h"
#include "tests/engine/input/calls.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Rect;
using engine::SceneObject;
using engine::The;
using engine::Vector2;
using tests::Finger;

/// A panel over the left part of the screen.
class LeftPanel : public engine::Raycaster {
 public:
  // While this is empty the panel hits nothing, so tests that don't set it have no interface in
  // the way.
  engine::Ref<SceneObject> button;
  void FindHits(Vector2 pixel, std::vector<engine::PointerHit>& hits) override {
    if (pixel.x < 100 && button) hits.push_back({.object = button});
  }
};

class Gestures : public tests::World {
 protected:
  Gestures() {
    The<engine::Device>().dots_per_inch = 254;  // 100 pixels in a centimetre
    The<engine::Pointers>().Add(panel_);
  }

  Finger finger_;
  LeftPanel panel_;
};

TEST_F(Gestures, ATapIsShortAndStaysWhereItIs) {
  // At most half a second, and at most a centimetre from where it began.
  auto tap = std::make_shared<engine::TapGesture>(0.5f, 1);
  tap->on_tap.Add(
      [](const engine::TapGesture& tap) { calls.push_back("tap " + std::to_string(int(tap.Position().x))); });
  The<engine::Gestures>().Add(tap);

  finger_.Tap({200, 100});
  EXPECT_EQ(TakeCalls(), (Calls{"tap 200"}));
  // 90 pixels are within the centimetre, so this is still a tap, told at the place where the
  // finger was lifted.
  finger_.Drag({200, 100}, {290, 100});
  EXPECT_EQ(TakeCalls(), (Calls{"tap 290"}));
  finger_.Press({200, 100});
  // 101 pixels, just beyond the limit.
  finger_.Move({301, 100});
  finger_.Move({200, 100});  // back again, but it was too far away
  finger_.Release();
  finger_.Press({200, 100});
  Seconds(0.6f);
  finger_.Release();
  EXPECT_EQ(TakeCalls(), Calls{});

  Finger second(1);
  finger_.Press({200, 100});
  second.Tap({300, 100});
  finger_.Release();
  EXPECT_EQ(TakeCalls(), Calls{});  // two fingers at once
  finger_.Press({200, 100});
  // Longer than a tap may last, so the first finger counts as resting and no longer spoils the tap
  // of the second.
  Seconds(1);
  second.Tap({300, 100});
  EXPECT_EQ(TakeCalls(), (Calls{"tap 300"}));  // but a thumb may rest somewhere

  // The limit applies to a gesture that was added before: 300 lies outside of 0 to 250.
  tap->within = Rect{0, 0, 250, 250};
  second.Tap({300, 100});
  EXPECT_EQ(TakeCalls(), Calls{});
}

TEST_F(Gestures, TellWhatATouchBeganOver) {
  SceneObject& button = Make("Button", &Make("Joystick"));
  panel_.button = button;
  auto tap = std::make_shared<engine::TapGesture>();
  The<engine::Gestures>().Add(tap);
  // Begins over the button and ends beside the panel; what counts is the beginning, and the
  // gesture still knows it after the touch is over.
  finger_.Drag({50, 50}, {200, 50});
  EXPECT_TRUE(tap->BeganOverInterface());
  EXPECT_EQ(tap->Control(), &button);

  // Given by the name of the parent, this covers the button below it too: the touch still began
  // over the interface, but no control claims it.
  The<engine::Gestures>().LetThrough("Joystick");
  finger_.Tap({50, 50});
  EXPECT_TRUE(tap->BeganOverInterface());
  EXPECT_EQ(tap->Control(), nullptr);
  finger_.Tap({200, 50});
  EXPECT_FALSE(tap->BeganOverInterface());
}

TEST_F(Gestures, APanTellsEveryMoveOnceItIsFarEnough) {
  // Half a centimetre, so 50 pixels have to be covered before anything is told.
  auto pan = std::make_shared<engine::PanGesture>(0.5f);
  pan->on_pan.Add([](const engine::PanGesture& pan) { calls.push_back("pan " + std::to_string(int(pan.Delta().x))); });
  pan->on_end.Add([](const engine::PanGesture& pan) {
    calls.push_back("end " + std::to_string(int(pan.Position().x - pan.BeganAt().x)));
  });
  The<engine::Gestures>().Add(pan);

  finger_.Drag({200, 100}, {240, 100});
  EXPECT_EQ(TakeCalls(), Calls{});
  finger_.Press({200, 100});
  finger_.Move({230, 100});
  finger_.Move({250, 100});
  finger_.Move({245, 100});
  Frames(3);
  // 30 pixels are too few. At 50 the pan begins and tells the last move alone, 250 - 230 = 20, not
  // the whole way; then 245 - 250 = -5. The frames at rest tell nothing.
  EXPECT_EQ(TakeCalls(), (Calls{"pan 20", "pan -5"}));
  pan->tells_at_rest = true;
  Frames(2);
  finger_.Release();
  // Two frames at rest and the one of the release tell 0 each; the end is 245 - 200 = 45 from the
  // beginning.
  EXPECT_EQ(TakeCalls(), (Calls{"pan 0", "pan 0", "pan 0", "end 45"}));

  // Two fingers count together, and none of them makes it jump when it goes.
  pan->tells_at_rest = false;
  Finger second(1);
  finger_.Press({200, 100});
  finger_.Move({300, 100});
  second.Press({900, 100});
  second.Move({940, 100});
  second.Release();
  finger_.Move({310, 100});
  // The first finger alone moves by 100. With two fingers down a move of 40 by one counts half,
  // 20. After the second has gone, the first counts in full again, 10. Neither the press at 900
  // nor the release shows up as a move.
  EXPECT_EQ(TakeCalls(), (Calls{"pan 100", "pan 20", "pan 10"}));
}

TEST_F(Gestures, WatchAPartOfTheScreen) {
  // Columns 200 to 300. The pad follows a touch that began inside wherever it goes, while AnyTouch
  // cares whether a touch is inside now.
  auto pad = std::make_shared<engine::TouchPad>(Rect{200, 0, 100, 100});
  pad->on_touch.Add(
      [](const engine::TouchPad& pad) { calls.push_back("touch " + std::to_string(int(pad.Position().x))); });
  pad->on_end.Add([](const engine::TouchPad&) { calls.push_back("end"); });
  auto any = std::make_shared<engine::AnyTouch>(Rect{200, 0, 100, 100});
  any->on_enter.Add([](const engine::AnyTouch&) { calls.push_back("enter"); });
  any->on_exit.Add([](const engine::AnyTouch&) { calls.push_back("exit"); });
  The<engine::Gestures>().Add(pad);
  The<engine::Gestures>().Add(any);

  finger_.Press({250, 50});
  finger_.Move({350, 50});
  finger_.Release();
  EXPECT_EQ(TakeCalls(), (Calls{"touch 250", "enter", "touch 350", "exit", "touch 350", "end"}));
  // Begun outside, so the pad ignores this touch even once it comes in, but AnyTouch reports it.
  finger_.Press({350, 50});
  finger_.Move({250, 50});
  EXPECT_EQ(TakeCalls(), (Calls{"enter"}));
}

TEST_F(Gestures, MayGoWhileTheyTell) {
  auto tap = std::make_shared<engine::TapGesture>();
  std::weak_ptr<engine::TapGesture> watch = tap;
  auto other = std::make_shared<engine::TapGesture>();
  other->on_tap.Add([](const engine::TapGesture&) { calls.push_back("other"); });
  tap->on_tap.Add([&](const engine::TapGesture&) {
    calls.push_back("tap");
    // "other" is next in line for this same tap and must not be told any more.
    The<engine::Gestures>().Remove(other);
    // Drops the last owning pointer from within the gesture's own callback. Gestures doesn't keep
    // it alive, as the expired watch shows below.
    tap.reset();
  });
  The<engine::Gestures>().Add(tap);
  The<engine::Gestures>().Add(other);
  finger_.Tap({200, 100});
  finger_.Tap({200, 100});
  EXPECT_EQ(TakeCalls(), (Calls{"tap"}));
  EXPECT_TRUE(watch.expired());

  The<engine::Gestures>().Add(other);
  finger_.Press({200, 100});
  // Removed in the middle of a touch, so it never sees the finger lifted. Added again, it has to
  // start afresh and tell the next tap once.
  The<engine::Gestures>().Remove(other);
  finger_.Release();
  The<engine::Gestures>().Add(other);
  finger_.Tap({200, 100});
  EXPECT_EQ(TakeCalls(), (Calls{"other"}));  // nothing is left of the touch that it missed
}

}  // namespace
