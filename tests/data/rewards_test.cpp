/*
 * Checks what chests contain, which enemies drop them and how boosters are spent and remembered.
 * Contents and drops are random, so the tests repeat them and compare ranges or the set of results
 * seen. Dropped chests depend on the campaign level, on the shared counter stepLevelDropChest and
 * on the record of the last chest opened, so tests set the counter again before each draw that
 * relies on it.
 */
#include "data/rewards.h"

#include "data/formulas.h"

#include "engine/core/random.h"
#include "player_fixture.h"

using R = RewardType;
class Rewards : public PlayerTest {};

TEST_F(Rewards, Chests) {
  struct Range {
    const char* type;  // "card": one tank's
    int low, high;
  };
  struct {
    R chest;
    std::vector<Range> contents;
  } cases[] = {
      {R::CHEST_COMMON, {{"card", 20, 30}, {"EVOLUTION_CARD_TANK", 10, 14}, {"GOLD", 3000, 5000}}},
      {R::CHEST_EPIC, {{"card", 50, 80}, {"EVOLUTION_CARD_TANK", 20, 30}, {"GOLD", 3000, 5000}}},
      {R::CHEST_SPECIAL, {{"card", 100, 150}, {"EVOLUTION_CARD_TANK", 40, 50}, {"GOLD", 3000, 5000}}},
      {R::CHEST_SUPPER, {{"card", 150, 300}, {"EVOLUTION_CARD_TANK", 100, 199}, {"GOLD", 30000, 50000}}},
      {R::CHEST_FREE_1, {{"GOLD", 1500, 3000}, {"GEM", 7, 15}}},
      {R::CHEST_FREE_2, {{"card", 5, 15}, {"GEM", 7, 15}, {"ITEM_", 0, 1}}},
      {R::CHEST_FREE_3, {{"card", 100, 150}, {"GOLD", 1500, 3000}}},
      {R::CHEST_DROP, {{"card", 1, 5}, {"card", 1, 5}, {"card", 1, 5}, {"GEM", 1, 3}, {"GOLD", 1000, 2999}}},
      {R::CHEST_ADVENTURE, {}},
      {R::GOLD, {}},
  };
  // Checked before the level is raised, since the gold is limited by what a level 1 pass brings;
  // the ranges in the table are for level 30.
  EXPECT_LE(RewardData::GetGiftChest(R::CHEST_FREE_1)[0].amount, 2 * formulas::GetGoldPassLevel(1, ELevelDiff::EASY)) << "it is for a film";
  GameRes::SetLevel(Level_type::Normal, 30);
  for (auto& [chest, contents] : cases)
    for (int times = 0; times < 50; ++times) {
      Gifts gifts = RewardData::GetGiftChest(chest);
      // The loop below indexes contents by gift, so differing sizes must end the test here.
      ASSERT_EQ(gifts.size(), contents.size()) << nameOf(chest);
      for (size_t i = 0; i < gifts.size(); ++i) {
        std::string type = nameOf(gifts[i].rewardType);
        EXPECT_TRUE(type.starts_with(contents[i].type == std::string("card") ? "EVOLUTION_CARD_TANK_" : contents[i].type)) << type;
        EXPECT_TRUE(gifts[i].amount >= contents[i].low && gifts[i].amount <= contents[i].high) << type << " " << gifts[i].amount;
      }
    }
}

TEST_F(Rewards, DroppedChestsFollowTheCampaign) {
  // The levels sit on both sides of each change: 14 still gives C and D, 15 already B and D. At 60
  // the ranks are C and D again.
  struct {
    int level;
    std::set<Rality> ranks;
  } cases[] = {{14, {Rality::C, Rality::D}}, {15, {Rality::B, Rality::D}},   {34, {Rality::A, Rality::C}},
               {35, {Rality::S, Rality::B}}, {54, {Rality::SSS, Rality::A}}, {60, {Rality::C, Rality::D}}};
  for (auto& [level, ranks] : cases) {
    GameRes::SetLevel(Level_type::Normal, level);
    std::set<Rality> seen;
    for (int times = 0; times < 100; ++times) {
      Gifts gifts = RewardData::GetGiftChest(R::CHEST_DROP);
      std::set<R> different;
      // The first three gifts are the cards; gems and gold follow. Each card is traced back to its
      // tank to learn the rank.
      for (int i = 0; i < 3; ++i) {
        different.insert(gifts[i].rewardType);
        for (const Tank& tank : PlayerTank::all())
          if (tank.evoCardType == gifts[i].rewardType) seen.insert(tank.rality);
      }
      EXPECT_EQ(different.size(), 3u);
    }
    EXPECT_EQ(seen, ranks) << level;
  }
}

