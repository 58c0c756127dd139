/*
 * Checks that ParallelFor makes all its calls, nested or not, and passes on an exception.
 */
#include "engine/base/parallel.h"

#include <gtest/gtest.h>

#include <atomic>
#include <stdexcept>

namespace {

TEST(ParallelFor, MakesEveryCallOnceAlsoFromInsideAnother) {
  std::atomic<int> sum = 0;
  engine::ParallelFor(100, [&](int i) { engine::ParallelFor(10, [&](int j) { sum += i * 10 + j; }); });
  // i * 10 + j gives every number from 0 to 999 once, so a lost or repeated call changes the sum.
  EXPECT_EQ(sum, 999 * 1000 / 2);
  engine::ParallelFor(0, [](int) { FAIL(); });
}

TEST(ParallelFor, HandsOverWhatACallThrowsAndMakesTheOthers) {
  std::atomic<int> calls = 0;
  auto work = [&](int i) {
    ++calls;
    if (i == 7) throw std::runtime_error("broken");
  };
  EXPECT_THROW(engine::ParallelFor(50, work), std::runtime_error);
  // The exception comes out after the other calls are made, too.
  EXPECT_EQ(calls, 50);
  EXPECT_NO_THROW(engine::ParallelFor(5, work));
}

}  // namespace
