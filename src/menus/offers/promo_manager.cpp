#include "menus/offers/promo_manager.h"

#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "battle/hud/lose_ui.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/name_ctrl.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "events/event_manager.h"
#include "home/new_day.h"
#include "sound/audio_manager.h"
#include "ui/ui_manager.h"

ENUM(PromoType, StarsPack, DestroyerPack, FinalBossPack, GemTicket, PromotionPack1, PromotionPack2, PromotionPack3, SpyPack, StarterPack,
     SubPack, FlashSell, RemoveAds, PackageWarning, TankSuperSSS, TankSuperS, ConquestPack, DoraPack, ChristmasPack, ChristmasFlashSale,
     ChristmasGemPack1, ChristmasGemPack2, ChristmasGemPack3, DragonKingPack, KV6BlackPack, LunarNewYearGemPack, KingPack)
RECORD(PromoData, type, name, priority, price, showTime, fromLevel, inShop, tank, eventCollectionUse, gift)

namespace {
struct DataConfig {  // of remote configuration: what brings up which offer
  PromoType promoType{};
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
  static const auto all = readTable<std::vector<PromoData>>(file);
  return all;
}
const PromoData* PromoManager::of(PromoType type) {
  for (const PromoData& promo : allPromoData())
    if (promo.type == type) return &promo;
  return nullptr;
}
Saved<bool> PromoManager::everBought(PromoType type) { return {"is_ever_bought_" + nameOf(type), false}; }
static Saved<int64_t> began(PromoType type) { return {nameOf(type) + "_time", 0}; }

namespace {
struct DataPromo {  // as the player's record has it
  PromoType type{};
  int64_t timeRemain = 0;  // when it came up
  int IsEverBought = 0;
};
}  // namespace
RECORD(DataPromo, type, timeRemain, IsEverBought)
static const CloudValue inRecord{"listDataPromo", 13,
                                 [] {
                                   std::vector<DataPromo> all;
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
static const CloudKeys more{"*_show_on_start", "list_ver_app", "count_show_promo_christmas"};

static bool owned(const PromoData& promo) {
  const Tank* tank = promo.tank == RewardType::NONE ? nullptr : PlayerTank::GetTank(promo.tank);
  return tank && tank->isUnlock();
}
int64_t PromoManager::endOf(const PromoData& promo) {
  if (promo.eventCollectionUse != RewardType::NONE) {
    const EventData* event = EventManager::GetEventData(promo.eventCollectionUse);
    return event ? event->eventEndPreview : 1;
  }
  return promo.showTime == 0 ? 0 : began(promo.type) + promo.showTime * 1000;
}
bool PromoManager::IsActive(const PromoData& promo) {
  if (everBought(promo.type) || owned(promo) || GameRes::GetLevel(Level_type::Normal) < promo.fromLevel) return false;
  int64_t now = clocks().utc, end = endOf(promo);
  return end == 0 || (now < end && began(promo.type) <= now);
}
std::vector<const PromoData*> PromoManager::active(bool inShop) {
  std::vector<const PromoData*> all;
  for (const PromoData& promo : allPromoData())
    if (!isNew() && promo.inShop == inShop && IsActive(promo)) all.push_back(&promo);
  std::stable_sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->priority > b->priority; });
  return all;
}

// --- when one opens by itself ------------------------------------------------------------------------------------------------------------
// One at a time, over the home screen and nothing else, and not again for a while.
static std::vector<PromoType> queue;
static void openWhenFree() {
  constexpr double kLook = 0.8, kApart = 600;
  static double last = -kApart;
  UIManager* screens = UIManager::IfExists();
  if (!screens || queue.empty()) return queue.clear();
  if (realTime() < last) last = -kApart;  // the clock began anew
  bool gift = DataManager::totalDayLogin <= 7 && !DataManager::isDailyGiftClaim;
  if (screens->InFront(UIName::MAIN) && !gift && realTime() - last >= kApart && !isNew()) {
    const PromoData* promo = PromoManager::of(queue.front());
    queue.clear();  // the others have their buttons
    last = realTime();
    if (promo && PromoManager::IsActive(*promo)) PromoManager::ShowPopupPromo(*promo);
    return;
  }
  runOnMain(openWhenFree, kLook);
}
static void AddPromoWait(PromoType type) {
  if (std::find(queue.begin(), queue.end(), type) != queue.end()) return;
  queue.push_back(type);
  if (queue.size() == 1) runOnMain(openWhenFree, 1);
}

bool PromoManager::ActivePromo(PromoType type) {
  const PromoData* promo = of(type);
  if (!promo || everBought(type) || owned(*promo)) return false;
  began(type) = clocks().utc;
  AddPromoWait(type);
  return true;
}

// --- what brings one up ------------------------------------------------------------------------------------------------------------------
static void usual(int value, int typeCf) {
  constexpr int kLevel = 0, kDays = 2;
  using enum PromoType;
  if (typeCf == kDays && value >= 8)
    PromoManager::ActivePromo(value % 4 == 0 ? GemTicket : value % 5 == 0 ? FinalBossPack : value % 3 == 0 ? StarsPack : DestroyerPack);
  Saved<int> shown = DataManager::CountShowFirstIapInDay;
  if (typeCf != kLevel || value < 8 || (value - 8) % 5 != 0 || shown > 1) return;
  for (const PromoData& promo : PromoManager::allPromoData())
    if (PromoManager::everBought(promo.type)) return;
  if (PromoManager::ActivePromo(StarterPack)) shown += 1;
}
void PromoManager::ShowPromo(int value, int typeCf) {
  auto rows = MasterHelper::JsonDeserialize<std::vector<DataConfig>>(ConfigStats::promoData.get()).value_or(std::vector<DataConfig>());
  for (const DataConfig& row : rows)
    if (row.valueCheck == value && row.typeCf == typeCf) return void(ActivePromo(row.promoType));
  usual(value, typeCf);
}

[[maybe_unused]] static const bool hung = [] {
  onEventTask.listenForever([](ETaskName task, int) {
    if (task == ETaskName::COMPLETE_ADVENTURE) PromoManager::ShowPromo(GameRes::GetLevel(Level_type::Normal), 0);
  });
  onLostAgain.listenForever([](int times) { PromoManager::ShowPromo(times, 1); });
  newDay::onFirstLoginInDay.listenForever([] {
    if (!DataManager::firstLogin) PromoManager::ShowPromo(DataManager::totalDayLogin, 2);
  });
  return true;
}();

// --- bought ------------------------------------------------------------------------------------------------------------------------------
Gifts PromoManager::giftsOf(const PromoData& promo) {
  Gifts gifts = promo.gift;
  if (promo.type == PromoType::FlashSell && DataManager::isFirstBuyFlashSell)
    for (GiftData& gift : gifts) gift.amount *= 2;
  return gifts;
}
void PromoManager::bought(const PromoData& promo) {
  constexpr int kOnlyStarter = 1, kAll = 2;
  Gifts gifts = giftsOf(promo);
  everBought(promo.type) = true;
  if (promo.type == PromoType::FlashSell) DataManager::isFirstBuyFlashSell = false;
  int adFree = ConfigStats::cfRemoveAdsInterval;
  if (adFree == kAll || (adFree == kOnlyStarter && promo.type == PromoType::StarterPack)) ConfigStats::SetRemoveAdsInterval();
  DataManager::AddPointVip(promo.price);
  DataManager::ReceiveGift(true, false, NameCtrl::Promo, {}, gifts);
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlayReceiveRewardFx();
}
