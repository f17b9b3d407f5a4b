#include "ads/ads_helper.h"

#include "ads/ad_clock.h"
#include "ads/networks/ads_base.h"
#include "base/lower_case.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "sdk/game_res.h"
#include "sdk/sdk_manager.h"

COMPONENT(AdsHelper, Component, adsAdmob, adsAdmobMy, adsAdmobMyLower, adsIron, adsApplovinMax, adsApplovinMaxMy, adsApplovinMaxLow,
          adsMyTarget, adsMyYandex, adsToponMe, OpenAdIdAndroid, isFullLoadStart, isGiftLoadStart, isFullLoadWhenClose, isGiftLoadWhenClose)

enum { kAdmob = 0, kAdmobLow = 10, kAdmobNative = 20, kAdmobOpen = 21, kMaxMy = 60, kMaxMyOpen = 61 };

static Ref<AdsHelper> instance;
AdsHelper* AdsHelper::Instance() { return instance.get(); }

void AdsHelper::onCreate() {
  if (instance) return;
  instance = this;
  setAdLayer(this);
  if (adsAdmob) enter(kAdmob, adsAdmobMy);
  enter(kAdmobLow, adsAdmobMyLower);
  enter(3, adsIron);
  enter(6, adsApplovinMax);
  enter(kMaxMy, adsApplovinMaxMy);
  enter(11, adsApplovinMaxLow);
  enter(8, adsMyTarget);
  enter(9, adsMyYandex);
  enter(12, adsToponMe);
  currConfig.loadFromPlayerPrefs();
  isNewlogFirtOpen = saved::read("cf_open_newlogic", 1);
  timeOpenSession = adClock::now();
  sinceFirstOpen();
  if (isRemoveAds(0)) GameHelper::setRemoveAds4OpenAds(true);
}
void AdsHelper::enter(int type, const Ref<AdsBase>& ads) {
  if (ads) listAds.push_back({type, ads});
}
void AdsHelper::onDestroy() {
  if (&adLayer() == this) setAdLayer(nullptr);
}

void AdsHelper::onStart() {
  if (instance != this) return;
  beginDay();
  checkSpecialCon(true);
  fitOrders();
  if (std::string rules = saved::read("cf_ads_placement", std::string()); rules.size() > 3) parserConfigAdsPlacement(rules);
  initAds();
  constexpr double kPatience = 7;
  runOnMain(
      [self = Ref(this)] {
        if (self && !self->isInitSuc) self->onAdsInitSuc();
      },
      kPatience);
  checkRemoveAdsInterval();
}

// Once; then the first ads are loaded, one after another.
void AdsHelper::initAds() {
  if (std::exchange(isinitCall, true)) return;
  for (const Network& network : listAds)
    if (network.ads) network.ads->InitAds();
  auto at = [this](double seconds, void (*load)(AdsHelper&)) {
    runOnMain(
        [self = Ref(this), load] {
          if (self) load(*self);
        },
        seconds);
  };
  at(0.2, [](AdsHelper& ads) {
    if (ads.isShowOpenAds(true) <= 0) return;
    GameHelper::Instance()->loadAppOpenAdFull4First();
    if (ads.adsAdmobMyLower && !ads.isRemoveAds(0)) ads.adsAdmobMyLower->loadFull(AdsBase::PLFullSplash, {});
  });
  if (isFullLoadStart)
    at(2.3, [](AdsHelper& ads) { ads.loadFull4ThisTurn(AdsBase::PLFullSplash, false, GameRes::LevelCommon(), 0, false, {}); });
  if (isGiftLoadStart) at(4.3, [](AdsHelper& ads) { ads.loadGift4ThisTurn(AdsBase::PLGiftDefault, GameRes::LevelCommon(), {}); });
}

// --- networks and their orders -----------------------------------------------------------------------------------------------------------
AdsBase* AdsHelper::getAdsFromId(int type) {
  auto enabled = [this](int wanted) -> AdsBase* {
    for (const Network& network : listAds)
      if (network.type == wanted && network.ads && network.ads->isEnable) return network.ads.get();
    return nullptr;
  };
  if (AdsBase* ads = enabled(type)) return ads;
  if (type == kMaxMy || type == kMaxMyOpen) return enabled(kMaxMy);
  if (type == kAdmobNative || type == kAdmobOpen) return enabled(kAdmob);
  return nullptr;
}

// Orders may name networks that aren't there, and formats of a network as if they were networks of their own.
void AdsHelper::fitOrders() {
  auto exists = [this](int type) {
    return std::any_of(listAds.begin(), listAds.end(), [&](const Network& network) { return network.type == type; });
  };
  auto fit = [&](std::vector<int>& types, std::initializer_list<int> formats) {
    std::erase_if(types, [&](int type) {
      bool fits = exists(type) || std::find(formats.begin(), formats.end(), type) != formats.end();
      return !fits || !getAdsFromId(type);
    });
  };
  auto all = [&](std::initializer_list<int> without) {
    std::vector<int> types;
    for (const Network& network : listAds)
      if (network.ads->isEnable && std::find(without.begin(), without.end(), network.type) == without.end()) types.push_back(network.type);
    return types;
  };
  auto fitOrder = [&](NetworkOrder& order, std::initializer_list<int> formats) {
    fit(order.circle, formats);
    fit(order.rest, formats);
  };
  bnOrder = currConfig.bnStep;
  fitOrder(bnOrder, {});
  if (bnOrder.circle.empty()) bnOrder.circle = all({kAdmobLow, 11});
  fitOrder(currConfig.fullStep, {kAdmobNative});
  if (currConfig.fullStep.circle.empty()) currConfig.fullStep.circle = all({});
  fitOrder(currConfig.full2Step, {kAdmobNative, kAdmobOpen, kMaxMyOpen});
  fitOrder(currConfig.giftStep, {});
  if (currConfig.giftStep.circle.empty()) currConfig.giftStep.circle = all({});
}

