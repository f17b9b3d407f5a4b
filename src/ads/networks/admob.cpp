/*
 * Placements for each ad format are kept in tables, filled from the configuration's texts in
 * InitAds and refreshed in checkFloorInitRemote when remote values bring something new. Loading
 * and showing look up a placement there and pass it with its format to the shared load and show.
 * What the plugin reports comes back through hear, which sorts it by format. The tables are filled
 * only while adsType is 0.
 */
#include "ads/networks/admob.h"

#include "base/pieces.h"
#include "base/saved.h"
#include "engine/core/time.h"
#include "sdk/ad_settings.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"

COMPONENT(AdsAdmobMy, AdmobFullScreen, isBannerHigh)

void AdsAdmobMy::onStart() {
  // Listening starts before InitAds initializes the plugin, so that its first reports find a
  // listener.
  if (AdmobBridge* plugin = bridge()) plugin->onReport.listen(*this, [this](const AdReport& report) { hear(report); });
  InitAds();
}
void AdsAdmobMy::hear(const AdReport& report) {
  // Whatever stands in AdFormat up to bannerRect is handled as a banner, so the order of that
  // enumeration matters here.
  if (report.format <= AdFormat::bannerRect) return hearBanner(report);
  if (report.format != AdFormat::nativeCl) return hearFull(report);
  if (report.news != AdNews::paid) return;  // nobody asks for these here
  constexpr int kNativeClPaid = 12;
  FIRhelper::logEventAdsPaidAdmob(kNativeClPaid, report.adsId, report.precisionType, report.currencyCode, report.valueMicros);
  FIRhelper::logEvent("show_ads_nt");
  FIRhelper::logEvent("show_ads_nt_cl");
}

// --- placements and their units ----------------------------------------------------------------------------------------------------------
void AdsAdmobMy::InitAds() {
  isEnable = true;
  // The exchange clears isdoinit, so a second call sets isEnable and goes no further.
  if (!std::exchange(isdoinit, false)) return;
  if (AdmobBridge* plugin = bridge()) plugin->Initialize();
  fullAdNetwork = giftAdNetwork = "admob";
  if (adsType != 0) return;
  const ObjectAdsCf& config = adLayer().currConfig;
  fillTable(dicPLOpenAd, config.adCfPlacementOpen, AdIdsConfig::AdmobPlOpenAd);
  fillTable(dicPLBanner, config.adCfPlacementBanner, AdIdsConfig::AdmobPlBanner);
  fillTable(dicPLCl, config.adCfPlacementCollapse, AdIdsConfig::AdmobPlCl);
  fillTable(dicPLRect, config.adCfPlacementRect, AdIdsConfig::AdmobPlRect);
  initNative();
  initNativeFull();
  fillTable(dicPLFull, config.adCfPlacementFull, AdIdsConfig::AdmobPlFullAll);
  fillTable(dicPLGift, config.adCfPlacementGift, AdIdsConfig::AdmobPlGift);
}

// Each native placement has a companion for one more ad.
void AdsAdmobMy::initNative() {
  fillTable(dicPLNative, adLayer().currConfig.adCfPlacementNative, AdIdsConfig::AdmobPlNative);
  std::vector<std::string> names;
  // Names are gathered first, since mirror is handed the very table that is walked here.
  // Companions are left out, so a second run doesn't make "nt_main_more_more" out of
  // "nt_main_more".
  for (const AdPlacementNative& one : dicPLNative)
    if (!one.placement.ends_with("_more")) names.push_back(one.placement);
  for (const std::string& name : names) mirror(dicPLNative, name, name + "_more");
}
void AdsAdmobMy::initNativeFull() {
  const std::string& config = adLayer().currConfig.adCfPlacementNtFull;
  fillTable(dicPLNtFull, config, AdIdsConfig::AdmobPlNtFull);
  fillSecond(dicPLNtFull, config);
  setCfNtFull(adKept::nativeFullTimes);
}

void AdsAdmobMy::setCfNtFull(const std::string& numbers) {
  std::array<int, 5> values = {30, 105, 70, 2, 10};
  std::vector<std::string> parts = allPieces(numbers, ',');
  // Unless there are exactly five pieces, the plugin is told nothing. A piece that is no number
  // keeps its default: "40,x,70,2,10" becomes 40, 105, 70, 2, 10.
  if (parts.size() != values.size()) return;
  for (size_t i = 0; i < parts.size(); ++i) values[i] = wholeNumber(parts[i]).value_or(values[i]);
  if (AdmobBridge* plugin = bridge()) plugin->setCfNtFull(values);
}

