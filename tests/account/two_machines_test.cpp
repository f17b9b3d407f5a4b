// One player, one account, and machines that all have some progress of their own: a save replaces only what it has grown from.
#include "tests/server/two_machines.h"
#include "account/account.h"
#include "account/save_marks.h"
#include "engine/core/log.h"
#include "guild/guild_manager.h"
#include "sdk/account_code.h"
#include "sdk/sign_in.h"
#include "server/single_ton_api.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

using account::Answer;

// Plays one player on several machines and checks whether the account takes each save. A post is
// settled when the save has grown from the stored one, and answered with otherProgress when the
// stored one is news to this machine. takeTheirs and keepMine end such a conflict: both add the
// stored save's last mark to this machine's marks, so that the next post is accepted. Some tests
// put their questions straight to StandIn instead, with marks of their choosing.
struct APIUser : SingleTonApi<APIUser, DataUserInfor> {
  void Request(const std::string& id, CallBack done) { PostRequest("/api/tank/getuserinfo", {{"userid", id}}, 10, std::move(done)); }
};

class OneAccount : public TwoMachines {
 protected:
  // Switches the machine first, as all that follows acts on the current one. The first machine to
  // sit down lends its own code to the account, and the later ones use the same.
  void sitDownAt(int machine) {
    become(machine);
    if (code.empty()) code = accountCode::own();
    accountCode::use(code);
    DataManager::GoogleId = accountCode::idOf(code);
  }
  // Makes a call with callbacks into one that waits. The outer optional is empty until an answer
  // came, the inner one when it was a failure; so a failure is stored as a typed empty optional,
  // since nullopt would leave the outer one empty. The shared pointer keeps the place alive for a
  // late callback.
  template <class Reply>
  std::optional<Reply> asked(std::function<void(std::function<void(Reply)> done, std::function<void()> failed)> ask) {
    auto came = std::make_shared<std::optional<std::optional<Reply>>>();
    ask([came](Reply answer) { *came = std::optional(answer); }, [came] { *came = std::optional<Reply>(); });
    return wait(came);
  }
  Answer check() {
    return *asked<Answer>([](auto done, auto) { account::requestSocialLogin(done); });
  }
  std::optional<DataUserInfor> syn(account::Side side) {
    return asked<DataUserInfor>([=](auto done, auto failed) { account::requestSynData(side, done, failed); });
  }
  Answer post() {
    return *asked<Answer>([](auto done, auto) { account::postDataUser(false, done); });
  }
  // Adds to the level, which is 1 on a fresh machine: play(8) makes it 9. A negative number takes
  // levels away.
  void play(int levels) { GameRes::SetLevel(Level_type::Normal, GameRes::GetLevel(Level_type::Normal) + levels); }
  int level() { return GameRes::GetLevel(Level_type::Normal); }
  int levelOfAccount() { return syn(account::Side::look)->level; }
  // Notes the last mark of the stored save, applies the save, and only then grows from that mark.
  // If the save can't be had, the marks stay as they were and the next post is still refused.
  void takeTheirs() {
    std::string seen = saveMarks::lastOf(*syn(account::Side::look));
    auto taken = syn(account::Side::theirs);
    ASSERT_TRUE(taken && taken->whole());
    taken->SynData();
    saveMarks::grow(seen);
  }
  // Applies nothing: it only notes that the stored save was seen, so that the next post may
  // replace it.
  void keepMine() { saveMarks::grow(saveMarks::lastOf(*syn(account::Side::look))); }
  // A save that this process answers itself, as the server would.
  static std::string send(const std::string& id, const std::string& marks, const std::string& proof) {
    DataUserInfor save;
    save.userId = id;
    save.userPlayerPrefs = R"({"others":{)" + (marks.empty() ? "" : R"("save_marks":")" + marks + "\"") + "}}";
    ServerQuestion asked{"/api/tank/saveuserinfo", {{"userid", id}}, MasterHelper::JsonSerializeObject(save), proof};
    return MasterHelper::JsonDeserialize<DataUserInfor>(StandIn::answer(asked).body)->status;
  }
  static int role(const std::string& id) {  // in his guild
    auto guild = MasterHelper::JsonDeserialize<GuildData>(StandIn::answer({"/api/tank/guildinfor", {{"userId", id}}, ""}).body);
    return guild && guild->member(id) ? guild->member(id)->permissionInGuild : -1;
  }
  static int found(const std::string& id) {  // a guild; his role in it
    GuildData wanted;
    wanted.name = "Rust Buckets";
    StandIn::answer({"/api/tank/createguild", {{"userId", id}}, MasterHelper::JsonSerializeObject(wanted)});
    return role(id);
  }

  std::string code;
};

