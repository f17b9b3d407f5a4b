// Two players in one guild, over the server's door: what each may do is decided there.
#include "account/account.h"
#include "base/cloud_save.h"
#include "engine/core/log.h"
#include "engine/state/database.h"
#include "guild/guild_manager.h"
#include "home/new_day.h"
#include "sdk/account_code.h"
#include "server/reply.h"
#include "server/standin/standin.h"
#include "tests/server/two_machines.h"

// Plays two people in turn: become switches the machine, arrive gives it a name and stores its
// player on the server, and the helpers below turn calls that answer later into plain return
// values. A test therefore reads as a sequence, but whoever became last is the one who acts, so
// the order of the become calls matters.
class OneGuild : public TwoMachines {
 protected:
  // Runs frames until the callback has delivered its answer, sleeping 2 ms a round and giving up
  // after 2000 rounds, which is at least 4 seconds. If nothing came, value() throws and the test
  // fails instead of hanging. The answer sits in shared memory because a late callback may still
  // write to it after this function has returned.
  template <class Answer>
  Answer asked(std::function<void(std::function<void(Answer)>)> ask) {
    auto came = std::make_shared<std::optional<Answer>>();
    ask([came](Answer answer) { *came = answer; });
    for (int i = 0; i < 2000 && !*came; ++i) frames(1), usleep(2000);
    return came->value();
  }
  // The name is set before storing, so that the server gets it with the rest. The id is kept under
  // the machine's number, because the other player needs it later to accept, promote or kick this
  // one.
  void arrive(int machine, const std::string& name) {
    become(machine);
    GameRes::SetPlayerName(name);
    ids[machine] = GameRes::PlayerId();
    ASSERT_TRUE(store());
  }
  bool store() {
    return asked<bool>(
        [](auto done) { account::postDataUser(false, [done](account::Answer answer) { done(answer == account::Answer::settled); }); });
  }
  // Adds 500 gems on each call, also when the founding then fails. Tests that compare gems have to
  // count these: after one success 500 less the price is left, after one failure the full 500.
  bool found(const std::string& name, EGuildVerification mode, int level = 1) {
    DataManager::AddGem(500, 0, "test", false);
    GuildData wanted;
    wanted.name = name;
    wanted.rqMinLevel = level;
    wanted.verificationType = int(mode);
    return asked<GuildManager::Founding>([&](auto done) { GuildManager::CreateGuild(wanted, done); }) == GuildManager::Founding::done;
  }
  GuildManager::JoinAnswer join(const std::string& id) {
    return asked<GuildManager::JoinAnswer>([&](auto done) { GuildManager::RequestJoinGuild(id, done); });
  }
  // The saved time of the last fetch is zeroed first, so that a recent fetch is no reason to skip
  // this one.
  void refresh() {
    Saved<int64_t>("last_time_get_guild", 0) = int64_t(0);
    asked<bool>([](auto done) { GuildManager::refresh([done] { done(true); }); });
  }
  // The answer itself is dropped; waiting for it is the point. Tests look at InGuild afterwards.
  void askWhetherAccepted() {
    asked<bool>([](auto done) { GuildManager::requestAccepted(done); });
  }
  GuildAnswer step(std::function<void(GuildManager::Done)> what) { return asked<GuildAnswer>(std::move(what)); }

  std::string ids[2];
};

