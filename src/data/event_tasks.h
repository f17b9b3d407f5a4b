// What timed events count. Whoever holds the running ones listens; nobody else has to know of them.
#pragma once
#include "engine/core/event.h"

enum class ETaskName {
  NONE = -1,
  COMPLETE_ADVENTURE,
  COMPLETE_DAILY_QUEST,
  WIN_SURVIVAL,
  WIN_PvsP,
  WIN_BOSSMODE,
  EXCHANGE_REWARD_EVENT,
  SLOTMACHINE,
  SPIN,
  USE_TANK_1,
  USE_TANK_2,
  USE_TANK_3,
  USE_TANK_4,
  USE_TANK_5,
  CHALLENGE_BOSS_GUILD
};
inline Event<ETaskName, int> onEventTask;   // by so much
bool canBeDone(ETaskName task);             // its way to play has opened, and the player owns its tank
const struct Tank* tankOf(ETaskName task);  // that beats the enemies it asks for; most have none
