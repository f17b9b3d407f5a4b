#include "menus/events/go_to_play.h"

#include "battle/run/game_manager.h"
#include "garage/upgrade_ui.h"
#include "ui/ui_manager.h"

void GoToPlay(ETaskName task) {
  UIManager& screens = *UIManager::Instance();
  screens.HideUI(UIName::BATTLEPASS);
  switch (task) {
    case ETaskName::COMPLETE_ADVENTURE:
      return void(playNextRaid());
    case ETaskName::COMPLETE_DAILY_QUEST:
      return screens.Open(UIName::DAILY_QUEST, 0, 1);
    case ETaskName::EXCHANGE_REWARD_EVENT:
      return screens.Open(UIName::EVENT, 0, 2);
    case ETaskName::SLOTMACHINE:
      return screens.Open(UIName::SLOTMACHINE, 0, 2);
    case ETaskName::SPIN:
      return screens.Open(UIName::LUCKY_SPIN, 0, 2);
    case ETaskName::CHALLENGE_BOSS_GUILD:
      return screens.Open(UIName::GUILD, 0, 1);
    case ETaskName::WIN_SURVIVAL:
    case ETaskName::WIN_PvsP:
    case ETaskName::WIN_BOSSMODE:
      return screens.Open(UIName::MODE_SLT, 0);
    default:
      break;
  }
  RewardType tank;
  if (task < ETaskName::USE_TANK_1 || task > ETaskName::USE_TANK_5 || !enumFromName(nameOf(task).substr(4), tank)) return;
  screens.Open(UIName::UPGRADE, 0);
  if (auto* garage = screens.GetUIActive<UpgradeUI>(UIName::UPGRADE)) garage->OnSetSelectTank(tank);
}
