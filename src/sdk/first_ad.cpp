// The ad that may come once at the start of the game: the plugin's own, or an interstitial in its place. Also the overlay that lies over
// the game until an ad comes, and the time after an ad was tapped: whoever comes back from its link sees no other for that.
#include "base/saved.h"
#include "engine/core/log.h"
#include "engine/ui/canvas.h"
#include "sdk/ad_layer.h"
#include "sdk/ad_settings.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"
#include "sdk/plugin.h"
#include "sdk/sdk_manager.h"

static constexpr const char* kFullSplash = "full_splash";
// tcheckFirstShow is set to this to end the wait; lookForFirstAd then returns at once, provided
// OpenAdTimeWaitShowFirst isn't larger.
constexpr float kOver = 10'000;                                                     // seconds waited: now it's over for good
static bool isPluginsOwn(int type) { return type == 0 || type == 2 || type == 4; }  // else an interstitial; with 3 its own after that
static const Saved<int> typeKept{adKept::kOpenType, 0},
    mayComeFirst{"cf_show_first_open", 1, remoteStrict};  // in the very first launch, too

// --- whether it comes --------------------------------------------------------------------------------------------------------------------
void SDKManager::beginFirstAd() {
  // Without an ad to expect, the wait is over before it starts.
  if (adLayer().isRemoveAds(0) || adLayer().isShowOpenAds(true) <= 1) tcheckFirstShow = kOver;
}
void SDKManager::checShowFirst() {
  if (counSessionGame > 1 || mayComeFirst == 1) doShowFirst();
  // From here on, lookForFirstAd may act only if the setting is 2; otherwise it merely counts the
  // time.
  if (adLayer().currConfig.OpenAdIsShowFirstOpen != 2) isAllowShowFirstOpen = false;
}
void SDKManager::onFirstAdShow() {
  tcheckFirstShow = kOver;
  // Keeps doShowFirst from showing a second one.
  isAdsShowFirsted = false;
}

// Tries the first ad, and clears the overlay and the freeze unless an interstitial has taken them
// over. The plugin's own ad also ends in the clearing, because showAppOpenAdFirst returns false
// for it.
void SDKManager::doShowFirst() {
  AdLayer& ads = adLayer();
  bool removed = ads.isRemoveAds(0);
  if (removed) isAllowShowFirstOpen = false;
  if (isAdsShowFirsted && !removed && !ads.isShowFulled && GameHelper::Instance()->showAppOpenAdFirst()) {
    logInfo("trokit: doShowFirst show");
    tcheckFirstShow = kOver;
    return;
  }
  if (PopupShowFirstAds) PopupShowFirstAds->setActive(false);
  freezeForAd(false);
}

// True only when an interstitial shows. Type 3 falls back to the plugin's own ad if the
// interstitial doesn't; type 1 has no fallback.
bool GameHelper::showAppOpenAdFirst() {
  if (!isAlowShowOpen || adLayer().isShowOpenAds(true) <= 0) {
    // A refusal uses up the ban: the next call may show an ad again.
    isAlowShowOpen = true;
    return false;
  }
  bool isOwn = isPluginsOwn(typeKept);
  if (!isOwn && SDKManager::Instance()->showFullSplash(true)) return true;
  if (isOwn || typeKept == 3) GameHelperAndroid::showAppOpenAd(true);
  return false;
}

bool SDKManager::showFullSplash(bool isFirst) {
  struct Course {
    bool seen = false, over = false;
  };
  // Shared with the callback, which can run during showFull and also long after this function has
  // returned.
  auto course = std::make_shared<Course>();
  AdCallBack report = [self = Ref(this), course](AD_State state) {
    using S = AD_State;
    course->seen |= state == S::AD_SHOW;
    course->over |= state == S::AD_SHOW_FAIL || state == S::AD_CLOSE || state == S::AD_SHOW_FAIL2 || state == S::AD_CLOSE2;
    if (!self) return;
    if ((course->seen || course->over) && self->PopupShowFirstAds) self->PopupShowFirstAds->setActive(false);
    // A missed callback ends the freeze only if the ad was never seen; one that was seen is still
    // open and ends it when it closes.
    if (course->over || (state == S::AD_SHOW_MISS_CB && !course->seen)) self->freezeForAd(false);
  };
  AdLayer& ads = adLayer();
  bool shows = isFirst && ads.isNewlogFirtOpen == 1 && ads.showFullLower(kFullSplash, report);
  if (!shows) shows = ads.showFull(kFullSplash, 99, report, {.isShowLoad = !isFirst});
  // If the ad already failed or closed during the call, its report is past and nothing from it
  // would lift a freeze set now.
  if (shows && !course->over) freezeForAd(true);
  return shows;
}

