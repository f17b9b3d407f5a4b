/*
 * Keeps three kinds of banner, each stored as it was asked for, so that onAdsInitSuc can bring
 * those that had to wait. A normal one goes from showBanner to showBNCircle, which takes networks
 * off triesBanner until one loads and ends in showOwn when the list is empty, while watchBanner
 * looks after it on a timer. A collapsible one asks adsAdmobMy alone and has a normal one stand
 * in, with bnIsCl telling the callbacks which is wanted. Answers can come late, so they check that
 * before they act.
 */
#include "ads/banners.h"

#include "ads/ad_clock.h"
#include "ads/ad_networks.h"
#include "ads/networks/ads_base.h"
#include "ads/removed_ads.h"
#include "ads/simulated/ad_views.h"
#include "base/pieces.h"
#include "engine/core/template.h"
#include "engine/outside/device.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "sdk/downloads.h"
#include "sdk/fir_helper.h"
#include "sdk/game_res.h"
#include "sdk/sdk_util.h"

// What stands in where no network has a banner: "picture;address", or the game instead of the address, as the store calls it.
static const Saved<std::string> ownBanner{"key_my_banner", "OtherGames/cloud-ferry-banner;com.quelmora.cloudferry", remote};

Banners::Banners(AdsHelper& helper) : helper(helper), config(helper.currConfig), networks(*helper.networks), removed(*helper.removed) {}
bool Banners::isOff() const { return removed.isOff(AdKind::banner); }

// --- the normal one ----------------------------------------------------------------------------------------------------------------------
void Banners::showBanner(const std::string& name, AD_BANNER_POS location, int orien, bool isCollapse, int width, float dxCenter) {
  // A collapsible name is turned into a normal one: "cl_home" becomes "bn_home".
  std::string placement = name.starts_with("cl_") ? replaced(name, "cl_", "bn_") : withKind("bn_", name);
  // Nothing is stored on this way out, so a refused request does not come back when the networks
  // are ready.
  if (isOff() || SdkUtil::getAndroidBuildVersion() < config.verShowBanner) return;
  normal = {placement, "", location, isCollapse, false, float(width), dxCenter, 0};
  bnOrien = orien;
  isShowBanner = true;
  bnIsCl = false;
  if (!backdrop) backdrop = instantiate(Template::named("Ads/Backdrop")).get<AdBanner>();
  backdrop->object->setActive(true);
  backdrop->put(int(location), float(width), {dxCenter, 0});
  triesBanner = AdNetworks::inTurn(networks.bnOrder, idxBNShowCircle);
  normal.waits = !isInitSuc;
  if (isInitSuc) showBNCircle();
}

// Asks the next network. When one has none, the one after it is asked.
void Banners::showBNCircle() {
  AdsBase* ads = nullptr;
  while (!ads && !triesBanner.empty()) {
    // While the list is longer than the rest, its front belongs to the circle, and the turn moves
    // on. With 3 in the circle and 2 in the rest, lengths 5, 4 and 3 move it, 2 and 1 do not. If
    // the first network delivers, the next banner therefore starts with the one after it.
    if (triesBanner.size() > networks.bnOrder.rest.size()) idxBNShowCircle = (idxBNShowCircle + 1) % int(networks.bnOrder.circle.size());
    ads = networks.getAdsFromId(triesBanner.front());
    triesBanner.erase(triesBanner.begin());
  }
  if (!ads) {
    FIRhelper::logEvent("ErrShowBanner");
    return showOwn();
  }
  bnCurrShow = ads->adsType;
  // One timer serves every banner. Both times start at now, or the first check would measure from
  // 0.
  if (!helper.pending("watchBanner")) {
    tbnLoadFail = tbnLoadOk = adClock::now();
    watchBanner();
  }
  // The answer may come after a hide or for a placement that has been replaced, and is dropped
  // then. A failure goes on with what is left in triesBanner, which is why that list is a member.
  AdCallBack hear = [self = Ref(this), wanted = normal.placement](AD_State state) {
    if (!self || !self->isShowBanner || self->normal.placement != wanted) return;
    if (state == AD_State::AD_LOAD_FAIL) self->showBNCircle();
    if (state != AD_State::AD_LOAD_OK) return;
    if (self->bnIsCl)
      self->hideBanner();
    else if (self->normal.isCollapse && self->helper.adsAdmobMy)
      self->helper.adsAdmobMy->showNtCl(wanted, int(self->normal.position), int(self->normal.width), self->normal.dxCenter, {});
  };
  // A copy, so the arguments stay as they are even if the call changes normal on its way.
  const Banner asked = normal;
  ads->showBanner(asked.placement, asked.isCollapse, int(asked.position), int(asked.width), hear, asked.dxCenter, false);
  // isShowBanner is read again here because an answer during the call may have hidden the banner.
  if (isShowBanner && asked.isCollapse && !bnIsCl && helper.adsAdmobMy) helper.adsAdmobMy->loadNtCl(asked.placement, {});
}

