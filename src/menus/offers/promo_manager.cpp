/*
 * Decides which special offers a player may see, which one opens by itself, and what buying one
 * gives. Offers come from a table; purchases and starting times are saved by name. Hooks on won
 * levels, losses and daily logins call ShowPromo, which picks an offer by remote rows or by fixed
 * rules, and ActivePromo starts its time and queues it. ShowPromoByQueue later opens the first
 * queued offer that IsActive still accepts and drops the rest. bought records the purchase and
 * hands over the gifts.
 */
#include "menus/offers/promo_manager.h"

#include <chrono>

#include "ads/ads_helper.h"
#include "base/app_version.h"
#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "battle/hud/lose_ui.h"
#include "battle/level/raid.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "events/event_manager.h"
#include "garage/upgrade_ui.h"
#include "home/new_day.h"
#include "menus/offers/subscription.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/store.h"
#include "ui/ui_manager.h"

ENUM(PromoType, StarsPack, DestroyerPack, FinalBossPack, GemTicket, PromotionPack1, PromotionPack2, PromotionPack3, SpyPack, StarterPack,
     SubPack, FlashSell, RemoveAds, PackageWarning, TankSuperSSS, TankSuperS, ConquestPack, DoraPack, ChristmasPack, ChristmasFlashSale,
     ChristmasGemPack1, ChristmasGemPack2, ChristmasGemPack3, DragonKingPack, KV6BlackPack, LunarNewYearGemPack, KingPack)
ENUM(PromoPlace, HOME, GARAGE, SHOP)
RECORD(PromoData, type, name, picture, about, prefabDir, place, priority, price, showTime, showOnStart, fromLevel, tank, eventCollectionUse,
       takesTurns, after, gift)

namespace {
struct DataConfig {  // of remote configuration: what brings up which offer
  PromoType promoType{};
  // typeCf tells what valueCheck is compared with: 0 the campaign level, 1 repeated losses, 2
  // login days.
  int valueCheck = 0, typeCf = 0;
};
}  // namespace
RECORD(DataConfig, promoType, valueCheck, typeCf)

static bool isNew() {  // then he is left alone
  constexpr int kBattles = 3;
  return GameRes::LevelCommon() <= kBattles;
}

// --- which there are ---------------------------------------------------------------------------------------------------------------------
const std::vector<PromoData>& PromoManager::allPromoData() {
  static const std::string file = "Tables/offers";
  // Read once and kept for the run, so pointers to its entries may be stored.
  static const auto all = readTable<std::vector<PromoData>>(file);
  return all;
}
const PromoData* PromoManager::of(PromoType type) {
  for (const PromoData& promo : allPromoData())
    if (promo.type == type) return &promo;
  return nullptr;
}
static const EventData* eventOf(const PromoData& promo) {
  return promo.eventCollectionUse == RewardType::NONE ? nullptr : EventManager::GetEventData(promo.eventCollectionUse);
}
static std::string yearOf(PromoType type) {  // holidays come again
  using namespace std::chrono;
  const PromoData* promo = PromoManager::of(type);
  const EventData* event = promo ? eventOf(*promo) : nullptr;
  if (!event) return "";
  // Milliseconds since the epoch become a UTC year. As it is the year in which the event's preview
  // starts, an event that runs past New Year keeps its key, while one that starts in 2031 gets
  // _2031 and counts as unbought.
  return "_" + std::to_string(int(year_month_day(floor<days>(sys_time<milliseconds>(milliseconds(event->eventStartPreview)))).year()));
}
static const SavedEach<bool> boughtOnce{"is_ever_bought_*", false, travels};
Saved<bool> PromoManager::everBought(PromoType type) { return boughtOnce(nameOf(type) + yearOf(type)); }
static Saved<int64_t> began(PromoType type) { return {nameOf(type) + "_time", 0}; }
static const SavedEach<int64_t> shownFrom{"*_show_on_start", 0, travels};
static Saved<int64_t> showOnStart(PromoType type) { return shownFrom(nameOf(type)); }

