// Timed events as the server announces them: something to fill, a stall of swaps, the tank pass. What the player has done in one is kept
// apart from it, in event_player_prefs.h.
#pragma once
#include <map>
#include <optional>

#include "data/event_tasks.h"
#include "data/gift_data.h"

enum class EEventName { NONE = -1, EVENT_FILL, EVENT_EXCHANGE, EVENT_BATTLEPASS, EVENT_COMMANDER, EVENT_GUILD, EVENT_PIGGY_BANK };
enum class EEventType { NONE, DAILY, WEEKLY, MONTHLY, SPECIAL };  // where the hub lists it; NONE: nowhere
enum class EEventStatus { CLOSE_EVENT = -1, PREVIEW_EVENT, ACTION_EVENT, END_EVENT, END_PREVIEW_EVENT };

struct GiftEvent {
  RewardType eventRewardType = RewardType::NONE;
  int amount = 0;
};
Gifts giftsOf(const std::vector<GiftEvent>& gifts);  // one kind once; gold as GivenGifts have it
// With a card drawn for each "card of rarity A" and the like.
Gifts drawnGifts(const std::vector<GiftEvent>& gifts);

// A milestone to fill, an offer of the stall, or one level's reward in a row of the tank pass.
struct EventGiftBase {
  int resAmount = 0;  // an offer can be taken so often
  int require = 0;    // the milestone, the price, or the step to the next level
  std::vector<GiftEvent> gifts;

  // From its event.
  int eventId = 0, giftId = 0;
  EEventName eventName = EEventName::NONE;
  RewardType m_TypeGift = RewardType::NONE;  // the currency
  std::string m_key;

  bool IsComplete() const;  // reached, claimed or not
  bool CanClaim() const;    // not claimed, reached or not
  void Claim() const;
  int GetResInventory() const;
  void AddResInventory(int value) const;
};
struct EventRankGift {  // for all places down to `require`
  int require = 0;
  std::vector<GiftEvent> gifts;
};

struct GuildBossData {
  std::vector<int> listBoss;  // positions in bosses(), in the order of the days
  int maxBossInDay = 1;
  std::vector<EventGiftBase> dailyGift;  // for one fight, up to `require` damage
};

struct TaskData {  // a step of a task
  int require = 0;
  int collection = 0;  // what it brings, in the event's currency
};
struct Task {
  std::string keyDes;  // a text of the event
  ETaskName taskName = ETaskName::NONE;
  std::vector<TaskData> taskData;

  int CurTask(int eventId) const;
  int progress(int eventId) const;
  bool IsComplete(int eventId, int step) const;
  bool CanClaim(int eventId, int step) const;
};

enum class ELinkGoTo {
  GOTO_DAILY_QUEST,
  GOTO_PLAY_SURVIVAL,
  GOTO_PLAY_ADVENTURE,
  GOTO_PLAY_COMMANDER,
  GOTO_PLAY_EVENT,
  GOTO_SLOTMACHINE,
  GOTO_SPIN,
  GOTO_USE_TANK
};
struct EventInstructions {
  ELinkGoTo linkGoTo = ELinkGoTo::GOTO_PLAY_ADVENTURE;
};
struct EventQuest {
  ETaskName eventQuestName = ETaskName::NONE;
  int require = 0;
  int collection = 0;          // what it brings, in the event's currency
  std::string keyDescription;  // a text of the event; without one it isn't shown
  std::vector<GiftEvent> giftsQuest;
  EventInstructions eventInstructions;

  // From its event.
  int EventId = 0, m_id = 0;
  EEventName CurrentventName = EEventName::NONE;

  int Progress() const;
  bool IsComplete() const { return Progress() >= require; }
  bool CanClaim() const;  // not claimed, complete or not
  void Claim() const;
};

struct EventPreview {
  RewardType tankPreview = RewardType::NONE;
  int levelEvo = 1;
};

struct EventData {
  // As sent. The texts are JSON.
  EEventType eventType = EEventType::NONE;
  std::string preview, keyTitle, keyDescription, keyRequireDescription;  // keyTitle names its picture in Events/
  int eventId = 0;
  EEventName eventName = EEventName::NONE;
  RewardType eventCollectionUse = RewardType::NONE;                                          // its currency
  int64_t eventStartPreview = 0, eventStartTime = 0, eventEndTime = 0, eventEndPreview = 0;  // Unix milliseconds
  std::string eventGifts, eventVipGifts, eventRankGifts, eventQuests, eventlanguage, eventTasks, eventFirstGiftVip, eventGuildBoss;

  // What they say.
  EEventStatus status = EEventStatus::PREVIEW_EVENT;
  std::optional<EventPreview> eventPreview;
  std::vector<EventGiftBase> EventGifts, EventVipGifts;
  std::optional<EventGiftBase> EventFirstGiftVip;
  std::vector<EventRankGift> EventRankGifts;  // the best places first
  std::optional<GuildBossData> EventGuildBoss;
  std::vector<Task> EventTasks;
  std::vector<EventQuest> EventQuests;  // that the player sees
  bool hasDailyQuest = false;           // the last daily chest holds some of its currency
  using Texts = std::map<std::string, std::string, std::less<>>;
  std::map<std::string, Texts> dicEventLang;  // by language

  bool check();
  void Init();           // reads the texts; throws when one makes no sense
  void SetEventState();  // by the server's clock; without it everything stays as it was
  bool isOver() const;   // as SetEventState, but an event to come isn't
  bool isRunning() const { return status == EEventStatus::ACTION_EVENT; }
  const Texts& texts() const;  // in the player's language, or else the usual ones
  const Texts& texts(std::string_view language) const;
  std::string text(std::string_view key, const std::vector<std::string>& values = {}) const;
  std::string timeText() const;  // until it starts, ends, or can't be claimed any more
  Picture look() const;
  const EventRankGift* GetRankGift(int place) const;  // from 1 on; none beyond the last tier

  bool IsUnclockVip() const;
  int GetIndexTask() const;  // the pass's level
};

struct EventGame {
  std::vector<EventData> listEvent;

  bool check();
};

// --- rankings
struct EventUserInfor {
  int id = 0;
  std::string userid, name, country;
  int power = 0, level = 0, collection = 0, eventId = 0;

  bool check();
};
struct RankEventInfor {
  int eventId = 0, defaultTop = 0;
  std::vector<EventUserInfor> listEventUserInfo;

  bool check();
};
struct EventRank {
  std::vector<RankEventInfor> listEventRank;

  bool check();
};
