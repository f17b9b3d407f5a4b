// Energy, rating, VIP, days, and what the player owns.
#include "base/cloud_save.h"
#include "data/event_tasks.h"
#include "data/formulas.h"
#include "data/quests.h"
#include "data/records.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "engine/skeleton/skeleton_figure.h"
#include "player_fixture.h"

using R = RewardType;
using D = DataManager;

class Player : public PlayerTest {
 protected:
  // The device's clock in milliseconds, read anew at each call, so it follows a test that moves
  // it.
  static int64_t now() { return clocks().utc; }
};

TEST_F(Player, StartsLikeThis) {
  EXPECT_EQ(D::CountFreeGemInDay, 5);
  EXPECT_EQ(D::TutorialSpinSMC, 5);
  EXPECT_EQ(D::eloRankCommander, 1000);
  EXPECT_EQ(D::CurrentTank.get(), "Tank_1");
  EXPECT_EQ(D::listMailDelete.get(), ",");
  EXPECT_EQ(D::stepLevelDropChest, 3);
  EXPECT_TRUE(D::IsFreeSpin());
  // An avatar outside the range gives the nearest valid one, from 0 to 11.
  settings().set("avatar_id", 99);
  EXPECT_EQ(D::AvatarID(), 11);
  settings().set("avatar_id", -3);
  EXPECT_EQ(D::AvatarID(), 0);
}

