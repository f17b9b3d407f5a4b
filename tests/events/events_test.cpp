// An event from its announcement to the mail of its ranking, and a month of the tank pass.
#include "data/data_manager.h"
#include "data/server_clock.h"
#include "engine/core/log.h"
#include "engine/state/files.h"
#include "events/event_manager.h"
#include "events/event_player_prefs.h"
#include "events/tank_pass.h"
#include "guild/guild_manager.h"
#include "home/new_day.h"
#include "mail/mail.h"
#include "server/reply.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

// Runs the events on a clock that the tests turn by hand and a server played by StandIn. SetUp()
// points the files and the server clock to its own, and TearDown() puts back what the members at
// the end have kept. ask() has to come before fill() and thePass(), which dereference the event
// they look up.
class Events : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    files::useFolder(folder.path);
    serverClock::online = [] { return true; };
    serverClock::now = [] { return clocks().utc; };
    // At this hour the event of fill() is running; at kMonday + kHour it is merely announced.
    clocks().utc = kMonday + 5 * kHour;
    forget();
    mailData() = {};
    GameRes::SetPlayerName("Ada");
  }
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    forget();
    files::useFolder(before);
    serverClock::online = online;
    serverClock::now = now;
    PlayerTest::TearDown();
  }
  // This empties the lists in memory and leaves the saved progress alone: after forget() and
  // ask(), CurrenciesStayWithTheirEvent finds its 100 again.
  static void forget() {
    EventManager::SetEventGame({});
    EventManager::SetEventRank({});
  }
  void ask() {
    int calls = 0;
    getEventData([&] { ++calls; });
    // Sixteen seconds also cover a server that stays silent. The callback has to come exactly
    // once, whether the request succeeds or fails.
    pass(16);
    EXPECT_EQ(calls, 1);
  }
  void askForRankings() {
    getEventRankData();
    pass(16);
  }
  static const EventData& fill() { return *EventManager::GetEventData(EEventName::EVENT_FILL); }
  static const EventData& thePass() { return *tankPass::event(); }
  // The letter for a place in the ranking has the event's id, the one with unclaimed rewards the
  // same id negated. The pointer is into allMails, so look it up again after the mails change.
  static const MailInfo* letter(int id) {
    auto found = std::ranges::find(mailData().allMails, id, &MailInfo::id);
    return found == mailData().allMails.end() ? nullptr : &*found;
  }

  TemporaryFolder folder;
  // These are filled as the fixture is constructed, before SetUp() replaces the values.
  std::string before = files::folder();
  std::function<bool()> online = serverClock::online;
  std::function<int64_t()> now = serverClock::now;
};

TEST_F(Events, TheCalendarNeverRunsDry) {
  std::map<EEventName, EventData> last;
  for (int day = 0; day < 12 * 366; ++day) {
    clocks().utc = kMonday + day * kDay + 12 * kHour;
    HttpAnswer answer = StandIn::answer({"/api/tank/eventgame", {}, ""});
    auto game = readReply<EventGame>(answer.body);
    ASSERT_TRUE(game) << answer.body.substr(0, 200);
    ASSERT_EQ(game->listEvent.size(), 6u) << "on day " << day;
    for (EventData& event : game->listEvent) {
      event.SetEventState();
      EXPECT_NE(event.status, EEventStatus::CLOSE_EVENT);
      bool inTheHub = event.eventName != EEventName::EVENT_PIGGY_BANK && event.eventName != EEventName::EVENT_GUILD;
      EXPECT_TRUE(!inTheHub || !event.text("key_title_event").empty());
      // The first time a kind is seen, this is an entry of default values, made by the map. After
      // that, an event with a new id must have a higher one than the last of its kind, and its
      // preview must begin after the last one's has ended.
      const EventData& previous = last[event.eventName];
      if (previous.eventId == event.eventId) continue;
      EXPECT_GT(event.eventId, previous.eventId);
      EXPECT_GT(event.eventStartPreview, previous.eventEndPreview) << "two of a kind at once, on day " << day;
      last[event.eventName] = event;
    }
  }
}

