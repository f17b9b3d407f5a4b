/*
 * Keeps the timed events in memory and on disk, moves them along with the server's clock, and
 * settles each one that is over. UpdateEvent() is the centre: it sets the status, mails what was
 * reached but not claimed, removes closed events and passes those that are over to close().
 * Amounts are saved twice, per currency and per event, and must be changed together. An ended
 * event with a ranking waits in a second file until SetEventRank() brings places; writeLetters()
 * then posts the letters and deletes that file.
 */
#include "events/event_manager.h"

#include "base/cache_file.h"
#include "data/data_manager.h"
#include "data/quests.h"
#include "data/server_clock.h"
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"
#include "events/event_player_prefs.h"
#include "events/tank_pass.h"
#include "mail/mail.h"
#include "sdk/languages.h"
#include "server/base_api.h"
#include "server/reply.h"

static const char* const kEvents = "cache_event_data.abc";
static const char* const kEnded = "cache_event_data_ended.abc";  // in which the player took part, and whose last ranking hasn't come yet
static const char* const kRankings = "file_cach_rank_event.uotu";

// Runs while statics are initialized and plugs the events into the tasks, DataManager and
// QuestManager, which reach them through these functions.
[[maybe_unused]] static const bool eventHooks = [] {
  onEventTask.listenForever(EventManager::AddProgressOneTask);
  DataManager::addEventCurrency = [](RewardType currency, int value) {
    const EventData* pass = tankPass::event();
    // While a pass that uses this currency is running, earnings go through its tasks and levels;
    // otherwise they are added to the plain amounts.
    bool fillsLevels = pass && pass->isRunning() && pass->eventCollectionUse == currency;
    fillsLevels ? tankPass::AddProgressAllTask(value) : EventManager::AddEventCollection(currency, value);
  };
  DataManager::usesEventCurrency = [](RewardType currency) {
    return std::ranges::any_of(EventManager::list(),
                               [=](const EventData& event) { return event.isRunning() && event.eventCollectionUse == currency; });
  };
  QuestManager::eventCollection = [] {
    constexpr int kEach = 10;
    Gifts gifts;
    for (const EventData& event : EventManager::list())
      if (event.isRunning() && event.hasDailyQuest) addGift(gifts, {event.eventCollectionUse, kEach});
    return gifts;
  };
  return true;
}();

// --- the list ----------------------------------------------------------------------------------------------------------------------------
static EventGame load(const char* file) {
  auto game = S_BinaryU::LoadData<EventGame>(file);
  // An unreadable file, or one that isSound() refuses, counts as an empty list.
  return game && isSound(*game) ? *game : EventGame();
}
EventGame EventManager::LoadEventCache() { return load(kEvents); }
static bool lists(const std::vector<EventData>& events, int id) {
  return std::ranges::find(events, id, &EventData::eventId) != events.end();
}
// A currency's total is what its event brought, not what one before it left: the list may have been lost meanwhile, or the clock turned.
static void settleTotals() {
  for (const EventData& event : EventManager::list()) {
    RewardType currency = event.eventCollectionUse;
    auto uses = [&](const EventData& other) { return other.eventCollectionUse == currency; };
    // With two events on one currency, neither one's own amount is the total, so the saved total
    // is left alone.
    if (std::count_if(EventManager::list().begin(), EventManager::list().end(), uses) > 1) continue;
    EventPlayerPrefs::EventAllCollection(currency) = int(EventPlayerPrefs::EventCollection(event.eventId, event.eventName, currency));
  }
}
// In the next frame, when the settings are written: whoever kills the game as an event ends gets its mail all the same.
static void saveLater() {
  // The list is read when the task runs, not when it is queued, so changes made later in the same
  // frame are saved too.
  runOnMain([] { S_BinaryU::SaveData(EventGame{EventManager::list()}, kEvents); }, 1e-9);
}
void EventManager::SetEventGame(EventGame game) {
  known = std::move(game);
  // An empty list returns before saving, so the file keeps what it held.
  if (!IsEventAble()) return;
  UpdateEvent();
  settleTotals();
  saveLater();
}
static void updateDataFromServer(EventData& cached, const EventData& came) {
  if (EventPlayerPrefs::cfUpdateAllEvent) {
    cached = came;
    return;
  }
  EventData merged = came;  // its kind, tasks and quests stay
  merged.status = cached.status;
  merged.eventName = cached.eventName;
  merged.keyTitle = cached.keyTitle;
  merged.eventTasks = cached.eventTasks;
  merged.eventQuests = cached.eventQuests;
  merged.eventGuildBoss = cached.eventGuildBoss;
  // The texts taken over from the cached event have to be parsed again, since the merged copy
  // still holds the lists of the new one. If the mixture isn't sound, the cached event stays
  // untouched.
  if (merged.check()) cached = merged;
}
// What is over closes first, or its currency would go to the next event that uses it.
void EventManager::AddEventData(const EventGame& game) {
  UpdateEvent();
  for (EventData came : game.listEvent) {
    // Needed before the test below: a freshly parsed event stands at PREVIEW_EVENT whatever its
    // times are.
    came.SetEventState();
    auto same = std::find_if(known.listEvent.begin(), known.listEvent.end(), [&](auto& one) { return one.eventId == came.eventId; });
    if (same != known.listEvent.end())
      updateDataFromServer(*same, came);
    else if (came.status != EEventStatus::CLOSE_EVENT)
      known.listEvent.push_back(came);
  }
  // New times may have closed an event that was running a moment ago. It must be gone before
  // settleTotals() counts who shares a currency.
  UpdateEvent();
  settleTotals();
  saveLater();
}

