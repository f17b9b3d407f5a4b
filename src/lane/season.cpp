// A season of the lane battle ends: who stood among the best gets a letter, and the ratings begin anew.
#include "data/data_manager.h"
#include "events/event_manager.h"
#include "lane/commander.h"

std::vector<DataUserInfor> DataMG_ModeCommander::ranked(int& place) {
  constexpr size_t kShown = 100;
  std::vector<DataUserInfor> all = ranking().data;
  place = 0;
  if (all.empty()) return all;
  DataUserInfor me = DataUserInfor::ofPlayer();
  std::erase_if(all, [&](const DataUserInfor& user) { return user.userId == me.userId; });  // he may have moved since
  all.push_back(me);
  std::ranges::stable_sort(all, std::greater<>(), &DataUserInfor::eloCommander);
  place = int(std::ranges::find(all, me.userId, &DataUserInfor::userId) - all.begin()) + 1;
  all.resize(std::min(all.size(), kShown));
  return all;
}

[[maybe_unused]] static const bool seasonHooks = [] {
  EventManager::placeInLaneBattle = [] {
    int place = 0;
    if (DataMG_ModeCommander::IsUnlockModeCommander() && DataMG_ModeCommander::IfExists()) DataMG_ModeCommander::Instance()->ranked(place);
    return place;
  };
  EventManager::onClosed.listenForever([](EEventName event) {
    if (event != EEventName::EVENT_COMMANDER) return;
    DataManager::ResetElo();
    DataMG_ModeCommander::lastRanking = 0;  // the others begin anew too
  });
  return true;
}();