void Banners::showOwn() {
  std::vector<std::string> parts = pieces(ownBanner.get(), ';');
  if (!backdrop) return;
  if (parts.size() < 2) return destroy(*backdrop->object);
  backdrop->object->setActive(false);  // until there is a picture
  ImageLoader::loadImageTexture(parts[0], [shown = backdrop, action = parts[1]](Picture picture) {
    // hideBanner may have destroyed the backdrop during the load. Then nobody else holds the
    // picture, and it is freed here.
    if (!shown) return picture.free();
    shown->object->setActive(true);
    Button& own = *shown->picture;
    // The picture shown until now is freed in exchange, or each call would leave one behind.
    std::exchange(own.get<Image>()->picture, picture).free();
    own.object->setActive(true);
    // Without this the listeners add up, and one click opens the address several times.
    own.click.clear();
    own.click.listen(own, [action] {
      GameHelper* device = GameHelper::Instance();
      if (!device) return;
      if (action.starts_with("http"))
        device->gotoLink(action);
      else if (GameHelper::hasStore())
        device->gotoStore(action);
    });
  });
}

// A banner that never came is asked for again after a while.
void Banners::watchBanner() {
  constexpr float kRound = 20;
  constexpr int64_t kOld = 60'000, kRetry = 20'000;
  helper.later("watchBanner", kRound, [this] {
    if (removed.isRemoveAds(0)) return;
    // Set again before the checks, so that the returns below do not end the watch; only removed
    // ads do.
    watchBanner();
    if (!device::networkReachable()) return;
    // A load more than 60 s old sets the state back to 0. A failure is tried again after 20 s, but
    // only while no banner has loaded yet, as isLoadBannerok is not cleared again. The check
    // itself comes every 20 s, so a failure 15 s old is tried again at about 35 s.
    if (statusLoadBanner == 1 && adClock::since(tbnLoadOk) > kOld) {
      statusLoadBanner = 0;
      tbnLoadOk = tbnLoadFail = adClock::now();
    } else if (statusLoadBanner == -1 && adClock::since(tbnLoadFail) >= kRetry && !isLoadBannerok) {
      statusLoadBanner = 0;
      tbnLoadFail = adClock::now();
      if (!isShowBanner) return;
      // Taken out first, because destroyBanner goes through hideBanner, which would destroy it.
      // Put back, it is used again by showBanner.
      Ref<AdBanner> stays = std::exchange(backdrop, nullptr);
      destroyBanner();
      backdrop = stays;
      showBanner(normal.placement, normal.position, bnOrien, false, int(normal.width), normal.dxCenter);
    }
  });
}
void Banners::onBannerLoadOk(int) {
  tbnLoadOk = tbnLoadFail = adClock::now();
  statusLoadBanner = 1;
  isLoadBannerok = true;
}
void Banners::onBannerLoadFail(int) {
  // Only the first failure in a row sets the time; otherwise networks failing one after another
  // would keep pushing the retry away.
  if (statusLoadBanner != -1) tbnLoadFail = adClock::now();
  statusLoadBanner = -1;
}