TEST_F(OneGuild, TheServerKnowsWhoMayDoWhat) {
  constexpr int kLevel = 9;
  arrive(0, "Ada");
  ASSERT_TRUE(found("Rust Buckets", EGuildVerification::VerificationNeeded, kLevel));
  EXPECT_EQ(DataManager::GetGem(), 500 - guildTables().priceCreateGuild);
  // Lack of gems can't be the reason for this refusal, since found has just added another 500.
  EXPECT_FALSE(found("Another", EGuildVerification::AnyoneCanJoin)) << "one is enough";
  std::string guild = GuildManager::GuildId;

  arrive(1, "Bo");
  // The level is raised after arrive has stored the player, so the server's copy is out of date
  // when he asks to join. He must be let into the queue all the same, as he now meets the required
  // level of 9.
  GameRes::SetLevel(Level_type::Normal, kLevel);  // just now: the server hasn't heard of it
  EXPECT_EQ(join(guild), GuildManager::JoinAnswer::waits);
  // Asking again while the first request waits gets an answer of its own and doesn't count as a
  // new request.
  EXPECT_EQ(join(guild), GuildManager::JoinAnswer::asked);

  become(0);
  refresh();  // the founder's first is left out
  refresh();
  // This reference is read again after later steps and switches of machine, so it has to show the
  // current state of the guild and not a copy from this moment.
  const GuildData& mine = GuildManager::myGuildData();
  ASSERT_FALSE(mine.memberRequestJoin.empty());
  EXPECT_EQ(step([&](auto done) { GuildManager::answerRequest(ids[1], true, done); }), GuildAnswer::done);
  ASSERT_TRUE(mine.member(ids[1]));
  EXPECT_EQ(mine.member(ids[1])->name, "Bo");
  // The entry carries the name of Ada, who let him in, not of Bo, who joined.
  EXPECT_EQ(mine.guildLog.back().content, "guild_log_joined Ada");

  become(1);
  askWhetherAccepted();
  ASSERT_TRUE(GuildManager::InGuild());
  EXPECT_EQ(GuildManager::PermissionInGuild(), EPermissionGuild::Member);
  // The same kick succeeds further down, once Bo leads. Here he is a plain member, so the server
  // refuses it and the notice too, and the refusals must not cost him his own seat.
  EXPECT_EQ(step([&](auto done) { GuildManager::kick(ids[0], done); }), GuildAnswer::refused);
  EXPECT_EQ(step([&](auto done) { GuildManager::PostNoti("Mine now", done); }), GuildAnswer::refused);
  EXPECT_TRUE(GuildManager::InGuild());

  become(0);
  // Each promotion lifts Bo by one rank. The third makes him leader and at the same time lowers
  // Ada to coleader, which is checked after the loop.
  for (EPermissionGuild role : {EPermissionGuild::Elder, EPermissionGuild::Coleader, EPermissionGuild::Leader}) {
    EXPECT_EQ(step([&](auto done) { GuildManager::promote(ids[1], done); }), GuildAnswer::done);
    EXPECT_EQ(mine.member(ids[1])->permissionInGuild, int(role));
  }
  EXPECT_EQ(GuildManager::PermissionInGuild(), EPermissionGuild::Coleader) << "a guild has one leader";

  become(1);
  refresh();
  EXPECT_EQ(step([&](auto done) { GuildManager::kick(ids[0], done); }), GuildAnswer::done);
  // Ada's machine took no part in the kick and learns of it by asking for the guild again.
  become(0);
  refresh();
  EXPECT_FALSE(GuildManager::InGuild());
}

TEST_F(OneGuild, WhoWasTakenInLearnsIt) {
  arrive(0, "Ada");
  ASSERT_TRUE(found("Rust Buckets", EGuildVerification::VerificationNeeded));
  // The default key differs from the name in case and has spaces around it, and must find the
  // guild anyway.
  auto search = [&](const std::string& key = " rust BUCKETS ") {
    return *asked<std::optional<std::vector<GuildData>>>([&](auto done) { GuildManager::search(key, done); });
  };

  arrive(1, "Bo");
  std::vector<GuildData> named = search();
  ASSERT_EQ(named.size(), 1u);
  // The accented key mixes capital and small letters, so ignoring case has to work beyond plain
  // ASCII.
  for (const char* key : {"g1001", "THÀNH đồng"}) EXPECT_EQ(search(key).size(), 1u) << key;
  asked<bool>([](auto done) { GuildManager::requestListGuild(done); });
  // Picks a guild that takes nobody in. Bo then has one request waiting and one refused, and the
  // refusal must not hide the later acceptance.
  auto closed = std::ranges::find(GuildManager::listGuild(), int(EGuildVerification::UnableToJoin), &GuildData::verificationType);
  EXPECT_EQ(join(named[0].id), GuildManager::JoinAnswer::waits);
  EXPECT_EQ(join(closed->id), GuildManager::JoinAnswer::refused);
  become(0);
  EXPECT_EQ(step([](auto done) { GuildManager::answerRequest("", true, done); }), GuildAnswer::done);
  become(1);
  askWhetherAccepted();
  ASSERT_TRUE(GuildManager::InGuild()) << "another guild's refusal is none of this one's";

  // The server still has Bo as a member while his own progress has forgotten the guild. Asking
  // whether he was accepted has to bring him back in, though nobody accepts him a second time.
  GuildManager::GuildId = std::string();  // his progress comes back as it was before
  cloudSave::taken();
  askWhetherAccepted();
  ASSERT_TRUE(GuildManager::InGuild());

  EXPECT_TRUE(search()[0].member(ids[1]));
  EXPECT_EQ(step([](auto done) { GuildManager::LeaveGuild(done); }), GuildAnswer::done);
  // Reads the list already held, without asking the server for a new one, so leaving must have
  // updated that list itself.
  auto left = std::ranges::find(GuildManager::listGuild(), named[0].id, &GuildData::id);
  EXPECT_FALSE(left->member(ids[1])) << "the list of guilds knows it at once";
}