TEST_F(Events, OneEventFromItsAnnouncementToTheMail) {
  for (ServerTest server : {ServerTest::refuse, ServerTest::silent, ServerTest::nonsense}) {
    StandIn::test = server;
    ask();
    EXPECT_FALSE(EventManager::IsEventAble()) << nameOf(server);
  }
  StandIn::test = ServerTest::ok;
  clocks().utc = kMonday + kHour;
  ask();
  int id = fill().eventId;
  RewardType currency = fill().eventCollectionUse;
  EXPECT_EQ(fill().status, EEventStatus::PREVIEW_EVENT);
  EventManager::AddEventCollection(currency, 5);
  EXPECT_EQ(EventManager::GetAllEventCollection(currency), 0) << "it hasn't begun";

  clocks().utc = kMonday + 2 * kDay;
  DataManager::ReceiveGift(false, false, "test", {}, {{currency, 130}});
  EXPECT_EQ(EventManager::GetAllEventCollection(currency), 130) << "granted ones count too";
  int reached = 0;
  for (const EventGiftBase& gift : fill().EventGifts) reached += gift.IsComplete();
  // With 130 collected the first three milestones are reached. One is claimed next, and the other
  // two are left for the letter.
  EXPECT_EQ(reached, 3);
  fill().EventGifts[0].Claim();

  clocks().utc = kMonday + 6 * kDay + kHour;
  EXPECT_EQ(fill().status, EEventStatus::END_PREVIEW_EVENT);
  EXPECT_TRUE(fill().EventGifts[1].IsComplete() && fill().EventGifts[1].CanClaim()) << "there is a day left to claim";
  forgetWhenEventsWereAsked();
  ask();  // with the ranking, which nobody looked at
  pass(1);
  ASSERT_TRUE(EventManager::GetRank(id));
  EXPECT_TRUE(EventPlayerPrefs::UpdateLastEventRanking(id)) << "the final score was sent";

  // This copy of the week stands for what a later start finds. It is put back twice, and the
  // closing must still bring no more than two letters.
  EventGame ended = EventManager::LoadEventCache();
  EventManager::SetEventGame(ended);  // another start
  clocks().utc = kMonday + 7 * kDay + kHour;
  for (int i = 0; i < 3; ++i) EventManager::UpdateEvent();
  askForRankings();
  ASSERT_EQ(mailData().allMails.size(), 2u);
  EventPlayerPrefs::CacheClaimdGiftRankEvent = "";  // killed in that frame: the mail is in its file, the settings are as before
  EventPlayerPrefs::EventAllCollection(currency) = 130;
  // The mails are there but the settings no longer say so, and the same week closes again. The
  // letters already in the box must keep it from sending them twice.
  EventManager::SetEventGame(ended);
  askForRankings();
  EXPECT_EQ(mailData().allMails.size(), 2u);
  ASSERT_TRUE(letter(id) && letter(-id));
  EXPECT_FALSE(letter(id)->allReward()->empty());
  EXPECT_EQ(letter(-id)->allReward()->size(), 4u) << "the second and third milestone, which he hadn't claimed";
  forgetWhenEventsWereAsked();
  ask();
  EXPECT_NE(fill().eventId, id);
  EXPECT_EQ(EventManager::GetAllEventCollection(fill().eventCollectionUse), 0) << "the next one begins with nothing";
  // Last week's claim of the first milestone must not count against the new event.
  EXPECT_TRUE(fill().EventGifts[0].CanClaim());
  EXPECT_EQ(mailData().allMails.size(), 2u);
}

