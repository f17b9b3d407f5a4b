// The tables load without a mistake (one in the log fails a test), and fit together.
#include "data/quests.h"
#include "data/records.h"
#include "data/rewards.h"
#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "player_fixture.h"
#include "sdk/languages.h"

using R = RewardType;

// True if no two elements give the same key, and for an empty list too: list[0] appears only
// inside decltype, which is not evaluated. The decay makes the set hold copies instead of
// references.
template <class List, class Key>
static bool eachOnce(const List& list, Key key) {
  std::set<std::decay_t<decltype(key(list[0]))>> seen;
  for (auto& each : list)
    if (!seen.insert(key(each)).second) return false;
  return true;
}
// Searches for a neighbouring pair that does not grow, so equal keys fail as well: 1, 2, 2 is not
// rising. Lists of no or one element pass.
template <class List, class Key>
static bool rising(const List& list, Key key) {
  return std::adjacent_find(list.begin(), list.end(), [&](auto& a, auto& b) { return !(key(a) < key(b)); }) == list.end();
}

class Tables : public PlayerTest {
 protected:
  // A text that the tables name must be there.
  static void checkText(const std::string& key) {
    // Built on the first call and kept for all tests of the process, since the files are the same
    // for each. They are merged into one object, so a key may come from any of them.
    static const Json texts = [] {
      Json all = Json::object();
      for (const std::string& file : MutilLanguage::filesOf("default")) all.update(readAssetJson(file));
      return all;
    }();
    EXPECT_TRUE(texts.contains(key)) << "no text " << key;
  }
  static void checkGifts(const Gifts& gifts) {
    EXPECT_FALSE(gifts.empty());
    for (const GiftData& gift : gifts) {
      EXPECT_GT(gift.amount, 0) << nameOf(gift.rewardType);
      EXPECT_NE(gift.rewardType, R::NONE);
    }
  }
};

TEST_F(Tables, EveryRewardHasAnIconAndAName) {
  Json items = readAssetJson("Tables/items");
  for (auto& [name, value] : enumNames(typeid(R))) {
    // Negative values are left out, as they need neither icon nor name.
    if (value < 0) continue;
    EXPECT_FALSE(ItemData::GetIcon(R(value)).path().empty()) << name;
    checkText(items.at(name).at("name"));
  }
}