namespace {
struct DataPromo {  // as the player's record has it
  PromoType type{};
  int64_t timeRemain = 0;  // when it came up
  int IsEverBought = 0;
};
}  // namespace
RECORD(DataPromo, type, timeRemain, IsEverBought)
static const CloudValue promoRecord{"listDataPromo", 13,
                                    [] {
                                      std::vector<DataPromo> all;
                                      // Goes over the enum's names and not the table, so types
                                      // without an entry in the table are recorded too.
                                      for (auto& [name, type] : enumNames(typeid(PromoType)))
                                        all.push_back({PromoType(type), began(PromoType(type)), PromoManager::everBought(PromoType(type))});
                                      return toJson(all);
                                    },
                                    [](const Json& record) {
                                      std::vector<DataPromo> all;
                                      if (auto list = record.find("listDataPromo"); list != record.end())
                                        fromJson(all, *list, "listDataPromo", JsonRules::Lenient);
                                      for (const DataPromo& promo : all) {
                                        began(promo.type) = promo.timeRemain;
                                        PromoManager::everBought(promo.type) = promo.IsEverBought == 1;
                                      }
                                    }};

static bool owned(const PromoData& promo) {
  const Tank* tank = promo.tank == RewardType::NONE ? nullptr : PlayerTank::GetTank(promo.tank);
  return tank && tank->isUnlock();
}
static bool isTaken(const PromoData& promo) {  // a tank says it best: a save may have lost it
  // A subscription can end, so what counts is whether it runs, not whether it was once bought.
  if (promo.type == PromoType::SubPack) return subscription::runs();
  return promo.tank == RewardType::NONE ? bool(PromoManager::everBought(promo.type)) : owned(promo);
}
int64_t PromoManager::endOf(const PromoData& promo) {
  if (promo.type == PromoType::SubPack) return subscription::end();
  if (promo.eventCollectionUse != RewardType::NONE) {
    const EventData* event = eventOf(promo);
    // Zero means without end, so a lacking event gives 1, a moment long past, and the offer is
    // over.
    return event ? event->eventEndPreview : 1;
  }
  // showTime is in seconds, began in milliseconds: 3600 ends 3,600,000 milliseconds after the
  // start. An offer that was never started has began 0 and so is over.
  return promo.showTime == 0 ? 0 : began(promo.type) + promo.showTime * 1000;
}
bool PromoManager::IsActive(const PromoData& promo) {
  if (promo.type == PromoType::SubPack) return true;
  if (promo.type == PromoType::RemoveAds && !(AdsHelper::Instance() && AdsHelper::Instance()->comeUnasked())) return false;
  if (isTaken(promo) || GameRes::GetLevel(Level_type::Normal) < promo.fromLevel) return false;
  // One purchase out of the list is enough to open the offer.
  if (!promo.after.empty() && std::none_of(promo.after.begin(), promo.after.end(), everBought)) return false;
  int64_t now = clocks().utc, end = endOf(promo);
  // Without an end the start is not looked at. Otherwise now must lie from began up to, but not
  // including, end; began lies ahead if the clock went back.
  return end == 0 || (now < end && began(promo.type) <= now);
}
std::vector<const PromoData*> PromoManager::active(PromoPlace place) {
  std::vector<const PromoData*> all;
  for (const PromoData& promo : allPromoData())
    if (!isNew() && promo.place == place && IsActive(promo)) all.push_back(&promo);
  // Highest priority first; equal ones keep the table's order.
  std::stable_sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->priority > b->priority; });
  return all;
}
const PromoData* PromoManager::with(RewardType tank) {
  for (const PromoData& promo : allPromoData())
    if (promo.tank == tank && promo.place != PromoPlace::SHOP && IsActive(promo)) return &promo;
  return nullptr;
}