TEST_F(Events, AQuestCountsInTimeAndPaysAsLongAsTheEventIsThere) {
  clocks().utc = kMonday + kHour;
  ask();
  EventData event = fill();
  event.eventQuests = R"([{"eventQuestName": 1}, {"eventQuestName": 7, "require": 3, "collection": 25, "keyDescription": "task_spin",
    "giftsQuest": [{"eventRewardType": "GEM", "amount": 5}], "eventInstructions": {"linkGoTo": 6}}])";
  // The changed copy gets an id of its own, and check() has to run after the texts are changed,
  // since it turns them into the lists, such as EventQuests, that the game reads.
  event.eventId += 5;
  ASSERT_TRUE(event.check());
  EventManager::SetEventGame({{event}});
  event = fill();
  ASSERT_EQ(event.EventQuests.size(), 1u) << "one without a text is only for the last daily chest";
  const EventQuest quest = event.EventQuests[0];

  EventManager::AddProgressOneTask(ETaskName::SPIN, 3);
  EXPECT_EQ(quest.Progress(), 0) << "it hasn't begun";
  clocks().utc += kDay;
  EventManager::AddProgressOneTask(ETaskName::SPIN, 2);
  EXPECT_TRUE(EventManager::claimQuest(event, quest).empty());
  EventManager::AddProgressOneTask(ETaskName::SPIN, 1);
  clocks().utc = event.eventEndTime + kHour;
  EventManager::UpdateEvent();
  EventManager::AddProgressOneTask(ETaskName::SPIN, 1);
  EXPECT_EQ(quest.Progress(), 3);
  // The event is over but still there, so the claim pays. The first round brings one gift and the
  // 25 of its collection; the second brings nothing and adds nothing.
  for (bool first : {true, false}) {
    EXPECT_EQ(EventManager::claimQuest(event, quest).size(), size_t(first));
    EXPECT_EQ(EventManager::GetAllEventCollection(event.eventCollectionUse), 25);
  }
  // The claim is taken back by hand, with its 25, so that the event closes with a quest that is
  // finished but unpaid.
  EventPlayerPrefs::EventClaim(event.eventId, event.eventName, quest.eventQuestName, quest.m_id) = false;
  EventManager::MinusEventCollection(event.eventCollectionUse, 25);
  clocks().utc = event.eventEndPreview + kHour;
  EventManager::UpdateEvent();
  ASSERT_TRUE(letter(-event.eventId));
  // The letter pays the quest, and the quest's 25 are counted before the milestones are looked at,
  // so the first of them is reached as well.
  Gifts gifts = *letter(-event.eventId)->allReward();
  ASSERT_EQ(gifts.size(), 2u) << "its own, and that of the milestone that it reaches";
  EXPECT_EQ(gifts[0].rewardType, RewardType::GEM);
  EXPECT_EQ(gifts[1].rewardType, RewardType::GOLD);
}

TEST_F(Events, AKillAsOneEndsDoesntCostItsMail) {
  ask();
  RewardType currency = fill().eventCollectionUse;
  EventPlayerPrefs::EventAllCollection(currency) = 130;
  clocks().utc = kMonday + 7 * kDay + kHour;
  EventManager::UpdateEvent();
  settings().close();  // they are as before that frame
  // Mails and settings are lost together here, while the cache of events still holds the week.
  // Both letters have to be made again from that.
  mailData() = {};
  EventPlayerPrefs::EventAllCollection(currency) = 130;
  for (int start = 0; start < 2; ++start) {
    EventManager::SetEventGame(EventManager::LoadEventCache());
    frames(1);  // and killed again, before the ranking came
  }
  askForRankings();
  EXPECT_EQ(mailData().allMails.size(), 2u) << "for his place, and what he hadn't claimed";
}

TEST_F(Events, WhatIsReachedAfterTheClockWasTurnedBackComesToo) {
  auto isUnclaimed = [](const MailInfo& mail) { return mail.id < 0; };
  size_t kinds = 0;
  // The second round turns the clock back into the same week and collects more, after its letter
  // has already been sent.
  for (int reached : {130, 400}) {
    clocks().utc = kMonday + 2 * kDay;
    forgetWhenEventsWereAsked();
    ask();
    EventManager::AddEventCollection(fill().eventCollectionUse, reached);
    clocks().utc = kMonday + 7 * kDay + kHour;
    EventManager::UpdateEvent();
    pass(2);
    auto letter = std::ranges::find_if(mailData().allMails, isUnclaimed);
    ASSERT_NE(letter, mailData().allMails.end());
    // std::exchange() hands out the size of the round before and stores the new one. The first
    // round compares with 0; the second must bring more kinds of gifts than the first.
    EXPECT_GT(letter->allReward()->size(), std::exchange(kinds, letter->allReward()->size())) << reached;
  }
  EXPECT_EQ(std::ranges::count_if(mailData().allMails, isUnclaimed), 1) << "it grows";
}

