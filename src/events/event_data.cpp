/*
 * Turns announced events into data the game can use and answers questions about them from the
 * player's saved progress. EventGame::check() keeps the events that pass EventData::check(), which
 * runs Init() to parse their JSON texts and then tests currency, id and times; a failed demand()
 * throws, and that one event is left out. Init() also copies the event's id, kind and position
 * into its rewards and quests, and EventPlayerPrefs finds claims and progress by these. Asking a
 * reward or quest about its state therefore makes sense only after Init(). The status is set
 * separately, by SetEventState().
 */
#include "events/event_data.h"

#include "base/numbers.h"
#include "data/formulas.h"
#include "data/records.h"
#include "data/rewards.h"
#include "data/server_clock.h"
#include "engine/core/log.h"
#include "events/event_player_prefs.h"
#include "sdk/languages.h"
#include "server/reply.h"

ENUM(EEventName, NONE, EVENT_FILL, EVENT_EXCHANGE, EVENT_BATTLEPASS, EVENT_COMMANDER, EVENT_GUILD, EVENT_PIGGY_BANK)
ENUM(EEventType, NONE, DAILY, WEEKLY, MONTHLY, SPECIAL)
ENUM(ETaskName, NONE, COMPLETE_ADVENTURE, COMPLETE_DAILY_QUEST, WIN_SURVIVAL, WIN_PvsP, WIN_BOSSMODE, EXCHANGE_REWARD_EVENT, SLOTMACHINE,
     SPIN, USE_TANK_1, USE_TANK_2, USE_TANK_3, USE_TANK_4, USE_TANK_5, CHALLENGE_BOSS_GUILD)
ENUM(ELinkGoTo, GOTO_DAILY_QUEST, GOTO_PLAY_SURVIVAL, GOTO_PLAY_ADVENTURE, GOTO_PLAY_COMMANDER, GOTO_PLAY_EVENT, GOTO_SLOTMACHINE,
     GOTO_SPIN, GOTO_USE_TANK)
RECORD(GiftEvent, eventRewardType, amount)
RECORD(EventGiftBase, resAmount, require, gifts)
RECORD(EventRankGift, require, gifts)
RECORD(GuildBossData, listBoss, maxBossInDay, dailyGift)
RECORD(TaskData, require, collection)
RECORD(Task, keyDes, taskName, taskData)
RECORD(EventInstructions, linkGoTo)
RECORD(EventQuest, eventQuestName, require, collection, keyDescription, giftsQuest, eventInstructions)
RECORD(EventPreview, tankPreview, levelEvo)
RECORD(EventData, eventType, preview, keyTitle, keyDescription, keyRequireDescription, eventId, eventName, eventCollectionUse,
       eventStartPreview, eventStartTime, eventEndTime, eventEndPreview, eventGifts, eventVipGifts, eventRankGifts, eventQuests,
       eventlanguage, eventTasks, eventFirstGiftVip, eventGuildBoss)
RECORD(EventGame, listEvent)
RECORD(EventUserInfor, id, userid, name, country, power, level, collection, eventId)
RECORD(RankEventInfor, eventId, defaultTop, listEventUserInfo)
RECORD(EventRank, listEventRank)

namespace {
// JSON within JSON: eventlanguage is itself a text that Init() parses a second time, into a map
// from text key to words.
struct EventDataLanguage {
  std::string languageCode, eventlanguage;
};
RECORD(EventDataLanguage, languageCode, eventlanguage)
}  // namespace

// --- rewards -----------------------------------------------------------------------------------------------------------------------------
Gifts giftsOf(const std::vector<GiftEvent>& gifts) {
  Gifts all;
  for (const GiftEvent& gift : gifts) addGift(all, {gift.eventRewardType, gift.amount});
  return formulas::goldOfLevel(all);
}
Gifts drawnGifts(const std::vector<GiftEvent>& gifts) {
  Gifts all;
  for (const GiftEvent& gift : gifts) {
    std::optional<GiftData> drawn;
    // One draw for the whole entry, not for each piece: an amount of 5 gives five of the one kind
    // drawn. Chests, and kinds for which nothing is drawn, stay as they are.
    if (!startsWith(gift.eventRewardType, "CHEST_")) drawn = RewardData::GetLoopGiftDataRandom(gift.eventRewardType);
    addGift(all, {drawn ? drawn->rewardType : gift.eventRewardType, gift.amount});
  }
  return formulas::goldOfLevel(all);
}

