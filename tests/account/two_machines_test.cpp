// One player, one account, two machines: he plays in turn, and always finds what he did last.
#include "tests/server/two_machines.h"
#include "account/account.h"
#include "sdk/sign_in.h"
#include "server/single_ton_api.h"
#include "server/standin/standin.h"

struct APIUser : SingleTonApi<APIUser, DataUserInfor> {
  void Request(const std::string& id, CallBack done) { PostRequest("/api/tank/getuserinfo", {{"userid", id}}, 10, std::move(done)); }
};

class OneAccount : public TwoMachines {
 protected:
  void sitDownAt(int machine) {
    become(machine);
    files::write("signed-in-games", "free");
    DataManager::GoogleId = "free";
  }
  // What came, or none when it failed.
  template <class Answer>
  std::optional<Answer> asked(std::function<void(std::function<void(Answer)> done, std::function<void()> failed)> ask) {
    auto came = std::make_shared<std::optional<std::optional<Answer>>>();
    ask([came](Answer answer) { *came = std::optional(answer); }, [came] { *came = std::optional<Answer>(); });
    return wait(came);
  }
  std::optional<account::Check> check() {
    return asked<account::Check>([](auto done, auto failed) { account::requestSocialLogin(done, failed); });
  }
  std::optional<DataUserInfor> syn(account::Side side) {
    return asked<DataUserInfor>([=](auto done, auto failed) { account::requestSynData(side, done, failed); });
  }
  bool post() {
    return asked<bool>([](auto done, auto failed) {
             account::postDataUser(
                 false, [done] { done(true); }, failed);
           })
        .has_value();
  }
};

TEST_F(OneAccount, IsCarriedToAndFro) {
  sitDownAt(0);
  GameRes::SetPlayerName("Ada");
  ASSERT_TRUE(post());
  EXPECT_EQ(check(), account::Check::settled);
  for (int turn = 1; turn <= 5; ++turn) {
    SCOPED_TRACE(turn);
    sitDownAt(turn % 2);
    ASSERT_EQ(check(), account::Check::otherProgress);
    auto seen = syn(account::Side::look);
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->level, turn);
    EXPECT_EQ(seen->googleId, "") << "nobody needs to know by what the other signs in";
    auto taken = syn(account::Side::theirs);
    ASSERT_TRUE(taken && taken->whole());
    taken->SynData();
    EXPECT_EQ(GameRes::PlayerName(), "Ada");
    EXPECT_EQ(GameRes::GetLevel(Level_type::Normal), turn);
    EXPECT_EQ(DataManager::GetGold(), 100 * (turn - 1));
    GameRes::SetLevel(Level_type::Normal, turn + 1);
    DataManager::AddCoin(100, 0, "test", false);
    ASSERT_TRUE(post());
    EXPECT_EQ(check(), account::Check::settled);
  }
}

TEST_F(OneAccount, IsNobodyElses) {
  sitDownAt(0);
  ASSERT_TRUE(post());
  auto seen = ask<APIUser, DataUserInfor>(GameRes::PlayerId());
  ASSERT_TRUE(seen && seen->tanks);
  EXPECT_EQ(seen->googleId + seen->userPlayerPrefs + seen->userResources, "") << "others see how he plays, and no more";
  sitDownAt(1);
  files::remove("signed-in-games");  // he only says so
  EXPECT_EQ(check(), account::Check::refused);
  EXPECT_FALSE(syn(account::Side::theirs));
}
// His id is seen by others, who may be quicker than he.
TEST_F(OneAccount, GivesTheNewIdToTheMachineThatAsked) {
  sitDownAt(0);
  ASSERT_TRUE(post());
  sitDownAt(1);
  ASSERT_EQ(check(), account::Check::otherProgress);
  auto taken = syn(account::Side::theirs);
  ASSERT_TRUE(taken);
  sitDownAt(0);
  GameRes::SetPlayerId(taken->userId);
  EXPECT_FALSE(check());
}
TEST_F(OneAccount, WithoutProgressIsHisWhoHasSome) {
  sitDownAt(0);
  ASSERT_EQ(check(), account::Check::settled);  // and his upload never came
  sitDownAt(1);
  EXPECT_EQ(check(), account::Check::settled);
}
TEST_F(OneAccount, LeavesRoomForASecondOne) {
  sitDownAt(0);
  ASSERT_TRUE(post());
  files::write("signed-in-social", "stronger");
  DataManager::FacebookId = "stronger";
  ASSERT_EQ(check(), account::Check::otherProgress);
  EXPECT_EQ(syn(account::Side::look)->name, "Brigadier");
}
// The answer got lost on its way to the other machine, so he goes on where he was: his guild and his ranks must follow him back.
TEST_F(OneAccount, ComesBackWhole) {
  static std::map<std::string, std::string> places;  // as a feature of the server keeps what belongs to a player
  onPlayerMoved.listenForever([](auto& from, auto& to) {
    if (auto place = places.extract(from)) place.key() = to, places.insert(std::move(place));
  });
  const std::string ada(36, 'a'), other(36, 'b');
  places[ada] = "guild";
  auto ask = [](const std::string& path, const std::string& id, const std::string& status) {
    return StandIn::answer({path,
                            {{"userid", id}, {"googleId", "free"}, {"status", status}},
                            R"({"userId": ")" + id + R"(", "googleId": "free"})",
                            standInProof("free")});
  };
  ask("/api/tank/saveuserinfo", ada, "");
  ask("/api/tank/syndatauser", other, "1");
  EXPECT_FALSE(places.contains(ada));
  ask("/api/tank/syndatauser", ada, "0");
  EXPECT_TRUE(places.contains(ada));

  ask("/api/tank/saveuserinfo", ada, "");
  auto taken = MasterHelper::JsonDeserialize<DataUserInfor>(ask("/api/tank/syndatauser", other, "1").body);
  ASSERT_TRUE(taken);
  ask("/api/tank/saveuserinfo", taken->userId, "");
  ask("/api/tank/syndatauser", ada, "0");
  EXPECT_TRUE(places.contains(taken->userId)) << "this one is played";
}
TEST_F(OneAccount, IsntCalledBackByASecondOneToWhatHeLeft) {
  sitDownAt(0);
  ASSERT_TRUE(post());
  become(1);
  files::write("signed-in-social", "weaker");
  DataManager::FacebookId = "weaker";
  ASSERT_TRUE(syn(account::Side::mine));
  ASSERT_TRUE(post());
  sitDownAt(1);
  ASSERT_EQ(check(), account::Check::otherProgress);
  auto taken = syn(account::Side::theirs);
  ASSERT_TRUE(taken);
  taken->SynData();
  EXPECT_EQ(check(), account::Check::settled);
}
TEST_F(OneAccount, KeepsTheProgressThatThePlayerChose) {
  sitDownAt(0);
  GameRes::SetLevel(Level_type::Normal, 9);
  ASSERT_TRUE(post());
  sitDownAt(1);
  GameRes::SetLevel(Level_type::Normal, 3);
  ASSERT_EQ(check(), account::Check::otherProgress);
  ASSERT_TRUE(syn(account::Side::mine));
  ASSERT_TRUE(post());
  EXPECT_EQ(check(), account::Check::settled);
  sitDownAt(0);
  ASSERT_EQ(check(), account::Check::otherProgress);
  EXPECT_EQ(syn(account::Side::look)->level, 3);
}