// Only its own reason to freeze goes again: a battle that the player had paused stays paused.
void SDKManager::freezeForAd(bool freeze) {
  // Set even when the freeze is already held, so a repeated call starts the frame count in
  // watchFirstAd again at 1. CBPauseGame hears only of real changes.
  flagTimeScale = freeze;
  if (freeze == adFreeze.held()) return;
  freeze ? adFreeze.hold() : adFreeze.release();
  CBPauseGame(freeze);
}

// --- waiting for it ----------------------------------------------------------------------------------------------------------------------
void SDKManager::lookForFirstAd() {
  // Runs each frame while the wait lasts. The time counts on even when showing isn't allowed, and
  // any full ad shown meanwhile ends the wait.
  AdLayer& ads = adLayer();
  float patience = float(ads.currConfig.OpenAdTimeWaitShowFirst);
  if (tcheckFirstShow >= patience) return;
  tcheckFirstShow += realFrameTime();
  if (ads.isShowFulled) tcheckFirstShow = kOver;
  bool isLast = tcheckFirstShow >= patience;
  // Looks for an ad about twice a second. The frame in which patience runs out looks regardless of
  // the half second, so the last chance isn't skipped.
  if (ads.isShowFulled || (tcheckFirstShow - tpreCheck < 0.5f && !isLast)) return;
  tpreCheck = tcheckFirstShow;
  if (!isAllowShowFirstOpen) return;

  constexpr float kLong = 12;
  int type = ads.currConfig.OpenAdShowtype;
  // An interstitial counts at once for types 1 and 3, for type 2 only after 12 seconds, and for 0
  // and 4 not at all.
  bool isReady = (!isPluginsOwn(type) || (type == 2 && tcheckFirstShow >= kLong)) && ads.isFull4Show(kFullSplash, true);
  if (isPluginsOwn(type)) {
    // Types 0 and 4 need the plugin's ad to be loaded, or the time just runs out. Type 2 also goes
    // on with a ready interstitial, or at the last look with nothing ready.
    if (!isReady && !GameHelperAndroid::isOpenAdLoaded() && !(type == 2 && isLast)) return;
    tcheckFirstShow = kOver;
    doShowFirst();
  } else if (isReady) {
    // The overlay and the freeze come first; watchFirstAd calls doShowFirst a second later. Ending
    // the wait here keeps the next look from announcing it twice.
    tcheckFirstShow = kOver;
    timeCount4ShowFirstAds = 0;
    if (PopupShowFirstAds) PopupShowFirstAds->setActive(true);
    // Freezing here starts the frame count too, so the game is released even if the announced ad
    // never shows.
    freezeForAd(true);
  } else if (type == 3 && isLast) {
    // No interstitial came in time, so doShowFirst gets its last try, in which a typeKept of 3
    // leads to the plugin's own ad.
    tcheckFirstShow = kOver;
    doShowFirst();
  }
}

