/*
 * Leads from a task to the screen where it can be done. A quest's link is first turned into a task
 * by the second overload, which then calls the first. Tasks with a fixed place open it directly;
 * the others are looked up as tasks of a tank and go through the garage to a fight on the map.
 */
#include "menus/events/go_to_play.h"

#include "battle/run/game_manager.h"
#include "data/formulas.h"
#include "garage/upgrade_ui.h"
#include "menus/events/event_hub.h"
#include "menus/guild/guild_panel.h"
#include "menus/map/adventure_map_ui.h"
#include "ui/ui_manager.h"

void GoToPlay(ETaskName task) {
  UIManager& screens = *UIManager::Instance();
  for (UIName from : {UIName::BATTLEPASS, UIName::EVENT}) screens.HideUI(from);
  switch (task) {
    case ETaskName::COMPLETE_ADVENTURE:
      return void(playNextRaid());
    case ETaskName::COMPLETE_DAILY_QUEST:
      return screens.Open(UIName::DAILY_QUEST, 0, 1);
    case ETaskName::EXCHANGE_REWARD_EVENT:
      return openEvents(EEventName::EVENT_EXCHANGE);
    case ETaskName::SLOTMACHINE:
      return screens.Open(UIName::SLOTMACHINE, 0, 2);
    case ETaskName::SPIN:
      return screens.Open(UIName::LUCKY_SPIN, 0, 2);
    case ETaskName::CHALLENGE_BOSS_GUILD:
      screens.Open(UIName::GUILD, 0, 1);
      return UIGuild::showBoss();
    case ETaskName::WIN_SURVIVAL:
    case ETaskName::WIN_PvsP:
    case ETaskName::WIN_BOSSMODE:
      return screens.Open(UIName::MODE_SLT, 0);
    default:
      break;
  }
  // A task that belongs to no tank ends here: the two event screens are closed and nothing opens.
  const Tank* tank = tankOf(task);
  if (!tank) return;
  screens.Open(UIName::UPGRADE, 0);
  auto* garage = screens.GetUIActive<UpgradeUI>(UIName::UPGRADE);
  if (!garage) return;
  garage->OnSetSelectTank(tank->rewardType);
  int level = formulas::levelFor(*tank);
  // Runs later, when the fight is accepted, so it keeps level and tank by value and fetches the
  // screens anew.
  garage->offerFight(level, [level, tank] {
    UIManager& screens = *UIManager::Instance();
    screens.Open(UIName::ADVENTURE_MAP_UI, 0);
    if (auto* map = screens.GetUIActive<AdventureMapUI>(UIName::ADVENTURE_MAP_UI)) map->ShowPopup(level, tank);
  });
}
void GoToPlay(ELinkGoTo link, ETaskName task) {
  using enum ETaskName;
  // The link's value is the index, so the order must follow ELinkGoTo: 1 leads to WIN_SURVIVAL. A
  // value of 7 or more, or a negative one, which turns huge as size_t, falls back to the task.
  static constexpr ETaskName ways[] = {COMPLETE_DAILY_QUEST, WIN_SURVIVAL, COMPLETE_ADVENTURE, WIN_PvsP, EXCHANGE_REWARD_EVENT,
                                       SLOTMACHINE,          SPIN};
  GoToPlay(size_t(link) < std::size(ways) ? ways[size_t(link)] : task);
}
