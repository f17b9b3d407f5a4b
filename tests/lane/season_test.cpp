// How a season ends: with new ratings, and one letter for the place that the player had then.
#include <httplib.h>
#include <unistd.h>

#include "account/account.h"
#include "data/data_manager.h"
#include "data/server_clock.h"
#include "engine/state/files.h"
#include "events/event_manager.h"
#include "lane/commander.h"
#include "mail/mail.h"
#include "server/api_manager.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

class LaneSeason : public PlayerTest {
 protected:
  static constexpr int kFirst = 1000;  // everybody's rating
  static constexpr int64_t kBegan = kMonday - 7 * kDay;

  // The game's clock and its question whether it is online are replaced before start(), which
  // already asks for events with them. The clock begins at noon of the first day, so that there is
  // a running season to look at.
  void SetUp() override {
    PlayerTest::SetUp();
    files::useFolder(folder.path);
    serverClock::online = [] { return true; };
    serverClock::now = [] { return clocks().utc; };
    clocks().utc = kBegan + 12 * kHour;
    start(true);
  }
  // Requests are stopped first, so that no late answer arrives while the events, the folder and
  // the clock are being put back for the next test.
  void TearDown() override {
    stopHttp();
    StandIn::test = ServerTest::ok;
    EventManager::SetEventGame({});
    files::useFolder(before);
    serverClock::online = online;
    serverClock::now = now;
    PlayerTest::TearDown();
  }
  // The game, on a machine that knows of events or not.
  void start(bool isFirst = false) {
    // A restart in small: the old component goes with its object, the letters are emptied and read
    // again from what was saved, and the events are asked for anew. Whatever a test expects after
    // start() must therefore have been stored. With isFirst the known events are dropped too, and
    // pass(2) leaves time for the answer that brings them back.
    if (lane) destroy(*lane->object);
    frames(1);
    lane = &make("Lane").add<DataMG_ModeCommander>();
    GameRes::SetLevel(Level_type::Normal, 12);
    DataManager::GoogleId = account;
    mailData() = {};
    mailData().Load();
    if (isFirst) EventManager::SetEventGame({});
    forgetWhenEventsWereAsked();
    getEventData();
    pass(2);
  }
  // The zero makes the next request count as due, whenever the last one was. The wait then leaves
  // time for the answer, so place() is only worth reading after this.
  void look() {  // at the ranking
    DataMG_ModeCommander::lastRanking = 0;
    lane->requestRanking();
    pass(22);
  }
  int place() const {
    int shown = 0;
    lane->ranked(shown);
    return shown;
  }
  // With no letter or with several this gives 0, so a test that expects a place also proves that
  // exactly one letter has come.
  static int toldPlace() {  // by the only letter
    int told = 0;
    if (mailData().allMails.size() == 1) std::sscanf(mailData().allMails[0].mailShortDesc.c_str(), "Place %d", &told);
    return told;
  }
  // It reads the event without asking whether there is one, so start() must have brought the
  // events before.
  static int64_t end() { return EventManager::GetEventData(EEventName::EVENT_COMMANDER)->eventEndPreview; }

  TemporaryFolder folder;
  std::string before = files::folder();
  std::function<bool()> online = serverClock::online;
  std::function<int64_t()> now = serverClock::now;
  Ref<DataMG_ModeCommander> lane;
  std::string account = "ada";
};

TEST_F(LaneSeason, PaysForThePlaceAtItsEnd) {
  // The same rating is worth less as the others climb: the place a quarter of an hour before the
  // end has to be more than 20 behind the first one. If early is 5, late must be at least 26.
  DataManager::eloRankCommander = 1400;  // in one evening, when everybody has just begun
  look();
  int early = place();
  int64_t over = end();
  clocks().utc = over - kHour / 4;
  look();
  int late = place();
  EXPECT_LT(early, late - 20);
  // Looking once more at the beginning makes the early place the last one he saw. The letter must
  // still name the late one, so it can't simply repeat what was on the screen.
  clocks().utc = kBegan + 12 * kHour;
  look();
  clocks().utc = over + 7 * kDay;
  EventManager::UpdateEvent();
  // The rating starts over at once, while the letter has to wait for the server's answer. That is
  // why the letters are still empty here and are looked at again only after the wait.
  EXPECT_EQ(DataManager::eloRankCommander, kFirst);
  EXPECT_TRUE(mailData().allMails.empty());
  pass(22);
  EXPECT_EQ(toldPlace(), late);
  // More waiting must not bring a second letter.
  pass(60);
  EXPECT_EQ(mailData().allMails.size(), 1u);
}
TEST_F(LaneSeason, PaysNobodyWhoCantTakePart) {
  // Without an account he has no place in the ranking, so the end of the season must pass without
  // a letter however long he waits.
  settings().close();
  account = "";
  start(true);
  look();
  clocks().utc = end() + 1;
  EventManager::UpdateEvent();
  pass(60);
  EXPECT_TRUE(mailData().allMails.empty());
}