// In the pass a step counts only for the level that the player is at.
bool EventGiftBase::IsComplete() const {
  bool enough = EventPlayerPrefs::EventAllCollection(m_TypeGift) >= require;
  if (eventName != EEventName::EVENT_BATTLEPASS) return enough;
  int level = EventPlayerPrefs::IndexTask(eventId);
  // With the player at level 3, rewards 0 to 2 are reached whatever the total is, reward 3 is
  // reached once the total covers its step, and reward 4 isn't, even if the total would cover it.
  return giftId < level || (giftId == level && enough);
}
// m_key keeps the rows apart: the first free reward, the first premium one and the first-unlock
// gift all have giftId 0 and differ only in "", "vip" and "first_unlock".
bool EventGiftBase::CanClaim() const { return !EventPlayerPrefs::ClaimEventGift(m_key, m_TypeGift, eventId, eventName, giftId); }
void EventGiftBase::Claim() const { EventPlayerPrefs::ClaimEventGift(m_key, m_TypeGift, eventId, eventName, giftId) = true; }
int EventGiftBase::GetResInventory() const { return EventPlayerPrefs::EventResInventory(m_key, m_TypeGift, eventId, eventName, giftId); }
void EventGiftBase::AddResInventory(int value) const {
  EventPlayerPrefs::EventResInventory(m_key, m_TypeGift, eventId, eventName, giftId) += value;
}

// --- tasks -------------------------------------------------------------------------------------------------------------------------------
int Task::CurTask(int eventId) const { return std::max<int>(0, EventPlayerPrefs::IndexOneTask(eventId, taskName)); }
int Task::progress(int eventId) const { return EventPlayerPrefs::ProgressOneTask(eventId, taskName); }
bool Task::IsComplete(int eventId, int step) const {
  // Steps before the current one count as complete without a look at the progress. For the others
  // taskData.at() throws when the task has no such step, so callers must stay within its size.
  return step < CurTask(eventId) || progress(eventId) >= taskData.at(size_t(step)).require;
}
bool Task::CanClaim(int eventId, int step) const { return !EventPlayerPrefs::ClaimOneTask(eventId, taskName, step); }

// Progress is kept by task name, so two quests of one event that ask for the same task advance
// together. Claims also take m_id and stay separate.
int EventQuest::Progress() const { return EventPlayerPrefs::EventQuestProgress(EventId, CurrentventName, eventQuestName); }
bool EventQuest::CanClaim() const { return !EventPlayerPrefs::EventClaim(EventId, CurrentventName, eventQuestName, m_id); }
void EventQuest::Claim() const { EventPlayerPrefs::EventClaim(EventId, CurrentventName, eventQuestName, m_id) = true; }

// --- what the texts say ------------------------------------------------------------------------------------------------------------------
template <class T>
static T parsed(const std::string& text, const char* what) {
  // A missing text isn't an error: the event simply has no such part. Only a text that is there
  // and can't be parsed throws.
  if (text.empty()) return {};
  std::optional<T> value = MasterHelper::JsonDeserialize<T>(text);
  if (!value) throw std::runtime_error(std::string("its ") + what + " makes no sense");
  return std::move(*value);
}
// The message completes the line that EventData::check() logs, so `what` names the part of the
// event that is at fault.
static void demand(bool sound, const char* what) {
  if (!sound) throw std::runtime_error(std::string("its ") + what + " makes no sense");
}
static void demandSound(const std::vector<GiftEvent>& gifts) {
  constexpr int kMost = 1'000'000, kMostKinds = 20;
  demand(gifts.size() <= kMostKinds, "reward");
  // Going from value to name and back rejects a kind that has no name in the enum. An amount must
  // lie between 1 and 1,000,000.
  for (GiftEvent gift : gifts)
    demand(enumFromName(nameOf(gift.eventRewardType), gift.eventRewardType) && gift.eventRewardType != RewardType::NONE &&
               gift.amount > 0 && gift.amount <= kMost,
           "reward");
}
static void bindTo(const EventData& event, const char* key, std::vector<EventGiftBase>& gifts) {
  constexpr int kMost = 200, kDearest = 10'000'000, kOften = 1000;
  demand(gifts.size() <= kMost, "list of rewards");
  for (size_t i = 0; i < gifts.size(); ++i) {
    EventGiftBase& gift = gifts[i];
    demandSound(gift.gifts);
    demand(gift.require > 0 && gift.require <= kDearest && gift.resAmount >= 0, "price");
    // Too many takes are cut down rather than refused: 5000 becomes 1000. A negative number or a
    // price of 0 has already thrown above.
    gift.resAmount = std::min(gift.resAmount, kOften);
    gift.eventId = event.eventId;
    // The position is part of the key for claims, so a reward that moves within the list takes
    // over the claim state of the place it moves to.
    gift.giftId = int(i);
    gift.eventName = event.eventName;
    gift.m_TypeGift = event.eventCollectionUse;
    gift.m_key = key;
  }
}

