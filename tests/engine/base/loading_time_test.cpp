/*
 * Checks the time limit that all loading in a frame shares, with a clock that moves only when told
 * to.
 */
#include "engine/base/loading_time.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace {

class SteppedClock : public engine::Clock {
 public:
  double RealTime() const override { return now; }
  double now = 0;
};

TEST(LoadingTime, IsSharedByAllWhoLoadInAFrame) {
  engine::Replaced<engine::Clock, SteppedClock> clock;
  engine::LoadingTime::most = 0.005;
  clock->Advance(0.02f);
  int steps = 0;
  const auto load = [&](int most) {
    for (const engine::LoadingTime time; most > 0 && time.IsLeft(); --most, ++steps) clock->now += 0.002;
  };
  load(1);
  clock->now += 1;  // other work doesn't count
  // Steps take 2 of 5 milliseconds: one is done, two more reach 6, and the next load gets none.
  load(10);
  load(10);
  EXPECT_EQ(steps, 3);
  clock->Advance(0.02f);
  load(10);
  EXPECT_EQ(steps, 6);
}

}  // namespace