TEST_F(OneGuild, WhoIsThrownOutLearnsItWithoutLooking) {
  arrive(0, "Ada");
  ASSERT_TRUE(found("Rust Buckets", EGuildVerification::AnyoneCanJoin));
  std::string guild = GuildManager::GuildId;
  arrive(1, "Bo");
  ASSERT_EQ(join(guild), GuildManager::JoinAnswer::joined);
  become(0);
  refresh();  // the founder's first is left out
  ASSERT_EQ(step([&](auto done) { GuildManager::kick(ids[1], done); }), GuildAnswer::done);
  become(1);
  ASSERT_TRUE(store());  // as home does
  // Bo never refreshes here. Storing his progress is what brings the news, and it may arrive some
  // time after the store was answered, hence the wait of up to 2000 rounds.
  for (int i = 0; i < 2000 && GuildManager::InGuild(); ++i) frames(1), usleep(2000);
  EXPECT_FALSE(GuildManager::InGuild());
}

TEST_F(OneGuild, WhatASilentServerMissedIsSentAgain) {
  arrive(0, "Ada");
  std::string door = ApiManager::serverBaseUrl;
  ApiManager::serverBaseUrl = "";
  // An answer that makes no sense counts as a failed founding, and the 500 gems from found must
  // still be there.
  StandIn::test = ServerTest::nonsense;
  EXPECT_FALSE(found("Rust Buckets", EGuildVerification::UnableToJoin));
  EXPECT_EQ(DataManager::GetGem(), 500);
  StandIn::test = ServerTest::ok;
  ApiManager::serverBaseUrl = door;
  ASSERT_TRUE(found("Rust Buckets", EGuildVerification::UnableToJoin));
  ApiManager::serverBaseUrl = "http://127.0.0.1:1";
  // Nobody answers at this door, so these 100 points have to be kept for later. Founding and
  // leaving fail as well, and a failed leave must keep the player in the guild.
  GuildManager::PostLevelPoint(100);
  EXPECT_FALSE(found("x", EGuildVerification::AnyoneCanJoin));
  EXPECT_EQ(step([&](auto done) { GuildManager::LeaveGuild(done); }), GuildAnswer::failed);
  ASSERT_TRUE(GuildManager::InGuild());
  ApiManager::serverBaseUrl = door;
  // The kept 100 and these 20, 20 and 10 must arrive once each, which makes the 150 checked below.
  // The loop after it waits until the saved count of unsent points is back at 0.
  for (int points : {20, 20, 10}) GuildManager::PostLevelPoint(points);  // before any was answered
  Saved<int> unsent("temp_point_level_guild_claim", 0);
  for (int i = 0; i < 2000 && unsent != 0; ++i) frames(1), usleep(2000);
  refresh(), refresh();
  EXPECT_EQ(GuildManager::myGuildData().levelPoint, 150);
  EXPECT_EQ(step([&](auto done) { GuildManager::LeaveGuild(done); }), GuildAnswer::done);
  EXPECT_FALSE(GuildManager::InGuild());
}