// --- energy ------------------------------------------------------------------------------------------------------------------------------
TEST_F(Player, EnergyFollowsFromAClock) {
  D::parseEnergyConfig();
  D::SetupEnergy();
  // The store keeps the moment at which the energy would have been zero, and the energy follows
  // from the time since. Three points come every 300'000 ms, so 100 points are 33 whole steps, or
  // 9'900'000 ms.
  EXPECT_EQ(D::LastTimeSetEnergy, now() - 9'900'000);
  EXPECT_EQ(D::EnergyInGame, 100);

  // 600'000 ms are two steps and give 6. An unfinished step gives nothing, nor does a moment that
  // lies ahead, and a whole day stops at 100. The 1 that is set before each case must be
  // overwritten.
  struct {
    int64_t sinceEmpty;
    float energy;
  } cases[] = {{600'000, 6}, {50'000, 0}, {-5'000, 0}, {kDay, 100}};
  for (auto& [sinceEmpty, energy] : cases) {
    D::EnergyInGame = 1;
    D::LastTimeSetEnergy = now() - sinceEmpty;
    D::UpdateEnergy();
    EXPECT_EQ(D::EnergyInGame, energy) << sinceEmpty;
  }

  // Four steps make 12 points, and the battle takes 5. To pay, the zero moment moves ahead by the
  // time that 5 points need, 500'000 ms, which leaves 700'000 of the 1'200'000.
  D::LastTimeSetEnergy = now() - 1'200'000;
  D::EnergyInGame = 1;
  EXPECT_TRUE(D::UseEnergy(GameMode::ADVENTURE));
  EXPECT_EQ(D::EnergyInGame, 7);
  EXPECT_EQ(D::LastTimeSetEnergy, now() - 700'000);
  // One step gives 3 points, too few for the battle, and a refusal must leave the clock where it
  // was.
  D::LastTimeSetEnergy = now() - 400'000;
  EXPECT_FALSE(D::UseEnergy(GameMode::ADVENTURE));
  EXPECT_EQ(D::LastTimeSetEnergy, now() - 400'000);
  EXPECT_EQ(D::GetEnergyUse(GameMode::COMMANDER), 0);

  // A gift may go past the 100 at which refilling stops: 120 points are 40 steps, 12'000'000 ms,
  // and the update must not cut them back.
  D::EnergyInGame = 90;
  D::AddEnergy(30);
  EXPECT_EQ(D::LastTimeSetEnergy, now() - 12'000'000);
  D::UpdateEnergy();
  EXPECT_EQ(D::EnergyInGame, 120);
}
TEST_F(Player, EnergySettingsThatMakeNoSense) {
  // Reads a valid pair first, so that each bad text has something to fall back on. Among them are
  // a gain of zero, a period of zero, which can't be divided by, negative parts, a missing half
  // and a number too long for 64 bits.
  D::parseEnergyConfig();
  for (const char* text : {"0-300000", "3-0", "-3-5", "", "x", "3", "3-99999999999999999999"}) {
    saved::write("cf_energy_increate_per_time", std::string(text));
    D::parseEnergyConfig();
    D::EnergyInGame = 1;
    D::LastTimeSetEnergy = now() - 600'000;
    D::UpdateEnergy();
    EXPECT_EQ(D::EnergyInGame, 6) << text << ": the old pair counts";
  }
}

// --- the rating --------------------------------------------------------------------------------------------------------------------------
TEST_F(Player, Rating) {
  // The gain grows with the enemy's lead and the loss shrinks: 5 and 35 against a weaker one, 20
  // and 20 against an equal, 45 and 5 against one 500 ahead. A gain of -1 marks a row where the
  // result is drawn from 80 to 99, as for the player at 1399.
  struct {
    int own, enemy, gain, loss;
  } cases[] = {{1500, 1000, 5, 35}, {1500, 1490, 20, 20}, {1500, 2000, 45, 5},
               {1500, 2300, 60, 5}, {1500, 1485, 20, 20}, {1399, 3000, -1, 1}};
  for (auto& c : cases) {
    int gain = D::GetAddEloCM(c.own, c.enemy);
    if (c.gain > 0)
      EXPECT_EQ(gain, c.gain) << c.own << " " << c.enemy;
    else
      EXPECT_TRUE(gain >= 80 && gain < 100);
    EXPECT_EQ(D::GetMinusEloCM(c.own, c.enemy), c.loss) << c.own << " " << c.enemy;
  }
  // The reset brings a high rating down to 1000 but doesn't lift a low one.
  for (auto [before, after] : {std::pair(2500, 1000), {1000, 1000}, {300, 300}}) {
    D::eloRankCommander = before;
    D::ResetElo();
    EXPECT_EQ(D::eloRankCommander, after);
  }
}

// --- VIP ---------------------------------------------------------------------------------------------------------------------------------
TEST_F(Player, VipPointsClimbTheLadder) {
  const std::vector<DataVip>& levels = vipLevels();
  EXPECT_EQ(D::GetRateBuffDame(), 0);
  int firstTwo = levels[0].requirePoint + levels[1].requirePoint;
  // Starts 493 points short of the first two levels together. The 500 that are added pass both
  // levels in one call and leave 7. Vip counts from 1, so level 2 reads levels[1].
  D::PointVip = firstTwo - 500 + 7;
  D::AddPointVip(6);  // 500 points
  EXPECT_EQ(D::Vip, 2);
  EXPECT_EQ(D::PointVip, 7);
  EXPECT_TRUE(D::VipReached(1) && D::VipReached(2) && !D::VipReached(3));
  EXPECT_FLOAT_EQ(D::GetRateBuffDame(), levels[1].buffDame);

  D::AddPointVip(1e6f);
  EXPECT_EQ(D::Vip, int(levels.size()));
  EXPECT_EQ(D::PointVip, levels.back().requirePoint) << "no more than the last level asked for";

  // A level beyond the table must neither be lowered nor be used as an index; its bonus comes from
  // the last entry.
  D::Vip = 50;  // from a newer version
  D::AddPointVip(6);
  EXPECT_EQ(D::Vip, 50);
  EXPECT_EQ(D::GetBonusAttackBoss(), levels.back().bonusTurnBoss);
}
TEST_F(Player, VipDoublesMonthlyGifts) {
  D::Vip = 1;
  D::SetActiveBonusMonthlyGift(7 * kDay);
  EXPECT_EQ(D::GetBonusMonthlyGift({{R::GEM, 50}})[0].amount, 100);
  clocks().utc += 7 * kDay + 1;
  EXPECT_EQ(D::GetBonusMonthlyGift({{R::GEM, 50}})[0].amount, 50);
  // The second span is added to what is left of the first, which makes 21 days. The clock stops 1
  // ms before the end, and then 1 ms after it.
  for (int weeks : {2, 1}) D::SetActiveBonusMonthlyGift(weeks * 7 * kDay);
  clocks().utc += 21 * kDay - 1;
  EXPECT_TRUE(D::HasVipBonusMonthlyGift()) << "two levels claimed one after the other";
  clocks().utc += 2;
  EXPECT_FALSE(D::HasVipBonusMonthlyGift());
}

// --- days --------------------------------------------------------------------------------------------------------------------------------
TEST_F(Player, WeeksBeginOnMonday) {
  // A Monday is its own start, the Sunday after it still belongs to it, and the Sunday before goes
  // to the week before.
  EXPECT_EQ(D::StartOfWeek(kMonday), kMonday);
  EXPECT_EQ(D::StartOfWeek(kMonday + 6 * kDay), kMonday);
  EXPECT_EQ(D::StartOfWeek(kMonday - kDay), kMonday - 7 * kDay);
  D::SetNewWeek();
  EXPECT_EQ(D::lastWeekLogin, kMonday);
}
TEST_F(Player, TheWaitForASpinGoesByTheServersClock) {
  // The server is five hours behind the device. If the spin were stamped by one clock and the wait
  // read from the other, the result would be 15 or 25 hours instead of 20.
  auto before = std::exchange(serverClock::now, [] { return clocks().utc - 5 * kHour; });
  D::SetLastSpin();
  EXPECT_EQ(D::GetWaitTimeSpin(), 20 * kHour);
  serverClock::now = before;
}
TEST_F(Player, AClockThatWasAheadHoldsNothingUp) {
  const int64_t wrong = now() + 3 * 365 * kDay + 3 * kDay;  // the last day of a later year
  // A last visit that lies years ahead must count as past, or no day and no week would begin until
  // that date came.
  EXPECT_TRUE(time->IsNewDay(wrong));
  EXPECT_TRUE(time->IsNewWeek(wrong));
  EXPECT_FALSE(time->IsNewDay(now() + kHour)) << "a clock that was corrected a little begins no day";

  D::lastSpinTime() = wrong;
  EXPECT_TRUE(D::IsFreeSpin());
  D::parseEnergyConfig();
  D::EnergyInGame = 20;
  // Here too the stamp lies ahead. The first update keeps the 20 points and sets the stamp right,
  // so that 600'000 ms later two steps have made them 26.
  D::LastTimeSetEnergy = wrong;
  D::UpdateEnergy();
  EXPECT_EQ(D::EnergyInGame, 20);
  clocks().utc += 600'000;
  D::UpdateEnergy();
  EXPECT_EQ(D::EnergyInGame, 26);
}
TEST_F(Player, MonthlyGiftsWaitOrFollowTheCalendar) {
  D::SetNewDayInMonth();
  EXPECT_EQ(D::GetIndexDayInMonth(), 0) << "the first gift was not taken";
  // The last of the 28 gifts, counted from 0, is claimed, so the next day has no gift left and
  // calls for a new month.
  D::lastMonthLoginCount = 27;
  QuestManager::monthlyClaim(27) = 1;
  EXPECT_FALSE(D::IsNewMonth());
  D::SetNewDayInMonth();
  EXPECT_TRUE(D::IsNewMonth());
  D::SetNewMonth();
  EXPECT_EQ(D::GetIndexDayInMonth(), 0);

  // Now the index is the number of days since the month was set, whether or not gifts were taken.
  // Ten days back from the third would make it negative, so it stays at 0.
  ConfigStats::cfResetMonthGiftByTime = true;
  D::SetNewMonth();
  clocks().utc += 3 * kDay;
  EXPECT_EQ(D::GetIndexDayInMonth(), 3);
  clocks().utc -= 10 * kDay;
  EXPECT_EQ(D::GetIndexDayInMonth(), 0) << "the device's clock was set back";
  EXPECT_TRUE(D::IsNewMonth()) << "or nothing would come until that day";
}
TEST_F(Player, BossKillsOfADay) {
  // The daily reset reaches boss 29 but not boss 30, whose kills go on adding up.
  D::KillsOfBossInDay(29) += 2;
  D::KillsOfBossInDay(30) += 2;
  D::ResetCountKillBossInDay();
  EXPECT_EQ(D::KillsOfBossInDay(29), 0);
  EXPECT_EQ(D::KillsOfBossInDay(30), 2);
}

// --- the collection ----------------------------------------------------------------------------------------------------------------------
TEST_F(Player, CommanderCards) {
  using Cards = std::vector<int>;
  EXPECT_EQ(D::GetCurrentListCardTank(), Cards{66});
  for (R type : {R::TANK_2, R::TANK_3, R::TANK_4}) PlayerTank::GetTank(type)->UnLock();
  EXPECT_EQ(D::GetCurrentListCardTank(), (Cards{66, 2, 3, 4}));
  // The limit cuts the list from its end and counts the 66 as well.
  ConfigStats::cfMaxChooseCardTank = 2;
  EXPECT_EQ(D::GetCurrentListCardTank(), (Cards{66, 2}));
  // Up to here the list was worked out from the owned tanks at each call, and reading it must not
  // save it.
  EXPECT_FALSE(D::currentListCardTankPlayer.exists());

  ConfigStats::cfMaxChooseCardTank = 3;
  D::SetCurrentListCardTank({66, 4});
  EXPECT_EQ(D::currentListCardTankPlayer.get(), "66,4,");
  // With a saved list each unlock tries to append its tank. Tank 4 is in it, tank 5 takes the
  // third and last place, and tank 6 is left out.
  for (R type : {R::TANK_4, R::TANK_5, R::TANK_6}) PlayerTank::GetTank(type)->UnLock();
  EXPECT_EQ(D::GetCurrentListCardTank(), (Cards{66, 4, 5})) << "one is there already, and one finds no room";
}
TEST_F(Player, DronesFlyWithTheirTank) {
  Tank& tank = PlayerTank::GetCurrentTank();
  // The text holds the tank's key and the drone's place on it, so a drone has one owner at most,
  // and a place that no drone names is empty.
  PlayerDrone::all()[1].EquipPosition() = std::string("Tank_1,1");
  PlayerDrone::all()[2].EquipPosition() = std::string("Tank_2,0");
  EXPECT_EQ(tank.GetDrone(0), nullptr);
  EXPECT_EQ(tank.GetDrone(1), &PlayerDrone::all()[1]);
  EXPECT_EQ(PlayerDrone::all()[2].GetOwner(), PlayerTank::byKey("Tank_2"));
  EXPECT_EQ(PlayerDrone::all()[0].GetOwner(), nullptr);
  EXPECT_EQ(D::GetCurrentDrone().size(), 1u);
  // A key or a number that no tank has, as an odd record may bring, gives the first tank instead
  // of nothing.
  D::CurrentTank = "Tank_99";
  EXPECT_EQ(&PlayerTank::GetCurrentTank(), &PlayerTank::all()[0]);
  EXPECT_EQ(&PlayerTank::ofRecord(R(500)), &PlayerTank::all()[0]);
}
TEST_F(Player, TodaysBosses) {
  using Ids = std::vector<int>;
  EXPECT_EQ(D::listBossActive(), (Ids{1, 2}));
  D::totalDayLogin = 5;
  std::set<int> seen;
  // Ids in rising order also prove that no boss is drawn twice. With 200 draws each of the six
  // bosses should turn up.
  for (int i = 0; i < 200; ++i) {
    D::GenBossData();
    Ids ids = D::listBossActive();
    ASSERT_EQ(ids.size(), 2u);
    EXPECT_LT(ids[0], ids[1]);
    seen.insert(ids.begin(), ids.end());
  }
  EXPECT_EQ(seen, (std::set<int>{1, 2, 3, 4, 5, 6}));
  // A saved text that can't be read must still leave two bosses to fight.
  settings().set("boss_active", "x");
  EXPECT_EQ(D::listBossActive().size(), 2u);
}
TEST_F(Player, TheMazeHasAnEnd) {
  // With true the number is added to the index, with false it replaces it. 13 + 1 reaches 14,
  // which means that all are beaten, and the index stays between 0 and 14 whatever comes after.
  D::SetIdxBossMoD(13, false);
  D::SetIdxBossMoD(1, true);
  EXPECT_TRUE(D::WinAllBossMazeOfDeath());
  D::SetIdxBossMoD(1, true);
  EXPECT_EQ(D::GetIdxBossMoD(), 14);
  D::SetIdxBossMoD(999, false);
  EXPECT_EQ(D::GetIdxBossMoD(), 14);
  D::SetIdxBossMoD(-4, false);
  EXPECT_EQ(D::GetIdxBossMoD(), 0);
}

TEST_F(Player, RanksAndTech) {
  auto& ranks = MilitaryRankSO::militaryRank();
  int stars = 0;
  // The replacement reads the local variable by reference, so the test can change the stars as it
  // goes. It has to be taken out again before that variable is gone.
  auto before = std::exchange(MilitaryRankSO::starTotal, [&] { return stars; });
  EXPECT_EQ(MilitaryRankSO::CurrentMilitaryRankLevel(), 0);
  stars = ranks[3].requireStar;
  EXPECT_EQ(MilitaryRankSO::CurrentMilitaryRankLevel(), 2) << "more than the stars are needed";
  ++stars;
  EXPECT_EQ(MilitaryRankSO::CurrentMilitaryRankLevel(), 3);
  stars = 0;
  int recruits = PlayerTank::all()[0].GetDamage();
  stars = ranks.back().requireStar + 1;
  // Compares with the damage at no stars; the buff is a percentage, and 1 allows for rounding.
  EXPECT_NEAR(PlayerTank::all()[0].GetDamage(), recruits * (1 + ranks.back().buffDame / 100.0), 1) << "what the ladder promises";
  MilitaryRankSO::starTotal = before;

  auto& nodes = TechData::allDataInfos();
  const Tank& tank = PlayerTank::all()[0];
  int damage = tank.GetDamage(), health = tank.GetHp();
  for (const TechDataInfo& node : nodes)  // bought when the line had these kinds only
    if (node.typeTech <= TypeTech::Damage && node.level <= 2) node.isActive() = true;
  TechData::SetTechIndex();
  // The index is the end of the unbroken run from the start, here the first two nodes. Bonuses are
  // summed over all active nodes instead, so two levels of each kind give 6.5 per cent even behind
  // a gap.
  EXPECT_EQ(TechData::lastActiveTechIndex, 1) << "the next one is new";
  EXPECT_NEAR(tank.GetDamage(), damage * 1.065, 1) << "those beyond it count all the same";
  EXPECT_NEAR(tank.GetHp(), health * 1.065, 1);
  EXPECT_EQ(nodes[0].bonus(), "+3%");
  for (const TechDataInfo& node : nodes) node.isActive() = true;
  TechData::SetTechIndex();
  EXPECT_EQ(TechData::lastActiveTechIndex, int(nodes.size()) - 1);
  EXPECT_LT(TechData::share(TypeTech::Defence), 0.5f) << "nobody becomes invulnerable";
}
TEST_F(Player, AnOlderRecordKnowsResearchByItsPlace) {
  auto bought = [](TypeTech type) {
    return std::ranges::count_if(TechData::allDataInfos(),
                                 [type](const TechDataInfo& node) { return node.typeTech == type && node.isActive(); });
  };
  TechData::allDataInfos().back().isActive() = true;  // another player's, here before
  // The old record has just the index of the last bought node. Index 4 stands for five nodes,
  // which in the old line were three of damage and two of health, and these have to be found by
  // kind in the new one.
  cloudSave::apply(Json{{"lastTechActive", 4}, {"others", Json::object()}});
  EXPECT_EQ(bought(TypeTech::Damage), 3);
  EXPECT_EQ(bought(TypeTech::Hp), 2);
  TechData::allDataInfos()[2].isActive() = true;
  Json record = cloudSave::read();
  // Bought after the record was read, so applying the record must take it away again; of these two
  // kinds just the node at index 2 is left.
  TechData::allDataInfos()[3].isActive() = true;
  cloudSave::apply(record);
  EXPECT_EQ(bought(TypeTech::BossDame) + bought(TypeTech::Defence), 1) << "a new one has them one by one";
}
TEST_F(Player, AuroraKeepsHerStrengthOnce) {
  const Tank& aurora = *PlayerTank::GetTank(R::TANK_21);
  // The first call finds no such tank but still leaves its mark in the store, so a tank that is
  // won later gets no levels.
  PlayerTank::ReturnLostLevels();
  aurora.UnLock();
  PlayerTank::ReturnLostLevels();
  EXPECT_EQ(aurora.level(), 1) << "won after the change";

  aurora.level() = 10;
  Json record = cloudSave::read();
  cloudSave::apply(record);
  cloudSave::taken();
  EXPECT_EQ(aurora.level(), 10) << "the mark came along";
  // Without the mark the record looks like one from before the change: 33 levels are added to the
  // 10. The second pass finds the mark set and must not add them again.
  record.erase("auroraLevelsReturned");
  for (int i = 0; i < 2; ++i) {
    if (i == 0) cloudSave::apply(record);
    cloudSave::taken();
    EXPECT_EQ(aurora.level(), 43) << "from before it";
  }

  int gold = D::GetGold(), top = formulas::GetMaxLevelUpgrade(aurora.rality);
  settings().remove("aurora_levels_returned");
  // Three of the 33 levels fit below the top. The other 30 are paid at 40'000 gold each, and once,
  // although the call is made twice.
  aurora.level() = top - 3;
  for (int i = 0; i < 2; ++i) PlayerTank::ReturnLostLevels();
  EXPECT_EQ(aurora.level(), top);
  EXPECT_EQ(D::GetGold(), gold + 30 * 40'000) << "those that don't fit";
}
TEST_F(Player, WhoHasPlayedAModeKeepsIt) {
  int from = unlockLevel(UnlockFeature::Survival);
  // One level short of the unlock, so the mode is closed until the player has progress in the mode
  // itself. Its task has to open along with it.
  GameRes::SetLevel(Level_type::Normal, from - 1);
  EXPECT_FALSE(hasOpened(UnlockFeature::Survival));
  EXPECT_FALSE(canBeDone(ETaskName::WIN_SURVIVAL));
  GameRes::IncreaseLevel(Level_type::Survival);
  EXPECT_TRUE(hasOpened(UnlockFeature::Survival));
  EXPECT_TRUE(canBeDone(ETaskName::WIN_SURVIVAL));
  EXPECT_TRUE(hasOpened(UnlockFeature::BossMode));
}
TEST_F(Player, NoQuestAsksForWhatIsClosed) {
  DataBeginnerQuest bosses;
  WeeklyQuestData wheel;
  bosses.type = EBeginnerQuestType::WinBossMode;
  wheel.questType = WeeklyQuestType::SPIN;
  wheel.require = 1;
  for (bool open : {false, true}) {
    // !open counts as 1, so the first round stands one level below the unlock and the second
    // exactly on it.
    GameRes::SetLevel(Level_type::Normal, unlockLevel(UnlockFeature::BossMode) - !open);
    EXPECT_EQ(bosses.canBeDone(), open);
    GameRes::SetLevel(Level_type::Normal, unlockLevel(UnlockFeature::Wheel) - !open);
    EXPECT_EQ(wheel.canBeDone(), open);
  }
  GameRes::SetLevel(Level_type::Normal, 1);
  // The progress reaches what the quest asks for, so it stays claimable although the level closes
  // the wheel again.
  settings().set("weekly_quest_SPIN", wheel.require);
  EXPECT_TRUE(wheel.canBeDone()) << "what is done can be claimed";
}
TEST_F(Player, GoldOfQuestsGrowsAsWinsDo) {
  EXPECT_EQ(formulas::goldOfLevel(270), 270);
  GameRes::SetLevel(Level_type::Normal, 200);
  int win = formulas::GetGoldPassLevel(200, ELevelDiff::EASY), first = formulas::GetGoldPassLevel(1, ELevelDiff::EASY);
  // Gold is scaled by the ratio of a win at the player's level to a win at level 1, so a third of
  // the first win becomes a third of the present one. The tolerance covers the rounding of the
  // small amount. Gems pass unchanged.
  EXPECT_NEAR(formulas::goldOfLevel(first / 3), win / 3, win / 50);
  Gifts gifts = formulas::goldOfLevel({{R::GOLD, first}, {R::GEM, 5}});
  EXPECT_NEAR(gifts[0].amount, win, 10);
  EXPECT_EQ(gifts[1].amount, 5);
}

// --- tanks -------------------------------------------------------------------------------------------------------------------------------
TEST_F(Player, TankStats) {
  Tank& tank = PlayerTank::all()[0];
  tank.levelStart = 0;
  tank.stats = {150, 3000};
  EXPECT_EQ(tank.GetDamage(), 150);
  EXPECT_EQ(tank.GetHp(), 3000);
  tank.evolveLevel() = 3;
  EXPECT_EQ(tank.GetDamage(), 450) << "a whole base for each evolution";
  // Two evolutions beyond the first add a fifth of 150 each: 150 + 2 * 30 = 210.
  EXPECT_EQ(tank.GetDamage(1, 3), 210) << "but a fifth in another player's record";
  D::Vip = 5;
  // VIP 5 adds a tenth to the 450.
  EXPECT_EQ(tank.GetDamage(), 495);
  // The hook returns an amount that is added: 1 to the damage, and a tenth of 9000 to the health,
  // which makes 9900. VIP doesn't raise the health.
  D::islandStats = [](float value, EStats type) { return type == EStats::HP ? value / 10 : 1; };
  EXPECT_EQ(tank.GetDamage(), 496);
  EXPECT_EQ(tank.GetHp(), 9900);
  D::islandStats = nullptr;
  EXPECT_EQ(PlayerTank::SumPower(), 495);
  tank.DefaultValue();
  EXPECT_EQ(tank.evolveLevel(), 1);
  EXPECT_TRUE(tank.isUnlock()) << "a free tank can't be lost";
}

TEST_F(Player, EachEvolutionIsFeltHoweverFarTheTankHasCome) {
  const Tank& tank = PlayerTank::all()[0];
  for (int level : {1, 10, 50, 200})
    for (int evolve : {1, 2, 3}) {
      // Each step must add more than 9 per cent and at least the tank's bare value, so that it is
      // felt at level 1 as well as at 200.
      int damage = tank.damageAt(level, evolve), hp = tank.hpAt(level, evolve);
      EXPECT_GT(tank.damageAt(level, evolve + 1), damage * 1.09) << level << " *" << evolve;
      EXPECT_GT(tank.hpAt(level, evolve + 1), hp * 1.09) << level << " *" << evolve;
      EXPECT_GE(tank.damageAt(level, evolve + 1), damage + tank.stats.tankDmg) << "never less than the bare values";
    }
  EXPECT_EQ(tank.GetDamage(200, 2) - tank.GetDamage(200, 1), tank.stats.tankDmg / 5) << "in the lane battle a fifth of them, at any level";
}

TEST_F(Player, TheNextTankIsStrongerThanTheOneInUse) {
  int bought = 0;
  // Buys each tank that next() offers and puts it to use, until none is left or one has no price.
  // At level 1 the offer must already beat the tank in use at its present level, or the player
  // would pay for a step back.
  const Tank* next = PlayerTank::next();
  for (; next && next->price > 0; next = PlayerTank::next(), ++bought) {
    const Tank& used = PlayerTank::GetCurrentTank();
    EXPECT_GT(next->strengthAt(1), used.strengthAt(used.level())) << next->keyData;
    next->UnLock();
    DataManager::CurrentTank = next->keyData;
  }
  EXPECT_GE(bought, 4);
  // Once every tank is owned there is nothing to offer, and the result is null.
  for (const Tank& tank : PlayerTank::all()) tank.UnLock();
  EXPECT_FALSE(PlayerTank::next());
}

TEST_F(Player, AnEvolvedTankHidesNoneThatGetsFurther) {
  Tank &nebula = *PlayerTank::GetTank(RewardType::TANK_17), &dragon = *PlayerTank::GetTank(RewardType::TANK_16);
  for (Tank* tank : {&nebula, &dragon}) tank->UnLock();
  DataManager::CurrentTank = nebula.keyData;
  nebula.level() = formulas::GetMaxLevelUpgrade(nebula.rality);
  // Taken before the evolution, to be compared afterwards. A tank in use at its highest level and
  // evolution would otherwise beat a newcomer's present strength and hide it, though the newcomer
  // can evolve too.
  const Tank* next = PlayerTank::next();
  nebula.evolveLevel() = int(nebula.evolveResource.size());
  ASSERT_TRUE(next);
  EXPECT_EQ(PlayerTank::next(), next) << "it can evolve as well";
}

TEST_F(Player, ATaskLendsAnOldTankForALevelThatItWins) {
  GameRes::SetLevel(Level_type::Normal, 200);
  const Tank &old = *PlayerTank::GetTank(RewardType::TANK_2), &own = *PlayerTank::GetTank(RewardType::TANK_13);
  old.UnLock();
  own.UnLock();
  own.level() = 60;
  DataManager::CurrentTank = own.keyData;
  // The player's strong tank fights at his own level, while the weak one gets a lower level that
  // suits its strength and rises when it is upgraded.
  EXPECT_EQ(formulas::levelFor(own), 200);
  int level = formulas::levelFor(old);
  EXPECT_TRUE(level > 1 && level < 100) << level;
  EXPECT_NE(level % 4, 0) << "a boss waits there";
  old.level() = 50;
  EXPECT_GT(formulas::levelFor(old), level);
  // The second loan must not take the lent tank for the player's own, or takeBack() would return
  // the wrong one. Giving it back twice must change nothing either.
  for (int i = 0; i < 2; ++i) PlayerTank::lend(old);  // again after a defeat
  EXPECT_EQ(&PlayerTank::GetCurrentTank(), &old);
  for (int i = 0; i < 2; ++i) PlayerTank::takeBack();
  EXPECT_EQ(&PlayerTank::GetCurrentTank(), &own);
}

// A skin that a skeleton lacks is a warning, and the figure keeps the one before.
TEST_F(Player, TanksDressByEvolution) {
  const Tank& first = PlayerTank::all()[0];
  SkeletonFigure figure;
  auto skinAt = [&](const Tank& tank, int evolve) {
    PlayerTank::dress(figure, tank, evolve);
    return figure.data.path() + " " + figure.currentSkin();
  };
  EXPECT_EQ(skinAt(first, 1), "Units/Tanks/tank-1 default");
  EXPECT_EQ(skinAt(first, 2), "Units/Tanks/tank-1-v2 Level_2");
  // The selected skin 0 is Gold here. It belongs to the second skeleton, so at evolution 1 the
  // tank keeps its default look.
  first.skinSelected() = 0;
  EXPECT_EQ(skinAt(first, 2), "Units/Tanks/tank-1-v2 Gold");
  EXPECT_EQ(skinAt(first, 1), "Units/Tanks/tank-1 default");
  // Dressing the same tank again must not load the skeleton anew, which would set the animation
  // back to its start.
  figure.advance(0.3f);
  skinAt(first, 1);
  EXPECT_GT(figure.current()->time, 0.2f) << "a screen that is drawn anew doesn't stop it";
  figure.setSkin(1);  // tried on
  EXPECT_EQ(skinAt(first, 1), "Units/Tanks/tank-1 default");
  // Each tank without a second skeleton needs a skin for each of its evolutions. If one is
  // missing, the figure still wears the last one and the name doesn't match.
  for (const Tank& tank : PlayerTank::all())
    for (int evolve = 1; evolve <= int(tank.evolveResource.size()) && !tank.skeletonDataVer2; ++evolve)
      EXPECT_TRUE(skinAt(tank, evolve).ends_with(" Level_" + std::to_string(evolve))) << tank.keyData;
}

TEST_F(Player, RemoteTankData) {
  const std::vector<Tank> before = PlayerTank::all();
  auto prices = [] {
    std::vector<int> all;
    for (int i = 0; i < 4; ++i) all.push_back(PlayerTank::all()[i].price);
    return all;
  };
  const std::vector<int> untouched = prices();
  // One bad entry rejects the whole list: in the last two texts a price of 5 stands beside a value
  // out of range and must not be taken over.
  for (const char* text :
       {"", "[", "{}", "[]", "[{},{},{\"price\":[5]}]", "[{\"price\":5,\"rality\":17}]", "[{\"price\":5},{\"unlockType\":99}]"}) {
    ConfigStats::tankDataConfig = text;
    PlayerTank::UpdateTankData();
    EXPECT_EQ(prices(), untouched) << text;
  }
  // Entries go by their place, not by their key: the first changes Tank_1 though it says Tank_9.
  // Price, rarity and starting level are taken over, while key and stats are not. Three entries
  // leave the fourth tank as it was.
  ConfigStats::tankDataConfig =
      R"([{"keyData":"Tank_9","unlockType":1,"rality":3,"price":11,"levelStart":2,"stats":{"tankDmg":9}},{"unlockType":2,"price":12},{"unlockType":2,"price":13}])";
  PlayerTank::UpdateTankData();
  EXPECT_EQ(prices(), (std::vector<int>{11, 12, 13, untouched[3]}));
  const Tank& tank = PlayerTank::all()[0];
  EXPECT_EQ(tank.keyData, "Tank_1");
  EXPECT_EQ(tank.rality, Rality::A);
  EXPECT_EQ(tank.levelStart, 2);
  EXPECT_EQ(tank.stats.tankDmg, before[0].stats.tankDmg);
  // The list is shared by all tests, so the changed prices have to be undone.
  PlayerTank::all() = before;
}
