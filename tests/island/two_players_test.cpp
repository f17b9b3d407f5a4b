// Two copies of the game raid each other through a server of their own.
#include "engine/core/log.h"
#include "island/raid_calls.h"
#include "mail/mail.h"
#include "rankings/rankings.h"
#include "tests/server/two_machines.h"

// Its own id in the address, and whatever is in the record.
class APISaveUnderOwnName : public SingleTonApi<APISaveUnderOwnName, int> {
 public:
  // The address names the player who is asking, while the record may carry the id of somebody
  // else.
  void Request(const DataUser& user, CallBack callBack) {
    PostJson("/api/save-user", {{"userId", GameRes::PlayerId()}}, MasterHelper::JsonSerializeObject(user), 10, std::move(callBack));
  }
};

class APISaveAnything : public SingleTonApi<APISaveAnything, int> {
 public:
  void Request(const std::string& json, CallBack callBack) { PostJson("/api/save-user", {}, json, 10, std::move(callBack)); }
};

class TwoPlayers : public TwoMachines {};

TEST_F(TwoPlayers, MeetInTheRankingsAndGetTheirMail) {
  constexpr auto kSurvival = EClickRankType::RANK_SURVIVAL;
  // The flag is shared with the callback, which may still come after this has given up. The wait
  // lasts at least 2000 * 2 ms = 4 seconds, with a frame in each turn so that answers can be
  // delivered.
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
    // Ada gets 900 and Bert 899, so she has to come first in the ranking.
    DataManager::SurvivalHighScore = 900 - player;
    // Both players live in one process, so the mail of the first would otherwise still be there
    // for the second.
    mailData() = {};
    arrives([&](auto done) { rankings::request(kSurvival, [done](bool) { done(); }); });
    arrives([](auto done) { getMailData([done](bool) { done(); }); });
    EXPECT_EQ(mailData().allMails.size(), 1u);
  }
  auto players = rankings::known(kSurvival).data;
  ASSERT_FALSE(players.empty());
  EXPECT_EQ(players[0].name, "Ada");
}

TEST_F(TwoPlayers, MayRaidThroughAServerOfItsOwn) {
  become(0);
  // Nobody is expected to answer here, so saving fails. It works once raidBaseUrl is set, although
  // this address stays as it is.
  ApiManager::serverBaseUrl = std::string("http://127.0.0.1:1");
  EXPECT_EQ((ask<APIRequestSaveDataUser, int>(DataUser::GetMyData())), std::nullopt);
  ApiManager::raidBaseUrl = address + "/api";
  EXPECT_EQ((ask<APIRequestSaveDataUser, int>(DataUser::GetMyData())), 1);
}

TEST_F(TwoPlayers, RaidEachOtherAndNobodySpeaksForAnother) {
  using Users = std::vector<DataUser>;
  // Stops the test before any call if the server isn't on this machine.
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
  // The loop ended with player 1, so this is Bert raiding Ada.
  APIPostResultMatch::Instance().Request(ids[0], 1, 80);

  DataUser other = DataUser::GetMyData();
  other.userId = ids[0];
  other.sumStar = 9999;
  EXPECT_FALSE((ask<APIRequestSaveDataUser, int>(other))) << "it has another key";
  EXPECT_FALSE((ask<APISaveUnderOwnName, int>(other)));
  // The name of the field is in capitals here, and another spelling must not get round the check
  // of the id either.
  EXPECT_FALSE((ask<APISaveAnything, int>(R"({"USERID": ")" + ids[0] + R"(", "name": "Bert"})")));

  become(0);
  auto attackers = ask<APIRequestAttackHistory, Users>(0);
  ASSERT_TRUE(attackers);
  // One raider with his own name: the records that were refused have left no trace.
  ASSERT_EQ(attackers->size(), 1u);
  EXPECT_EQ(attackers->at(0).name, "Bert");
  EXPECT_EQ(attackers->at(0).country, "default") << "else the flag of \"de\"";
  EXPECT_EQ(attackers->at(0).pointMinus, 80);
}