// One that wasn't announced yet goes without a word: the server tells of it again.
void EventManager::UpdateEvent() {
  std::vector<EventData>& events = known.listEvent;
  for (EventData& event : events) event.SetEventState();
  auto isClosed = [](const EventData& event) { return event.status == EEventStatus::CLOSE_EVENT; };
  // The usual way out: the rest runs only when something has to be removed, so calling this often
  // costs little.
  if (std::none_of(events.begin(), events.end(), isClosed)) return;
  // Copies, because the originals are erased before close() gets them.
  std::vector<EventData> over;
  std::copy_if(events.begin(), events.end(), std::back_inserter(over), [](const EventData& event) { return event.isOver(); });
  // Must come before the erase: claiming quests adds currency through add(), which finds only
  // events still in the list.
  for (const EventData& event : over)
    if (Gifts gifts = unclaimed(event); !gifts.empty()) AddMailUnclaimed(event, gifts);
  std::erase_if(events, isClosed);
  forgetWhenEventsWereAsked();
  // close() reads the currency's total, so it has to run before the next loop sets totals to zero.
  for (const EventData& event : over) close(event);
  for (const EventData& event : over) {  // the next one begins with nothing, also when it is announced already
    RewardType currency = event.eventCollectionUse;
    // A started event on the same currency keeps the total, while one still in preview doesn't. So
    // if the next event is only announced, the old 80 pieces are gone before it starts.
    bool shared = std::any_of(events.begin(), events.end(), [&](const EventData& other) {
      return other.eventCollectionUse == currency && other.status != EEventStatus::PREVIEW_EVENT;
    });
    if (!shared) EventPlayerPrefs::EventAllCollection(currency) = 0;
  }
  saveLater();
  runOnMain([] { getEventData(); }, 1);  // the next one may have been announced
}

const EventData* EventManager::GetEventData(EEventName kind) {
  // The pointer returned leads into the list, which UpdateEvent() may shrink and AddEventData()
  // may enlarge. Don't keep it across calls that can do either.
  UpdateEvent();
  auto found = std::find_if(list().begin(), list().end(), [&](auto& event) { return event.eventName == kind; });
  return found == list().end() ? nullptr : &*found;
}
const EventData* EventManager::GetEventData(int id) {
  UpdateEvent();
  auto found = std::find_if(list().begin(), list().end(), [&](auto& event) { return event.eventId == id; });
  return found == list().end() ? nullptr : &*found;
}
const EventData* EventManager::GetEventData(RewardType currency) {
  UpdateEvent();
  auto found = std::find_if(list().begin(), list().end(), [&](auto& event) { return event.eventCollectionUse == currency; });
  return found == list().end() ? nullptr : &*found;
}
static bool isUsed(RewardType currency) {
  return std::any_of(EventManager::list().begin(), EventManager::list().end(),
                     [&](auto& event) { return event.eventCollectionUse == currency; });
}
bool EventManager::CheckEventCanCollectInGamePlay(const EventData& event) {
  // Only these two kinds can drop in battle. The clock must be known as well, and the currency
  // must be one that ItemData has.
  bool drops = event.eventName == EEventName::EVENT_FILL || event.eventName == EEventName::EVENT_EXCHANGE;
  return drops && serverClock::online() && ItemData::has(event.eventCollectionUse);
}
Gifts EventManager::eachInBattle(int ofFill, int ofExchange) {
  Gifts gifts;
  UpdateEvent();
  for (const EventData& event : list())
    if (event.isRunning() && CheckEventCanCollectInGamePlay(event))
      gifts.push_back({event.eventCollectionUse, event.eventName == EEventName::EVENT_FILL ? ofFill : ofExchange});
  return gifts;
}

