/*
 * Checks the helpers for number lists in text, rounding, sorting, shuffling, keyed tables and
 * saved settings against odd input as well as plain. The random generator and the settings are
 * shared state, so the chance test seeds the one, and the last test closes the other before and
 * after its work.
 */
#include "base/lists.h"
#include "base/numbers.h"
#include "base/saved.h"
#include "base/tables.h"
#include "engine/state/settings.h"

#include <gtest/gtest.h>

using Numbers = std::vector<int>;

// Reading stops at the first piece that isn't a number and keeps what came before it, so "1,,2"
// gives {1}. A number too big for an int stops it as well.
TEST(Numbers, ListsInTexts) {
  struct {
    const char* text;
    Numbers numbers;
  } cases[] = {{"1,2,x,4", {1, 2}},       {"1,,2", {1}},          {",", {}}, {"", {}}, {"1,2,", {1, 2}},
               {" 3 ,+4,-5", {3, 4, -5}}, {"1,99999999999", {1}}, {"7", {7}}};
  for (auto& [text, numbers] : cases) EXPECT_EQ(S_ParseString::ParseStringToInt(text, ','), numbers) << text;
}
// Halves go to the even neighbour: 2.5 becomes 2 but 3.5 becomes 4, and 1.25 with one decimal
// becomes 1.2.
TEST(Numbers, Rounding) {
  struct {
    float got, wanted;
  } cases[] = {{S_Mathf::Round(2.5f), 2}, {S_Mathf::Round(3.5f), 4}, {S_Mathf::Round(-2.5f), -2}, {S_Mathf::Round(1.25f, 1), 1.2f}};
  for (auto& [got, wanted] : cases) EXPECT_FLOAT_EQ(got, wanted);
}

TEST(Lists, SortAndShuffle) {
  // Equal elements end where the tables expect them.
  std::vector<std::pair<int, char>> rows = {{5, 'A'}, {5, 'B'}, {1, 'C'}};
  // This comparison is true for equal rows too, which std::sort forbids, so SortCtrl::Sort must
  // cope with it. B and A come out swapped.
  SortCtrl::Sort(rows, [](auto& a, auto& b) { return a.first <= b.first; });
  EXPECT_EQ(rows, (std::vector<std::pair<int, char>>{{1, 'C'}, {5, 'B'}, {5, 'A'}}));

  Numbers list = {1, 2, 3, 4, 5};
  // A start beyond the end leaves the list alone, while bounds that overshoot on both sides must
  // still lose or double no element.
  S_RandomU::Shuffle(list, 9);
  EXPECT_EQ(list, (Numbers{1, 2, 3, 4, 5}));
  S_RandomU::Shuffle(list, -3, 99);
  std::sort(list.begin(), list.end());
  EXPECT_EQ(list, (Numbers{1, 2, 3, 4, 5}));
}

namespace {
struct Row : BData<int> {
  char name = 0;
};
using Group = BDataGroup<Row, int, int>;
Group groupOf(std::vector<std::tuple<int, float, char>> rows) {
  Group group;
  for (auto [key, change, name] : rows) group.initDataGroup.push_back({{key, change}, name});
  return group;
}
}  // namespace

TEST(KeyedTables, FirstRowOfAKeyWins) {
  Group group = groupOf({{1, 30, 'a'}, {2, 10, 'b'}, {1, 5, 'c'}});
  // The first Setup moves 'c' (5) ahead of 'a' (30), yet the second must still give 'a' for key 1.
  for (int times = 0; times < 2; ++times) {
    group.Setup();
    EXPECT_EQ(group.GetData(1).name, 'a');
    EXPECT_EQ(group.GetData(2).name, 'b');
    EXPECT_EQ(group.initDataGroup[0].name, 'c');
  }
  EXPECT_NE(group.GetData(7).name, 0) << "an absent key gives any row";
  EXPECT_THROW(Group().GetData(1), std::out_of_range);
}
TEST(KeyedTables, ChanceIsAnUpperBound) {
  Group group = groupOf({{1, 70, 'c'}, {2, 10, 'a'}, {3, 40, 'b'}});
  group.Setup();
  std::map<char, int> count;
  seedRandom(1);
  constexpr int kRolls = 20000;
  for (int i = 0; i < kRolls; ++i) ++count[tables::byChance(group.initDataGroup).name];
  // Sorted bounds are 10, 40 and 70, so a gets 10%, b 30% and c 30%. The 30% above 70 also go to
  // a, which makes 40%, or 8000 rolls.
  EXPECT_NEAR(count['a'], 0.4 * kRolls, 300) << "its own tenth, and all above the highest bound";
  EXPECT_NEAR(count['b'], 0.3 * kRolls, 300);
  EXPECT_NEAR(count['c'], 0.3 * kRolls, 300);
}

TEST(SavedValues, ReadWriteAndFallBack) {
  settings().close();
  Saved<int> number("test_number", 7);
  Saved<bool> flag("test_flag", true);
  Saved<int64_t> time("test_time", 5);
  SavedList list("test_list", "25,30");

  EXPECT_EQ(number, 7);
  EXPECT_FALSE(number.exists()) << "reading writes nothing";
  number += 3;
  EXPECT_EQ(number, 10);

  settings().set("test_flag", 2);
  EXPECT_FALSE(flag) << "only exactly 1 is true";

  time = 1'798'416'000'000;
  EXPECT_EQ(settings().get("test_time", ""), "1798416000000");
  EXPECT_EQ(time, 1'798'416'000'000);
  settings().set("test_time", "yesterday");
  EXPECT_EQ(time, 5);

  EXPECT_EQ(list.get(), (Numbers{25, 30}));
  list = "40,50,";
  EXPECT_EQ(list.get(), (Numbers{40, 50}));
  // One bad piece discards the whole text here: "40,x" gives the first value, not {40}. A comma at
  // the end is still fine.
  for (const char* nonsense : {"", "x", "40,x", "40;50"}) {
    list = nonsense;
    EXPECT_EQ(list.get(), (Numbers{25, 30})) << nonsense;
  }
  settings().close();
}