// --- when one opens by itself ------------------------------------------------------------------------------------------------------------
static std::vector<PromoType> queue;
// A type stands in the queue once, at its first place.
static void AddPromoWait(PromoType type) {
  if (std::find(queue.begin(), queue.end(), type) == queue.end()) queue.push_back(type);
}
void PromoManager::forgetQueue() { queue.clear(); }
const PromoData* PromoManager::next() {
  if (hasBadge(UIName::DAILY_GIFT) || isNew()) return nullptr;
  while (!queue.empty() && !IsActive(*of(queue.front()))) queue.erase(queue.begin());
  // of finds an entry for each queued type, since the code that queues takes types from the table
  // or looks them up there first.
  return queue.empty() ? nullptr : of(queue.front());
}
void PromoManager::ShowPromoByQueue() {
  constexpr double kApart = 600;
  // Starts one interval in the past, so the first offer need not wait.
  static double last = -kApart;
  if (realTime() < last) last = -kApart;  // the clock began anew
  const PromoData* promo = realTime() - last < kApart ? nullptr : next();
  if (!promo) return;
  last = realTime();
  // The others are dropped too. promo points into the table, so clearing the queue leaves it
  // valid.
  forgetQueue();
  ShowPopupPromo(*promo);
}

// Starts an offer's time anew, also if it was already running, and queues it. Level and other
// conditions are left to next; false means that there is no such offer or that it is taken.
bool PromoManager::ActivePromo(PromoType type) {
  const PromoData* promo = of(type);
  if (!promo || isTaken(*promo)) return false;
  began(type) = clocks().utc;
  AddPromoWait(type);
  return true;
}

// --- what brings one up ------------------------------------------------------------------------------------------------------------------
static void usual(int value, int typeCf) {
  constexpr int kLevel = 0, kDays = 2;
  using enum PromoType;
  // The first division that fits wins, so their order matters: 20 gives GemTicket, 15
  // FinalBossPack, 9 StarsPack, 11 SubPack and 14 DestroyerPack. Days below 8 bring nothing.
  if (typeCf == kDays && value >= 8)
    PromoManager::ActivePromo(value % 4 == 0   ? GemTicket
                              : value % 5 == 0 ? FinalBossPack
                              : value % 3 == 0 ? StarsPack
                              : value % 2 == 1 ? SubPack
                                               : DestroyerPack);
  Saved<int> shown = DataManager::CountShowFirstIapInDay;
  // Levels 8, 13, 18 and so on, for players who have bought nothing. The counter stops it after
  // two offers.
  if (typeCf != kLevel || value < 8 || (value - 8) % 5 != 0 || shown > 1 || Store::everBought) return;
  if (PromoManager::ActivePromo(StarterPack)) shown += 1;
}
void PromoManager::ShowPromo(int value, int typeCf) {
  auto rows = MasterHelper::JsonDeserialize<std::vector<DataConfig>>(ConfigStats::promoData.get()).value_or(std::vector<DataConfig>());
  // The first matching row decides, even if its offer cannot start; the usual rules are reached
  // when no row fits or the text cannot be read.
  for (const DataConfig& row : rows)
    if (row.valueCheck == value && row.typeCf == typeCf) return void(ActivePromo(row.promoType));
  usual(value, typeCf);
}