// For days nobody answers, and the game is killed meanwhile.
TEST_F(LaneSeason, PaysOnceHoweverLateItIs) {
  // The settings lie in the temporary folder here, since this test closes and opens them again and
  // needs them to come back.
  settings().open(folder.path);
  start(true);
  DataManager::eloRankCommander = 5000;
  look();
  clocks().utc = end() + 1;
  // The server refuses from the moment the season ends, so what is owed to him has to outlive
  // every restart in the loop.
  StandIn::test = ServerTest::refuse;
  EventManager::UpdateEvent();
  for (int day = 0; day < 3; ++day) {
    // Flush, close, open and start() stand for a killed game: only what reached the folder is
    // known afterwards. On each of the three days the rating must stay at its new value with no
    // letter yet.
    settings().flush();
    settings().close();
    settings().open(folder.path);
    start();
    pass(30);
    EXPECT_TRUE(mailData().allMails.empty());
    EXPECT_EQ(DataManager::eloRankCommander, kFirst);
    clocks().utc += kDay;
  }
  StandIn::test = ServerTest::ok;
  // A much longer wait than before, with room for a retry that was put off after so many refusals.
  pass(320);
  EXPECT_EQ(toldPlace(), 1);
  // One more restart after the payment. A second letter would turn toldPlace() into 0.
  start();
  pass(60);
  EXPECT_EQ(toldPlace(), 1);
}

// He goes on elsewhere, before it ended or after.
TEST_F(LaneSeason, GoesAlongToAnotherMachine) {
  // In the first round the save is made while the season runs, in the second after its end but
  // before the server has answered. Either way the new machine owes him one letter and the new
  // rating.
  for (bool hasEnded : {false, true}) {
    clocks().utc = kBegan + 12 * kHour;
    settings().close();
    start(true);
    DataManager::eloRankCommander = 5000;
    look();
    int64_t over = end();
    if (hasEnded) {
      clocks().utc = over + 1;
      StandIn::test = ServerTest::refuse;
      EventManager::UpdateEvent();
    }
    // The record has to be taken before the settings are closed, because it carries what they hold
    // to the other machine.
    DataUserInfor record = DataUserInfor::withSave();
    settings().close();
    StandIn::test = ServerTest::ok;
    clocks().utc = over + 2 * kDay;
    start(true);
    ASSERT_TRUE(record.check());
    // The save is taken over first, and then the game starts again, so that it goes by the stored
    // values and not by those of the empty machine.
    record.SynData();
    start();
    pass(60);
    EXPECT_EQ(DataManager::eloRankCommander, kFirst) << hasEnded;
    EXPECT_EQ(toldPlace(), 1) << hasEnded;
  }
}

// Such a server tells how the new season stands.
TEST_F(LaneSeason, GoesByWhatHeSawWhereTheServerDoesntRememberIt) {
  DataManager::eloRankCommander = 1300;
  look();
  int seen = place();
  ASSERT_GT(seen, 1);
  httplib::Server old;
  old.Post("/api/tank/getrankcommander", [](const httplib::Request&, httplib::Response& reply) {
    reply.set_content(R"({"data":[{"userId":"other","eloCommander":1000}]})", "application/json");
  });
  // One request per connection, so that no idle connection keeps the server's threads busy when it
  // is stopped.
  old.set_keep_alive_max_count(1);
  // Handlers are tried in the order in which they were added, so the one that matches everything
  // has to come last.
  old.Post(".*", [](const httplib::Request&, httplib::Response& reply) { reply.set_content("{}", "application/json"); });
  int port = old.bind_to_any_port("127.0.0.1");
  // From here on the checks must not leave the test early: destroying a thread that was not joined
  // ends the whole program.
  std::thread serving([&] { old.listen_after_bind(); });
  setenv("no_proxy", "127.0.0.1", 1);
  ApiManager::serverBaseUrl = "http://127.0.0.1:" + std::to_string(port);
  bool isStored = false;
  account::postDataUser(false, [&](auto) { isStored = true; });
  // This server runs on a real thread, so real time has to pass as well as frames. After 3000
  // rounds the loop gives up rather than hang.
  for (int i = 0; i < 3000 && !isStored; ++i) frames(1), usleep(1000);
  clocks().utc = end() + 1;
  // A copy, because the next line empties the list it is taken from.
  EventGame known{EventManager::list()};
  EventManager::SetEventGame({});  // the game starts after the end, and closes it before it knows the events
  pass(20.1f);
  EventManager::SetEventGame(known);
  EXPECT_EQ(DataManager::eloRankCommander, kFirst);
  for (int i = 0; i < 3000 && mailData().allMails.empty(); ++i) frames(1), usleep(1000);
  EXPECT_EQ(toldPlace(), seen);
  old.stop();
  serving.join();
}

