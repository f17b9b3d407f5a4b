/*
 * Checks the seeded generator: fixed output for a fixed seed, the ends of its ranges, even
 * shuffling, and separate streams for looks and play. Each test builds its own Random, except the
 * last, which reseeds the shared generators.
 */
#include "engine/core/random.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <climits>
#include <set>

TEST(Random, TheSameEverywhereForOneSeed) {
  Random random(1);
  std::vector<int> numbers;
  for (int i = 0; i < 5; ++i) numbers.push_back(random.range(0, 1000));
  EXPECT_EQ(numbers, (std::vector<int>{31, 365, 156, 348, 222}));
  EXPECT_EQ(random.range(-1.0f, 1.0f), 0.745306015f);

  Random copy = random;
  EXPECT_EQ(copy.next(), random.next());
}

TEST(Random, RangesHaveTheirEnds) {
  Random random(2);
  EXPECT_EQ(random.range(4, 4), 4);
  // A reversed range yields its first argument.
  EXPECT_EQ(random.range(4, 2), 4);
  EXPECT_EQ(random.range(2.5f, 2.5f), 2.5f);

  std::set<int> seen;
  // The upper end is left out for whole numbers: -2 to 3 gives five values.
  for (int i = 0; i < 1000; ++i) seen.insert(random.range(-2, 3));
  EXPECT_EQ(seen, (std::set<int>{-2, -1, 0, 1, 2}));

  bool low = false, high = false;
  for (int i = 0; i < 1000; ++i) {
    // This span is 2^32 - 1, more than an int can hold.
    int n = random.range(INT_MIN, INT_MAX);
    low |= n < -1'000'000'000;
    high |= n > 1'000'000'000;
    float f = random.range(0.1f, 0.3f);
    ASSERT_TRUE(f >= 0.1f && f <= 0.3f);
    ASSERT_FALSE(random.chance(0));
    ASSERT_TRUE(random.chance(1));
  }
  EXPECT_TRUE(low && high);
}

TEST(Random, ShufflingIsFair) {
  Random random(3);
  std::map<std::string, int> orders;
  for (int i = 0; i < 6000; ++i) {
    std::string cards = "abc";
    random.shuffle(cards);
    ++orders[cards];
  }
  EXPECT_EQ(orders.size(), 6u);
  // Three cards have 6 orders, so 6000 / 6 = 1000 each.
  for (auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 150) << order;
}

TEST(Random, AWholeRunFollowsFromItsSeed) {
  auto run = [](bool effects) {
    seedRandom(7);
    // This extra draw must not shift the identifiers or play numbers.
    if (effects) looksRandom().next();
    std::string first = newGuid();
    playRandom() = Random(1);  // a replay begins
    return first + newGuid() + std::to_string(playRandom().next());
  };
  EXPECT_EQ(run(true), run(false));
  EXPECT_NE(newGuid(), newGuid());
}
