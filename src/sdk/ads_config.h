// Every tunable setting of the ads in one plain record. It is kept in the settings store; remote configuration writes into the live one,
// by country. Times are in milliseconds where it says so, else in seconds.
#pragma once
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/type.h"

// Networks are told apart by numbers. An order of them has a part that takes turns, and a rest that is asked after it: "cir:3#re:0,10".
struct NetworkOrder {
  std::vector<int> circle, rest;
  void parse(const std::string& text);  // a part that is missing stays
  bool empty() const { return circle.empty() && rest.empty(); }
};

// From one level to another (both included) with an order of its own, or with one ad in so many requests.
struct StepLevelShowfull {
  int startlevel = 0, endLevel = 0;
  NetworkOrder order;
};
struct IntervalLevelShowfull {
  int startlevel = 0, endLevel = 0, deltal4Show = -1;
};

// While the count of launches or the seconds played lie from startCon to below endCon, these hold instead of the common ones.
struct SpecialConditionShow {
  int startCon = 0, endCon = 0, deltal4Show = 0;  // milliseconds between two interstitials, when above 1
  std::string stepFull, stepGift;
};

struct ObjectAdsCf {
  std::string countrycode = "default";

  int maskAdsStatus = 15;  // 1 banners, 2 interstitials, 4 films that pay

  // Banners.
  int verShowBanner = 0, timeReloadBanner = 0, timeChangeCl2Banner = 0, timeAutoReloadBanner = 0, timeAutoReloadBannerCl = 0,
      typeAutoReloadBannerCl = 0;
  std::string stepShowBanner, clIntervalnumover, stepShowNative;
  NetworkOrder bnStep;
  std::vector<IntervalLevelShowfull> clListIntervalShow;
  std::vector<int> nativeStepShow;

  // Interstitials, and the second one that may follow.
  int fullTotalOfday = 0, fullLevelStart = 0, fullSessionStart = 0, fullShowPlaying = 0, fullDefaultNumover = 2, isLoadMaxLow = 0,
      typeLoadStart = 1;
  int fullTimeStart = 0, fullDeltatime = 0, fullImgDeltatime = 0;  // milliseconds
  std::string stepShowFull, fullStepLevel, fullIntervalnumover, excluseFullrunning;
  NetworkOrder fullStep;
  std::vector<StepLevelShowfull> fullListStepLevelShow;
  std::vector<IntervalLevelShowfull> fullListIntervalShow;
  std::vector<int> fullExcluseShowRunning;
  int full2LevelStart = 0, full2TypeShow = 0, full2Numover = 2, full2CountFull = 0;
  int full2Deltatime = 0, full2Starttime = 0, full2Sessiontime = 0;  // milliseconds
  std::string full2StepShow;
  NetworkOrder full2Step;

  // Films that pay.
  int giftTotalOfday = 0;
  int giftDeltatime = 0;  // milliseconds
  std::string stepShowGift;
  NetworkOrder giftStep;

  // The ad at the start, and when the app comes back.
  int OpenAdShowtype = 4, OpenAdShowat = 0, OpenAdIsShowFirstOpen = 0, OpenAdDelTimeOpen = 0, OpenadLvshow = 0, OpenAdTimeWaitShowFirst = 0,
      typeMyopenAd = 0;

  // Placements with their ids, for each kind of ad: "names,priority,ids" joined by "#", names and ids by ";".
  std::string adCfPlacementOpen, adCfPlacementBanner, adCfPlacementCollapse, adCfPlacementRect, adCfPlacementNative, adCfPlacementNtFull,
      adCfPlacementFull, adCfPlacementGift;
  std::string mytargetStepFloorECPMBanner, mytargetStepFloorECPMFull, mytargetStepFloorECPMGift, yandexStepFloorECPMBanner,
      yandexStepFloorECPMFull, yandexStepFloorECPMGift;

  int specialType = 0;      // what the special conditions count: 0 launches, else seconds played
  std::string specialData;  // they as kept
  std::vector<SpecialConditionShow> listSpecialShow;

  void loadFromPlayerPrefs();
  void saveAllConfig();
  void coppyFromOther(const ObjectAdsCf& other);  // all but the country and the banners' version

  // Turn a text that was just stored into its lists.
  void parSerStepBN(const std::string& text);
  void parSerStepFull(const std::string& text);
  void parSerStepGift(const std::string& text);
  void parSerStepFull2(const std::string& text);
  void parSerStepNative(const std::string& text);
  void parSerExcluseFull(const std::string& text);
  void parserIntervalnumoverShow(const std::string& text, bool isFull);
  void parserFullStepLevelShow(const std::string& text);
  void parSerSpecial(const Json& conditions);  // as remote configuration has them; throws when one is no object
  void parSerSpecialStep();                    // from specialData

  const StepLevelShowfull* GetStepLevelShowfull(int level) const;
  static std::string listIntervaltoString(const std::vector<IntervalLevelShowfull>& list);
};

// One setting: its field, its key in the settings store, what it is without one, and the remote value that feeds it.
struct AdSetting {
  enum Feed { None, Region, Second, MyTarget, Yandex, Placement };  // which remote document

  std::variant<int ObjectAdsCf::*, std::string ObjectAdsCf::*> field;
  const char* key;  // none: not kept
  std::variant<int, const char*> initial;
  Feed feed = None;
  const char* remote = nullptr;
  int remoteUnit = 1, keptUnit = 1;  // how many of the field's units are one there
  void (*parse)(ObjectAdsCf&) = nullptr;
};
std::span<const AdSetting> adSettings();

// Ids of the ad units that the game brings along. All are made up: our own network asks only for their form.
namespace AdIdsConfig {
inline constexpr const char *AdmobPlOpenAd = "openad_default,-1,ca-app-pub-0000000000000000/0000000001",
                            *AdmobPlBanner = "bn_default,-1,ca-app-pub-0000000000000000/0000000002", *AdmobPlCl = "cl_default,-1,",
                            *AdmobPlRect = "rect_default,-1,", *AdmobPlNative = "nt_default,-1,",
                            *AdmobPlNtFull = "full_default,-1,ca-app-pub-0000000000000000/0000000003",
                            *AdmobPlFullImg = "full_default,-1,ca-app-pub-0000000000000000/0000000004",
                            *AdmobPlFullAll = "full_default,-1,ca-app-pub-0000000000000000/0000000005",
                            *AdmobPlGift = "gift_default,-1,ca-app-pub-0000000000000000/0000000006";
inline constexpr const char *TargetBnFloor = "1000001;1000002;1000003", *TargetFullFloor = "1000004;1000005;1000006",
                            *TargetGiftFloor = "1000007;1000008;1000009";
inline constexpr const char *YandexBnFloor = "Y-1000000-1;Y-1000000-2;Y-1000000-3",
                            *YandexFullFloor = "Y-1000000-4;Y-1000000-5;Y-1000000-6",
                            *YandexGiftFloor = "Y-1000000-7;Y-1000000-8;Y-1000000-9";
}  // namespace AdIdsConfig