// Ada plays on with her account on the other machine, where somebody else had played; then on her own again.
TEST_F(OneGuild, GoesWhereItsLeadersAccountGoes) {
  // The code is captured once, when the lambda is made, so later calls carry the same account to
  // whichever machine is named instead of reading that machine's own code.
  auto signIn = [&, code = accountCode::own()](int machine) {
    become(machine);
    accountCode::use(code);
    DataManager::GoogleId = accountCode::idOf(code);
  };
  // Fetches the progress stored under the account and writes it over what this machine holds. It
  // returns false when the fetch fails.
  auto takeOver = [&] {
    return asked<bool>([](auto done) {
      account::requestSynData(
          account::Side::theirs, [done](const DataUserInfor& hers) { hers.SynData(), done(true); }, [done] { done(false); });
    });
  };
  signIn(0);
  arrive(0, "Ada");
  ASSERT_TRUE(found("Rust Buckets", EGuildVerification::UnableToJoin));  // or somebody may join at each full ten minutes
  std::string guild = GuildManager::GuildId;
  // Stores Ada a second time, because her first store came before the guild existed and a takeover
  // could not have brought it along.
  arrive(0, "Ada");
  arrive(1, "Bo");
  // Bo gets a guild of his own, so the first takeover has to replace a different guild and not
  // just fill an empty place.
  ASSERT_TRUE(found("Others", EGuildVerification::AnyoneCanJoin));
  // First the account moves onto Bo's machine, then back to Ada's own. Both times the guild must
  // follow with its single member still leading it, and the server must accept a notice from her.
  for (int machine : {1, 0}) {
    SCOPED_TRACE(machine);
    signIn(machine);
    ASSERT_TRUE(takeOver());
    ASSERT_TRUE(store());
    EXPECT_EQ(GuildManager::GuildId.get(), guild);
    refresh();
    EXPECT_EQ(GuildManager::myGuildData().name, "Rust Buckets");
    EXPECT_EQ(GuildManager::myGuildData().members.size(), 1u);
    EXPECT_EQ(GuildManager::PermissionInGuild(), EPermissionGuild::Leader);
    EXPECT_EQ(step([](auto done) { GuildManager::PostNoti("Here I am", done); }), GuildAnswer::done);
    become(1 - machine);
    refresh();
    EXPECT_TRUE(GuildManager::InGuild()) << "nobody threw her out: she hasn't chosen yet which progress she goes on with";
    become(machine);
  }
}

TEST_F(OneGuild, NobodySpeaksForWhoIsMadeUp) {
  become(0);
  // The id is set by hand and the player never stored, so the request ends as failed, which is not
  // the same as the refusal a known member gets.
  GameRes::SetPlayerId("commander-0");
  EXPECT_EQ(step([](auto done) { GuildManager::LeaveGuild(done); }), GuildAnswer::failed);
}

class Guilds : public PlayerTest {
 protected:
  // The user is "me" unless the query names one, since try_emplace leaves an existing entry alone.
  // To speak for the game's own player, pass GameRes::PlayerId() as userId.
  static std::string ask(const std::string& path, std::map<std::string, std::string> query, const std::string& body = "") {
    query.try_emplace("userId", "me");
    return StandIn::answer({"/api/tank/" + path, query, body}).body;
  }
  static GuildData info() { return *MasterHelper::JsonDeserialize<GuildData>(ask("guildinfor", {})); }
};
TEST_F(Guilds, LiveOnAndFindTheirLeaders) {
  auto all = MasterHelper::JsonDeserialize<std::vector<GuildData>>(ask("listguild", {{"guildKey", ""}, {"page", "0"}}));
  ASSERT_TRUE(all && all->size() >= 20);
  isSound(*all);
  for (const GuildData& guild : *all) {
    EXPECT_GE(guild.members.size(), 5u) << guild.name;
    EXPECT_GT(guild.power(), 0) << guild.name;
    EXPECT_EQ(guild.members[0].permissionInGuild, int(EPermissionGuild::Leader));
  }
  std::string id = ask("createguild", {{"country", "default"}}, R"({"name":"Rust Buckets"})");
  ASSERT_NE(id, "-1");
  EXPECT_EQ(info().members.size(), 1u);
  clocks().utc += kDay;
  EXPECT_GT(info().members.size(), 3u) << "others have joined";
  clocks().utc += kDay;
  GuildData after = info();
  // Level and points are added up, so that a rise in either counts.
  EXPECT_GT(after.levelPoint + after.level, 1) << "and play";
  ASSERT_FALSE(after.guildLog.empty());
  EXPECT_EQ(after.guildLog[0].content, "") << "a day begins it";
  // Goes back one day, lets the server look at the clock, and returns. The activity must not grow,
  // because that day was already played.
  clocks().utc -= kDay, info(), clocks().utc += kDay;
  EXPECT_EQ(info().pointActivity, after.pointActivity) << "nobody lives through a day twice";
  // A server that remembered the farthest day it had seen would stand still for 300 days after the
  // clock is put right. Three ordinary days must be enough for the activity to grow again.
  clocks().utc += 300 * kDay;  // by mistake
  int points = info().pointActivity;
  clocks().utc -= 300 * kDay;
  for (int i = 0; i < 3; ++i) info(), clocks().utc += kDay;
  EXPECT_GT(info().pointActivity, points) << "turning the clock back doesn't stop them";
  ask("requestleaveguild", {{"country", "default"}});
  EXPECT_EQ(info().status, -1);
}