// Counts the chests among the drops and checks on the way that there is one entry per enemy and
// that the last is empty.
static int chestsIn(int level, int enemies) {
  int count = 0;
  std::vector<DropItem> drops = dropsOfLevel(level, enemies);
  EXPECT_EQ(int(drops.size()), enemies);
  for (const DropItem& drop : drops) count += drop.rewardType == R::CHEST_DROP;
  EXPECT_TRUE(drops.empty() || drops.back().rewardType == R::NONE) << "the last enemy drops nothing";
  return count;
}
TEST_F(Rewards, EnemiesDropAChestNowAndThen) {
  EXPECT_EQ(chestsIn(6, 10), 0) << "switched off";
  saved::write("cf_can_drop_item", true);
  struct {
    int level, chests;
  } cases[] = {{3, 0}, {5, 0}, {6, 1}, {0, 0}};
  for (auto& [level, chests] : cases) {
    DataManager::stepLevelDropChest = 3;
    // A single enemy is also the last one, so even level 6 can't bring a chest here.
    for (int enemies : {0, 1}) EXPECT_EQ(chestsIn(level, enemies), 0);
    DataManager::stepLevelDropChest = 3;
    EXPECT_EQ(chestsIn(level, 10), chests) << level;
    int step = DataManager::stepLevelDropChest;
    EXPECT_TRUE(chests ? step == 2 || step == 3 : step == 3);
  }
  // Without luck the sixth brings it.
  std::set<size_t> places;
  // One chest falls per run, somewhere among the first six enemies. 300 runs make it very likely
  // that each of the six places is seen, while any later place would fail the comparison.
  for (int times = 0; times < 300; ++times) {
    DataManager::stepLevelDropChest = 3;
    std::vector<DropItem> drops = dropsOfLevel(6, 10);
    for (size_t i = 0; i < drops.size(); ++i)
      if (drops[i].rewardType != R::NONE) places.insert(i);
  }
  EXPECT_EQ(places, (std::set<size_t>{0, 1, 2, 3, 4, 5}));
}

TEST_F(Rewards, ADroppedChestIsOpenedOnce) {
  saved::write("cf_can_drop_item", true);
  auto chests = [](int level) {
    // Puts the counter back so that the calls differ only by level and by what has been opened.
    DataManager::stepLevelDropChest = 3;
    return chestsIn(level, 10);
  };
  GameRes::SetLevel(Level_type::Normal, 12);
  EXPECT_EQ(chests(12), 1);
  EXPECT_EQ(chests(12), 1) << "the first one was left on the battlefield";
  openedDroppedChest();
  // The campaign is still at 12, so 15 lies beyond it, and 12 itself has been used up by the
  // opening.
  for (int level : {6, 9, 12, 15}) EXPECT_EQ(chests(level), 0) << level << ": anew, an old one, or a revenge beyond";
  GameRes::SetLevel(Level_type::Normal, 15);
  EXPECT_EQ(chests(12), 0);
  EXPECT_EQ(chests(15), 1);
  // A record far above the campaign blocks level 15, but moving on to 18 must bring chests back.
  settings().set("level_of_last_chest", 1'000'000);  // damaged
  EXPECT_EQ(chests(15), 0);
  GameRes::SetLevel(Level_type::Normal, 18);
  EXPECT_EQ(chests(18), 1);
}

TEST_F(Rewards, Boosters) {
  ASSERT_EQ(boosters().size(), 3u);
  EXPECT_EQ(boosterOf(R::GOLD), nullptr);
  const BaseBoosterData& booster = *boosterOf(R::ITEM_SHIELD);
  GameRes::AddRes(R::ITEM_SHIELD, 2, "test");
  // Using none changes nothing; the default takes one, and asking for 5 with 1 left stops at 0.
  booster.Use(0);
  EXPECT_EQ(booster.GetBooster(), 2);
  booster.Use();
  EXPECT_TRUE(booster.HasBooster());
  booster.Use(5);
  EXPECT_EQ(booster.GetBooster(), 0);

  settings().set("list_use_booster", "ITEM_HP,NONSENSE,ITEM_SHIELD");
  // The list is in the settings before DataManager is added, and one frame lets it start. The
  // unknown name is dropped and the order of the others kept, so saving writes a clean list.
  make("Data").add<DataManager>();
  frames(1);
  EXPECT_EQ(DataManager::listUseBooster, (std::vector<R>{R::ITEM_HP, R::ITEM_SHIELD}));
  DataManager::SaveListUseBooster();
  EXPECT_EQ(settings().get("list_use_booster", ""), "ITEM_HP,ITEM_SHIELD");
}