void Banners::hideBanner() {
  // Clearing waits as well keeps a banner hidden before the networks are ready from appearing once
  // they are.
  isShowBanner = normal.waits = false;
  if (AdBanner* below = std::exchange(backdrop, nullptr).get()) {
    // The picture is noted while its image still exists, and freed only after the object that
    // shows it is destroyed.
    Picture own = below->picture->get<Image>()->picture;
    destroy(*below->object);
    own.free();
  }
  for (const AdNetworks::Network& network : networks.listAds) network.ads->hideBanner();
  if (helper.adsAdmobMy) helper.adsAdmobMy->hideNtCl();
}
void Banners::destroyBanner() {
  hideBanner();
  for (const AdNetworks::Network& network : networks.listAds) network.ads->destroyBanner();
}
void Banners::hideOtherBanner(int type) {
  for (const AdNetworks::Network& network : networks.listAds)
    if (network.type != type) network.ads->hideBanner();
}

// --- the collapsible one -----------------------------------------------------------------------------------------------------------------
// The placement's rule: from a level on, so often on one level, so long after the last, and one in so many requests.
bool Banners::mayCollapse(AdCfPlacement& rule, int lvShow) {
  int level = GameRes::GetLevel(Level_type::Normal);
  if (rule.flagShow == 0 || level < rule.lvStart) return false;
  if (lvShow == -1) lvShow = level;
  // The count belongs to one level and starts at 0 on another. With maxShow 2, counts 0, 1 and 2
  // pass and 3 is refused.
  if (rule.lv4countShow != lvShow) {
    rule.lv4countShow = lvShow;
    rule.countshow = 0;
  } else if (rule.countshow > rule.maxShow) {
    return false;
  }
  // timeShow and delTime are in seconds, the clock in milliseconds: a delTime of 30 asks for
  // 30000.
  if (adClock::since(rule.timeShow * 1000) < int64_t(rule.delTime) * 1000) return false;
  if (rule.apply_interval != 1) return true;
  // The first range that holds the level decides, its start included and its end not; outside all
  // ranges every request passes.
  int needed = 1;
  for (const IntervalLevelShowfull& one : config.clListIntervalShow)
    if (one.startlevel <= level && level < one.endLevel) {
      needed = one.deltal4Show;
      break;
    }
  // Asking counts as a request, so call this once for each. With 3 needed, the two requests after
  // a collapsible banner are refused and the third passes.
  return ++deltaloverCountCl >= needed;
}