TEST_F(Guilds, CountOnceWhatWasSentTwice) {
  GuildManager::RequestJoinGuild("", [](auto) {});
  frames(5);
  ASSERT_TRUE(GuildManager::InGuild());
  // In this mode the server gets the message but its answer is lost, so the game has to send again
  // without knowing that it was counted.
  StandIn::test = ServerTest::lost;
  GuildManager::PostLevelPoint(20), GuildManager::PostDameAttackGuildBossInDay(1000);
  pass(5);
  GuildManager::PostLevelPoint(3);
  pass(10);
  StandIn::test = ServerTest::ok;
  // The same amounts as before on purpose: they are new points, not a repeat. The server must end
  // at 20 + 3 + 20 = 43 points and 1000 + 1000 = 2000 damage; counting a resend would give more,
  // and dropping equal amounts would give 23.
  GuildManager::PostLevelPoint(20), GuildManager::PostDameAttackGuildBossInDay(1000);
  pass(1);
  auto all = MasterHelper::JsonDeserialize<GuildData>(ask("guildinfor", {{"userId", GameRes::PlayerId()}}));
  EXPECT_EQ(all->member(GameRes::PlayerId())->pointActivityInGuild, 43);
  EXPECT_EQ(all->member(GameRes::PlayerId())->dameAttackBoss, 2000);
  ask("requestleaveguild", {{"userId", GameRes::PlayerId()}});
}

// He carries it upwards as his damage grows, and others do more to keep ahead.
TEST_F(Guilds, WithAStrongPlayerFindOthersAhead) {
  std::string id = MasterHelper::JsonDeserialize<GuildData>(ask("requestjoinguild", {{"guildId", ""}}))->id;
  std::vector<int> places;
  double damage = 500'000;
  // Moves to one minute past the next midnight UTC. At ten o'clock, for example, that adds 14
  // hours and a minute.
  clocks().utc += kDay - clocks().utc % kDay + kMinute;  // he fights as soon as a day begins, on Mondays too
  // Damage grows by a fifth a day, from 500,000 to about 57 million on the last of the 27 days,
  // which still fits the int it is sent as.
  for (int day = 0; day < 27; ++day, clocks().utc += kDay, damage *= 1.2) {
    ask("updateuseringuild", {{"guildId", id}, {"status", "0"}, {"dameAttackBoss", std::to_string(int(damage))}});
    ask("updateuseringuild", {{"guildId", id}, {"status", "0"}, {"pointActivityInGuild", "120"}});  // all quests of a day
    auto all = *MasterHelper::JsonDeserialize<std::vector<GuildData>>(ask("rankbydameattackbossguild", {}));
    // Places count from 1, so a smaller number is better. The guild must climb between the third
    // day and the last, yet never come first.
    places.push_back(int(std::ranges::find(all, id, &GuildData::id) - all.begin()) + 1);
    EXPECT_GT(places.back(), 1) << day;
  }
  EXPECT_LT(places.back(), places[2]);
  GuildData guild = info();
  // The player's own activity has to lie strictly between the laziest and the busiest member.
  auto [least, most] = std::ranges::minmax(guild.members, {}, &DataUserInfor::pointActivityInGuild);
  int own = guild.member("me")->pointActivityInGuild;
  EXPECT_LT(least.pointActivityInGuild, own);
  EXPECT_GT(most.pointActivityInGuild, own) << "some are busier still";
}

