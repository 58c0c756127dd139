#include "engine/math/math.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

TEST(Math, ATurnThatFollowsItsGoalComesToRestThere) {
  const Quaternion goal = FromEuler({6.7f, 33, 0});
  for (const float speed : {0.125f, 1.0f, 10.0f}) {
    Quaternion by_nlerp = kNoRotation, by_slerp = kNoRotation;
    for (int frame = 0; frame < 1000 / speed; ++frame) {
      const float part = speed * (frame % 3 ? 0.0171f : 0.0164f);  // frames are never equally long
      by_nlerp = Nlerp(by_nlerp, goal, part);
      by_slerp = Slerp(by_slerp, goal, part);
    }
    EXPECT_EQ(by_nlerp, goal) << speed;
    EXPECT_EQ(by_slerp, goal) << speed;
  }
}

}  // namespace
