// A season of the lane battle ends: the ratings begin anew, and whoever has ever looked at the ranking gets a letter for his place. Others
// went on after he had looked last, so the server is asked how it ended. Until it answers, the season stays with the player's progress.
#include "account/account.h"
#include "base/cache_file.h"
#include "data/data_manager.h"
#include "data/server_clock.h"
#include "events/event_manager.h"
#include "lane/commander.h"

namespace {
struct LaneSeason {
  EventData event;
  int rating = -1;  // with which he ended it; none as long as it runs
  int place = 0;    // by the ranking that he saw last: some servers don't remember how a season ended

  bool isOver() const { return rating >= 0 && event.isOver(); }  // a clock that was ahead may have ended it too early
  bool check() { return event.check(); }
};
RECORD(LaneSeason, event, rating, place)
}  // namespace

// Among the settings, as the rating and the mail are: they are written together.
static const Saved<std::string> savedSeasons{"lane_seasons", "", travels};
static std::vector<LaneSeason> seasons() { return readReply<std::vector<LaneSeason>>(savedSeasons).value_or(std::vector<LaneSeason>()); }
static void saveSeasons(const std::vector<LaneSeason>& all) { savedSeasons = all.empty() ? "" : MasterHelper::JsonSerializeObject(all); }
static LaneSeason* seasonOf(std::vector<LaneSeason>& all, int id) {
  auto found = std::ranges::find(all, id, [](const LaneSeason& season) { return season.event.eventId; });
  return found == all.end() ? nullptr : &*found;
}

// Behind all who are as good.
static int placeAmong(const std::vector<DataUserInfor>& others, int rating) {
  return 1 + int(std::ranges::count_if(
                 others, [=](const DataUserInfor& user) { return user.userId != GameRes::PlayerId() && user.eloCommander >= rating; }));
}
std::vector<DataUserInfor> DataMG_ModeCommander::ranked(int& place) {
  constexpr size_t kShown = 100;
  std::vector<DataUserInfor> all = ranking().data;
  place = 0;
  if (all.empty()) return all;
  DataUserInfor me = DataUserInfor::ofPlayer();
  place = placeAmong(all, me.eloCommander);
  std::erase_if(all, [&](const DataUserInfor& user) { return user.userId == me.userId; });  // he may have moved since
  all.push_back(me);
  std::ranges::stable_sort(all, std::greater<>(), &DataUserInfor::eloCommander);
  all.resize(std::min(all.size(), kShown));
  return all;
}

static void beginAnew() {
  DataManager::ResetElo();
  DataMG_ModeCommander::lastRanking = 0;  // the others do so too
}
static void finish(LaneSeason& season) {
  season.rating = std::max<int>(season.rating, DataManager::eloRankCommander);  // it ends twice when the clock was wrong for a while
  beginAnew();
}
// The season as it is known by now, if the player has ever looked at the ranking.
static LaneSeason* note(std::vector<LaneSeason>& all, const EventData& event) {
  static const std::vector<DataUserInfor> none;
  bool takesPart = DataMG_ModeCommander::IsUnlockModeCommander() && DataMG_ModeCommander::IfExists();
  const std::vector<DataUserInfor>& others = takesPart ? modeCommander().ranking().data : none;
  LaneSeason* season = seasonOf(all, event.eventId);
  if (!season && !others.empty()) season = &all.emplace_back();
  if (!season) return nullptr;
  season->event = event;
  if (!others.empty() && season->rating < 0) season->place = placeAmong(others, DataManager::eloRankCommander);
  return season;
}
[[maybe_unused]] static const bool seasonHooks = [] {
  EventManager::onClosed.listenForever([](const EventData& event) {
    if (event.eventName != EEventName::EVENT_COMMANDER) return;
    std::vector<LaneSeason> all = seasons();
    LaneSeason* season = note(all, event);
    season ? finish(*season) : beginAnew();
    saveSeasons(all);
  });
  return true;
}();

// The one that runs goes with the player: on another machine it may have ended before he comes there.
static void lookThrough() {
  const EventData* now = EventManager::GetEventData(EEventName::EVENT_COMMANDER);  // closes it when it is over
  std::vector<LaneSeason> all = seasons();
  if (now && now->isRunning()) note(all, *now);
  bool hasEnded = false;
  for (LaneSeason& season : all)
    if (season.rating < 0 && season.event.isOver()) finish(season), hasEnded = true;
  saveSeasons(all);
  if (hasEnded) account::postDataUser(false);  // others would see his former rating in the new season
}
// False: the server says that it goes on. Then this clock is ahead.
static bool settle(int id, const DataUserModeCommander& ranking) {
  std::vector<LaneSeason> all = seasons();
  LaneSeason* season = seasonOf(all, id);
  if (!season) return true;  // another player's progress came meanwhile
  bool isRemembered = ranking.time > 0;
  if (isRemembered && ranking.time != season->event.eventEndPreview) return false;
  int place = isRemembered ? placeAmong(ranking.data, season->rating) : season->place;
  if (place > 0) EventManager::AddMailGiftRank(season->event, place);
  std::erase_if(all, [id](const LaneSeason& each) { return each.event.eventId == id; });
  saveSeasons(all);
  return true;
}
Routine DataMG_ModeCommander::watchSeasons() {
  constexpr float kEach = 20, kAgain = 300;
  for (bool isSettled = true;; co_await realSeconds(isSettled ? kEach : kAgain)) {
    co_await until([] { return serverClock::online(); });
    lookThrough();
    co_await until(account::goesOnHere);  // before, his former id may stand among the others
    std::vector<LaneSeason> all = seasons();
    auto over = std::ranges::find_if(all, &LaneSeason::isOver);
    isSettled = over == all.end();
    if (isSettled) continue;
    auto asked = requestRankingAt(over->event.eventEndPreview);
    auto& came = co_await asked;
    isSettled = came && settle(over->event.eventId, *came);
  }
}
