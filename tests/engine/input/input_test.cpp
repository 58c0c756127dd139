/*
 * Feeds raw presses, moves and keys into Input and checks what the following frames show of them.
 * Calls between two frames are queued, and a press and its release are spread over separate
 * frames, so that code which looks once a frame misses neither.
 */
#include "engine/input/input.h"

#include "tests/support/world.h"

namespace {

using engine::Input;
using engine::Key;
using engine::The;
using engine::Vector2;

class Inputs : public tests::World {
 protected:
  Input& input_ = The<Input>();
};

TEST_F(Inputs, ShowEveryPressForAFrameHoweverShortItWas) {
  // All five calls come before the first frame. That one shows the press at 10, the second both
  // moves together (30 - 10 = 20) and the lift, the third the new press at 90.
  input_.Press(0, {10, 10});
  input_.Move(0, {20, 10});
  input_.Move(0, {30, 10});
  input_.Lift(0);
  input_.Press(0, {90, 90});

  Frames();
  ASSERT_EQ(input_.Fingers().size(), 1u);
  EXPECT_TRUE(input_.Fingers()[0].went_down);
  EXPECT_EQ(input_.Fingers()[0].position, Vector2(10, 10));
  Frames();
  EXPECT_TRUE(input_.Fingers()[0].went_up);
  EXPECT_EQ(input_.Fingers()[0].delta, Vector2(20, 0));
  Frames();
  EXPECT_TRUE(input_.Fingers()[0].went_down);
  EXPECT_EQ(input_.PointerPosition(), Vector2(90, 90));

  // Pressed and lifted before a frame, the key still counts as down for one frame and as gone up
  // in the next.
  input_.PressKey(Key::Back);
  input_.LiftKey(Key::Back);
  Frames();
  EXPECT_TRUE(input_.WentDown(Key::Back));
  EXPECT_TRUE(input_.IsDown(Key::Back));
  Frames();
  EXPECT_FALSE(input_.WentDown(Key::Back));
  EXPECT_TRUE(input_.WentUp(Key::Back));
  Frames();
  EXPECT_FALSE(input_.WentUp(Key::Back));
}

TEST_F(Inputs, CountTheMouseAsAFingerWhileItsButtonIsHeld) {
  // With no button held, a move sets the pointer's position but makes no finger.
  input_.Move(Input::kMouse, {5, 5});
  Frames();
  EXPECT_TRUE(input_.Fingers().empty());
  EXPECT_EQ(input_.PointerPosition(), Vector2(5, 5));
  input_.Press(Input::kMouse, {5, 5});
  Frames();
  EXPECT_EQ(input_.Fingers().size(), 1u);
  EXPECT_FALSE(input_.Hover());
}

}  // namespace