TEST_F(Guilds, AreFoundedWholeOrNotAtAll) {
  // Asks the server once beforehand, because a trigger can be put only on a table that already
  // exists.
  ask("listguild", {{"guildKey", ""}});
  Database db(files::folder() + "/guild-server.db", "");
  // Makes the insert into guild fail halfway through a founding. The answer must then be empty and
  // the error logged.
  db.run("CREATE TRIGGER full BEFORE INSERT ON guild BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
  EXPECT_EQ(ask("createguild", {}, R"({"name":"Rust Buckets"})"), "");
  EXPECT_NE(takeErrors(), "");
  db.run("DROP TRIGGER full");
  // The same user founds the same guild again. This works only if the failed try left nothing
  // behind that would count as being in a guild already.
  EXPECT_NE(ask("createguild", {}, R"({"name":"Rust Buckets"})"), "-1");
}

// The game ends, or gives up, before it learns that the guild stands.
TEST_F(Guilds, ArePaidForWhenTheFounderLearnsOfThem) {
  DataManager::AddGem(500, 0, "test", false);
  GuildData wanted;
  wanted.name = "Rust Buckets";
  StandIn::test = ServerTest::silent;
  GuildManager::CreateGuild(wanted, [](auto) {});
  StandIn::test = ServerTest::ok;
  // The game's own request got no answer, so the guild is founded here in the player's name behind
  // its back. When the game asks next, it must enter the guild and pay the price exactly once.
  ask("createguild", {{"userId", GameRes::PlayerId()}}, R"({"name":"Rust Buckets"})");
  GuildManager::requestAccepted();
  frames(5);
  EXPECT_TRUE(GuildManager::InGuild());
  EXPECT_EQ(DataManager::GetGem(), 500 - guildTables().priceCreateGuild);
}

// The server founded it, and its answer got lost.
TEST_F(Guilds, AreFoundedAlsoWhenTheAnswerIsLost) {
  DataManager::AddGem(500, 0, "test", false);
  GuildData wanted;
  wanted.name = "Rust Buckets";
  std::optional<GuildManager::Founding> founding;
  StandIn::test = ServerTest::lost;
  GuildManager::CreateGuild(wanted, [&](GuildManager::Founding how) { founding = how; });
  frames(5);
  StandIn::test = ServerTest::ok;
  // Gives the game time to get over the lost answer. The callback must then report done, although
  // the guild was founded by a request whose answer never came.
  pass(11);
  EXPECT_EQ(founding, GuildManager::Founding::done);
  EXPECT_TRUE(GuildManager::InGuild());
}
TEST_F(Guilds, GetTheLastFightOfADayTheNextDay) {
  ask("createguild", {{"userId", GameRes::PlayerId()}}, R"({"name":"Rust Buckets"})");
  GuildManager::RequestJoinGuild("", [](auto) {});
  frames(5);
  // The damage is turned down while the old day lasts, and the change of day runs before it could
  // be delivered. The refresh afterwards must bring the guild exactly 500, neither dropped nor
  // doubled.
  StandIn::test = ServerTest::refuse;
  GuildManager::PostDameAttackGuildBossInDay(500);
  frames(5);
  newDay::onGuild();
  frames(5);
  StandIn::test = ServerTest::ok;
  GuildManager::refresh();
  frames(10);
  EXPECT_EQ(GuildManager::myGuildData().dameAttackBoss, 500);
}

TEST_F(Guilds, KeepWhomABrokenAnswerLeftOut) {
  ask("createguild", {{"userId", GameRes::PlayerId()}}, R"({"name":"Rust Buckets"})");
  GuildManager::RequestJoinGuild("", [](auto) {});
  frames(5);
  ASSERT_TRUE(GuildManager::InGuild());
  Database db(files::folder() + "/guild-server.db", "");
  // Renames the user in his seat, so the server no longer finds him and the game takes him for
  // someone outside. The prefix can be undone, so the same seat is given back below.
  db.run("UPDATE seat SET user = 'x' || user WHERE user = ?", GameRes::PlayerId());
  GuildManager::refresh();
  frames(5);
  ASSERT_FALSE(GuildManager::InGuild());
  db.run("UPDATE seat SET user = ?1 WHERE user = 'x' || ?1", GameRes::PlayerId());
  // With the seat restored, asking whether he was accepted is enough to get him back in, with no
  // new request to join.
  GuildManager::requestAccepted();
  frames(5);
  EXPECT_TRUE(GuildManager::InGuild());
}