TEST_F(Events, AKillAsTheLetterArrivesDoesntCostItEither) {
  settings().open(folder.path);
  ask();
  EventPlayerPrefs::EventAllCollection(fill().eventCollectionUse) = 130;
  clocks().utc = kMonday + 7 * kDay + kHour;
  EventManager::UpdateEvent();
  askForRankings();
  ASSERT_EQ(mailData().allMails.size(), 2u);
  // A second Settings on the same folder sees what a new start would see. Either the mail is
  // already written there, or the places are still awaited; if neither held, a kill at this moment
  // would lose the letter.
  Settings next;  // reads what is written by now
  next.open(folder.path);
  EXPECT_TRUE(next.has(DataManager::cacheMail.key) || EventManager::awaitsPlaces());
}

TEST_F(Events, WhoStopsEarlyGetsThePlaceWhereHeEndsUp) {
  ask();
  clocks().utc += kDay;
  EventManager::AddEventCollection(fill().eventCollectionUse, 150);
  const EventData event = fill();
  for (const EventGiftBase& gift : event.EventGifts) gift.Claim();
  int then = 0, place = 0;
  askForRankings();
  // The place of the first day is below 30. Others go on collecting while he stops, so the letter
  // has to name the place at the end, which is beyond 50.
  EventManager::ranked(event, then);
  EXPECT_LT(then, 30);
  clocks().utc += 8 * kDay;
  StandIn::test = ServerTest::refuse;
  EventManager::UpdateEvent();
  askForRankings();
  EXPECT_TRUE(mailData().allMails.empty()) << "nobody knows it yet";
  StandIn::test = ServerTest::ok;
  ask();
  // One letter and not two: he has claimed each milestone, so there is nothing unclaimed to send.
  ASSERT_EQ(mailData().allMails.size(), 1u);
  ASSERT_EQ(std::sscanf(mailData().allMails[0].mailShortDesc.c_str(), "Place %d", &place), 1);
  EXPECT_GT(place, 50);
  EXPECT_EQ(EventManager::GetAllEventCollection(event.eventCollectionUse), 0);
}

// The next one with the same currency may be announced before the last closes, or come with the reply that tells the time.
TEST_F(Events, WhatAnEventLeavesIsNotForTheNext) {
  for (bool announced : {true, false}) {
    forget();
    clocks().utc = kMonday + 5 * kHour;
    ask();
    EventData next = fill();
    next.eventId += 1;
    for (int64_t* time : {&next.eventStartTime, &next.eventEndTime, &next.eventEndPreview}) *time += 7 * kDay;
    if (announced) EventManager::AddEventData({{next}});
    RewardType currency = next.eventCollectionUse;
    EventManager::AddEventCollection(currency, 130);

    // In the first round the next event is already in the list when the week turns; in the second
    // it is added afterwards, when the old one should have been closed already. Either way the 130
    // belong to the old one.
    clocks().utc = kMonday + 7 * kDay + (announced ? kHour : 5 * kHour);
    if (!announced) EventManager::AddEventData({{next}});
    EXPECT_EQ(fill().eventId, next.eventId);
    EXPECT_EQ(EventManager::GetAllEventCollection(currency), 0) << "announced: " << announced;
  }
}

TEST_F(Events, OneThatIsOverDoesntComeInAgain) {
  clocks().utc += 7 * kDay;  // two weeks with the same currency follow
  ask();
  EventGame before{EventManager::list()};
  int id = fill().eventId;
  clocks().utc += 7 * kDay;
  // This brings the following week's event, and the old one leaves the list. The old list is then
  // added again, as a late reply might do; its event must not come back, nor use up its claim to a
  // place.
  ask();
  EventManager::AddEventCollection(fill().eventCollectionUse, 130);
  EventManager::AddEventData(before);
  EXPECT_FALSE(EventManager::GetEventData(id));
  EXPECT_TRUE(EventPlayerPrefs::CanReceiveGiftRank(id)) << "closed once more, with what belongs to the next";
}

