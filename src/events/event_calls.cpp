// What the server is asked about timed events: which there are, who collected most, and how far this player is.
#include "account/account.h"
#include "base/app_version.h"
#include "base/data_changed.h"
#include "base/remote_keys.h"
#include "data/data_manager.h"
#include "events/event_manager.h"
#include "events/event_player_prefs.h"
#include "server/single_ton_api.h"
#include "server/throttle.h"

namespace {
const Saved<int64_t> lastTimeGetEventGame{"last_time_get_event_game", 0}, lastTimeGetRankEvent{"last_time_get_rank_event", 0};

class PostGetEvenInfo : public SingleTonApi<PostGetEvenInfo, EventGame> {
 public:
  void GetEventData(CallBack callBack) {
    PostRequest("/api/tank/eventgame",
                {{"userid", GameRes::PlayerId()}, {"country", country()}, {"verApp", std::to_string(kAppVersion)}, {"platform", platform}},
                15, std::move(callBack));
  }
};
class GetEventRankInfor : public SingleTonApi<GetEventRankInfor, EventRank> {
 public:
  void GetData(CallBack callBack) {
    PostRequest("/api/tank/getrankevent", {{"userid", GameRes::PlayerId()}, {"country", country()}}, 0, std::move(callBack));
  }
};
class PushEventRankInfor : public SingleTonApi<PushEventRankInfor, EventUserInfor> {
 public:
  void PushData(const EventUserInfor& mine, CallBack callBack) {
    // Only the level is held within bounds here, 0 to ConfigStats::MaxLevel; power and collection
    // go out as EventManager::mine() gave them.
    PostRequest("/api/tank/postrankevent",
                {{"userid", mine.userid},
                 {"name", mine.name},
                 {"level", std::to_string(std::clamp(mine.level, 0, int(ConfigStats::MaxLevel)))},
                 {"platform", platform},
                 {"country", mine.country},
                 {"power", std::to_string(mine.power)},
                 {"collection", std::to_string(mine.collection)},
                 {"eventid", std::to_string(mine.eventId)}},
                0, std::move(callBack));
  }
};
}  // namespace

// A text key: it stays "loading" until the first request has been answered or has failed.
static const char* none = "loading";
const char* whyNoEvent() { return none; }
// UpdateEvent() calls this when an event closed, so that the getEventData() it schedules isn't
// held back by the throttle.
void forgetWhenEventsWereAsked() { lastTimeGetEventGame = 0; }

// Rankings follow each list: who never looks at them is in them too.
static void took(const EventGame& came) {
  // An empty list leaves the saved time alone, so it doesn't hold back the next request.
  if (came.listEvent.empty()) return;
  // With events at hand already, a new list is merged only while AbleUpdateEventData holds.
  if (!EventManager::IsEventAble() || EventPlayerPrefs::AbleUpdateEventData) EventManager::AddEventData(came);
  lastTimeGetEventGame = clocks().utc;  // after events that closed, which forget it
  // The record goes in before the push, so that the score sent is the restored one.
  replayEventsOfRecord();
  pushDataEventUser();
  getEventRankData();
}
void getEventData(std::function<void()> callBack) {
  if (!callBack) callBack = [] {};
  const EventData* pass = EventManager::GetEventData(EEventName::EVENT_BATTLEPASS);
  // A stored pass without its first-unlock gift counts as incomplete, and the list is asked for
  // again despite the throttle.
  bool whole = EventManager::IsEventAble() && !(pass && !pass->EventFirstGiftVip);
  if (whole && isThrottled(lastTimeGetEventGame, ConfigStats::cfTimespanUpdateEvent)) {
    replayEventsOfRecord();
    // Letters of ended events may still wait for a ranking, so that request isn't skipped along
    // with the list.
    if (EventManager::awaitsPlaces()) getEventRankData();
    return callBack();
  }
  PostGetEvenInfo::Instance().GetEventData([callBack](const std::optional<EventGame>& came) {
    none = came ? "No_event" : "offline_title";
    dataChanged();
    if (came) took(*came);
    callBack();
  });
}

static const OnRemote atAnotherPace{ConfigStats::cfTimespanUpdateEvent.key, [] { getEventData(); }};

void getEventRankData(std::function<void(bool isHeard)> callBack) {
  constexpr int64_t kEach = 300'000;
  if (!callBack) callBack = [](bool) {};
  // A cached ranking isn't enough while an ended event waits for its final places: then the server
  // is asked, however recent the last answer is.
  bool known = !EventManager::EventRankCache().listEventRank.empty() && !EventManager::awaitsPlaces();
  if (known && isThrottled(lastTimeGetRankEvent, kEach)) return callBack(true);
  GetEventRankInfor::Instance().GetData([callBack](const std::optional<EventRank>& came) {
    if (came) {
      // A failed request leaves the time as it was, so it doesn't hold back the next one.
      lastTimeGetRankEvent = clocks().utc;
      EventManager::SetEventRank(*came);
    }
    callBack(came.has_value());
  });
}

// The comma expression registers the listener while statics are initialized; the variable exists
// just to have a place for that.
[[maybe_unused]] static const bool pushes = (account::onStored.listenForever([] {
  if (account::isElsewhere()) pushDataEventUser();
}),
                                             true);
// Once an event is over, its last score is sent until it arrived, and then no more.
void pushDataEventUser() {
  EventManager::UpdateEvent();
  if (GameRes::PlayerName().empty() || !account::goesOnHere()) return;
  for (const EventData& event : EventManager::list()) {
    if (event.EventRankGifts.empty() || event.eventName == EEventName::EVENT_COMMANDER) continue;
    // Captured as it was at sending. A score sent while the event ran may be answered after its
    // end, and that answer must not mark the final score as delivered.
    bool last = event.status == EEventStatus::END_PREVIEW_EVENT;
    // claimQuest() clears this flag when a late claim raises the score, and the event is then sent
    // once more.
    if (EventPlayerPrefs::UpdateLastEventRanking(event.eventId)) continue;
    PushEventRankInfor::Instance().PushData(EventManager::mine(event),
                                            [last, id = event.eventId](const std::optional<EventUserInfor>& came) {
                                              if (last && came) EventPlayerPrefs::UpdateLastEventRanking(id) = true;
                                            });
  }
}
