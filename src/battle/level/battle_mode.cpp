/*
 * Keeps the table of modes, which EnterMode objects fill and modeNamed() reads, throwing for a
 * mode that was not entered.
 */
#include "battle/level/battle_mode.h"

#include "battle/battle.h"

static std::map<GameMode, BattleMode>& modes() {
  // Made on first use, so static EnterMode objects in other files can enter whatever the order of
  // initialisation.
  static std::map<GameMode, BattleMode> all;
  return all;
}
// A second record for the same mode is ignored: emplace keeps the first.
EnterMode::EnterMode(BattleMode mode) { modes().emplace(mode.mode, std::move(mode)); }

const BattleMode& modeNamed(GameMode name) {
  auto found = modes().find(name);
  if (found == modes().end()) throw std::runtime_error("nobody has built the mode " + nameOf(name));
  return found->second;
}
const BattleMode& currentMode() { return modeNamed(battle.gameMode); }
