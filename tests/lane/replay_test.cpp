// How a lane battle ends where no castle falls in front of the player, and where it did once.
#include <filesystem>

#include "base/cache_file.h"
#include "battle/level/level_manager.h"
#include "battle/units/castle.h"
#include "engine/physics/physics.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "lane/battle_ui.h"
#include "lane/commander.h"
#include "lane/day_attacks.h"
#include "lane/match.h"
#include "sdk/remote_config.h"
#include "sdk/services.h"
#include "tests/ui/game_scene.h"

// begin() brings the match that was asked for to its first frame and notes its end in ended: empty
// while it runs, true if side 0 has won. It doesn't reset ended, so a test with several matches
// does that itself.
class LaneEnds : public GameSceneTest {
 protected:
  // With level 0 the tank is still in the list, at level 1, but isn't used in the deck, so this
  // side sends nobody.
  static DataUserInfor user(const char* id, int level = 0) {  // one with a level fights
    DataUserInfor user;
    user.userId = user.name = id;
    user.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, std::max(1, level), 1, level > 0}});
    user.Init();
    return user;
  }
  LevelDataModeCommander& begin() {
    frames(2);
    screens().GetUIActive<UIGameplayeModeCommander>(UIName::GAMEPLAY_COMMANDER)->btnSkip->press();
    // The cast to a reference throws if the current level is no lane match, which stops the test
    // here and not somewhere later.
    auto& match = dynamic_cast<LevelDataModeCommander&>(*LevelManager::Instance()->currentMap);
    // Waits until the match counts frames, as there is some time between skipping the start and
    // the fight. After 200 frames it goes on anyway.
    for (int i = 0; i < 200 && match.countFrame == 0; ++i) frames(1);
    match.onEnded.listen(match, [this](bool isWin) { ended = isWin; });
    return match;
  }
  std::optional<bool> ended;
};

TEST_F(LaneEnds, AReplayTellsWhatWasWrittenDownEvenIfTanksHaveChanged) {
  for (int winner : {0, 1}) {
    ended.reset();
    DataMG_ModeCommander::Instance()->OnWatchRecord(
        {.data = {}, .timeStartGame = 1, .endFrame = 200, .idxUserWin = winner, .Users = {user("a"), user("b")}});
    LevelDataModeCommander& match = begin();
    // More than the castles have, on both sides. In a live match this would end it, but a replay
    // has to run on to the written end.
    for (auto& side : match.sides) side.castle->TakeDamage(int(side.castle->curHp) + 1, {0, 0}, 0);
    pass(2);
    EXPECT_FALSE(ended);
    // Frame 200 lies between the two waits: it isn't reached after 2 seconds, but it is after 4.2.
    pass(2.2f);
    // Both castles get the same hit of 1 point, yet the one of the written loser alone may fall.
    for (auto& side : match.sides) side.castle->TakeDamage(1, {0, 0}, 0);
    EXPECT_EQ(ended, winner == 0);
    EXPECT_FALSE(match.sides[winner].castle->isDeath);
    EXPECT_TRUE(match.sides[1 - winner].castle->isDeath);
    pass(3);
  }
}

TEST_F(LaneEnds, OnlyALiveMatchMakesADeckOne) {
  DataUserInfor uneven = user("a");
  uneven.userTanks = MasterHelper::JsonSerializeObject(
      std::vector<DataTankInfor>{{RewardType::TANK_1, 5, 1, true}, {RewardType::TANK_4, 30, 1, true}, {RewardType::TANK_2, 9, 1, false}});
  uneven.Init();
  auto levels = [](const LevelDataModeCommander& match) {
    std::vector<int> all;
    for (const DataTankInfor& tank : *match.sides[0].user.tanks) all.push_back(tank.levelTank);
    return all;
  };
  DataMG_ModeCommander& manager = *DataMG_ModeCommander::Instance();
  // A replay leaves the levels as they are written, 5, 30 and 9, even though the first two are in
  // the deck together.
  manager.OnWatchRecord({.data = {}, .timeStartGame = 1, .endFrame = 1, .idxUserWin = 1, .Users = {uneven, user("b")}});
  EXPECT_EQ(levels(begin()), (std::vector{5, 30, 9})) << "so it was fought, before decks were one";
  pass(3);

  // Takes the place of the player's own deck for the live match. It is reset below, before the
  // replay, which has to take its decks from the record.
  LevelDataModeCommander::player = uneven;
  manager.userAttack = user("b");
  manager.PlayMatch();
  LevelDataModeCommander& match = begin();
  std::vector<int> fought = levels(match);
  // The two tanks in use now share a level; the third isn't in the deck and keeps its 9.
  EXPECT_EQ(fought[0], fought[1]);
  EXPECT_EQ(fought[2], 9);
  match.leave();
  pass(1);
  LevelDataModeCommander::player.reset();
  // The match just left is the newest in the history. It must have been written down with the
  // levels it was fought at, or the replay would show another fight.
  manager.OnWatchRecord(manager.history().record.back());
  EXPECT_EQ(levels(begin()), fought);
}

