/*
 * Holds the list of ad networks and decides which of them is asked next. checkSpecialCon picks the
 * orders that fit the player's progress, and fitOrders strikes out networks that can't serve them.
 * The functions for showing, loading and checking then walk such an order, the turn being kept by
 * the caller. Networks must be entered before the orders are read, or their numbers are struck
 * out.
 */
#include "ads/ad_networks.h"

#include "ads/networks/ads_base.h"
#include "base/lower_case.h"
#include "sdk/sdk_manager.h"

// --- who is there ------------------------------------------------------------------------------------------------------------------------
void AdNetworks::enter(int type, const Ref<AdsBase>& ads) {
  // A network without a component gets no entry, so fitOrders later removes its number from the
  // orders.
  if (ads) listAds.push_back({type, ads});
}
void AdNetworks::initAds() {
  isinitCall = true;
  for (const Network& network : listAds)
    if (network.ads) network.ads->InitAds();
}

// An entry under the very number comes first; a format without one falls back to its network, as
// kAdmobOpen (21) does to kAdmob (0). A network that is switched off counts as absent.
AdsBase* AdNetworks::getAdsFromId(int type) {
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

// Two names of one network, or of its relatives.
bool AdNetworks::checkAdShowIsSame(const std::string& namefg1, const std::string& fullgiftadnet) {
  static const std::vector<const char*> kFamilies[] = {{"google", "admob", "admanager"}, {"applovin", "max"},
                                                       {"fb", "facebook", "meta"},       {"mintegral"},
                                                       {"pangle", "bytedance"},          {"vungle", "liftoff"}};
  if (namefg1.size() <= 1 || fullgiftadnet.size() <= 1) return false;
  auto isOf = [](const std::vector<const char*>& family, const std::string& name) {
    return std::any_of(family.begin(), family.end(), [&](const char* word) { return lowerCase(name).find(word) != name.npos; });
  };
  // The first family with a word anywhere in the second name decides: "Google AdMob" and
  // "admanager" are the same. Names of no family never match, not even when they are equal.
  for (const auto& family : kFamilies)
    if (isOf(family, fullgiftadnet)) return isOf(family, namefg1);
  return false;
}

// --- orders ------------------------------------------------------------------------------------------------------------------------------
// So many launches or seconds played may have orders and a time of their own.
void AdNetworks::checkSpecialCon(bool isForceNew) {
  const SpecialConditionShow* found = nullptr;
  if (SDKManager* sdk = SDKManager::Instance()) {
    int measure = config.specialType == 0 ? sdk->counSessionGame : sdk->totalTimePlayGame;
    // The end is exclusive and the first match wins: a range from 5 to 10 holds for 5 to 9, and 10
    // may begin the next.
    for (const SpecialConditionShow& one : config.listSpecialShow)
      if (!found && one.startCon <= measure && measure < one.endCon) found = &one;
  }
  SpecialConditionShow now = found ? *found : SpecialConditionShow();
  // Set before the early return below, so a changed interval counts even when the range is the
  // same. A value of 0 or 1 leaves the configuration's own.
  fullDeltalTimeCurr = now.deltal4Show > 1 ? now.deltal4Show : config.fullDeltatime;
  // A range is known by its two bounds only; new orders under the same bounds are read only when
  // isForceNew is set.
  if (!isForceNew && now.startCon == specialStartCurr && now.endCon == specialEndCurr) return;
  specialStartCurr = now.startCon;
  specialEndCurr = now.endCon;

  constexpr size_t kShortest = 4;
  config.parSerStepFull(now.stepFull.size() >= kShortest ? now.stepFull : config.stepShowFull);
  config.parSerStepGift(now.stepGift.size() >= kShortest ? now.stepGift : config.stepShowGift);
  // Comes after both orders are read, because it trims those of the configuration in place.
  fitOrders();
}

// Orders may name networks that aren't there, and formats of a network as if they were networks of their own.
void AdNetworks::fitOrders() {
  auto exists = [this](int type) {
    return std::any_of(listAds.begin(), listAds.end(), [&](const Network& network) { return network.type == type; });
  };
  auto fit = [&](std::vector<int>& types, std::initializer_list<int> formats) {
    std::erase_if(types, [&](int type) {
      // The formats listed for an order are let through although they have no entry. Elsewhere
      // they go, even if getAdsFromId would find their network: kAdmobNative stays in fullStep but
      // not in giftStep.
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
  bnOrder = config.bnStep;
  fitOrder(bnOrder, {});
  if (bnOrder.circle.empty()) bnOrder.circle = all({kAdmobLow, kMaxLow});
  fitOrder(config.fullStep, {kAdmobNative});
  if (config.fullStep.circle.empty()) config.fullStep.circle = all({});
  // Unlike the others, this order has no fallback and may stay empty.
  fitOrder(config.full2Step, {kAdmobNative, kAdmobOpen, kMaxMyOpen});
  fitOrder(config.giftStep, {});
  if (config.giftStep.circle.empty()) config.giftStep.circle = all({});
}

// --- in turn -----------------------------------------------------------------------------------------------------------------------------
std::vector<int> AdNetworks::inTurn(const NetworkOrder& order, int first) {
  // With 0, 6, 60 in the circle, 10 as the rest and first 4, the start is 4 % 3 = 1 and the result
  // 6, 60, 0, 10. first must not be negative; an empty circle skips the division by its size.
  std::vector<int> types = order.circle;
  if (!types.empty()) std::rotate(types.begin(), types.begin() + first % int(types.size()), types.end());
  types.insert(types.end(), order.rest.begin(), order.rest.end());
  return types;
}

bool AdNetworks::showInTurn(const NetworkOrder& order, int& turn, const std::function<bool(int type)>& show) {
  int turns = int(order.circle.size()), asked = 0;
  for (int type : inTurn(order, turn)) {
    // Moves on before asking, whether or not an ad shows. In a circle of 0, 6, 60 with turn 1,
    // where 6 refuses and 60 shows, the turn goes to 2 and then 0, so the next call starts with 0.
    // The rest never moves it.
    if (asked++ < turns) turn = (turn + 1) % turns;
    if (show(type)) return true;
  }
  return false;
}

// types is a copy that shrinks with each try; the answer carries what remains and goes on from
// there after a failure. An empty list reports AD_LOAD_FAIL at once.
void AdNetworks::loadInTurn(std::vector<int> types, Load load, AdCallBack report) {
  while (!types.empty()) {
    int type = types.front();
    types.erase(types.begin());
    AdsBase* ads = getAdsFromId(type);
    AdCallBack answer = [self = Ref(this), types, load, report](AD_State state) {
      // AD_LOAD_OK_WAIT passes the request on just as a failure does; every other state counts as
      // loaded.
      if (state != AD_State::AD_LOAD_FAIL && state != AD_State::AD_LOAD_OK_WAIT) {
        if (report) report(AD_State::AD_LOAD_OK);
      } else if (self) {
        self->loadInTurn(types, load, report);
      }
    };
    // After true the loop ends, and only the answer can continue or report. After false the next
    // network is tried right away.
    if (ads && load(type, *ads, answer)) return;
  }
  if (report) report(AD_State::AD_LOAD_FAIL);
}

bool AdNetworks::isLoaded(const NetworkOrder& order, bool isAll, const std::function<bool(AdsBase&)>& loaded) {
  auto hasOne = [&](int type) {
    AdsBase* ads = getAdsFromId(type);
    return ads && loaded(*ads);
  };
  // Without isAll the rest is asked only when nobody takes turns.
  return std::any_of(order.circle.begin(), order.circle.end(), hasOne) ||
         ((isAll || order.circle.empty()) && std::any_of(order.rest.begin(), order.rest.end(), hasOne));
}
