#include "account/account.h"

#include "account/save_marks.h"
#include "base/cache_file.h"
#include "data/data_manager.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"
#include "sdk/sign_in.h"
#include "server/single_ton_api.h"
#include "server/standin/standin.h"

ENUM(account::Side, mine, theirs, look)

// What proves that the accounts are his. The services know him from an earlier run, or the server refuses.
static std::vector<std::string> proof() {
  std::string all;
  for (auto [service, id] : {std::pair(&gameServices(), DataManager::GoogleId.get()), {&socialNetwork(), DataManager::FacebookId.get()}})
    if (auto who = service->current(); who && !id.empty() && who->id == id) all += (all.empty() ? "" : ", ") + who->proof;
  if (all.empty()) return {};
  return {std::string(kProofHeader) + ": " + all};
}

namespace {
using Query = ApiManager::Query;
Query whoAsks(const std::string& country, bool withName = false) {
  Query query{{"userid", GameRes::PlayerId()}};
  if (withName) query.push_back({"name", GameRes::PlayerName()});
  for (auto& more : Query{{"country", country},
                          {"fbId", DataManager::FacebookId},
                          {"gameCenterId", DataManager::GameCenterId},
                          {"googleId", DataManager::GoogleId}})
    query.push_back(more);
  return query;
}

class APISocialLogin : public SingleTonApi<APISocialLogin, int> {
 public:
  void SocialLogin(CallBack done) {
    PostRequest("/api/tank/v2/sociallogin", whoAsks(country(), true), ConfigStats::cfTimeOutSocialLogin, std::move(done), proof());
  }
};
class APISynDataUser : public SingleTonApi<APISynDataUser, DataUserInfor> {
 public:
  void SynData(account::Side side, CallBack done) {
    int longest = side == account::Side::look ? 10 : 30;
    Query query = whoAsks(country());
    query.push_back({"status", std::to_string(int(side))});
    PostRequest("/api/tank/syndatauser", query, longest, std::move(done), proof());
  }
};
constexpr const char* kSave = "/api/tank/saveuserinfo";
class PostDataUser : public SingleTonApi<PostDataUser, DataUserInfor> {
 public:
  void PostData(const DataUserInfor& data, CallBack done) {
    constexpr int kLongest = 60;
    PostJson(kSave, {{"userid", GameRes::PlayerId()}, {"country", country()}}, MasterHelper::JsonSerializeObject(data), kLongest,
             std::move(done), proof());
  }
};
}  // namespace

static bool isStored = false;
static bool asTaken = false;  // he has only just taken this over: whoever has it too may go on from it

// One at a time: each has to be known to the server before the next one can be said to have grown from it.
void account::postDataUser(bool isCheckTime, std::function<void(Answer)> done) {
  static bool underWay = false;
  static std::vector<std::function<void(Answer)>> waiting;
  auto last = DataManager::lastTimePostDataUserInfor();
  if (isCheckTime && last.exists() && clocks().utc >= last && clocks().utc <= last + ConfigStats::cfTimeSpanPostDataUser) return;
  if (underWay) return waiting.push_back(std::move(done));
  if (!std::exchange(asTaken, false)) saveMarks::add();
  settings().flush();  // a game that ends now must know what it sent
  underWay = true;
  PostDataUser::Instance().PostData(DataUserInfor::withSave(), [=, mark = saveMarks::last()](const std::optional<DataUserInfor>& reply) {
    underWay = false;
    Answer answer = !reply ? Answer::none : reply->status == kOtherProgress ? Answer::otherProgress : Answer::settled;
    if (answer == Answer::settled) saveMarks::taken(mark);
    if (reply && isCheckTime) DataManager::lastTimePostDataUserInfor() = clocks().utc;
    if (reply) isStored = answer == Answer::settled;
    if (answer == Answer::otherProgress) askWhichProgress();
    if (answer == Answer::settled) onStored();
    if (done) done(answer);
    if (auto all = std::exchange(waiting, {}); !all.empty())
      postDataUser(false, [all](Answer answer) {
        for (auto& each : all)
          if (each) each(answer);
      });
  });
}
void account::requestSocialLogin(std::function<void(Answer)> done) {
  APISocialLogin::Instance().SocialLogin([=](const std::optional<int>& reply) {
    done(!reply ? Answer::none : *reply == -1 ? Answer::refused : *reply == 1 ? Answer::otherProgress : Answer::settled);
  });
}
void account::requestSynData(Side side, std::function<void(const DataUserInfor&)> done, std::function<void()> failed) {
  APISynDataUser::Instance().SynData(side, [=](const std::optional<DataUserInfor>& reply) {
    if (reply && !reply->userId.empty())
      done(*reply);
    else if (failed)
      failed();
  });
}

static bool justTaken = false;  // the server hears of it before anybody asks it about the player's guild
bool account::takeOver(const DataUserInfor& record, const std::string& seen) {
  bool other = record.userId != GameRes::PlayerId() && !record.country.empty();
  std::string former = "former-save-" + std::to_string(clocks().utc) + ".json";
  if (other && !(record.whole() && files::write(former, MasterHelper::JsonSerializeObject(DataUserInfor::withSave())))) return false;
  auto loading = loadScene("Scenes/Game");
  justTaken = true;
  if (other)
    loading->between = [=] {     // the managers of the old scene can't write over it any more
      GameRes::finishPending();  // what the former player still gets isn't for this one
      std::string ended = saveMarks::heldByGame();
      record.SynData();
      saveMarks::grow(ended);  // or he would be asked again when he plays without the server
      saveMarks::grow(seen);
      asTaken = true;
      isStored = false;
    };
  return true;
}
bool account::goesOnHere() { return !isElsewhere() || isStored; }
bool account::isElsewhere() { return !ApiManager::serverBaseUrl.get().empty() || madeUpAccounts::exist(); }

// Neither his key nor his account shows that he is this player, and nothing will: he goes on as a new one, with all that he has.
[[maybe_unused]] static const bool goesOn = (ApiManager::onRefused.listenForever([](auto& url) {
  if (!url.starts_with(ApiManager::address(kSave))) return;
  GameRes::SetPlayerId(newGuid());
  account::postDataUser(false);
}),
                                             true);

// He is signed in from the first start.
class Account : public Component {
 public:
  void onCreate() override {
    auto who = gameServices().current();
    DataManager::GoogleId = who ? who->id : "";
    if (!socialNetwork().current()) DataManager::FacebookId = std::string();
  }
  void onStart() override {
    if (!std::exchange(justTaken, false)) return;
    account::postDataUser(false, [](account::Answer answer) {  // home needn't send the same again
      if (answer == account::Answer::settled) DataManager::lastTimePostDataUserInfor() = clocks().utc;
    });
  }
  void onFrame(float) override {
    if (changes == settings().changes()) return;
    saveMarks::noteWhetherPlayed();
    changes = settings().changes();
  }

 private:
  uint64_t changes = 0;
};
COMPONENT(Account, Component)