// Does a configuration name placements or units that aren't known? One that only leaves some out or orders them anew doesn't count.
template <class Placement>
static bool bringsNew(AdPlacements<Placement>& table, const std::string& config) {
  for (const std::string& entry : pieces(config, '#')) {
    // An entry has three parts: names split by ";", a middle part that isn't looked at here, and
    // unit ids split by ";". For "nt_main,1,unitA;unitB" the answer is yes if nt_main is unknown,
    // or if it lacks one of the two units. Entries of another shape, or with five characters of
    // ids or fewer, are passed over.
    std::vector<std::string> parts = allPieces(entry, ',');
    if (parts.size() != 3 || parts[2].size() <= 5) continue;
    for (const std::string& name : pieces(parts[0], ';')) {
      Placement* placement = table.find(name);
      if (!placement && name.size() > 2) return true;
      for (const std::string& id : allPieces(parts[2], ';'))
        if (placement && !placement->adECPM.isContainAdId(id)) return true;
    }
  }
  return false;
}
void AdsAdmobMy::checkFloorInitRemote() {
  if (adsType != 0) return;
  const ObjectAdsCf& config = adLayer().currConfig;
  auto renew = [this](AdFormat format, auto& table, const std::string& text, const char* initial) {
    // The answer is stored for the format even when it is no, which clears an earlier yes; the
    // table is touched only on a yes.
    if ((isNew[int(format)] = bringsNew(table, text))) fillTable(table, text, initial);
  };
  renew(AdFormat::openAd, dicPLOpenAd, config.adCfPlacementOpen, AdIdsConfig::AdmobPlOpenAd);
  renew(AdFormat::banner, dicPLBanner, config.adCfPlacementBanner, AdIdsConfig::AdmobPlBanner);
  renew(AdFormat::bannerCl, dicPLCl, config.adCfPlacementCollapse, AdIdsConfig::AdmobPlCl);
  renew(AdFormat::bannerRect, dicPLRect, config.adCfPlacementRect, AdIdsConfig::AdmobPlRect);
  // Native placements are filled again without that test, and their companions with them.
  initNative();
  if ((isNew[int(AdFormat::nativeFull)] = bringsNew(dicPLNtFull, config.adCfPlacementNtFull))) initNativeFull();
  renew(AdFormat::full, dicPLFull, config.adCfPlacementFull, AdIdsConfig::AdmobPlFullAll);
  renew(AdFormat::gift, dicPLGift, config.adCfPlacementGift, AdIdsConfig::AdmobPlGift);
}

// --- what fills the screen ---------------------------------------------------------------------------------------------------------------
void AdsAdmobMy::loadOpenAd(const std::string& placement, AdCallBack report) {
  load(AdFormat::openAd, getPlOpenAd(placement), std::move(report));
}
bool AdsAdmobMy::showOpenAd(const std::string& placement, bool isShow2, bool isDelay, AdCallBack report) {
  constexpr float kDelay = 0.1f;
  isOpenAd2 = isShow2;
  bool comes = show(AdFormat::openAd, getPlOpenAd(placement), std::move(report), isDelay ? kDelay : 0);
  // The sign of waiting covers the 0.1 seconds before a delayed ad opens. It appears only when
  // show has said that one comes, and goes after the same delay.
  if (SDKManager* sdk = SDKManager::Instance(); sdk && comes && isDelay) {
    sdk->showWait4ShowFull();
    runOnMain(
        [sdk = Ref(sdk)] {
          if (sdk) sdk->closeWaitShowFull();
        },
        kDelay);
  }
  return comes;
}

void AdsAdmobMy::loadNativeFull(const std::string& placement, AdCallBack report) {
  load(AdFormat::nativeFull, getPlNtFull(placement, false), std::move(report));
}
bool AdsAdmobMy::showNativeFull(const std::string& placement, bool isShow2, int timeClose, int timeDelay, bool, AdCallBack report) {
  isFullNt2 = isShow2;
  // The unnamed flag has no effect here. The 0 stands where showOpenAd passes its delay, so this
  // ad is shown without one.
  return show(AdFormat::nativeFull, getPlNtFull(placement, true), std::move(report), 0, timeClose, timeDelay);
}
bool AdsAdmobMy::showNative(const std::string&, AdsNativeObject*, bool, AdCallBack report) {
  // No native ad is drawn from here, so failure is reported at once; a slot without an ad answers
  // that state with a game of ours.
  if (report) report(AD_State::AD_LOAD_FAIL);
  return false;
}