// Of the holidays' offers another one each time, while there are several.
static const Saved<int> holidayTurn{"count_show_promo_christmas", 0, travels};
static void takeTurns() {
  std::vector<PromoType> all;
  for (const PromoData& promo : PromoManager::allPromoData())
    if (promo.takesTurns && PromoManager::IsActive(promo)) all.push_back(promo.type);
  // With fewer than two the turn begins at 0 again and nothing is queued.
  if (all.size() < 2) return void(holidayTurn = 0);
  // With three offers, turn 4 takes index 1. A negative saved turn counts as 0.
  AddPromoWait(all[size_t(std::max(0, int(holidayTurn))) % all.size()]);
  holidayTurn += 1;
}
static const Saved<std::string> versionsSeen{"list_ver_app", "", travels};
void PromoManager::ShowPromoOnStart() {
  const std::string version = std::to_string(kAppVersion) + ",";
  bool isNewVersion = versionsSeen.get().find(version) == std::string::npos;
  if (isNewVersion) versionsSeen = versionsSeen.get() + version;
  for (const PromoData& promo : allPromoData()) {
    if (promo.showOnStart == 0) continue;
    if (isNewVersion) showOnStart(promo.type) = serverClock::now();
    int64_t since = serverClock::now() - showOnStart(promo.type);
    // since is negative if the start lies ahead of the clock, and then nothing is queued.
    // showOnStart is in seconds.
    if (IsActive(promo) && since >= 0 && since < promo.showOnStart * 1000) AddPromoWait(promo.type);
  }
  if (queue.empty()) takeTurns();
}

[[maybe_unused]] static const bool promoHooks = [] {
  static int level = 0;  // before the raid: an old one again reaches none
  onRaidOver.listenForever([](bool) { level = GameRes::GetLevel(Level_type::Normal); });
  onEventTask.listenForever([](ETaskName task, int) {
    int now = GameRes::GetLevel(Level_type::Normal);
    if (task == ETaskName::COMPLETE_ADVENTURE && now > level) PromoManager::ShowPromo(now, 0);
  });
  // usual has no rule for kind 1, so here just remote rows bring up an offer.
  onLostAgain.listenForever([](int times) { PromoManager::ShowPromo(times, 1); });
  newDay::onFirstLoginInDay.listenForever([] {
    if (!DataManager::firstLogin) PromoManager::ShowPromo(DataManager::totalDayLogin, 2);
  });
  // An empty function tells the caller that no offer has this tank. The pointer stays good because
  // the table lives as long as the program.
  UpgradeUI::offerWith = [](RewardType tank) -> std::function<void()> {
    const PromoData* promo = PromoManager::with(tank);
    if (!promo) return nullptr;
    return [promo] { PromoManager::ShowPopupPromo(*promo); };
  };
  UpgradeUI::inShopFrom = [](RewardType tank) {
    for (const PromoData& promo : PromoManager::allPromoData())
      if (promo.tank == tank && promo.place == PromoPlace::SHOP) return promo.fromLevel;
    return 0;
  };
  return true;
}();

// --- bought ------------------------------------------------------------------------------------------------------------------------------
Gifts PromoManager::giftsOf(const PromoData& promo) {
  Gifts gifts = formulas::goldOfLevel(promo.gift);
  if (promo.type == PromoType::FlashSell && DataManager::isFirstBuyFlashSell)
    for (GiftData& gift : gifts) gift.amount *= 2;
  return gifts;
}
void PromoManager::bought(const PromoData& promo) {
  constexpr int kOnlyStarter = 1, kAll = 2;
  // Worked out first, because the doubling of FlashSell depends on a flag that is cleared below.
  Gifts gifts = giftsOf(promo);
  everBought(promo.type) = true;
  Store::everBought = true;
  if (promo.type == PromoType::FlashSell) DataManager::isFirstBuyFlashSell = false;
  if (promo.type == PromoType::RemoveAds) AdsHelper::Instance()->setRemoveAds(1, 0, 0);
  int adFree = ConfigStats::cfRemoveAdsInterval;
  // Setting 2 applies to any purchase, 1 to the StarterPack alone.
  if (adFree == kAll || (adFree == kOnlyStarter && promo.type == PromoType::StarterPack)) ConfigStats::SetRemoveAdsInterval();
  DataManager::AddPointVip(promo.price);
  if (!gifts.empty())
    DataManager::ReceiveGift(true, false, NameCtrl::Promo, {}, gifts);
  else if (UIManager* screens = UIManager::IfExists())
    screens->ShowToast("ads_removed");
  audio().PlayReceiveRewardFx();
}