void EventData::Init() {
  EventGifts = parsed<std::vector<EventGiftBase>>(eventGifts, "eventGifts");
  EventVipGifts = parsed<std::vector<EventGiftBase>>(eventVipGifts, "eventVipGifts");
  EventRankGifts = parsed<std::vector<EventRankGift>>(eventRankGifts, "eventRankGifts");
  if (eventName == EEventName::EVENT_BATTLEPASS) {  // one road: a premium reward is reached with the free one of its level
    // With 30 free and 25 premium rewards, five empty premium ones are added; surplus ones are cut
    // off. The steps must be copied before bindTo(), which refuses the 0 that an added reward
    // starts with.
    EventVipGifts.resize(EventGifts.size());
    for (size_t i = 0; i < EventGifts.size(); ++i) EventVipGifts[i].require = EventGifts[i].require;
  }
  bindTo(*this, "", EventGifts);
  bindTo(*this, "vip", EventVipGifts);
  for (const EventRankGift& tier : EventRankGifts) demandSound(tier.gifts);
  // GetRankGift() returns the first tier that reaches down to a place, which is the best one only
  // in ascending order.
  std::sort(EventRankGifts.begin(), EventRankGifts.end(), [](auto& a, auto& b) { return a.require < b.require; });
  // Init() can run again on an event that was filled before, as updateDataFromServer() does
  // through check(), so the old value must go even if the new text is empty.
  EventFirstGiftVip.reset();
  if (!eventFirstGiftVip.empty()) {
    std::vector one{parsed<EventGiftBase>(eventFirstGiftVip, "eventFirstGiftVip")};
    one[0].require = std::max(1, one[0].require);  // it has none
    bindTo(*this, "first_unlock", one);
    EventFirstGiftVip = one[0];
  }
  EventGuildBoss.reset();
  if (!eventGuildBoss.empty()) {
    auto bosses = parsed<GuildBossData>(eventGuildBoss, "eventGuildBoss");
    // Positions outside this game's own list of bosses are dropped, and the event stays. Whoever
    // reads listBoss may then use each entry as an index, but the list can be empty.
    std::erase_if(bosses.listBoss, [](int boss) { return boss < 0 || boss >= int(::bosses().size()); });
    // These tiers don't go through bindTo(): they get no event id, kind or key, so the claim
    // methods of EventGiftBase have nothing to go by here.
    for (const EventGiftBase& tier : bosses.dailyGift) demandSound(tier.gifts);
    EventGuildBoss = bosses;
  }
  EventQuests = parsed<std::vector<EventQuest>>(eventQuests, "eventQuests");
  // Looked up before quests without a description are erased: a hidden daily quest still sets the
  // flag.
  hasDailyQuest = std::ranges::find(EventQuests, ETaskName::COMPLETE_DAILY_QUEST, &EventQuest::eventQuestName) != EventQuests.end();
  for (size_t i = 0; i < EventQuests.size(); ++i) {
    EventQuest& quest = EventQuests[i];
    quest.EventId = eventId;
    quest.CurrentventName = eventName;
    // The number is the position as sent, given before hidden quests go. Of three quests with the
    // middle one hidden, 0 and 2 remain, so a claim stays with its quest if the hidden one gets a
    // text later.
    quest.m_id = int(i);
  }
  std::erase_if(EventQuests, [](const EventQuest& quest) { return quest.keyDescription.empty(); });
  demand(EventQuests.size() <= 100, "list of quests");
  for (const EventQuest& quest : EventQuests) {
    demand(quest.require > 0 && quest.collection >= 0 && quest.collection <= 1'000'000, "quest");
    demandSound(quest.giftsQuest);
  }
  dicEventLang.clear();
  for (const EventDataLanguage& language : parsed<std::vector<EventDataLanguage>>(eventlanguage, "eventlanguage")) {
    auto texts = parsed<std::map<std::string, std::string>>(language.eventlanguage, "eventlanguage");
    // If a language is listed twice, the first entry stays.
    dicEventLang.try_emplace(language.languageCode, texts.begin(), texts.end());
  }
  eventPreview.reset();
  if (!preview.empty()) eventPreview = parsed<EventPreview>(preview, "preview");
  EventTasks = parsed<std::vector<Task>>(eventTasks, "eventTasks");
  for (const Task& task : EventTasks) {
    demand(!task.taskData.empty() && task.taskData.size() <= 100, "task");
    for (const TaskData& step : task.taskData) demand(step.require > 0 && step.collection >= 0 && step.collection <= 1'000'000, "task");
  }
}

