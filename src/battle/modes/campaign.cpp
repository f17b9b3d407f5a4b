// The campaign: each level is a raid on another player's island, and every fourth ends with a boss.
#include "ads/ads_helper.h"
#include "battle/battle.h"
#include "battle/hud/win_ui.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/modes/mode_log.h"
#include "battle/player/player_controller.h"
#include "battle/run/boosters_along.h"
#include "battle/run/gameplay_ctrl.h"
#include "battle/units/enemy_death.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "data/opponents.h"
#include "data/quests.h"
#include "data/records.h"
#include "data/rewards.h"
#include "engine/core/time.h"
#include "sdk/reports.h"
#include "sound/audio_manager.h"
#include "ui/curtain.h"
#include "ui/ui_manager.h"

static int starsOf(int level) { return LevelManager::Instance()->levelDiffCtrl.GetDataGroup(GameMode::ADVENTURE).DiffPassedLevel(level); }

static constexpr int kAgainPays = 20;  // or the first level would be the best paid work in the game
// Pays for a won level and notes in the raid what it brought. It relies on raid().again, which
// endCampaign sets first.
static void grantWin() {
  LevelManager& levels = *LevelManager::Instance();
  int level = levels.levelIndex;
  // A level passed before pays a twentieth, rounded down: 1000 gold become 50. Gems, evolution
  // cards, bounty and pass points fall away.
  int gold = formulas::GetGoldPassLevel(level, levels.currentLeveDiff.dataType) / (raid().again ? kAgainPays : 1);
  bool bounty = !raid().again && !raid().beatenBoss.empty();
  // The bounty is only noted here; what gets paid is coinEarn.
  raid().bounty = bounty ? std::max(0, formulas::GetGoldOfBoss(level, levels.currentLeveDiff.dataType)) : 0;
  raid().coinEarn = gold + int(DataManager::islandBonus(float(gold), EStats::GoldWin));
  raid().gemEarn = raid().again ? 0 : formulas::GetGemPassLevel(level);
  raid().evoEarn = raid().again ? 0 : formulas::GetEvolveCardLevel(level);
  GameRes::AddRes(RES_type::CRYSTAL, raid().gemEarn, NameCtrl::WinCampain);
  GameRes::AddRes(RES_type::GOLD, raid().coinEarn, NameCtrl::WinCampain);
  GameRes::AddRes(RewardType::EVOLUTION_CARD_TANK, raid().evoEarn, NameCtrl::WinCampain);
  raid().passBefore.reset();
  if (const EventData* pass = tankPass::event(); pass && pass->isRunning() && !raid().again) {
    // Taken before the points are added, or the old progress would be lost.
    raid().passBefore = tankPass::progress(*pass);
    tankPass::AddProgressAllTask(ConfigStats::cfPointErnBattlePass);
  }
  QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::PASSCAMPAIN);
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::PassLevelCampain);
  QuestManager::AddAchievementProgress(AchievementType::PASSADVENTURE);
  // Read before PassLevelDiff records the win: from one star to three, newStars is 2.
  int starsBefore = starsOf(level);
  levels.PassLevelDiff();
  raid().stars = starsOf(level);
  raid().newStars = raid().stars - starsBefore;
  if (DataManager::TutorialUpgrade == 0) DataManager::TutorialUpgrade = 1;  // there is gold now: the garage teaches to use it
  if (level == GameRes::GetLevel(Level_type::Normal)) GameRes::IncreaseLevel(Level_type::Normal);  // an old one again changes nothing
}
static void showWin() {
  if (battle.gameState() != GameState::GAMEOVER) return;
  UIChangeScene::cover([] {
    // Asked again, because the game may have moved on while the curtain was closing.
    if (battle.gameState() != GameState::GAMEOVER) return;
    GameplayCtrl::Instance()->clearMapToNewGame();
    // With 5200 gold now and 1000 earned, lastGold is 4200.
    raid().lastGold = DataManager::GetGold() - raid().coinEarn;  // with the coins that flew in after the win
    raid().lastGem = DataManager::GetGem() - raid().gemEarn;
    if (raidSteps.result) return raidSteps.result();
    UIManager::Instance()->ShowUI<UIWin>(UIName::WIN, 0)->SetCoinEarn(raid().coinEarn, raid().gemEarn, raid().evoEarn);
  });
}