TEST_F(Tables, TanksAndDrones) {
  auto& tanks = PlayerTank::all();
  auto& drones = PlayerDrone::all();
  // The first entries are indexed further down, so too short a list ends the test here.
  ASSERT_GE(tanks.size(), 21u);
  ASSERT_GE(drones.size(), 8u);
  // Tanks and drones go into this one set, because a key used by both would make them share a
  // record.
  std::set<std::string> keys;
  for (size_t i = 0; i < tanks.size(); ++i) {
    const Tank& tank = tanks[i];
    // Position and enum name are tied together: index 0 must be TANK_1 with EVOLUTION_CARD_TANK_1.
    // A tank put in the middle of the table would shift all those after it.
    std::string n = std::to_string(i + 1);
    EXPECT_EQ(nameOf(tank.rewardType), "TANK_" + n);
    EXPECT_EQ(nameOf(tank.evoCardType), "EVOLUTION_CARD_TANK_" + n);
    EXPECT_TRUE(keys.insert(tank.keyData).second) << tank.keyData;
    EXPECT_TRUE(tank.skeletonData && tank.AudioMove && !tank.avatars.empty() && !tank.evolveResource.empty() && !tank.prefabTankDir.empty())
        << n;
    bool bought = tank.unlockType == UnlockType::COIN || tank.unlockType == UnlockType::GEM || tank.unlockType == UnlockType::WATCH_ADS;
    // Holds both ways: a tank that is bought needs a price, and one won in another manner must not
    // have one.
    EXPECT_EQ(tank.price > 0, bought) << n;
    // Strength is damage plus a tenth of the hit points, so 100 damage and 1000 hit points count
    // 200. It has to grow from one tank to the next, except between two of the same rank.
    EXPECT_TRUE(i == 0 || tank.stats.tankDmg + tank.stats.tankHp / 10 > tanks[i - 1].stats.tankDmg + tanks[i - 1].stats.tankHp / 10 ||
                tank.rality == tanks[i - 1].rality)
        << n << " is no step up";
    checkText(tank.name);
  }
  for (const Tank& tank : tanks) {  // none is out of reach
    // For these ways of unlocking, the asset that hands out the prize must name the tank.
    static const std::map<UnlockType, const char*> wonBy = {{UnlockType::SPIN, "Prefabs/UI/Screen/SpinUI"},
                                                            {UnlockType::DAILYLOGIN, "Tables/daily-gifts"},
                                                            {UnlockType::IN_APP, "Tables/offers"}};
    EXPECT_NE(tank.unlockType, UnlockType::EVENT_PVP) << tank.keyData;
    if (auto found = wonBy.find(tank.unlockType); found != wonBy.end()) {
      // The quotes are part of the search; without them TANK_1 would also be found inside TANK_10.
      EXPECT_NE(readAssetJson(found->second).dump().find('"' + nameOf(tank.rewardType) + '"'), std::string::npos) << tank.keyData;
    }
  }
  EXPECT_EQ(tanks[0].keyData, "Tank_1");
  EXPECT_EQ(tanks[0].unlockType, UnlockType::NONE);
  // The least counts add up to 21, the number of tanks asked for above.
  for (auto [rank, least] : {std::pair(Rality::D, 3), {Rality::C, 4}, {Rality::B, 4}, {Rality::A, 4}, {Rality::S, 4}, {Rality::SSS, 2}})
    EXPECT_GE(std::ranges::count(tanks, rank, &Tank::rality), least) << nameOf(rank);
  for (size_t i = 0; i < drones.size(); ++i) {
    EXPECT_EQ(nameOf(drones[i].rewardType), "DRONE_" + std::to_string(i + 1));
    EXPECT_TRUE(keys.insert(drones[i].keyData).second) << "tanks and drones share their keys";
    EXPECT_TRUE(drones[i].skeletonData && drones[i].avatar);
    checkText(drones[i].name);
  }
}

TEST_F(Tables, CardsOfARank) {
  auto drawnFrom = [](R group) {
    std::set<R> drawn;
    // The draws are random; 300 of them make it very likely that each card of the group turns up,
    // so the set can be compared with the full list.
    for (int i = 0; i < 300; ++i) drawn.insert(RewardData::GetLoopGiftDataRandom(group)->rewardType);
    return drawn;
  };
  std::set<R> all;
  for (Rality rality : {Rality::D, Rality::C, Rality::B, Rality::A, Rality::S, Rality::SSS}) {
    R group{};
    ASSERT_TRUE(enumFromName("EVOLUTION_CARD_TYPE_" + nameOf(rality), group));
    std::set<R> wanted;
    for (const Tank& tank : PlayerTank::all())
      if (tank.rality == rality) wanted.insert(tank.evoCardType);
    EXPECT_EQ(drawnFrom(group), wanted) << nameOf(rality);
    // Merging moves the cards out of wanted, so it has to come after the comparison. A card
    // already in the set would stay behind.
    all.merge(wanted);
    EXPECT_TRUE(DataManager::GetFrameCard(rality).path().ends_with(nameOf(rality)));
  }
  EXPECT_EQ(drawnFrom(R::EVOLUTION_CARD_TANK_RANDOM), all);
  // For these groups only the existence of a gift is checked, not which ones can be drawn.
  for (R group : {R::EVOLUTION_CARD_TYPE_DRONE_D, R::EVOLUTION_CARD_TYPE_DRONE_C, R::EVOLUTION_CARD_TYPE_DRONE_B,
                  R::EVOLUTION_CARD_TYPE_DRONE_A, R::EVOLUTION_CARD_TYPE_DRONE_S, R::EVOLUTION_CARD_DRONE_RANDOM, R::ITEM_BOOSTER_RANDOM})
    EXPECT_TRUE(RewardData::GetLoopGiftDataRandom(group)) << nameOf(group);
}