// --- currencies and tasks ----------------------------------------------------------------------------------------------------------------
int EventManager::GetAllEventCollection(RewardType currency) {
  // A total left behind by a currency that no listed event uses reads as 0, and so does a negative
  // one.
  return isUsed(currency) ? std::max<int>(0, EventPlayerPrefs::EventAllCollection(currency)) : 0;
}
static void add(RewardType currency, int value, int ofEvent = 0) {
  bool counts = false;
  for (const EventData& event : EventManager::list()) {
    // ofEvent lets one event count although it isn't running. Its default 0 matches none, because
    // EventData::check() demands ids above 0.
    if ((!event.isRunning() && event.eventId != ofEvent) || event.eventCollectionUse != currency) continue;
    EventPlayerPrefs::EventCollection(event.eventId, event.eventName, currency) += value;
    counts = true;
  }
  // Once, however many events matched: 5 pieces for two running events raise each one's own amount
  // by 5 and the total by 5, not 10.
  if (counts) EventPlayerPrefs::EventAllCollection(currency) += value;
}
void EventManager::AddEventCollection(RewardType currency, int value) {
  UpdateEvent();
  add(currency, value);
}
// Skips UpdateEvent() on purpose: unclaimed() gets here from within it, for an event that is
// already closed, and AddEventCollection() would start the closing anew.
void EventManager::earn(const EventData& event, int value) { add(event.eventCollectionUse, value, event.eventId); }
void EventManager::MinusEventCollection(RewardType currency, int value) {
  if (!isUsed(currency)) return;
  // Spending 50 of 30 leaves 0, and a negative value takes nothing. The parameter is a handle on
  // the saved setting, so assigning to it writes the setting though it is passed by value.
  auto spend = [&](Saved<int> amount) { amount = std::clamp(amount - std::max(0, value), 0, std::max(0, int(amount))); };
  spend(EventPlayerPrefs::EventAllCollection(currency));
  for (const EventData& event : list())
    if (event.eventCollectionUse == currency) spend(EventPlayerPrefs::EventCollection(event.eventId, event.eventName, currency));
}
void EventManager::AddProgressOneTask(ETaskName task, int value) {
  UpdateEvent();
  for (const EventData& event : list()) {
    if (!event.isRunning()) continue;
    // Added once per event even if several quests or tasks ask for the same thing, because they
    // share one counter. A loop over them would count double.
    if (std::ranges::find(event.EventTasks, task, &Task::taskName) != event.EventTasks.end())
      EventPlayerPrefs::ProgressOneTask(event.eventId, task) += value;
    if (std::ranges::find(event.EventQuests, task, &EventQuest::eventQuestName) != event.EventQuests.end())
      EventPlayerPrefs::EventQuestProgress(event.eventId, event.eventName, task) += value;
  }
}
Gifts EventManager::claimQuest(const EventData& event, const EventQuest& quest) {
  if (!quest.IsComplete() || !quest.CanClaim()) return {};
  // Marked as claimed before anything is added, so a second call returns nothing. The currency is
  // booked here, but the returned gifts are still the caller's to hand out.
  quest.Claim();
  earn(event, quest.collection);
  EventPlayerPrefs::UpdateLastEventRanking(event.eventId) = false;  // the server knows less
  return drawnGifts(quest.giftsQuest);
}

