// A player who raids and builds, taps anywhere with several fingers, leaves at any time and turns his clock, with a server that has its
// moods: he always gets on, and no build point is lost or counted twice.
#include "battle/battle.h"
#include "battle/level/raid.h"
#include "island/mg_pvp.h"
#include "tests/battle/odd_player.h"

class OddEvenings : public OddPlayer {
 protected:
  void SetUp() override {
    OddPlayer::SetUp();
    onRaidOver.listen(*MGPvP::Instance(), [this](bool isWin) { won += isWin ? raid().pointEarnToBuildHouse : 0; });
    points = allPoints();
  }
  // Those that wait and those that were built.
  static int allPoints() {
    int sum = MGPvP::PointIsland + MGPvP::IslandProgress;
    for (int id = 0; id < MGPvP::IslandId; ++id) sum += islands::GetDataIsland(id).require();
    return sum;
  }
  // In each frame the points change by what was won, claimed from the idle chest or taken by others, and by nothing else.
  void live(int n, std::function<void()> first = {}) override {
    static const Saved<int64_t> claimed{"last_time_receive_idlechest", 0};
    for (; n > 0; --n) {
      int64_t before = claimed;
      int meter = MGPvP::ProgressIslandToFix;
      won = 0;
      clocks().utc += 17;
      input().beginFrame();
      if (auto act = std::exchange(first, {})) act();
      frames(1);
      int change = allPoints() - points - won;
      if (MGPvP::ProgressIslandToFix < meter) change = std::max(0, change);  // he was raided
      if (claimed == before) {
        ASSERT_EQ(change, 0);
      }
      points = allPoints();
    }
  }
  void doAnything() {
    int roll = dice.range(0, 100);
    for (int finger = 0; finger < 3; ++finger)
      if (dice.chance(0.8f)) input().liftPointer(finger);
    if (earnest && battle.gameState() == GameState::PLAYING)
      return dice.chance(0.2f) ? GameplayCtrl::Instance()->OnGameWin() : defeatEnemies();
    if (earnest && shown(UIName::MAIN)) return input().pressPointer(0, findByPath("MainUI/Play").middle, true);
    if (roll < 8) return input().hold(Control(dice.range(0, int(Control::back))), Input::robot, dice.chance(0.6f));
    if (roll < 40) return defeatEnemies();
    if (roll < 80) return tapAnything();
    if (roll < 84) return letGo();
    if (roll < 90) return input().hold(Control::back, Input::robot, !input().held(Control::back));
    if (roll < 94) return void(StandIn::test = ServerTest(dice.range(0, 5)));
    if (roll < 97) return turnClock();
    adTest = AdTest(dice.range(0, int(AdTest::count)));
  }
  bool earnest = false;  // he wants to win this evening
  int points = 0, won = 0;
};

TEST_F(OddEvenings, TheRaiderAlwaysGetsOnAndNoPointIsLost) {
  for (int evening = 0; evening < 25; ++evening) {
    SCOPED_TRACE(evening);
    earnest = evening % 3 > 0;
    MGPvP::SaveDataUser();  // as at each start
    for (int i = 0; i < 100; ++i) {
      int length = dice.chance(0.3f) ? dice.range(1, 4) : dice.range(1, 100);
      ASSERT_NO_FATAL_FAILURE(live(length, [this] { doAnything(); }));
    }
    ASSERT_NO_FATAL_FAILURE(goHome());
  }
}