void SDKManager::watchFirstAd() {
  // While a plugin view is open, none of the counts below move.
  if (pluginViews > 0) return;
  lookForFirstAd();
  constexpr float kAnnounced = 1;
  if (timeCount4ShowFirstAds && (*timeCount4ShowFirstAds += realFrameTime()) >= kAnnounced) {
    // Reset before the call, so the announcement leads to one try only.
    timeCount4ShowFirstAds.reset();
    doShowFirst();
  }

  // The end of an ad may never be reported.
  constexpr int kLongFrozen = 200;
  // flagTimeScale is both flag and frame count: it starts at 1, passes 200 at the 200th call, and
  // the game is released.
  if (flagTimeScale > 0 && ++flagTimeScale > kLongFrozen) {
    freezeForAd(false);
    if (PopupShowFirstAds) PopupShowFirstAds->setActive(false);
  }
  if (isShowWaitShowfull == 1) closeWaitShowFull();
  // Counts down from 90 to 1; the call that finds 1 closes the overlay, which is the 90th.
  if (isShowWaitShowfull > 1) --isShowWaitShowfull;
}

bool SDKManager::isShowSplash() const {
  // A kept value of 1 decides before the ad settings are asked.
  if (saved::read(adKept::kOpenFrom, -1) == 1) return true;
  return !adLayer().isRemoveAds(0) && adLayer().isShowOpenAds(true) <= 0;
}

// --- the overlay -------------------------------------------------------------------------------------------------------------------------
void SDKManager::showWait(bool isBusy) {
  if (!PopupShowFirstAds) return;
  PopupShowFirstAds->setActive(true);
  // The second child is the part shown only when busy; an overlay without one is left as it is.
  if (PopupShowFirstAds->children().size() > 1) PopupShowFirstAds->children()[1]->setActive(isBusy);
}
void SDKManager::showWait4ShowFull() {
  constexpr int kFrames = 90;
  showWait(true);
  isShowWaitShowfull = kFrames;
}
void SDKManager::showWaitCommon() { showWait(false); }
void SDKManager::closeWaitShowFull() {
  // Closes only when a countdown was running, so an overlay opened by showWaitCommon alone stays
  // up.
  if (std::exchange(isShowWaitShowfull, 0) > 0 && PopupShowFirstAds) PopupShowFirstAds->setActive(false);
}

// --- ads that were tapped ----------------------------------------------------------------------------------------------------------------
void SDKManager::onClickAd() { GameHelper::Instance()->leaveForAd(2.5f); }
void GameHelper::leaveForAd(float untilItOpens) {
  isClickAd = true;
  allowOpenAds(false);
  // Stops the older timer, which would otherwise allow ads again too early after a second tap.
  openAdsAgain.stop();
  openAdsAgain = run(allowOpenAdsAfter(untilItOpens));
}
void GameHelper::onAppPause(bool away) {
  constexpr float kBack = 0.35f;
  if (!isClickAd) return;
  openAdsAgain.stop();
  // While away no timer runs, so the ban lasts however long the player stays in the link. Coming
  // back starts a short wait of 0.35 seconds. If the app is never left, the timer from leaveForAd
  // ends the ban.
  if (!away) openAdsAgain = run(allowOpenAdsAfter(kBack));
}
Routine GameHelper::allowOpenAdsAfter(float time) {
  co_await realSeconds(time);
  isClickAd = false;
  allowOpenAds(true);
}
void GameHelper::allowOpenAds(bool allow) {
  setAllowShowOpenAd(allow);
  isAlowShowOpen = allow;
}

// --- what the plugin is told of its own ad -----------------------------------------------------------------------------------------------
void GameHelper::setFlagAdShowing() { setAllowShowOpenAd(adLayer().count4AdShowing <= 0 && isAlowShowOpen); }
void GameHelper::loadAppOpenAdFull4First() {
  // Type 0 shows only the plugin's own ad, so no interstitial is loaded for it.
  if (adLayer().isShowOpenAds(true) > 0 && typeKept != 0)
    adLayer().loadFull4ThisTurn(kFullSplash, true, GameRes::LevelCommon(), 0, false, {});
}
void GameHelper::configAppOpenAd(int typeShow, int showat, int isShowFirstOpen, int deltime, const std::string& adid) {
  GameHelperAndroid::configAppOpenAd(typeShow, showat, isShowFirstOpen, deltime, adid);
}
void GameHelper::setRemoveAds4OpenAds(bool isRemove) { GameHelperAndroid::setRemoveAds4OpenAds(isRemove); }
