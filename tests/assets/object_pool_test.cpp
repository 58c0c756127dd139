/*
 * Checks that pools hand out returned objects again, the last one first, and refuse a second
 * return.
 */
#include "assets/pools/object_pool.h"

#include "tests/support/world.h"

namespace {

class ObjectPools : public tests::World {};

TEST_F(ObjectPools, HandOutWhatCameBackLast) {
  int handed_out = 0;
  pelm::ObjectPool<int> pool([&](int&) { ++handed_out; }, [](int& number) { number = -number; });
  auto one = pool.Get(), two = pool.Get();
  *one = 1;
  *two = 2;
  pool.Release(std::move(one));
  pool.Release(std::move(two));
  EXPECT_EQ(pool.countInactive(), 2);
  // "two" came back last, and the release callback made it -2. The pointer is dropped without
  // Release, so the object still counts as active.
  EXPECT_EQ(*pool.Get(), -2);
  EXPECT_EQ(pool.countActive(), 1);
  EXPECT_EQ(pool.countAll(), 2);
  EXPECT_EQ(handed_out, 3);
}

TEST_F(ObjectPools, TakeAnObjectBackOnce) {
  auto list = pelm::ListPool<int>::Get();
  const auto* same = list.get();
  list->assign(3, 7);
  pelm::ListPool<int>::Release(std::move(list));
  // The list was moved away, so this second release passes null and is only logged.
  pelm::ListPool<int>::Release(std::move(list));
  ExpectLogged("already released to pool");
  const auto again = pelm::ListPool<int>::Get();
  EXPECT_EQ(again.get(), same);
  EXPECT_TRUE(again->empty());
  EXPECT_NE(pelm::ListPool<int>::Get(), nullptr);
}

}  // namespace