// After an advertisement, when one comes; and in any case after a while, since one may never report that it is over.
static void showLose() {
  constexpr float kPatience = 45;
  // Shared by the advertisement's reports and the timer, which outlive this function. The first
  // call uses it up, even if the game is no longer over by then, so the screen can't open twice.
  auto shown = std::make_shared<bool>(false);
  auto show = [shown] {
    if (std::exchange(*shown, true) || battle.gameState() != GameState::GAMEOVER) return;
    UIManager::Instance()->ShowUI(UIName::LOSE, 0);
  };
  auto over = [show](AD_State state) {
    for (AD_State end : {AD_State::AD_CLOSE, AD_State::AD_SHOW_FAIL, AD_State::AD_CLOSE2, AD_State::AD_SHOW_FAIL2})
      if (state == end) show();
    // A missed report counts as the end only when no advertisement is on the screen.
    if (state == AD_State::AD_SHOW_MISS_CB && !AdsHelper::Instance()->isShowing()) show();
  };
  AdsHelper* ads = AdsHelper::Instance();
  // The timer is needed only if an advertisement was accepted; otherwise the screen opens at once.
  if (ads && ads->showFull("endame", GameRes::GetLevel(Level_type::Normal), over, {.isCheckDeltaTime = true, .isAllowShow2 = true}))
    runOnMain(show, kPatience);
  else
    show();
  logSession("campaign");
  logResult("campaign", LevelPassStatus::Lose);
}

// Old means below the player's current level and with enough stars for this difficulty: two stars
// cover the difficulties numbered up to 2.
static bool passedBefore() {
  const LevelManager& levels = *LevelManager::Instance();
  return levels.levelIndex < GameRes::GetLevel(Level_type::Normal) && starsOf(levels.levelIndex) >= int(levels.currentLeveDiff.dataType);
}
// The order matters. `again` and opponents::fought need the campaign level as it was during the
// battle, and grantWin may raise it. A revenge counts neither as a repeat nor as a fight for the
// current level.
static Routine endCampaign(bool isWin) {
  raid().again = !raid().isRevenge && passedBefore();
  if (int level = GameRes::GetLevel(Level_type::Normal); !raid().isRevenge && LevelManager::Instance()->levelIndex == level)
    opponents::fought(level, isWin);
  onRaidOver(isWin);
  if (isWin) {
    grantWin();
    onEventTask(ETaskName::COMPLETE_ADVENTURE, 1);
    logResult("campaign", LevelPassStatus::Win);
    logSession("campaign");
    UIManager::Instance()->ShowUI(UIName::ShowTextVictory2Lose, kKeepTopBar, 2);
  }
  isWin ? audio().PlayWin2Fx() : audio().PlayLose2Fx();
  // A moment to see how it ended, left out when `refused` is set.
  if (!GameplayCtrl::Instance()->refused) co_await seconds(1);
  isWin ? showWin() : showLose();
}

// --- the mode ----------------------------------------------------------------------------------------------------------------------------
static void useBoosters() {
  // Drops choices that the player no longer owns and takes the others along; those stay chosen for
  // the next battle.
  std::erase_if(DataManager::listUseBooster, [](RewardType chosen) {
    const BaseBoosterData* booster = boosterOf(chosen);
    if (!booster || !booster->HasBooster()) return true;
    boostersAlong::take(chosen);
    return false;
  });
}
// Listens from program start for as long as it runs, hence the check of the mode. grantWin reads
// the name for the bounty.
[[maybe_unused]] static const bool hears = [] {
  onEnemyDeath.listenForever([](Component& unit, auto&) {
    const BossData* boss = bossOf(*unit.object);
    if (boss && currentMode().isRaid) raid().beatenBoss = boss->name;
  });
  return true;
}();
static void prepare() {
  useBoosters();
  // The island chooses the opponent if it has set this step; otherwise one is made up.
  raidSteps.begin ? raidSteps.begin() : void(raid().currentUserAttack = madeUpOpponent());
  // Or a boss beaten in the last raid would earn a bounty in this one.
  raid().beatenBoss.clear();
}
// Of 400 health, 300 is just enough.
static void cleared(const PlayerController& player) {
  if (float(player.currentHealth) >= 0.75f * float(player.maxHealth)) QuestManager::AddDailyQuestProgress(DailyQuestType::COMPLETE75HP);
}
// SpawnEnemyCtl has the same 4 written into WaveComplete and bossNumber, so a different bossEach
// needs changes there too. Its isRaid also brings in the opponent's strength and the fixed first
// enemy of level 1.
static const EnterMode campaignMode({.mode = GameMode::ADVENTURE,
                                     .logName = "campaign",
                                     .ownLevel = "Level/Adventure/Level_A ",
                                     .emptyLevel = "Level/Adventure/Level_Empty",
                                     .level = formulas::currentLevel,
                                     .prepare = prepare,
                                     .isRaid = true,
                                     .hasDifficulties = true,
                                     .hasThemes = true,
                                     .bossEach = 4,
                                     .cleared = cleared,
                                     .end = endCampaign});