TEST_F(Events, APremiumRowMayHaveGaps) {
  ask();
  EventData sparse = thePass();
  // The first entry is empty, the second has a gift, and check() fills the row up to the length of
  // the free one. Level 0 is reached too but has nothing to claim, so index 1 alone is waiting.
  sparse.eventVipGifts = R"([{}, {"gifts": [{"eventRewardType": "GEM", "amount": 5}]}])";
  ASSERT_TRUE(sparse.check());
  ASSERT_EQ(sparse.EventVipGifts.size(), sparse.EventGifts.size());
  EventPlayerPrefs::UnlockVip(sparse.eventId, sparse.eventName) = true;
  // Levels are saved under the event's id, so adding them to the real pass also moves the changed
  // copy.
  tankPass::addLevels(thePass(), 2);
  std::vector<int> waiting;
  for (const EventGiftBase& gift : sparse.EventVipGifts)
    if (tankPass::canClaim(sparse, gift)) waiting.push_back(gift.giftId);
  EXPECT_EQ(waiting, std::vector{1});
}

TEST_F(Events, CurrenciesStayWithTheirEvent) {
  auto have = [] { return EventManager::GetAllEventCollection(fill().eventCollectionUse); };
  auto askAt = [&](int64_t when) {
    clocks().utc = when;
    forgetWhenEventsWereAsked();
    ask();
  };
  int64_t inJanuary = kMonday + 15 * kDay;  // the weeks beside this one have the same currency
  askAt(inJanuary);
  // 130 received less 30 spent leave 100 for this event. The weeks before and after use the same
  // currency and must each show 0, and coming back must show the 100 again.
  DataManager::ReceiveGift(false, false, "test", {}, {{fill().eventCollectionUse, 130}});
  EventManager::MinusEventCollection(fill().eventCollectionUse, 30);
  askAt(inJanuary - 7 * kDay);
  EXPECT_EQ(have(), 0) << "of the week before";
  askAt(inJanuary);
  EXPECT_EQ(have(), 100) << "the clock is right again";
  EXPECT_TRUE(mailData().allMails.empty()) << "nobody took part in that week";

  forget();  // the file is damaged
  ask();
  EXPECT_EQ(have(), 100);
  forget();
  askAt(inJanuary + 7 * kDay);
  EXPECT_EQ(have(), 0) << "the next event";
}

TEST_F(Events, AWrongClockDoesntAskForThemAgainAndAgain) {
  // The server clock runs 60 days ahead of the one the replies are made from, so the events it
  // gets are already over. An empty list alone must not be a reason to ask again, or it would do
  // so without end.
  serverClock::now = [] { return clocks().utc + 60 * kDay; };
  ask();
  EXPECT_FALSE(EventManager::IsEventAble()) << "they are all over";
  auto asked = [] { return saved::read("last_time_get_event_game", int64_t()); };
  int64_t before = asked();
  clocks().utc += kHour;
  pass(10);
  EXPECT_EQ(asked(), before);
}

TEST_F(Events, ABadEventLeavesTheOthersAlone) {
  ask();
  EventGame game{EventManager::list()};
  size_t all = game.listEvent.size();
  auto spoil = [&](auto change) {
    EventData bad = game.listEvent[0];
    // Each spoiled copy gets a free id first, so it is thrown out for its own fault and not as a
    // double. The last two changes are about the id itself.
    bad.eventId = 7000 + int(game.listEvent.size());
    change(bad);
    game.listEvent.push_back(bad);
  };
  spoil([](EventData& e) { e.eventGifts = "[{"; });
  spoil([](EventData& e) { e.eventGifts = R"([{"require": 5, "gifts": [{"eventRewardType": "GOLD", "amount": -7}]}])"; });
  spoil([](EventData& e) { e.eventEndTime = e.eventStartTime - 1; });
  spoil([](EventData& e) { e.eventCollectionUse = RewardType::GOLD; });
  spoil([](EventData& e) { e.eventId = -1; });  // the page of the month's gifts
  spoil([&](EventData& e) { e.eventId = game.listEvent[0].eventId; });
  // isSound() takes the bad events out of the list it is given and still accepts the rest, so the
  // count is back to where it was.
  EXPECT_TRUE(isSound(game));
  EXPECT_EQ(game.listEvent.size(), all);
}