TEST_F(OneAccount, IsCarriedToAndFro) {
  sitDownAt(0);
  GameRes::SetPlayerName("Ada");
  ASSERT_EQ(post(), Answer::settled);
  EXPECT_EQ(check(), Answer::settled);
  for (int turn = 1; turn <= 5; ++turn) {
    SCOPED_TRACE(turn);
    sitDownAt(turn % 2);
    // The other machine saved last, so this one is refused until it takes that save. Turn 1 finds
    // level 1 and no gold, and leaves level 2 and 100 gold for turn 2.
    ASSERT_EQ(post(), Answer::otherProgress);
    EXPECT_EQ(levelOfAccount(), turn);
    EXPECT_EQ(syn(account::Side::look)->googleId, "") << "nobody needs to know by what the other signs in";
    takeTheirs();
    EXPECT_EQ(GameRes::PlayerName(), "Ada");
    EXPECT_EQ(level(), turn);
    EXPECT_EQ(DataManager::GetGold(), 100 * (turn - 1));
    play(1);
    DataManager::AddCoin(100, 0, "test", false);
    ASSERT_EQ(post(), Answer::settled);
    EXPECT_EQ(check(), Answer::settled);
  }
}

TEST_F(OneAccount, GoesOnWhereTheLastSaveCameFrom) {
  sitDownAt(0);
  play(8);
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(1);
  takeTheirs();
  sitDownAt(0);
  play(6);
  // Level 9 and 6 more make 15. Taking over alone stores nothing, so this machine still goes on
  // from its own last save.
  EXPECT_EQ(post(), Answer::settled) << "the other machine has stored nothing yet";
  sitDownAt(1);
  play(1);
  EXPECT_EQ(post(), Answer::otherProgress);
  EXPECT_EQ(levelOfAccount(), 15);
  keepMine();
  EXPECT_EQ(post(), Answer::settled);
  sitDownAt(0);
  EXPECT_EQ(post(), Answer::otherProgress);
  EXPECT_EQ(levelOfAccount(), 10);
}
TEST_F(OneAccount, IsntAskedForWhenNobodyPlayedElsewhere) {
  sitDownAt(0);
  play(8);
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(1);
  // With no address the game answers itself, so this save stays off the common server, which still
  // has level 9 from the first machine.
  ApiManager::serverBaseUrl = std::string();
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(1);
  std::string seen = saveMarks::lastOf(*syn(account::Side::look)), before = GameRes::PlayerId();
  ASSERT_TRUE(account::takeOver(*syn(account::Side::theirs), seen));
  for (int i = 0; i < 2000 && GameRes::PlayerId() == before; ++i) frames(1);
  ASSERT_EQ(level(), 9);
  for (int i = 0; i < 100 && check() != Answer::settled; ++i) usleep(10'000);  // sent by itself
  ApiManager::serverBaseUrl = std::string();
  EXPECT_EQ(post(), Answer::settled) << "he has ended what this machine had, also for when he plays alone";
  sitDownAt(0);
  play(1);
  EXPECT_EQ(post(), Answer::settled);
  sitDownAt(1);
  EXPECT_EQ(post(), Answer::otherProgress);
}
TEST_F(OneAccount, IsntAskedForWhoPlaysAloneNowAndThen) {
  sitDownAt(0);
  for (const std::string& server : {address, std::string(), address, std::string()}) {
    ApiManager::serverBaseUrl = server;
    for (int i = 0; i < 3; ++i) {
      play(1);
      EXPECT_EQ(post(), Answer::settled);
    }
  }
}
// What he chose to keep replaces what he saw, not what came later.
TEST_F(OneAccount, AsksAgainWhenItWentOnMeanwhile) {
  sitDownAt(0);
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(1);
  // Covers the first save alone. The next one from machine 0 has a mark that this machine hasn't
  // seen, so its post is refused.
  keepMine();
  sitDownAt(0);
  play(30);
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(1);
  EXPECT_EQ(post(), Answer::otherProgress);
}
// What he left on the first machine isn't newer because he has just opened the game there.
TEST_F(OneAccount, KnowsWhenItWasPlayed) {
  auto here = [] { return saveMarks::lastPlayed(DataUserInfor::withSave()); };
  sitDownAt(0);
  ASSERT_EQ(post(), Answer::settled);
  int64_t first = clocks().utc;
  sitDownAt(1);
  takeTheirs();
  clocks().utc += kDay;
  ASSERT_EQ(post(), Answer::settled);
  EXPECT_EQ(here(), first) << "taken over, and not played yet";
  DataManager::AddCoin(4720, 0, "test", false);
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(0);
  clocks().utc += kDay;
  ASSERT_EQ(post(), Answer::otherProgress);
  EXPECT_EQ(here(), first);
  // The coins came one day after the first save. The second day that the clock went on had no play
  // in it and doesn't count.
  EXPECT_EQ(saveMarks::lastPlayed(*syn(account::Side::look)), first + kDay);
}
TEST_F(OneAccount, IsntReplacedByWhatADamagedSaveLeft) {
  sitDownAt(0);
  play(19);
  ASSERT_EQ(post(), Answer::settled);
  play(-11);
  // The level fell from 20 to 9. Without its marks the machine can't show that its save grew from
  // the stored one, though both are its own.
  saveMarks::forget();
  EXPECT_EQ(post(), Answer::otherProgress);
  takeTheirs();
  EXPECT_EQ(level(), 20);
  EXPECT_EQ(post(), Answer::settled) << "his own, under a new id";
}
TEST_F(OneAccount, HoldsWhatArrivedWithoutAnAnswer) {
  sitDownAt(0);
  ASSERT_EQ(post(), Answer::settled);
  // Puts the marks back as they were before the post and adds just the newest one, which is all
  // that a game has when it sent a save and heard nothing.
  auto lost = [&] {  // the server has it, and the game doesn't know
    std::string marks = settings().get("save_marks", "");
    ASSERT_EQ(post(), Answer::settled);
    settings().set("save_marks", marks + " " + saveMarks::last());
  };
  lost();
  play(1);
  EXPECT_EQ(post(), Answer::settled);
}
TEST_F(OneAccount, FromBeforeMarksIsReplacedByItsPlayerAlone) {
  become(0);
  std::string proof = accountCode::own(), ada(36, 'a'), other(36, 'b');
  // An empty status means accepted. This save has no marks, so nobody can show that he grew from
  // it: the other id is refused, its own goes on. Once mark 2 is stored, "1" lacks it and is
  // refused, while "1 2 3" contains it and is accepted even from the other id.
  EXPECT_EQ(send(ada, "", proof), "");
  EXPECT_NE(send(other, "1", proof), "");
  EXPECT_EQ(send(ada, "2", proof), "");
  EXPECT_NE(send(ada, "1", proof), "");
  EXPECT_EQ(send(other, "1 2 3", proof), "");
}

TEST_F(OneAccount, IsNobodyElses) {
  sitDownAt(0);
  ASSERT_EQ(post(), Answer::settled);
  auto seen = ask<APIUser, DataUserInfor>(GameRes::PlayerId());
  ASSERT_TRUE(seen && seen->tanks);
  EXPECT_EQ(seen->googleId + seen->userPlayerPrefs + seen->userResources, "") << "others see how he plays, and no more";
  std::string his = DataManager::GoogleId;
  become(1);
  DataManager::GoogleId = his;  // he only says so
  EXPECT_FALSE(syn(account::Side::theirs));
}
TEST_F(OneAccount, OpensTheDoorToAMachineThatLostItsKey) {
  sitDownAt(0);
  ASSERT_EQ(post(), Answer::settled);
  files::remove("server-key");
  EXPECT_EQ(post(), Answer::settled);
  become(1);
  std::string thief = accountCode::own();
  become(0);
  std::string his = GameRes::PlayerId();
  become(1);
  GameRes::SetPlayerId(his);
  EXPECT_EQ(post(), Answer::none) << "a code, but not that player's";
  EXPECT_NE(GameRes::PlayerId(), his);
  EXPECT_EQ(post(), Answer::settled) << "he isn't locked out, but goes on as another one";
}
TEST_F(OneAccount, OpensTheDoorToWhoHasntChosenYet) {
  sitDownAt(0);
  ASSERT_EQ(post(), Answer::settled);
  sitDownAt(1);
  ASSERT_EQ(post(), Answer::otherProgress);
  files::remove("server-key");
  EXPECT_EQ(post(), Answer::otherProgress);
}
// A folder that was copied before there were codes: the same player twice, with an account each.
TEST_F(OneAccount, IsntReplacedByACopyWithAnAccountOfItsOwn) {
  sitDownAt(0);
  play(19);
  ASSERT_EQ(post(), Answer::settled);
  std::string id = GameRes::PlayerId(), key = *files::read("server-key");
  become(1);
  GameRes::SetPlayerId(id);
  files::write("server-key", key);
  // Id and key are the same as on machine 0, but the code is the copy's own, so it meets the
  // stored save from another account.
  DataManager::GoogleId = accountCode::idOf(accountCode::own());
  EXPECT_EQ(post(), Answer::otherProgress);
  EXPECT_EQ(levelOfAccount(), 20);
  takeTheirs();
  EXPECT_EQ(post(), Answer::settled);
  sitDownAt(0);
  EXPECT_EQ(post(), Answer::settled) << "nobody else has this account";
}
// His guild and his ranks go with him, but never in place of what the player has there.
TEST_F(OneAccount, TakesHisPlacesAlong) {
  // Static, because the listener stays registered after the test and still uses it.
  static std::map<std::string, std::string> places;  // as a feature of the server keeps what belongs to a player
  onPlayerMoved.listenForever([](auto& from, auto& to) { places[to] = places[from]; });
  sitDownAt(0);
  ApiManager::serverBaseUrl = std::string();  // the game itself answers
  std::string ada = GameRes::PlayerId();
  places[ada] = "guild";
  ASSERT_EQ(post(), Answer::settled);
  takeTheirs();
  EXPECT_NE(GameRes::PlayerId(), ada);
  EXPECT_FALSE(places.contains(GameRes::PlayerId())) << "nothing is stored yet: he may still go on as before";
  ASSERT_EQ(post(), Answer::settled);
  EXPECT_EQ(places[GameRes::PlayerId()], "guild");
}
// A server that ends when the account is his already, and the guild still has its leader under the former id.
TEST_F(OneAccount, TakesHisPlacesAlongThoughTheServerEnds) {
  namespace fs = std::filesystem;
  static TemporaryFolder ended;
  constexpr auto kOver = fs::copy_options::overwrite_existing;
  become(0);
  std::string proof = accountCode::own(), former(36, 'a'), later(36, 'b');
  send(former, "1", proof);
  int leads = found(former);
  ASSERT_GT(leads, 0);
  // A copy from before the move. The listener then puts only the account's database over it, so
  // the copy is a server that stopped between two steps: the account has moved, the guild hasn't.
  fs::copy(files::folder(), ended.path);
  onPlayerMoved.listenForever([](auto&, auto&) {
    static bool isFirst = true;
    if (!std::exchange(isFirst, false)) return;
    // Recent commits may be in the -wal file alone, so both go together. The -shm file is an index
    // of the former -wal; without it SQLite builds a new one.
    for (const char* file : {"account-server.db", "account-server.db-wal"})
      fs::copy_file(files::folder() + "/" + file, ended.path + "/" + file, kOver);
    fs::remove(ended.path + "/account-server.db-shm");
  });
  ASSERT_EQ(send(later, "1 2", proof), "");
  EXPECT_EQ(role(later), leads);
  files::useFolder(ended.path);
  ASSERT_EQ(role(later), -1);
  send(std::string(36, 'c'), "", "");
  EXPECT_EQ(role(later), leads) << "whoever saves next";
  EXPECT_EQ(role(former), -1);
}
TEST_F(OneAccount, TakesHisPlacesAlongOnceTheyCanBeWritten) {
  become(0);
  std::string proof = accountCode::own(), first(36, 'a'), second(36, 'b'), third(36, 'c');
  send(first, "1", proof);
  int leads = found(first);
  ASSERT_GT(leads, 0);
  {
    Database other(files::folder() + "/guild-server.db", "");  // somebody copies it
    // Takes the write lock, so the guild can't be written while the save itself is accepted. The
    // lock ends with the block, as the connection does.
    other.run("BEGIN IMMEDIATE");
    ASSERT_EQ(send(second, "1 2", proof), "");
    ASSERT_NE(takeErrors().find("locked"), std::string::npos);
  }
  // The guild is still under the first id, as the move to the second failed. It has to reach the
  // third all the same.
  ASSERT_EQ(send(third, "1 2 3", proof), "");
  EXPECT_EQ(role(third), leads);
}

TEST(AccountCode, KnowsMistakes) {
  std::string code = "ABCDEFGHJKLM";
  int sound = 0;
  // The letters without I, O and Q. The loop stops at the first one that makes the code valid and
  // leaves it in place for the checks below.
  for (char last : std::string("ABCDEFGHJKLMNPRSTUVWXYZ")) {
    code.back() = last;
    sound += accountCode::read(code).has_value();
    if (accountCode::read(code)) break;
  }
  ASSERT_EQ(sound, 1);
  EXPECT_EQ(accountCode::read("abcd efgh jkl" + std::string(1, char(code.back() + 32)) + " "), code);
  EXPECT_EQ(accountCode::read(accountCode::shown(code)), code);
  // Leaves out the last letter, which was chosen to fit the others. Swapping two equal neighbours
  // changes nothing, so that case is let through.
  for (size_t i = 0; i + 1 < code.size(); ++i) {
    std::string swapped = code, other = code;
    std::swap(swapped[i], swapped[i + 1]);
    other[i] = other[i] == 'Z' ? 'Y' : 'Z';
    EXPECT_TRUE(swapped == code || !accountCode::read(swapped)) << swapped;
    EXPECT_FALSE(accountCode::read(other)) << other;
  }
  for (const char* wrong : {"", "ABCD", "ABCD EFGH JKL0", "ABCDEFGHJKLMN"}) EXPECT_FALSE(accountCode::read(wrong)) << wrong;
}
