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

struct PromoData {
  PromoType type{};
  std::string name;                                  // a text's key
  int priority = 0;                                  // who stands on the home screen when there are too many
  float price = 0;                                   // in a store; decides the points that it adds to the VIP level
  int64_t showTime = 0;                              // seconds that it stays once it came up; 0: until it is bought
  int fromLevel = 0;                                 // of the campaign
  bool inShop = false;                               // sold there, and not on the home screen
  RewardType tank = RewardType::NONE;                // not offered to whoever has it
  RewardType eventCollectionUse = RewardType::NONE;  // there as long as the event with this currency is
  Gifts gift;
};

class PromoManager {
 public:
  static const std::vector<PromoData>& allPromoData();
  static const PromoData* of(PromoType type);                        // none: this version has no such offer
  static std::vector<const PromoData*> active(bool inShop = false);  // the most important first

  static bool IsActive(const PromoData& promo);
  static bool ActivePromo(PromoType type);       // brings it up, and lets it open once the home screen is free
  static int64_t endOf(const PromoData& promo);  // Unix milliseconds; 0: it stays

  // What brings one up. typeCf: 0 a campaign level was reached, 1 so many defeats in a row, 2 so many days played.
  static void ShowPromo(int value, int typeCf);

  static Saved<bool> everBought(PromoType type);
  static void ShowPopupPromo(const PromoData& promo);
  static Gifts giftsOf(const PromoData& promo);  // the first flash sale gives twice as much
  static void bought(const PromoData& promo);
};