std::vector<int> AdsHelper::inTurn(const NetworkOrder& order, int first) {
  std::vector<int> types = order.circle;
  if (!types.empty()) std::rotate(types.begin(), types.begin() + first % int(types.size()), types.end());
  types.insert(types.end(), order.rest.begin(), order.rest.end());
  return types;
}

// Asks one network after another until one has an ad.
void AdsHelper::loadInTurn(std::vector<int> types, Load load, AdCallBack report) {
  while (!types.empty()) {
    int type = types.front();
    types.erase(types.begin());
    AdsBase* ads = getAdsFromId(type);
    AdCallBack answer = [self = Ref(this), types, load, report](AD_State state) {
      if (state != AD_State::AD_LOAD_FAIL && state != AD_State::AD_LOAD_OK_WAIT) {
        if (report) report(AD_State::AD_LOAD_OK);
      } else if (self) {
        self->loadInTurn(types, load, report);
      }
    };
    if (ads && load(type, *ads, answer)) return;
  }
  if (report) report(AD_State::AD_LOAD_FAIL);
}

void AdsHelper::clearCurrAds(const std::string& placement) {
  for (const Network& network : listAds) {
    network.ads->clearCurrFull(placement);
    network.ads->clearCurrGift(placement);
  }
}

// Two names of one network, or of its relatives.
bool AdsHelper::checkAdShowIsSame(const std::string& namefg1, const std::string& fullgiftadnet) {
  static const std::vector<const char*> kFamilies[] = {{"google", "admob", "admanager"}, {"applovin", "max"},
                                                       {"fb", "facebook", "meta"},       {"mintegral"},
                                                       {"pangle", "bytedance"},          {"vungle", "liftoff"}};
  if (namefg1.size() <= 1 || fullgiftadnet.size() <= 1) return false;
  auto isOf = [](const std::vector<const char*>& family, const std::string& name) {
    return std::any_of(family.begin(), family.end(), [&](const char* word) { return lowerCase(name).find(word) != name.npos; });
  };
  for (const auto& family : kFamilies)
    if (isOf(family, fullgiftadnet)) return isOf(family, namefg1);
  return false;
}

// --- configuration -----------------------------------------------------------------------------------------------------------------------
void AdsHelper::configWithRegion(bool iSFromFir) {
  currConfig.saveAllConfig();
  checkSpecialCon(true);
  fitOrders();
  for (AdsBase* ads : {adsAdmobMy.get(), adsAdmobMyLower.get()})
    if (ads && iSFromFir) ads->checkFloorInitRemote();
  if (isDisableAds(0)) hideBanner();
  if (currConfig.OpenAdShowat == -1) return;
  if (GameHelper* helper = GameHelper::Instance())
    helper->configAppOpenAd(currConfig.OpenAdShowtype, currConfig.OpenAdShowat, currConfig.OpenAdIsShowFirstOpen,
                            currConfig.OpenAdDelTimeOpen, saved::read("mem_df0_open_id", OpenAdIdAndroid));
}
void AdsHelper::setUnitId(const std::string& network, const std::string& format, const std::string& id) {
  Ref<AdsBase>& ads = network == "admob" ? adsAdmobMy : network == "applovin" ? adsApplovinMax : adsIron;
  if (!ads) return;
  if (format == "banner") ads->setBannerId(id);
  if (format == "full") ads->setFullId(id);
  if (format == "gift") ads->setGiftId(id);
}
void AdsHelper::setCfNtFull(const std::string& numbers) {
  if (adsAdmobMy) adsAdmobMy->setCfNtFull(numbers);
}

// So many launches or seconds played may have orders and a time of their own. True: the orders were read anew.
bool AdsHelper::checkSpecialCon(bool isForceNew) {
  const SpecialConditionShow* found = nullptr;
  if (SDKManager* sdk = SDKManager::Instance()) {
    int measure = currConfig.specialType == 0 ? sdk->counSessionGame : sdk->totalTimePlayGame;
    for (const SpecialConditionShow& one : currConfig.listSpecialShow)
      if (!found && one.startCon <= measure && measure < one.endCon) found = &one;
  }
  SpecialConditionShow now = found ? *found : SpecialConditionShow();
  fullDeltalTimeCurr = now.deltal4Show > 1 ? now.deltal4Show : currConfig.fullDeltatime;
  if (!isForceNew && now.startCon == specialStartCurr && now.endCon == specialEndCurr) return false;
  specialStartCurr = now.startCon;
  specialEndCurr = now.endCon;

  constexpr size_t kShortest = 4;
  currConfig.parSerStepFull(now.stepFull.size() >= kShortest ? now.stepFull : currConfig.stepShowFull);
  currConfig.parSerStepGift(now.stepGift.size() >= kShortest ? now.stepGift : currConfig.stepShowGift);
  return true;
}
void AdsHelper::checkChangeSpecialCon() {
  if (checkSpecialCon(false)) fitOrders();
}
