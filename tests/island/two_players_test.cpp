// Two copies of the game raid each other through a server of their own.
#include <unistd.h>

#include "engine/core/log.h"
#include "engine/outside/http.h"
#include "engine/state/files.h"
#include "island/raid_calls.h"
#include "mail/mail.h"
#include "rankings/rankings.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

// Its own id in the address, and whatever is in the record.
class APISaveUnderOwnName : public SingleTonApi<APISaveUnderOwnName, int> {
 public:
  void Request(const DataUser& user, CallBack callBack) {
    PostJson("/api/save-user", {{"userId", GameRes::PlayerId()}}, MasterHelper::JsonSerializeObject(user), 10, std::move(callBack));
  }
};

class APISaveAnything : public SingleTonApi<APISaveAnything, int> {
 public:
  void Request(const std::string& json, CallBack callBack) { PostJson("/api/save-user", {}, json, 10, std::move(callBack)); }
};

class TwoPlayers : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    setenv("no_proxy", "127.0.0.1", 1);
    before = files::folder();
    auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quelmora";
    server = popen(("exec " + game.string() + " --serve 0 --data " + folders[2].path + " 2>/dev/null & echo $!; wait").c_str(), "r");
    char line[64] = "";
    std::fgets(line, sizeof line, server);
    process = std::atoi(line);
    std::fgets(line, sizeof line, server);
    address = std::string(line).substr(0, std::strcspn(line, "\n"));
  }
  void TearDown() override {
    stopHttp();
    kill(process, SIGTERM);
    pclose(server);
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  // From now on this is that player's machine.
  void become(int player) {
    settings().close();
    files::useFolder(folders[player].path);
    settings().open(folders[player].path);
    ApiManager::serverBaseUrl = address;
  }
  template <class Answer>
  std::optional<Answer> wait(const std::shared_ptr<std::optional<std::optional<Answer>>>& came) {
    for (int i = 0; i < 2000 && !*came; ++i) {
      frames(1);
      usleep(2000);
    }
    return came->value_or(std::nullopt);
  }
  template <class Api, class Answer, class... Words>
  std::optional<Answer> ask(Words... words) {
    auto came = std::make_shared<std::optional<std::optional<Answer>>>();
    Api::Instance().Request(words..., [came](const std::optional<Answer>& answer) { *came = answer; });
    return wait(came);
  }

  TemporaryFolder folders[3];
  std::string before, address;
  FILE* server = nullptr;
  int process = 0;
};

TEST_F(TwoPlayers, MeetInTheRankingsAndGetTheirMail) {
  constexpr auto kSurvival = EClickRankType::RANK_SURVIVAL;
  auto arrives = [&](auto ask) {
    auto came = std::make_shared<bool>(false);
    ask([came] { *came = true; });
    for (int i = 0; i < 2000 && !*came; ++i) {
      frames(1);
      usleep(2000);
    }
  };
  for (int player : {0, 1}) {
    become(player);
    GameRes::SetPlayerName(player ? "Bert" : "Ada");
    DataManager::SurvivalHighScore = 900 - player;
    mailData() = {};
    arrives([&](auto done) { rankings::request(kSurvival, done); });
    arrives([](auto done) { getMailData(done); });
    EXPECT_EQ(mailData().allMails.size(), 1u);
  }
  auto players = rankings::known(kSurvival).data;
  ASSERT_FALSE(players.empty());
  EXPECT_EQ(players[0].name, "Ada");
}

TEST_F(TwoPlayers, RaidEachOtherAndNobodySpeaksForAnother) {
  using Users = std::vector<DataUser>;
  ASSERT_TRUE(address.starts_with("http://127.0.0.1:")) << address;
  std::string ids[2];
  for (int player : {0, 1}) {
    become(player);
    GameRes::SetPlayerName(player ? "Bert" : "Ada");
    ids[player] = GameRes::PlayerId();
    EXPECT_EQ((ask<APIRequestSaveDataUser, int>(DataUser::GetMyData())), 1);
  }
  auto ranking = ask<APIRequestRanking, Users>(0, 0);
  ASSERT_TRUE(ranking);
  APIPostResultMatch::Instance().Request(ids[0], 1, 80);

  DataUser other = DataUser::GetMyData();
  other.userId = ids[0];
  other.sumStar = 9999;
  EXPECT_FALSE((ask<APIRequestSaveDataUser, int>(other))) << "it has another key";
  EXPECT_FALSE((ask<APISaveUnderOwnName, int>(other)));
  EXPECT_FALSE((ask<APISaveAnything, int>(R"({"USERID": ")" + ids[0] + R"(", "name": "Bert"})")));

  become(0);
  auto attackers = ask<APIRequestAttackHistory, Users>(0);
  ASSERT_TRUE(attackers);
  ASSERT_EQ(attackers->size(), 1u);
  EXPECT_EQ(attackers->at(0).name, "Bert");
  EXPECT_EQ(attackers->at(0).country, "default") << "else the flag of \"de\"";
  EXPECT_EQ(attackers->at(0).pointMinus, 80);
}
