/*
 * Ties the device plugin's message names to handlers that pass ads, payments, consent and tracking
 * on to the rest of the game. The handlers keep no pointer to the component; they look up the
 * shared helpers when a message comes, and cope with one that isn't there. onCreate does the
 * tying, so nothing is handled here before it has run.
 */
#include "ads/plugin_messages.h"

#include "ads/ads_helper.h"
#include "base/pieces.h"
#include "engine/core/log.h"
#include "sdk/ad_settings.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/plugin.h"
#include "sdk/sdk_manager.h"

COMPONENT(GameAdsHelperBridge, Component)

void GameAdsHelperBridge::onCreate() {
  onPluginMessage("showOpenAd", [](const std::string&) { showOpenAd(); });
  // This request counts only with OpenAdShowtype 2, while showOpenAd keeps the plugin's own ad for
  // 3; so by this way only an interstitial can come.
  onPluginMessage("showOpenAdsRe", [](const std::string&) {
    if (AdsHelper* ads = AdsHelper::Instance(); ads && ads->currConfig.OpenAdShowtype == 2) showOpenAd();
  });
  onPluginMessage("onShowOpenNative", [](const std::string& what) {
    if (SDKManager* sdk = SDKManager::Instance(); sdk && what == "onFirstAdOpen") sdk->onFirstAdShow();
  });
  onPluginMessage("onOpenAdPaidEvent", onOpenAdPaidEvent);
  onPluginMessage("requestIDFACallBack", requestIDFACallBack);
  for (const char* shown : {"AndroidCBOnShowCMP", "iOSCBOnShowCMP"})
    onPluginMessage(shown, [](const std::string& text) {
      adKept::consentShown = 1;
      GameHelper::CBRequestGDPR(0, text);
    });
  for (const char* answered : {"AndroidCBCMP", "iOSCBCMP"})
    onPluginMessage(answered, [](const std::string& consent) { GameHelper::CBRequestGDPR(1, consent); });
}

// The player has come back to the game. An interstitial goes before the plugin's own ad.
void GameAdsHelperBridge::showOpenAd() {
  AdsHelper* ads = AdsHelper::Instance();
  GameHelper* helper = GameHelper::Instance();
  // The flag goes back to true even if a later check stops the ad, so one ban covers one call.
  bool allowed = !helper || std::exchange(helper->isAlowShowOpen, true);  // forbidden once, for whoever tapped an ad
  logInfo("trokit: ads open call _showOpenAds");
  if (!allowed || !ads || ads->isShowing() || ads->isShowOpenAds(false) <= 0) return;
  SDKManager* sdk = SDKManager::Instance();
  if ((!sdk || !sdk->showFullSplash(false)) && ads->currConfig.OpenAdShowtype == 3) GameHelperAndroid::showAppOpenAd(false);
}

// "1;USD;1500" reports precision 1, currency USD and 1500 millionths. Text without exactly three
// pieces is dropped; a precision that isn't a number counts as 0.
void GameAdsHelperBridge::onOpenAdPaidEvent(const std::string& text) {
  constexpr int kOpenAd = 10;
  std::vector<std::string> parts = allPieces(text, ';');  // precision, currency, millionths
  if (parts.size() != 3) return;
  AdsHelper* ads = AdsHelper::Instance();
  std::string unit = saved::read(adKept::openAdUnit.key, ads ? ads->OpenAdIdAndroid : "");
  FIRhelper::logEventAdsPaidAdmob(kOpenAd, unit, wholeNumber(parts[0]).value_or(0), parts[1], std::atoll(parts[2].c_str()));
  for (const char* event : {"show_ads_full_open", "show_ads_full_resume", "show_ads_full_imp_0_oad"}) FIRhelper::logEvent(event);
}

void GameAdsHelperBridge::requestIDFACallBack(const std::string& text) {
  bool isAllowed = text.find('3') != text.npos;
  // An empty answer leaves mayTrack as it was, but the ads are still started below.
  if (!text.empty()) adKept::mayTrack = isAllowed ? 1 : -1;
  if (GameHelper* helper = GameHelper::Instance(); helper && isAllowed) helper->getAdsIdentify();
  if (AdsHelper* ads = AdsHelper::Instance()) ads->initAds();
}
