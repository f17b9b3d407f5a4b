// What the service layer needs of the ads, which stand above it and fill this in. Until they do, nothing shows.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

enum class AD_State {
  AD_NONE,
  AD_LOAD_FAIL,
  AD_LOAD_OK,
  AD_LOAD_OK_WAIT,
  AD_SHOW_FAIL,
  AD_SHOW,
  AD_SHOW_MISS_CB,
  AD_REWARD_FAIL,
  AD_REWARD_OK,
  AD_CLOSE,
  AD_LOAD_FROM_EXIST,
  AD_SHOW_FAIL2,
  AD_SHOW2,
  AD_CLOSE2
};
using AdCallBack = std::function<void(AD_State)>;

// The running ad configuration. Remote configuration writes into it; texts with steps are turned into lists by the operations below.
struct ObjectAdsCf {
  std::string countrycode;
  int maskAdsStatus = 0, verShowBanner = 0, timeReloadBanner = 0, timeChangeCl2Banner = 0, timeAutoReloadBanner = 0,
      timeAutoReloadBannerCl = 0, typeAutoReloadBannerCl = 0;
  int fullTotalOfday = 0, fullLevelStart = 0, fullSessionStart = 0, fullDefaultNumover = 0, fullShowPlaying = 0, isLoadMaxLow = 0,
      giftTotalOfday = 200;
  int fullTimeStart = 0, fullDeltatime = 0, fullImgDeltatime = 0, giftDeltatime = 0;  // milliseconds
  int OpenAdShowtype = 4, OpenAdShowat = -1, OpenAdIsShowFirstOpen = 1, OpenAdDelTimeOpen = 0, OpenadLvshow = 3,
      OpenAdTimeWaitShowFirst = 60, typeMyopenAd = 0;
  int full2LevelStart = 0, full2CountFull = 0, full2TypeShow = 0, full2Numover = 0;
  int full2Starttime = 0, full2Sessiontime = 0, full2Deltatime = 0;  // milliseconds

  std::string excluseFullrunning, fullIntervalnumover, fullStepLevel, stepShowBanner, clIntervalnumover, stepShowFull, stepShowGift,
      full2StepShow;
  std::string adCfPlacementOpen, adCfPlacementBanner, adCfPlacementCollapse, adCfPlacementRect, adCfPlacementNative, adCfPlacementNtFull,
      adCfPlacementFull, adCfPlacementGift;
  std::string mytargetStepFloorECPMBanner, mytargetStepFloorECPMFull, mytargetStepFloorECPMGift, yandexStepFloorECPMBanner,
      yandexStepFloorECPMFull, yandexStepFloorECPMGift;
};

class AdLayer {
 public:
  virtual ~AdLayer() = default;

  ObjectAdsCf currConfig;
  int isNewlogFirtOpen = 0, statusLogicIron = 0;

  // Configuration.
  virtual void configWithRegion(bool) {}  // from remote configuration?
  virtual void stepsChanged() {}          // texts with steps in currConfig are new
  virtual void parserConfigAdsPlacement(const std::string&) {}
  virtual void setUnitId(const std::string&, const std::string&, const std::string&) {}  // network, format, id
  virtual void setSpecial(const std::string&) {}                                         // JSON text of the special conditions
  virtual void checkChangeSpecialCon() {}

  virtual void removeAdsWithTimeInterval(int, std::function<void(bool)> done) { done(false); }  // hours from now, by the server's clock

  // Showing.
  virtual int placementFlag(const std::string&, int initial) { return initial; }  // 0 or below: the placement shows nothing
  virtual void loadNative(const std::string&, bool) {}
  virtual void loadFull(const std::string&, int) {}
  virtual bool showFull(const std::string&, int, AdCallBack) { return false; }
};
AdLayer& adLayer();
void setAdLayer(AdLayer* layer);
