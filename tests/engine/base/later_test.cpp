/*
 * Hands work to other threads through Later and fetches the results with Get, which also passes on
 * exceptions. Outstanding lets a test wait until work begun earlier is done, and the last test
 * ends the process while work is still running.
 */
#include "engine/base/later.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <thread>

namespace {

using engine::Later;

TEST(Later, IsWorkedOutOnceWhoeverWantsIt) {
  std::atomic<int> calls = 0;
  std::vector<Later<int>> all;
  for (int i = 0; i < 50; ++i) all.emplace_back([&calls, i] { return ++calls, i; });
  const engine::Outstanding outstanding;
  for (int i = 49; i >= 0; --i) EXPECT_EQ(all[i].Get(), i);  // the last ones before anybody else is at them
  while (!outstanding.IsThere()) std::this_thread::yield();
  // Get may do the work itself or wait for a thread that has begun it, but nothing is done twice.
  EXPECT_EQ(calls, 50);
  EXPECT_TRUE(engine::Outstanding().IsThere());
}

TEST(Later, ThrowsWhatWentWrongToWhoeverWantsIt) {
  Later<int> broken([]() -> int { throw std::runtime_error("no luck"); });
  EXPECT_THROW(broken.Get(), std::runtime_error);
  EXPECT_THROW(broken.Get(), std::runtime_error);
}

TEST(Later, EndsBeforeWhatItUsesIsDestroyed) {
  struct Used {
    ~Used() { std::fputs("destroyed", stderr); }
  };
  const auto end_meanwhile = [] {
    static const Used used;
    std::atomic<bool> has_begun = false;
    const Later<int> work([&] {
      has_begun = true;
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      return std::fputs("done, ", stderr);
    });
    while (!has_begun) std::this_thread::yield();
    // exit() doesn't destroy the local Later, so its destructor can't be what waits here. The
    // output shows that the work ends before the static object goes.
    std::exit(0);
  };
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // or it has no other threads
  EXPECT_EXIT(end_meanwhile(), testing::ExitedWithCode(0), "done, destroyed");
}

}  // namespace