TEST_F(LaneSeason, EndsWhenTheServerSaysNow) {
  DataManager::eloRankCommander = 5000;
  look();
  EventData season = *EventManager::GetEventData(EEventName::EVENT_COMMANDER);
  // One day before the old end. With the end a week later, two more days lead past the old end but
  // not past the new one, so the rating must stay at 5000.
  clocks().utc = season.eventEndPreview - kDay;
  season.eventEndTime += 7 * kDay, season.eventEndPreview += 7 * kDay;  // it was postponed, and pays more
  season.eventRankGifts = R"([{"require": 100, "gifts": [{"eventRewardType": "GEM", "amount": 7}]}])";
  ASSERT_TRUE(season.check());
  EventManager::AddEventData({{season}});
  clocks().utc += 2 * kDay;
  pass(60);
  EXPECT_EQ(DataManager::eloRankCommander, 5000);
  clocks().utc = season.eventEndPreview + 1;
  pass(60);
  EXPECT_EQ(DataManager::eloRankCommander, kFirst);
  ASSERT_EQ(toldPlace(), 1);
  // The 7 stands only in the postponed event's gifts, so the letter was paid by the newest data.
  EXPECT_EQ(mailData().allMails[0].allReward()->at(0).amount, 7);
}
// His clock is a month ahead of the server's.
TEST_F(LaneSeason, PaysNobodyWhileItGoesOn) {
  DataManager::eloRankCommander = 5000;
  look();
  int64_t now = clocks().utc;
  serverClock::now = [] { return clocks().utc + 30 * kDay; };
  // By his own clock the season is long over, and he has time to ask repeatedly. No letter may
  // come until the other clock has passed the end as well.
  for (int i = 0; i < 3; ++i) pass(320);
  EXPECT_TRUE(mailData().allMails.empty());
  clocks().utc = now + 30 * kDay;
  pass(320);
  EXPECT_EQ(toldPlace(), 1);
}

TEST_F(LaneSeason, RanksRealPlayersAsTheyWereThen) {
  auto save = [](const std::string& id, int rating) {
    DataUserInfor player;
    player.userId = id, player.eloCommander = rating;
    player.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, 20, 1, true}});
    StandIn::answer({"/api/tank/saveuserinfo", {{"userid", id}}, MasterHelper::JsonSerializeObject(player)});
  };
  int64_t over = end();
  // Two players save before the end. Afterwards one of them falls to 1000 and a stranger arrives
  // with 5000; a ranking for the time of the end must show neither change.
  save("stays away", 4000), save("plays on", 3000);
  clocks().utc = over + kDay;
  save("plays on", 1000), save("new", 5000);
  auto ranking = MasterHelper::JsonDeserialize<DataUserModeCommander>(
      StandIn::answer({"/api/tank/getrankcommander", {{"userid", "me"}, {"time", std::to_string(over)}}, ""}).body);
  ASSERT_TRUE(ranking);
  EXPECT_EQ(ranking->time, over);
  EXPECT_EQ(ranking->data[0].userId, "stays away");
  EXPECT_EQ(ranking->data[1].userId, "plays on");
  EXPECT_EQ(ranking->data[1].eloCommander, 3000);
  // A third place below 3000 shows that the newcomer's 5000 was left out.
  EXPECT_LT(ranking->data[2].eloCommander, 3000);
}
