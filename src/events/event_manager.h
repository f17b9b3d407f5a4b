// The timed events that are known: which run, what the player has of their currencies, what he has done for them. Keeps the list in a file,
// closes what is over, and then mails the reward of its ranking.
#pragma once
#include "events/event_data.h"

class EventManager {
 public:
  // --- the list
  static const std::vector<EventData>& list() { return known.listEvent; }
  static bool IsEventAble() { return !known.listEvent.empty(); }
  static EventGame LoadEventCache();
  static void SetEventGame(EventGame game);         // in place of the list
  static void AddEventData(const EventGame& game);  // what is new, and new times, rewards and texts of what is known
  static void UpdateEvent();                        // by the clock; closes what is over
  inline static Event<const EventData&> onClosed;

  // The first of its kind; none when there is none. Good until the next update: what lasts longer keeps the id.
  static const EventData* GetEventData(EEventName kind);
  static const EventData* GetEventData(int id);
  static const EventData* GetEventData(RewardType currency);
  static bool CheckEventCanCollectInGamePlay(const EventData& event);     // enemies may drop its currency
  static std::vector<GiftData> eachInBattle(int ofFill, int ofExchange);  // so much for each event that runs and drops something

  // --- currencies. All events that use one share its total.
  static int GetAllEventCollection(RewardType currency);
  static void AddEventCollection(RewardType currency, int value);  // counts only while one of its events runs
  static void MinusEventCollection(RewardType currency, int value);
  static void earn(const EventData& event, int value);  // what a finished quest or task brings counts until its event closes

  static void AddProgressOneTask(ETaskName task, int value);
  static Gifts claimQuest(const EventData& event, const EventQuest& quest);  // what it brings

  // --- rankings
  static const EventRank& EventRankCache();  // as they came last
  static void SetEventRank(EventRank ranking);
  static bool awaitsPlaces();  // an event ended since, and who took part gets his letter with the next ranking
  static const RankEventInfor* GetRank(int id);
  static EventUserInfor mine(const EventData& event);
  // With the player where his currency puts him by now; place 101: not among them.
  static std::vector<EventUserInfor> ranked(const EventData& event, int& place);
  static void AddMailGiftRank(const EventData& event, int place);  // once for each event

 private:
  static Gifts unclaimed(const EventData& event);
  static void AddMailUnclaimed(const EventData& event, Gifts gifts);
  static void close(const EventData& event);
  static void writeLetters();
  inline static EventGame known;
  inline static std::optional<EventRank> eventRankCache;
};

// From the server; what is known is answered at once when it is new enough.
void getEventData(std::function<void()> callBack = {});
const char* whyNoEvent();     // the text for where there is none: none runs, or nobody could tell, or not yet
void replayEventsOfRecord();  // what a record from another machine says of them, once they are known
void getEventRankData(std::function<void(bool isHeard)> callBack = {});
void pushDataEventUser();          // the player's scores, for the rankings
void forgetWhenEventsWereAsked();  // the next call asks in any case
