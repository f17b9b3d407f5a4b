/*
 * Redeems gift codes in two requests: one fetches the list of codes with their gifts, the next
 * asks for confirmation of the one typed. redeem drives this and reports one Outcome through done.
 * Codes used on this device are kept in two places, the newest in the settings and the earlier
 * ones in a cache file, and used looks at both. The answers below serve the two request paths from
 * a local table.
 */
#include "menus/offers/gift_codes.h"

#include "base/cloud_save.h"
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/rewards.h"
#include "engine/core/json.h"
#include "events/event_data.h"
#include "server/single_ton_api.h"
#include "server/standin/standin.h"
#include "ui/ui_manager.h"

namespace {
struct GiftCodeOb {
  int status = 0;  // 1: accepted
};
struct GiftCodeCache {
  std::vector<std::string> listGiftCodeCache;  // those that were used on this device, the oldest first
};
}  // namespace
RECORD(GiftCodeData, code, parseReward)
RECORD(GiftCodeGame, GiftCodes)
RECORD(GiftCodeOb, status)
RECORD(GiftCodeCache, listGiftCodeCache)

static const char* const kFile = "gift_code_cache.xyz";
static const CloudKeys giftCodeRecord{kFile};

// --- the list ----------------------------------------------------------------------------------------------------------------------------
bool GiftCodeData::check() {
  // Accepts 1 to 20 gifts with amounts from 1 to 1,000,000. The type goes to its name and back, so
  // a value without a known name fails; gift is a copy because enumFromName writes into it.
  constexpr int kMost = 1'000'000, kMostKinds = 20;
  auto gifts = MasterHelper::JsonDeserialize<Gifts>(parseReward);
  return gifts && !gifts->empty() && gifts->size() <= kMostKinds && std::all_of(gifts->begin(), gifts->end(), [](GiftData gift) {
           return enumFromName(nameOf(gift.rewardType), gift.rewardType) && gift.rewardType != RewardType::NONE && gift.amount > 0 &&
                  gift.amount <= kMost;
         });
}
Gifts GiftCodeData::reward() const {
  Gifts all, listed = MasterHelper::JsonDeserialize<Gifts>(parseReward).value_or(Gifts());
  for (const GiftData& gift : listed) {
    // A type that stands for a draw is replaced by what was drawn, while the listed amount stays.
    // Other types pass unchanged.
    auto drawn = RewardData::GetLoopGiftDataRandom(gift.rewardType);
    addGift(all, {drawn ? drawn->rewardType : gift.rewardType, gift.amount});
  }
  return all;
}
bool GiftCodeGame::check() { return isSound(GiftCodes); }
const GiftCodeData* GiftCodeGame::HasCode(const std::string& input) const {
  // Exact comparison, so case matters. The pointer goes into GiftCodes and is good only while that
  // list lives unchanged.
  auto found = std::find_if(GiftCodes.begin(), GiftCodes.end(), [&](const GiftCodeData& each) { return each.code == input; });
  return found == GiftCodes.end() ? nullptr : &*found;
}

// --- what was used -----------------------------------------------------------------------------------------------------------------------
// The newest stands in the settings, as its gift does: a kill takes both or neither.
static const Saved<std::string> newest{"gift_code_newest", "", travels};
static GiftCodeCache cache() { return S_BinaryU::LoadClassData<GiftCodeCache>(kFile).value_or(GiftCodeCache()); }
// A device that used codes and lost the file takes none any more, or each could be had again.
bool giftCodes::used(const std::string& code) {
  if (code == newest.get()) return true;
  std::vector<std::string> codes = cache().listGiftCodeCache;
  if (DataManager::isFirstCreateCache == 1 && codes.empty()) return true;
  return std::find(codes.begin(), codes.end(), code) != codes.end();
}
static void remember(const std::string& code) {
  constexpr size_t kMost = 300, kKept = 20;
  // What was newest moves to the file when the next code comes. After the first code the file is
  // still unwritten, and the second puts the first there.
  std::string before = newest;
  newest = code;
  if (before.empty()) return;
  GiftCodeCache known = cache();
  std::vector<std::string>& codes = known.listGiftCodeCache;
  // A list of 300 shrinks to its last 20, and the push makes 21.
  if (codes.size() >= kMost) codes.erase(codes.begin(), codes.end() - kKept);
  codes.push_back(before);
  // Set only after a successful save, since used refuses codes once the flag is 1 and the file
  // reads empty.
  if (S_BinaryU::SaveClassData(known, kFile)) DataManager::isFirstCreateCache = 1;
}

// --- the server --------------------------------------------------------------------------------------------------------------------------
namespace {
class PostGetGiftCodeData : public SingleTonApi<PostGetGiftCodeData, GiftCodeGame> {
 public:
  void GetData(CallBack callBack) {
    PostRequest("/api/tank/giftcodegame", {{"page", "0"}, {"userid", GameRes::PlayerId()}, {"country", country()}}, 10,
                std::move(callBack));
  }
};
class GiftCodeAPI : public SingleTonApi<GiftCodeAPI, GiftCodeOb> {
 public:
  void check(const std::string& code, CallBack callBack) {
    PostRequest("/api/tank/usegiftcode", {{"userid", GameRes::PlayerId()}, {"code", code}}, 10, std::move(callBack));
  }
};
struct OfferedCode {
  std::string code;
  Gifts gifts;
};
RECORD(OfferedCode, code, gifts)
GiftCodeGame offered() {
  // Turns the table's gifts into JSON text, the form that GiftCodeData carries.
  GiftCodeGame all;
  for (const OfferedCode& each : readTable<std::vector<OfferedCode>>("Tables/gift-codes", kAnew))
    all.GiftCodes.push_back({each.code, MasterHelper::JsonSerializeObject(each.gifts)});
  return all;
}
const ServerAnswer answers[] = {
    {"/api/tank/giftcodegame", [](const ServerQuestion&) { return offered(); }},
    {"/api/tank/usegiftcode", [](const ServerQuestion& asked) { return GiftCodeOb{offered().HasCode(asked.query.at("code")) ? 1 : 0}; }}};
}  // namespace

void giftCodes::redeem(const std::string& code, std::function<void(Outcome)> done) {
  constexpr size_t kShortest = 8;
  if (code.size() < kShortest || used(code)) return done(Outcome::unknown);
  PostGetGiftCodeData::Instance().GetData([code, done](const std::optional<GiftCodeGame>& list) {
    if (!list) return done(Outcome::noConnection);
    const GiftCodeData* found = list->HasCode(code);
    if (!found) return done(Outcome::unknown);
    // The gift is copied since found points into a list that belongs to the first answer.
    GiftCodeAPI::Instance().check(code, [code, done, gift = *found](const std::optional<GiftCodeOb>& reply) {
      if (!reply) return done(Outcome::noConnection);
      // used is asked again because another redeem of this code may have finished during the
      // requests.
      if (reply->status != 1 || used(code)) return done(Outcome::unknown);
      // Noted before the gift is given, so a repeat finds it used.
      remember(code);
      UIManager* screens = UIManager::IfExists();
      bool atHome = screens && screens->GetUIActive(UIName::MAIN);  // a late answer may find the player in a battle
      DataManager::ReceiveGift(atHome, false, NameCtrl::GiftCode, {}, gift.reward());
      done(Outcome::granted);
    });
  });
}
