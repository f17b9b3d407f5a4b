// The other ways to fight, as the career tries them before each fourth level.
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/records.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "island/mg_pvp.h"
#include "prototypes/career/career.h"

Routine Career::tryAll() {
  // Binds a mode and its number to a start function. They are copied, because tryOne() calls it
  // later, when these arguments are gone.
  auto fight = [this](const std::string& name, GameMode mode, int number) {
    return run(tryOne(name, [=] { GameManager::Instance()->PlayMode(mode, number, false); }));
  };
  if (hasOpened(UnlockFeature::BossMode))
    for (int boss : DataManager::listBossActive()) co_await fight("boss " + std::to_string(boss), GameMode::BOSSFIGHT, boss);
  if (hasOpened(UnlockFeature::Survival)) co_await fight("survival", GameMode::SURVIVAL, 1);
  co_await fight("guild", GameMode::BOSSGUILD, 1);
  int stages = hasOpened(UnlockFeature::MazeOfDeath) ? int(mazeStages().size()) : 0;
  // A win moves on and clears the defeats; a second defeat on the same stage ends the maze. Win,
  // loss, win, loss, loss plays stages 1, 2, 2, 3, 3.
  for (int stage = 0, defeats = 0; stage < stages && defeats < 2;) {  // each has two tries, where others begin anew
    DataManager::SetIdxBossMoD(stage, false);
    co_await fight("maze " + std::to_string(stage + 1), GameMode::MazeOfDeath, mazeStages()[size_t(stage)].bossId + 1);
    battle.won ? void((++stage, defeats = 0)) : void(++defeats);
  }
  // Puts the maze back to its first stage, so that the trial leaves no progress there.
  DataManager::SetIdxBossMoD(0, false);

  MGPvP::Instance()->SaveDataUser();
  MGPvP::Instance()->RequestAttackHistory();
  // The history is requested first and read from the cache after a second; if it is empty by then,
  // revenge is left out.
  co_await realSeconds(1);
  std::vector<DataUser> attackers = MGPvP::LoadCacheAttackHistory();
  if (!attackers.empty()) co_await run(tryOne("revenge", [&] { MGPvP::Instance()->Play(&attackers.back()); }));
}
Routine Career::tryOne(std::string name, std::function<void()> start) {
  Purse before;
  int from = level();
  // Cleared before the start, so that nothing of the last battle gets into this line.
  battle = {};
  screens().HideAll();
  start();
  co_await run(fightToTheEnd());
  const PlayerController* player = ::battle.Player.get();
  // Here a win means being alive when the fight ends, whatever the raid itself reported.
  battle.won = player && !player->isDeath;
  battle.health = player ? int(100ll * std::max(0, player->currentHealth) / player->maxHealth) : 0;
  long lasted = std::lround(gameTime() - battle.began);
  const LevelManager& levels = *LevelManager::Instance();
  // Time, health and waves are read before goHome(), which leaves the battle behind.
  int waves = levels.GetWaveCount();
  co_await run(goHome());
  Purse after;
  char line[200];
  std::snprintf(line, sizeof line,
                "trial: level %2d %-8s %s in %3ld s with %3d %% health; %2d waves, %2d chests, %7d damage, got %5d gold %3d gems", from,
                name.c_str(), battle.won ? "lived" : "died ", lasted, battle.health, waves, levels.chestAmount, levels.damageBossMode,
                after.gold - before.gold, after.gems - before.gems);
  logInfo(line);
  // Adds the difference backwards: 300 gold gained becomes -300, and a loss is refunded.
  DataManager::AddCoin(before.gold - after.gold, 0, "robot", true);
  DataManager::AddGem(before.gems - after.gems, 0, "robot", true);
}