TEST_F(Events, APassLevelAfterAnother) {
  ask();
  int id = thePass().eventId;
  RewardType points = thePass().eventCollectionUse;
  int freeGold = DataManager::GetGold();
  size_t levels = thePass().EventGifts.size();
  ASSERT_EQ(levels, thePass().EventVipGifts.size());

  const Task& first = thePass().EventTasks.at(0);
  EventPlayerPrefs::IndexOneTask(id, first.taskName) = -1;  // of a damaged save
  EXPECT_FALSE(tankPass::HasTaskCanClaim(thePass()));

  tankPass::AddProgressAllTask(10);
  // One gift may open several levels: the index reaches 3, and 40 points are left towards the
  // next.
  DataManager::ReceiveGift(false, false, "test", {}, {{points, 330}});
  EXPECT_EQ(thePass().GetIndexTask(), 3) << "several at once";
  EXPECT_EQ(tankPass::progress(thePass()).points, 40);

  // One task after another until nothing is left, no step twice, and wins for the rest: the road's end is reached.
  for (const Task& task : thePass().EventTasks) EventManager::AddProgressOneTask(task.taskName, 1000);
  EXPECT_TRUE(tankPass::HasTaskCanClaim(thePass()));
  int claims = 3;
  for (size_t i = 0; i < thePass().EventTasks.size(); ++i) {
    const Task task = thePass().EventTasks[i];
    for (int step = 0; step < int(task.taskData.size()); ++step) {
      int before = thePass().GetIndexTask();
      tankPass::claimTask(thePass(), task, step);
      tankPass::claimTask(thePass(), task, step);
      EXPECT_FALSE(task.CanClaim(id, step));
      EXPECT_LE(thePass().GetIndexTask(), before + 1);
      // claims starts at the index reached above and goes up by one per step, so the gift at that
      // index must still be closed. It is counted up inside the check, which therefore has to stay
      // in the loop; from 29 on the check no longer applies.
      EXPECT_FALSE(thePass().EventGifts.at(size_t(std::min(++claims, 29))).IsComplete() && claims < 29) << "a surplus opens a later level";
    }
  }
  EXPECT_FALSE(tankPass::HasTaskCanClaim(thePass()));
  tankPass::AddProgressAllTask(5000);
  // At the end the level stops at the last one and the points at one full step. What is earned
  // beyond that is dropped, not saved up.
  tankPass::Progress end = tankPass::progress(thePass());
  EXPECT_EQ(end.level, int(levels) - 1);
  EXPECT_EQ(end.points, end.step);
  EXPECT_EQ(EventManager::GetAllEventCollection(points), end.step);

  // Free rewards first; the premium row brings all of its own at once; then nothing is left.
  EXPECT_TRUE(tankPass::HasGiftCanClaim(thePass()));
  Gifts free = tankPass::ClaimAll(thePass());
  EXPECT_FALSE(free.empty());
  EXPECT_TRUE(tankPass::ClaimAll(thePass()).empty());
  EXPECT_TRUE(tankPass::GetBonusGift({{RewardType::GOLD, 95}}).empty());
  Gifts premium = tankPass::unlockVip(thePass());
  EXPECT_TRUE(std::any_of(premium.begin(), premium.end(), [](auto& gift) { return startsWith(gift.rewardType, "TANK_"); }));
  EXPECT_TRUE(tankPass::unlockVip(thePass()).empty());
  EXPECT_FALSE(tankPass::HasGiftCanClaim(thePass()));
  // The bonus is about a tenth, rounded down: 95 gold give 9, while 5 gems give nothing and leave
  // no empty entry. Before the premium row was unlocked, the same gold gave none.
  Gifts bonus = tankPass::GetBonusGift({{RewardType::GOLD, 95}, {RewardType::GEM, 5}});
  ASSERT_EQ(bonus.size(), 1u);
  EXPECT_EQ(bonus[0].amount, 9);
  EXPECT_EQ(DataManager::GetGold(), freeGold) << "the rules grant nothing by themselves";
}

