// Timed offers: which are live, what brings them up, and when one may open by itself. What each holds stands in Tables/offers.
#pragma once
#include "base/saved.h"
#include "data/gift_data.h"

enum class PromoType {
  StarsPack,
  DestroyerPack,
  FinalBossPack,
  GemTicket,
  PromotionPack1,
  PromotionPack2,
  PromotionPack3,
  SpyPack,
  StarterPack,
  SubPack,
  FlashSell,
  RemoveAds,
  PackageWarning,
  TankSuperSSS,
  TankSuperS,
  ConquestPack,
  DoraPack,
  ChristmasPack,
  ChristmasFlashSale,
  ChristmasGemPack1,
  ChristmasGemPack2,
  ChristmasGemPack3,
  DragonKingPack,
  KV6BlackPack,
  LunarNewYearGemPack,
  KingPack
};
enum class PromoPlace { HOME, GARAGE, SHOP };  // where its button stands; in the garage beside its tank

struct PromoData {
  PromoType type{};
  std::string name;                                 // a text's key
  std::string picture;                              // on its button; none: the tank or the first gift
  std::string about;                                // a text's key, of what is no gift
  std::string prefabDir = "Prefabs/UI/OfferPopup";  // its popup
  PromoPlace place = PromoPlace::HOME;
  int priority = 0;                                  // who stands on the home screen when there are too many
  float price = 0;                                   // in a store; decides the points that it adds to the VIP level
  int64_t showTime = 0;                              // seconds that it stays once it came up; 0: until it is bought
  int64_t showOnStart = 0;                           // seconds from a version's first start on in which each start may open it
  int fromLevel = 0;                                 // of the campaign
  RewardType tank = RewardType::NONE;                // not offered to whoever has it
  RewardType eventCollectionUse = RewardType::NONE;  // there as long as the event with this currency is, and again in another year
  bool takesTurns = false;                           // each start opens another one of these
  std::vector<PromoType> after;                      // comes when one of these was bought
  Gifts gift;                                        // gold as on the first level
};

class PromoManager {
 public:
  static const std::vector<PromoData>& allPromoData();
  static const PromoData* of(PromoType type);                                        // none: this version has no such offer
  static std::vector<const PromoData*> active(PromoPlace place = PromoPlace::HOME);  // the most important first
  static const PromoData* with(RewardType tank);                                     // a live one outside the shop

  static bool IsActive(const PromoData& promo);
  static bool ActivePromo(PromoType type);       // brings it up, and lets it open once the home screen is free
  static int64_t endOf(const PromoData& promo);  // Unix milliseconds; 0: it stays

  // What brings one up. typeCf: 0 a campaign level was reached, 1 so many defeats in a row, 2 so many days played.
  static void ShowPromo(int value, int typeCf);
  static void ShowPromoOnStart();

  // For the home screen, when nothing covers it: opens one, and the next one not for a while.
  static void ShowPromoByQueue();
  static const PromoData* next();  // none: nothing waits, the day's gift comes first, or the player is new
  static void forgetQueue();       // all have their buttons

  static Saved<bool> everBought(PromoType type);
  static void ShowPopupPromo(const PromoData& promo);
  static void HidePopupPromo();
  static Gifts giftsOf(const PromoData& promo);  // by now; the first flash sale gives twice as much
  static void bought(const PromoData& promo);
};
