// The guild's boss: 90 seconds, and only the damage counts.
#include "battle/level/battle_mode.h"
#include "battle/modes/mode_log.h"
#include "sdk/game_res.h"
#include "ui/ui_manager.h"

static Routine end(bool) {
  UIManager::Instance()->ShowUI(UIName::END_BOSSGUILD, 0);  // which sends the damage and pays
  GameRes::IncreaseLevel(Level_type::BossGuild);
  logResult("boss_guild", LevelPassStatus::Win);
  logSession("boss_guild");
  co_return;
}
static Level level(int, ELevelDiff) { return formulas::bossLevel(); }

static const EnterMode fight({.mode = GameMode::BOSSGUILD,
                              .logName = "boss_guild",
                              .ownLevel = "Level/BossGuild/Level/Level ",
                              .emptyLevel = "Level/BossGuild/Level_Empty",
                              .level = level,
                              .boss = formulas::CalculatorStatsBossGuild,
                              .bossReturns = true,
                              .withoutGround = 3,
                              .end = end});