TEST_F(Events, WhatThePassStillOwesComesByMail) {
  GameRes::SetLevel(Level_type::Normal, 1000);  // where all its gold is millions
  ask();
  int id = thePass().eventId;
  EventPlayerPrefs::UnlockVip(id, thePass().eventName) = true;
  EventPlayerPrefs::IndexTask(id) = 27;
  // The finished task is left unclaimed on purpose. When the event closes, its points have to be
  // added before the levels are counted, or the level just short of its points would be missing
  // from the letter.
  EventManager::earn(thePass(), 285);
  EventManager::AddProgressOneTask(ETaskName::COMPLETE_ADVENTURE, 10);  // fifteen points are missing
  clocks().utc = thePass().eventEndTime + kHour;
  EXPECT_TRUE(tankPass::HasTaskCanClaim(thePass()));
  clocks().utc += kDay;
  EventManager::UpdateEvent();
  ASSERT_TRUE(letter(-id));
  clocks().utc += 10 * kDay;
  mailData().Load();
  ASSERT_TRUE(letter(-id)) << "he was away for a while";
  EXPECT_TRUE(std::ranges::any_of(*letter(-id)->allReward(), [](auto& gift) { return startsWith(gift.rewardType, "TANK_"); }));
  // A letter that was claimed goes with the next load, while the unclaimed one above outlasted ten
  // days.
  mailData().allMails[0].isClaim = true;
  mailData().SaveMailData();
  mailData().Load();
  EXPECT_FALSE(letter(-id));
}

TEST_F(Events, WhatIsReachedAfterAWrongClockComesByMailToo) {
  const int64_t week = clocks().utc;
  ask();
  int id = fill().eventId;
  // The second round returns to the same week after its letter was sent. The new letter must hold
  // what both rounds reached, and not just what came since.
  for (int reached : {130, 1000}) {
    EventManager::AddEventCollection(fill().eventCollectionUse, reached);
    clocks().utc += 7 * kDay;
    EventManager::UpdateEvent();
    ASSERT_TRUE(letter(-id));
    clocks().utc = week;
    forgetWhenEventsWereAsked();
    ask();
  }
  Gifts gifts;
  for (const EventGiftBase& gift : fill().EventGifts)
    for (const GiftData& each : giftsOf(gift.gifts)) addGift(gifts, each);
  // Reads the first entry of gold alone, so the gifts compared must have theirs added up into one.
  auto gold = [](const Gifts& gifts) { return std::ranges::find(gifts, RewardType::GOLD, &GiftData::rewardType)->amount; };
  EXPECT_EQ(gold(*letter(-id)->allReward()), gold(gifts));
}

TEST_F(Events, BoughtLevelsAreReachedAndNoMore) {
  ask();
  // Five levels added to the one open from the start make six reached gifts, 0 to 5.
  tankPass::addLevels(thePass(), 5);
  int reached = 0;
  for (const EventGiftBase& gift : thePass().EventGifts) reached += gift.IsComplete();
  EXPECT_EQ(reached, 6);
  // More levels than the road has left are refused as a whole: the index stays at 5 and isn't
  // moved to the last level.
  tankPass::addLevels(thePass(), 1000);
  EXPECT_EQ(thePass().GetIndexTask(), 5) << "never past the end";
  clocks().utc += 40 * kDay;
  EXPECT_FALSE(tankPass::event());
}

TEST_F(Events, WhoeverFoughtTheGuildsBossesGetsTheirMail) {
  for (int week = 0; week < 2; ++week) {
    clocks().utc = kMonday + week * 7 * kDay + kHour;
    ask();
    const EventData* bosses = EventManager::GetEventData(EEventName::EVENT_GUILD);
    ASSERT_TRUE(bosses && bosses->isRunning());
    // He takes part in the first week alone. The second week's event closes as well, but with
    // nothing collected it must not send a letter.
    if (week == 0) DataManager::ReceiveGift(false, false, "test", {}, {{bosses->eventCollectionUse, 5}});
  }
  clocks().utc += 7 * kDay;
  EventManager::UpdateEvent();
  ASSERT_EQ(mailData().allMails.size(), 1u) << "only for the first week";
  EXPECT_EQ(mailData().allMails[0].id % 10, int(EEventName::EVENT_GUILD));
  EXPECT_TRUE(mailData().allMails[0].allReward() && !mailData().allMails[0].allReward()->empty());
}

TEST_F(Events, EachDayBringsTheGuildsOtherBosses) {
  std::vector<int> yesterday;
  for (int day = 0; day < 15; ++day, clocks().utc += kDay) {
    // The day's change comes before the events are asked for again. The list is compared with that
    // of the day before, so bosses may return later but not on two days in a row.
    newDay::onGuild();
    forgetWhenEventsWereAsked();
    ask();
    std::vector<int> today = GuildManager::GetListBossInday();
    ASSERT_FALSE(today.empty());
    EXPECT_NE(today, yesterday) << "on day " << day;
    yesterday = today;
  }
}