bool EventData::check() {
  try {
    Init();
    // The piggy bank is the one kind whose currency needn't be an EVENT_COLLECTION_ one.
    demand(eventName == EEventName::EVENT_PIGGY_BANK || startsWith(eventCollectionUse, "EVENT_COLLECTION_"), "currency");
    demand(eventId > 0, "id");
    demand(eventStartTime <= eventEndTime, "time");
    eventStartPreview = std::min(eventStartPreview, eventStartTime);
    // Widens the outer times so that they enclose the inner ones: with an end of 500 and 0 for the
    // end of the preview, both become 500, and SetEventState() can rely on the order of all four.
    eventEndPreview = std::max(eventEndPreview, eventEndTime);  // some have no time after their end
    if (eventName == EEventName::EVENT_BATTLEPASS) demand(!EventGifts.empty(), "road");
    return true;
  } catch (const std::exception& error) {
    logWarning("event " + std::to_string(eventId) + " is left out: " + error.what());
    return false;
  }
}
bool EventGame::check() {
  std::vector<EventData> sound;
  for (EventData& event : listEvent) {
    // Compared with the accepted events only: of two sound ones with the same id the first wins,
    // but an unsound one doesn't keep out a sound one after it.
    bool known = std::any_of(sound.begin(), sound.end(), [&](const EventData& one) { return one.eventId == event.eventId; });
    if (!known && event.check()) sound.push_back(std::move(event));
  }
  listEvent = std::move(sound);
  // Succeeds even when nothing is left, so one bad event doesn't cost the whole reply.
  return true;
}

// --- by time -----------------------------------------------------------------------------------------------------------------------------
void EventData::SetEventState() {
  // Without the server's clock the last status stays, so a wrong device clock can't open or close
  // an event.
  if (!serverClock::online()) return;
  int64_t now = serverClock::now();
  using enum EEventStatus;
  // All bounds are inclusive. With times 100, 200, 300 and 400, the event is in preview at 150,
  // runs from 200 through 300, shows its end preview from 301 through 400, and is closed at 99 and
  // at 401.
  if (now < eventStartPreview || now > eventEndPreview)
    status = CLOSE_EVENT;
  else
    status = now < eventStartTime ? PREVIEW_EVENT : now <= eventEndTime ? ACTION_EVENT : END_PREVIEW_EVENT;
}
bool EventData::isOver() const { return serverClock::online() && serverClock::now() > eventEndPreview; }

