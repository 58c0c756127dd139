#include "engine/base/later.h"

#include <gtest/gtest.h>

#include <atomic>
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
  EXPECT_EQ(calls, 50);
  EXPECT_TRUE(engine::Outstanding().IsThere());
}

TEST(Later, ThrowsWhatWentWrongToWhoeverWantsIt) {
  Later<int> broken([]() -> int { throw std::runtime_error("no luck"); });
  EXPECT_THROW(broken.Get(), std::runtime_error);
  EXPECT_THROW(broken.Get(), std::runtime_error);
}

}  // namespace