// --- an event ends -----------------------------------------------------------------------------------------------------------------------
// All that was reached in it: quests and tasks first, for what they bring may reach more.
Gifts EventManager::unclaimed(const EventData& event) {
  Gifts all;
  auto take = [&all](const Gifts& gifts) {
    for (const GiftData& each : gifts) addGift(all, each);
  };
  for (const EventQuest& quest : event.EventQuests) take(claimQuest(event, quest));
  if (event.eventName == EEventName::EVENT_BATTLEPASS) {
    // The tasks' progress has to be in before ClaimAll() looks at which levels were reached.
    tankPass::claimTasks(event);
    take(tankPass::ClaimAll(event));
  }
  // In the other kinds `require` may be a price, as in the stall: having enough to pay is no
  // reason to hand out the offer.
  if (event.eventName != EEventName::EVENT_FILL) return all;
  for (const EventGiftBase& gift : event.EventGifts) {
    if (!gift.IsComplete() || !gift.CanClaim()) continue;
    gift.Claim();
    take(drawnGifts(gift.gifts));
  }
  return all;
}
static MailInfo* posted(int id) {
  auto found = std::ranges::find(mailData().allMails, id, &MailInfo::id);
  // Points into allMails, so it mustn't be used after a letter has been added.
  return found == mailData().allMails.end() ? nullptr : &*found;
}
static void post(MailInfo mail) {
  mail.mailType = MailInfo::kOfEvent;
  mail.mailCreateDate = serverClock::now() / 1000;
  // A letter with the same id is replaced where it stands, so an id occurs once.
  if (MailInfo* before = posted(mail.id))
    *before = std::move(mail);
  else
    mailData().allMails.push_back(std::move(mail));
  mailData().SaveMailData();
}
static std::string titleOf(const EventData::Texts& texts) {
  auto title = texts.find("key_title_event");
  return title == texts.end() ? "" : title->second;
}
// An event closes twice when the clock was wrong for a while: then its letter grows.
void EventManager::AddMailUnclaimed(const EventData& event, Gifts gifts) {
  MailInfo mail;
  // Event 7 has its unclaimed rewards in letter -7 and its ranking reward in letter 7, so neither
  // overwrites the other.
  mail.id = -event.eventId;  // beside the letter of its ranking
  if (const MailInfo* before = posted(mail.id); before && !before->isClaim && before->allReward())
    for (const GiftData& gift : *before->allReward()) addGift(gifts, gift);
  mail.mailGift = MasterHelper::JsonSerializeObject(gifts);
  for (auto& [language, texts] : MutilLanguage::all()) {
    MailWords& words = mail.languages[language] = {texts.at("mail_unclaimed_title"), texts.at("mail_unclaimed")};
    // The event's title is looked up for each language of the game, with the event's "default"
    // texts for those it lacks.
    for (std::string* text : {&words.title, &words.text}) fillPlaces(*text, {titleOf(event.texts(language))});
  }
  mail.mailTile = mail.languages["default"].title;
  mail.mailDesc = mail.languages["default"].text;
  post(mail);
}
void EventManager::close(const EventData& event) {
  int collected = EventPlayerPrefs::EventAllCollection(event.eventCollectionUse);
  onClosed(event);
  if (event.eventName == EEventName::EVENT_COMMANDER) return;  // the lane battle has a ranking of its own
  if (collected > 0 && event.eventName == EEventName::EVENT_GUILD) {
    // No ranking is awaited here: everyone with a collection above 0 gets the tier of place 1.
    AddMailGiftRank(event, 1);  // whoever fought the guilds' bosses shares in it
  } else if (collected > 0 && !event.EventRankGifts.empty()) {
    // UpdateEvent() may zero the currency's total right after this. The event's own amount keeps
    // the final score, and mine() reads it from there once the event has left the list.
    EventPlayerPrefs::EventCollection(event.eventId, event.eventName, event.eventCollectionUse) = collected;
    EventGame ended = load(kEnded);
    // An event that closes a second time isn't entered twice.
    if (!lists(ended.listEvent, event.eventId)) ended.listEvent.push_back(event);
    S_BinaryU::SaveData(ended, kEnded);
  }
}
// Others went on after the player had looked last: only a ranking from after its end tells his place.
bool EventManager::awaitsPlaces() { return !load(kEnded).listEvent.empty(); }
void EventManager::writeLetters() {
  for (const EventData& event : load(kEnded).listEvent) {
    int place = 0;
    ranked(event, place);
    // ranked() is called for `place` alone. Without a ranking for this event it leaves 101, which
    // earns a letter only if some tier reaches that far.
    if (mine(event).collection > 0) AddMailGiftRank(event, place);  // else another player's progress came meanwhile
  }
  settings().flush();  // first: a game that is killed now must have the letters, or write them again
  files::remove(kEnded);
}
void EventManager::AddMailGiftRank(const EventData& event, int place) {
  if (!EventPlayerPrefs::CanReceiveGiftRank(event.eventId)) return;
  // Noted before the tier is known: a place without a reward is settled too and isn't looked at
  // again.
  EventPlayerPrefs::ClaimRankGift(event.eventId);
  const EventRankGift* tier = event.GetRankGift(place);
  if (!tier || posted(event.eventId)) return;  // the game was killed before it noted that it wrote it
  MailInfo mail;
  mail.id = event.eventId;
  mail.mailGift = MasterHelper::JsonSerializeObject(giftsOf(tier->gifts));
  for (auto& [language, texts] : event.dicEventLang) {
    auto title = texts.find("key_title_mail_gift_rank"), text = texts.find("key_des_mail_gift_rank");
    // A language needs both texts to get its own version. The plain fields filled below go through
    // EventData::text(), which can fall back on the game's texts.
    if (title == texts.end() || text == texts.end()) continue;
    MailWords& words = mail.languages[language] = {title->second, text->second};
    for (std::string* each : {&words.title, &words.text}) fillPlaces(*each, {std::to_string(place), titleOf(texts)});
  }
  const std::vector<std::string> values{std::to_string(place), titleOf(event.texts())};
  mail.mailTile = event.text("key_title_mail_gift_rank", values);
  mail.mailDesc = event.text("key_des_mail_gift_rank", values);
  mail.mailShortDesc = event.text("key_des_short_mail_gift_rank", values);
  post(mail);
}

