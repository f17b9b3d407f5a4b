/*
 * Connects the game with the device: language, country, advertising id, store and web links,
 * vibration and the consent form. onCreate takes the values kept from the last launch and
 * registers the handlers for the plugin's answers; onStart then asks only for what is missing. The
 * answers come later as messages, are saved for the next launch, and a changed country configures
 * the ads again.
 */
#include "sdk/game_helper.h"

#include "base/lower_case.h"
#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/outside/device.h"
#include "engine/outside/http.h"
#include "sdk/ad_layer.h"
#include "sdk/ad_settings.h"
#include "sdk/languages.h"
#include "sdk/plugin.h"
#include "sdk/settings_access.h"

COMPONENT(GameHelper, Component)

namespace {
const Saved<std::string> memCountry{"mem_countryCode", ""}, memLanguage{"mem_languageCode", "default"}, adsId{"key_ads_identify", ""};

// Web addresses of the store and of the social network, to be set when the game is published.
const Saved<std::string> storeAddress{"cf_store_address", "https://example.com/store?id="},
    pageAddress{"cf_page_address", "https://example.com/"};

const char* known(const std::string& text) { return text.empty() ? "empty" : "set"; }  // ids never go into the log
}  // namespace

GameHelper* GameHelper::Instance() { return instance.get(); }

void GameHelper::onCreate() {
  if (instance) return;
  instance = this;
  deviceid = device::id();
  countryCode = memCountry;
  AdsIdentify = adsId;
  // An id that begins with seven zeros counts as none, so onStart asks for it again.
  if (AdsIdentify.starts_with("0000000")) AdsIdentify.clear();
  // The handlers look up instance when the message comes instead of keeping a pointer, so a
  // message without an instance is dropped.
  onPluginMessage("HandleGetCountryCode", [](const std::string& code) {
    if (instance) instance->HandleGetCountryCode(code);
  });
  onPluginMessage("HandleGetAdsIdentify", [](const std::string& id) {
    if (instance) instance->HandleGetAdsIdentify(id);
  });
  getLanguageCode();
  if (languageCode.empty()) languageCode = "default";
  MutilLanguage::Instance().initRes();
}

void GameHelper::onStart() {
  if (instance != this) return;
  // Works with the kept country at first, even an empty one; HandleGetCountryCode repeats it if
  // the answer differs.
  adLayer().configWithRegion(false);
  if (countryCode.empty() || countryCode == "default") getCountryCode();
  if (AdsIdentify.size() < 2) getAdsIdentify();
}

void GameHelper::getLanguageCode() {
  languageCode = lowerCase(GameHelperAndroid::getLanguageCode());
  logInfo("trokit: getLanguageCode=" + languageCode);
  memLanguage = languageCode;
}
void GameHelper::getCountryCode() { GameHelperAndroid::getCountryCode(false); }
void GameHelper::getAdsIdentify() {
  logInfo("trokit: call getAdsIdentify");
  GameHelperAndroid::getAdsIdentify();
}

void GameHelper::HandleGetCountryCode(const std::string& code) {
  // Lowered before the comparison, so "VN" after a kept "vn" is no change and the ads aren't
  // configured twice.
  std::string old = std::exchange(countryCode, lowerCase(code));
  logInfo("trokit: countryCode=" + countryCode);
  memCountry = countryCode;
  if (old != countryCode) adLayer().configWithRegion(false);
}
void GameHelper::HandleGetAdsIdentify(const std::string& id) {
  AdsIdentify = id;
  logInfo(std::string("trokit: AdsIdentify=") + known(id));
  adsId = id;
}

// True means that the request was made without an exception, not that the player rated.
bool GameHelper::rate() {
  try {
    GameHelperAndroid::appReview();
    return true;
  } catch (...) {
    return false;
  }
}
bool GameHelper::hasStore() { return storeAddress.exists(); }
// The id is escaped because it becomes part of an address; gotoLink takes a complete address and
// opens it unchanged.
void GameHelper::gotoStore(const std::string& appId) { device::openAddress(storeAddress.get() + urlEncoded(appId)); }
void GameHelper::gotoLink(const std::string& url) { device::openAddress(url); }
void GameHelper::openFanpage(const std::string& pageId) { device::openAddress(pageAddress.get() + urlEncoded(pageId)); }

void GameHelper::Vibrate(Type_vibreate type) {
  // Pairs of amplitude and length. Types 0 to 6 have their own, so type 4 gives 70 and 40; any
  // other number, negative ones included, takes the last pair, 60 and 35.
  static constexpr int kStrength[][2] = {{100, 200}, {-1, 70}, {-1, 60}, {-1, 50}, {70, 40}, {85, 55}, {100, 70}, {60, 35}};
  if (PlayerPrefsUtil::VibrateSetting == 0) return;
  auto [amplitude, length] = kStrength[int(type) >= 0 && int(type) < 7 ? int(type) : 7];
  try {
    GameHelperAndroid::Vibrate(amplitude, length);
  } catch (...) {  // a device without a motor is no reason to stop the game
  }
}
void GameHelper::setAllowShowOpenAd(bool allow) { GameHelperAndroid::setAllowShowOpen(allow); }
void GameHelper::ChangeSettingVibrate(int value) { PlayerPrefsUtil::VibrateSetting = value; }

bool GameHelper::showCMP() {
  static bool asked = false;
  // The form is asked for at most once a launch, and not when consentShown is above 0. In those
  // cases CBRequestGDPR is called right here, before the return, so whoever waits for it can go
  // on; false says that no form was requested.
  if (asked || adKept::consentShown > 0) {
    CBRequestGDPR(0, "0");
    return false;
  }
  asked = true;
  GameHelperAndroid::showCMP(false);
  return true;
}
int64_t GameHelper::CurrentTimeMilisReal() { return GameHelperAndroid::CurrentTimeMilisReal(); }