TEST_F(LaneEnds, NobodyPlaysACardInAReplay) {
  DataMG_ModeCommander::Instance()->OnWatchRecord(
      {.data = {}, .timeStartGame = 1, .endFrame = 50, .idxUserWin = 1, .isExitMap = true, .Users = {user("a", 20), user("b", 20)}});
  LevelDataModeCommander& match = begin();
  pass(15);  // the one who was left alone goes on, and all cards have rested
  // Side 1 has tanks on the lane by now, so there was time and mana enough. Side 0 being empty
  // below is then owed to the replay ignoring the key.
  EXPECT_FALSE(match.sides[1].tanks.empty());
  for (int i = 0; i < 3; ++i) {
    input().keysPressed = {"1"};
    pass(0.5f);
  }
  // The input is shared, so a key that stays pressed would reach the next test.
  input() = Input();
  EXPECT_TRUE(match.sides[0].tanks.empty());
}

TEST_F(LaneEnds, TheAttackOfTheDayGoesAsTheOtherProcessFoughtIt) {
  startPhysics();
  // The values are fetched before they are parsed. Without them tanks would have another strength
  // here than in the other process, and the replay would go another way.
  remoteValues().fetch([](bool, const std::string&) {});  // how strong tanks are at their levels
  parseRemoteConfig();
  DayAttack::game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("quelmora").string();
  for (const char* attacker : {"a", "c", "d"}) {
    SCOPED_TRACE(attacker);
    DayAttack day;
    ASSERT_TRUE(day.begin(user(attacker, 22), user("b", 20)));
    // Nothing here waits for the process that begin() has started, so take() has to do that
    // itself.
    std::optional<RecordDataMatchCM> attack = day.take(1);
    ASSERT_TRUE(attack);
    EXPECT_EQ(attack->Users[1].tanks->at(0).levelTank, 20);
    ended.reset();
    DataMG_ModeCommander::Instance()->OnWatchRecord(*attack);
    LevelDataModeCommander& match = begin();
    // Gives the replay up to 110 seconds of game time. If it doesn't end, ended stays empty, which
    // equals neither true nor false, and the check below fails.
    for (int i = 0; i < 1100 && !ended; ++i) pass(0.1f);
    float left = match.sides[0].castle->curHp, right = match.sides[1].castle->curHp;
    EXPECT_EQ(ended, attack->idxUserWin == 0);
    // The winner must also follow from the castles as they stand here, not just from what the
    // record says.
    EXPECT_EQ(left > right, attack->idxUserWin == 0) << left << " and " << right;
    EXPECT_TRUE(std::min(left, right) <= 0 || attack->endFrame == 5000) << "a castle fell before the time was up";
    pass(3);
  }
  DayAttack::game.clear();
}

TEST_F(LaneEnds, WhenTheTimeIsUpTheBarsAreHeldAgainstEachOther) {
  DataMG_ModeCommander::Instance()->userAttack = user("b");
  DataMG_ModeCommander::Instance()->PlayMatch();
  LevelDataModeCommander& match = begin();
  float full = match.sides[0].castle->m_maxHp;
  // Both bars lose what the weaker one has left: 0.75 - 0.25 leaves 0.5 and 0.25 - 0.25 leaves 0.
  // The side with something left wins.
  match.sides[0].castle->curHp = 0.75f * full;
  match.sides[1].castle->curHp = 0.25f * full;
  // A match lasts 5000 frames, so ten are left. The rest of the 3.2 seconds is for the bars to run
  // down.
  match.countFrame = 4990;
  pass(3.2f);
  EXPECT_EQ(ended, true);
  auto& bars = screens().GetUIActive<UIGameplayeModeCommander>(UIName::GAMEPLAY_COMMANDER)->uiInforUsers;
  EXPECT_NEAR(bars[0].imgHpFill->amount, 0.5f, 0.01f);
  EXPECT_NEAR(bars[1].imgHpFill->amount, 0, 0.01f);
}
