/*
 * Draws many numbers to see that they fill their ranges without leaving them, and that a seed
 * fixes what follows it.
 */
#include "engine/base/random.h"

#include <gtest/gtest.h>

#include <set>

using engine::Random;

TEST(Random, ReachesTheWholeRangeButItsEnd) {
  Random random;
  random.Seed(1);
  std::set<int> seen;
  float least = 1, most = 0, farthest = 0;
  for (int i = 0; i < 1000; ++i) {
    seen.insert(random.Whole(-1, 2));
    const float real = random.Real(2, 3);
    // Both are measured from the lower end of the range, 2.
    least = std::min(least, real - 2), most = std::max(most, real - 2);
    farthest = std::max({farthest, glm::length(random.InCircle()), glm::length(random.InSphere())});
  }
  EXPECT_EQ(seen, (std::set{-1, 0, 1}));
  EXPECT_TRUE(least >= 0 && least < 0.05f && most > 0.95f && most <= 1);
  EXPECT_TRUE(farthest > 0.9f && farthest <= 1);
  // An empty range gives its beginning.
  EXPECT_EQ(random.Whole(5, 5), 5);
}

TEST(Random, RepeatsItselfAfterTheSameSeed) {
  std::vector<int> first{1, 2, 3, 4, 5, 6, 7, 8}, second = first;
  Random random;
  random.Seed(7);
  random.Shuffle(first);
  random.Seed(7);
  random.Shuffle(second);
  EXPECT_EQ(first, second);
  // Otherwise a Shuffle that does nothing would pass as well.
  EXPECT_FALSE(std::ranges::is_sorted(first));
  EXPECT_TRUE(std::ranges::is_permutation(first, std::vector{1, 2, 3, 4, 5, 6, 7, 8}));
}
