// The guild's boss: 90 seconds, and only the damage counts.
#include "battle/level/battle_mode.h"
#include "battle/modes/mode_log.h"
#include "sdk/game_res.h"
#include "ui/ui_manager.h"

// The result of the fight is ignored: won or lost, the level rises and a win is logged. The end
// screen is opened first, before the level changes.
static Routine endGuildBoss(bool) {
  UIManager::Instance()->ShowUI(UIName::END_BOSSGUILD, 0);  // which sends the damage and pays
  GameRes::IncreaseLevel(Level_type::BossGuild);
  logResult("boss_guild", LevelPassStatus::Win);
  logSession("boss_guild");
  co_return;
}

// The level function drops both of its arguments, so bossLevel() alone decides which level is
// played. The fight always ends through endGuildBoss, whose screen settles the damage.
static const EnterMode guildBossMode({.mode = GameMode::BOSSGUILD,
                                      .logName = "boss_guild",
                                      .ownLevel = "Level/BossGuild/Level/Level ",
                                      .emptyLevel = "Level/BossGuild/Level_Empty",
                                      .level = [](int, ELevelDiff) { return formulas::bossLevel(); },
                                      .boss = formulas::CalculatorStatsBossGuild,
                                      .bossReturns = true,
                                      .withoutGround = 3,
                                      .end = endGuildBoss,
                                      .whenLeft = "leave_guild_boss"});