TEST_F(Tables, Ladders) {
  EXPECT_GE(vipLevels().size(), 10u);
  EXPECT_TRUE(rising(vipLevels(), [](auto& v) { return v.requirePoint; }));
  EXPECT_TRUE(rising(vipLevels(), [](auto& v) { return v.buffDame; }));
  for (const DataVip& level : vipLevels()) checkGifts(level.rewardFirstUnlock);

  EXPECT_TRUE(rising(rankBands(), [](auto& b) { return b.min; }));
  // The lowest band must begin at the initial rating, or a player set back to it would fall
  // outside or above the first band.
  EXPECT_EQ(rankBands()[0].min, DataManager::eloRankCommander.initial) << "a season sets everybody back to the start";

  auto& ranks = MilitaryRankSO::militaryRank();
  EXPECT_GE(ranks.size(), 19u);
  EXPECT_TRUE(rising(ranks, [](auto& r) { return r.requireStar; }));
  for (const MilitaryRank& rank : ranks) {
    EXPECT_TRUE(rank.militaryIcon);
    checkText(rank.militaryName);
    const Gifts gifts = rank.rewardDailys;
    // Both entries are read by index below, gold first and gems second.
    ASSERT_EQ(gifts.size(), 2u);
    EXPECT_EQ(gifts[0].rewardType, R::GOLD);
    EXPECT_EQ(gifts[1].rewardType, R::GEM);
  }

  auto& nodes = TechData::allDataInfos();
  EXPECT_GE(nodes.size(), 40u);
  // The key is that of the saved flag, so two nodes with the same one would be switched on
  // together.
  EXPECT_TRUE(eachOnce(nodes, [](auto& n) { return n.isActive().key; }));
  for (const TechDataInfo& node : nodes) {
    EXPECT_GT(node.price, 0);
    // The level is an index into the military ranks: with 19 ranks, 18 is the highest a node may
    // ask for. A negative level becomes huge in the cast and fails too.
    EXPECT_LT(size_t(node.level), ranks.size()) << "no rank opens it";
    checkText(node.tileKey);
    checkText(node.descKey);
  }
}

TEST_F(Tables, BossesPicturesAndNames) {
  EXPECT_GE(bosses().size(), 3u);
  for (const BossData& boss : bosses()) {
    EXPECT_TRUE(SkeletonData::exists(boss.bossSkeletonDir)) << boss.name;
    checkText(boss.name);
  }
  EXPECT_GE(mazeStages().size(), 15u);
  for (const DataMazeOfDeath& stage : mazeStages()) {
    // Bosses are counted from 0, so an id equal to their number is already out of range.
    EXPECT_LT(size_t(stage.bossId), bosses().size());
    checkGifts(stage.rewards);
  }
  EXPECT_GE(AvatarData::avatars().size(), 12u);
  EXPECT_GE(AvatarData::frames().size(), 6u);
  // An index outside the list is brought to the nearest end instead of failing.
  EXPECT_EQ(AvatarData::GetAvata(-3), AvatarData::avatars().front());
  EXPECT_EQ(AvatarData::GetAvata(99), AvatarData::avatars().back());
  EXPECT_TRUE(Chapter::picture(7));

  auto itself = [](auto& text) { return text; };
  EXPECT_EQ(Name::namesChapter().size(), 124u);
  EXPECT_TRUE(eachOnce(Name::namesChapter(), itself));
  EXPECT_GE(Name::namesUser().size(), 200u);
  EXPECT_GT(Name::countries().size(), 90u);
  EXPECT_TRUE(rising(Name::countries(), itself));
  // Chapters count from 1 and four in a row share a name: (5 - 1) / 4 = 1 gives the second name,
  // and remainder 0 its first part.
  EXPECT_EQ(Chapter::GetNameChapter(5), Name::namesChapter()[1] + " I");
  // 496 / 4 = 124 is one past the last name, so the names start over from the first.
  EXPECT_EQ(Chapter::GetNameChapter(497), Name::namesChapter()[0] + " I");
  // Eight levels make a chapter, rounded up: 1000 / 8 = 125, and one more level opens chapter 126.
  EXPECT_EQ(Chapter::count(1000), 125);
  EXPECT_EQ(Chapter::count(1001), 126);

  EXPECT_GE(unlockObjects().size(), 5u);
  for (const UnlockObject& unlock : unlockObjects()) {
    if (!unlock.hasNotice()) continue;
    EXPECT_TRUE(unlock.icon);
    checkText(unlock.tile);
    checkText(unlock.description);
  }
}