// --- rankings ----------------------------------------------------------------------------------------------------------------------------
const EventRank& EventManager::EventRankCache() {
  if (!eventRankCache) {
    eventRankCache = S_BinaryU::LoadData<EventRank>(kRankings).value_or(EventRank());
    isSound(*eventRankCache);
  }
  return *eventRankCache;
}
void EventManager::SetEventRank(EventRank ranking) {
  UpdateEvent();
  const std::vector<EventData> ended = load(kEnded).listEvent;
  std::vector<EventData> wanted = list();
  // Ended events are wanted as well: their rankings are what writeLetters() needs.
  wanted.insert(wanted.end(), ended.begin(), ended.end());
  std::erase_if(wanted, [](const EventData& event) { return event.EventRankGifts.empty(); });
  for (const RankEventInfor& before : EventRankCache().listEventRank) {  // the server forgets old ones
    bool came = std::ranges::find(ranking.listEventRank, before.eventId, &RankEventInfor::eventId) != ranking.listEventRank.end();
    // Only an ended event keeps its old ranking when the reply lacks it; for a listed one, a
    // missing ranking means there is none now.
    if (!came && lists(ended, before.eventId)) ranking.listEventRank.push_back(before);
  }
  std::erase_if(ranking.listEventRank, [&](const RankEventInfor& each) { return !lists(wanted, each.eventId); });
  S_BinaryU::SaveData(ranking, kRankings);
  eventRankCache = std::move(ranking);
  // Comes after the cache is replaced, because ranked() reads the places from there.
  if (!ended.empty()) writeLetters();
}
const RankEventInfor* EventManager::GetRank(int id) {
  for (const RankEventInfor& ranking : EventRankCache().listEventRank)
    if (ranking.eventId == id) return &ranking;
  return nullptr;
}
EventUserInfor EventManager::mine(const EventData& event) {
  return {0,
          GameRes::PlayerId(),
          GameRes::PlayerName(),
          BaseApi::country(),
          PlayerTank::SumPower(),
          GameRes::GetLevel(Level_type::Normal),
          lists(list(), event.eventId) ? EventPlayerPrefs::EventAllCollection(event.eventCollectionUse)
                                       : EventPlayerPrefs::EventCollection(event.eventId, event.eventName, event.eventCollectionUse),
          event.eventId};
}
std::vector<EventUserInfor> EventManager::ranked(const EventData& event, int& place) {
  constexpr size_t kMost = 100;
  // Stands for "not among the first 100" and stays so when there is no ranking.
  place = kMost + 1;
  const RankEventInfor* ranking = GetRank(event.eventId);
  if (!ranking || ranking->listEventUserInfo.empty()) return {};
  std::vector<EventUserInfor> all = ranking->listEventUserInfo;
  // Taken before the player's own row is removed, so a list of more than 100 keeps its length once
  // he is put back.
  size_t shown = std::max(all.size(), kMost);
  EventUserInfor me = mine(event);
  // The server's row for him may be old; he is placed by what he has now.
  std::erase_if(all, [&](auto& each) { return each.userid == me.userid; });
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.collection > b.collection; });
  // The first row with less than his: against 50, 40, 40 and 10, a score of 40 lands behind both
  // equals, at index 3, which is place 4.
  auto at = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.collection < me.collection; });
  if (size_t(at - all.begin()) < shown) place = int(at - all.begin()) + 1;
  all.insert(at, me);
  // If 100 others all have at least as much, he is inserted at index 100 and cut off again here,
  // and `place` stays 101.
  all.resize(std::min(all.size(), shown));
  return all;
}