// --- texts and places --------------------------------------------------------------------------------------------------------------------
const EventData::Texts& EventData::texts() const { return texts(MutilLanguage::Instance().languageCode4mutil); }
const EventData::Texts& EventData::texts(std::string_view language) const {
  // Static because a reference is returned: it must outlive the call when neither the language nor
  // "default" has texts.
  static const Texts none;
  auto found = dicEventLang.find(std::string(language));
  if (found == dicEventLang.end()) found = dicEventLang.find("default");
  return found == dicEventLang.end() ? none : found->second;
}
std::string EventData::text(std::string_view key, const std::vector<std::string>& values) const {
  auto found = texts().find(key);
  // The event's own words come first; a key it doesn't have is looked up among the game's texts.
  if (found == texts().end()) return MutilLanguage::getStringWithKey(key, StateCapText::None, FormatText::F_String, values);
  std::string text = found->second;
  fillPlaces(text, values);
  return text;
}
std::string EventData::timeText() const {
  int64_t now = serverClock::now();
  auto [key, until] = now < eventStartTime ? std::pair("Start_in_x", eventStartTime)
                      : now < eventEndTime ? std::pair("Time_end_in_x", eventEndTime)
                                           : std::pair("Time_remain_x", eventEndPreview);
  std::string time = serverClock::online() ? timeLeftText(until - now) : "----";
  return MutilLanguage::getStringWithKey(key, StateCapText::None, FormatText::F_String, {time});
}
// Only those that are known: the name comes from the server.
Picture EventData::look() const {
  // Lower-case letters and hyphens alone are let through, so the name can't hold a dot or slash
  // that leads out of Events/.
  bool plain = keyTitle.find_first_not_of("abcdefghijklmnopqrstuvwxyz-") == keyTitle.npos;
  std::string picture = "Events/" + keyTitle;
  return Picture::named(plain && Picture::exists(picture) ? picture : "Events/scrapyard");
}
const EventRankGift* EventData::GetRankGift(int place) const {
  for (const EventRankGift& tier : EventRankGifts)
    if (tier.require >= place) return &tier;
  return nullptr;
}
bool EventData::IsUnclockVip() const { return EventPlayerPrefs::UnlockVip(eventId, eventName); }
int EventData::GetIndexTask() const {
  // The saved level may lie past the end: with 30 rewards, 30 becomes 29. The inner max keeps the
  // upper bound at 0 when there are no rewards, since std::clamp needs its bounds in order.
  return std::clamp(int(EventPlayerPrefs::IndexTask(eventId)), 0, std::max(0, int(EventGifts.size()) - 1));
}

// --- rankings ----------------------------------------------------------------------------------------------------------------------------
bool EventUserInfor::check() {
  makeLine(name, 14);
  makeLine(country, 7);
  // Negative numbers are raised to 0 and the row stays; only an empty or overlong userid makes it
  // unsound.
  for (int* number : {&power, &level, &collection}) *number = std::max(*number, 0);
  return !userid.empty() && userid.size() <= 64;
}
bool RankEventInfor::check() {
  constexpr size_t kMost = 1000;
  // Cut before the rows are checked, so those beyond the first 1000 cost nothing more.
  listEventUserInfo.resize(std::min(listEventUserInfo.size(), kMost));
  return isSound(listEventUserInfo);
}
bool EventRank::check() { return isSound(listEventRank); }

// --- what was handed out -----------------------------------------------------------------------------------------------------------------
static std::vector<int> handedOut() { return S_ParseString::ParseStringToInt(EventPlayerPrefs::CacheClaimdGiftRankEvent.get(), ','); }
bool EventPlayerPrefs::CanReceiveGiftRank(int id) {
  std::vector<int> ids = handedOut();
  return std::find(ids.begin(), ids.end(), id) == ids.end();
}
void EventPlayerPrefs::ClaimRankGift(int id) {
  constexpr size_t kMost = 100, kKept = 20;
  std::vector<int> ids = handedOut();
  ids.push_back(id);
  // The 101st id cuts the list down to the latest 20, which keeps the setting short. An id that
  // drops out counts as not handed out again.
  if (ids.size() > kMost) ids.erase(ids.begin(), ids.end() - kKept);
  std::string text;
  for (int each : ids) (text += std::to_string(each)) += ',';
  CacheClaimdGiftRankEvent = text;
}