bool Banners::showBannerCollapse(const std::string& name, const std::string& bnPlReplace, AD_BANNER_POS location, int orien, int width,
                                 float dxCenter, int dfFlagShow, int lvShow) {
  std::string placement = withKind("cl_", name);
  if (isOff()) return false;
  collapsible = {placement, bnPlReplace, location, false, false, float(width), dxCenter, 0};
  bnOrien = orien;
  auto normalInstead = [=, this] { showBanner(bnPlReplace, location, orien, false, width, dxCenter); };
  AdCfPlacement* rule = helper.getCfAdsPlacement(placement, dfFlagShow);
  // A placement that is switched off also takes away a collapsible banner still on the screen.
  if (!rule || rule->flagShow == 0) hideBannerCollapse(false);
  if (!rule || !mayCollapse(*rule, lvShow) || (isInitSuc && !helper.adsAdmobMy)) {
    normalInstead();
    return false;
  }
  collapsible.waits = !isInitSuc;
  // True also means that it is stored and will be tried when the networks are ready.
  if (!isInitSuc) return true;

  bnIsCl = true;
  bool isThere = helper.adsAdmobMy->showCollapseBanner(placement, bnPlReplace, int(location), width, dxCenter,
                                                       [=, self = Ref(this), failed = false](AD_State state) mutable {
                                                         if (!self) return;
                                                         // bnIsCl is false when the collapsible banner was
                                                         // hidden during its load; then it is the one to go,
                                                         // and not the normal one.
                                                         if (state == AD_State::AD_LOAD_OK)
                                                           self->bnIsCl ? self->hideBanner() : self->hideBannerCollapse(false);
                                                         if (state != AD_State::AD_LOAD_FAIL || std::exchange(failed, true)) return;
                                                         self->showBanner(bnPlReplace, location, orien, false, width, dxCenter);
                                                         self->bnIsCl = true;
                                                       });
  // Counted when asked for and not when loaded, so a failed load also uses up a turn and starts
  // the pause.
  deltaloverCountCl = 0;
  rule->timeShow = adClock::now() / 1000;
  ++rule->countshow;
  if (isThere) {
    hideBanner();
  } else {
    normalInstead();
    bnIsCl = true;
  }
  return true;
}
void Banners::loadBannerCollapse(const std::string& name, int dfFlagShow, int lvShow) {
  std::string placement = withKind("cl_", name);
  AdCfPlacement* rule = helper.getCfAdsPlacement(placement, dfFlagShow);
  int level = GameRes::GetLevel(Level_type::Normal);
  if (isOff() || !isInitSuc || !helper.adsAdmobMy || !rule || rule->flagShow <= 0 || level < rule->lvStart) return;
  // The same limit as in mayCollapse, but nothing is counted here, so loading ahead does not cost
  // a show.
  if ((lvShow == -1 ? level : lvShow) == rule->lv4countShow && rule->countshow > rule->maxShow) return;
  rule->typeAd != 0 ? helper.adsAdmobMy->loadNtCl(placement, {}) : helper.adsAdmobMy->loadCollapseBanner(placement, {});
}
void Banners::hideBannerCollapse(bool isDestroy) {
  bnIsCl = collapsible.waits = false;
  if (helper.adsAdmobMy) isDestroy ? helper.adsAdmobMy->destroyCollapseBanner() : helper.adsAdmobMy->hideCollapseBanner();
}

// --- the rectangle -----------------------------------------------------------------------------------------------------------------------
void Banners::showBannerRect(const std::string& name, AD_BANNER_POS location, float width, float dxCenter, float dyVertical,
                             int dfFlagShow) {
  std::string placement = withKind("rect_", name);
  AdCfPlacement* rule = helper.getCfAdsPlacement(placement, dfFlagShow);
  if (isOff() || !rule || rule->flagShow == 0) return;
  rectangle = {placement, "", location, false, !isInitSuc, width, dxCenter, dyVertical};
  if (isInitSuc && helper.adsAdmobMy) helper.adsAdmobMy->showRectBanner(placement, int(location), width, dxCenter, dyVertical, {});
}
void Banners::hideBannerRect() {
  rectangle.waits = false;
  if (helper.adsAdmobMy) helper.adsAdmobMy->hideRectBanner();
}

// --- the networks are ready: what was asked for before comes now -------------------------------------------------------------------------
void Banners::onAdsInitSuc() {
  isInitSuc = true;
  // Copies, because the calls below overwrite the stored requests and their waits.
  const Banner n = normal, c = collapsible, r = rectangle;
  normal.waits = collapsible.waits = rectangle.waits = false;
  // The normal one comes first: showBanner clears bnIsCl and would otherwise undo the collapsible
  // one.
  if (n.waits) showBanner(n.placement, n.position, bnOrien, n.isCollapse, int(n.width), n.dxCenter);
  if (c.waits) showBannerCollapse(c.placement, c.replacement, c.position, bnOrien, int(c.width), c.dxCenter, 1, -1);
  if (r.waits) showBannerRect(r.placement, r.position, r.width, r.dxCenter, r.dyVertical, 1);
}