TEST_F(Tables, Quests) {
  const QuestTables& quests = QuestManager::tables();
  // Daily and weekly lists have different types but the same fields, so a generic lambda checks
  // both.
  auto checkPeriod = [](auto& list, auto& chests) {
    EXPECT_GE(list.size(), 6u);
    EXPECT_TRUE(eachOnce(list, [](auto& q) { return q.questType; }));
    int points = 0;
    for (auto& quest : list) {
      points += quest.milestonePoint;
      checkText(quest.description);
      checkGifts({{quest.rewardType, quest.amount}});
    }
    // The points of all quests in a period together have to reach 100.
    EXPECT_GE(points, 100) << "the last chest could never be opened";
    EXPECT_EQ(chests.size(), 4u);
    for (auto& chest : chests) checkGifts(chest.rewards);
  };
  checkPeriod(quests.dailyQuestData, quests.dailyMilestoneGift);
  checkPeriod(quests.weeklyQuestData, quests.weeklyMilestoneGift);

  EXPECT_TRUE(eachOnce(quests.achievementDataGroup, [](auto& g) { return g.questType; }));
  for (auto& group : quests.achievementDataGroup) {
    EXPECT_NE(group.questType, AchievementType::BUYTANK_9) << "nothing advances it";
    EXPECT_EQ(group.achievementData.size(), 4u);
    // Tiers must ask for more each time, so that reaching one means the earlier ones are reached
    // as well.
    EXPECT_TRUE(rising(group.achievementData, [](auto& t) { return t.require; }));
    checkText(group.description);
    for (auto& tier : group.achievementData) checkGifts(tier.giftData);
  }

  // The loop below indexes seven days, so any other number must stop the test.
  ASSERT_EQ(quests.dataBeginnerQuest.size(), 7u);
  int points = 0;
  for (size_t day = 0; day < 7; ++day) {
    // The stored day counts from 1, while the position in the list counts from 0.
    EXPECT_EQ(quests.dataBeginnerQuest[day].dayIndex, int(day) + 1);
    EXPECT_EQ(quests.dataBeginnerQuest[day].dataQuest.size(), 4u);
    for (auto& quest : quests.dataBeginnerQuest[day].dataQuest) {
      points += quest.milestonePoint;
      checkText(quest.description);
      checkGifts(quest.gift);
    }
  }
  EXPECT_EQ(quests.beginnerQuestMilestoneGift.size(), 5u);
  EXPECT_TRUE(rising(quests.beginnerQuestMilestoneGift, [](auto& m) { return m.require; }));
  // The points are summed over all seven days; the highest milestone may not ask for more than
  // that sum.
  EXPECT_LE(quests.beginnerQuestMilestoneGift.back().require, points);
  EXPECT_EQ(quests.monthlyMilestoneGift.size(), 28u);
  for (auto& gift : quests.monthlyMilestoneGift) checkGifts(gift.rewards);
}
