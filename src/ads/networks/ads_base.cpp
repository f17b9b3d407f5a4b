/*
 * Holds what the networks share: tables of placements with their ad units, the search for a
 * placement by name, and the ids of units kept between runs. Configuration text is parsed into the
 * tables by fillTable, and the getPl methods then pick a placement or its default for each
 * request. The load and show methods here answer for a network that lacks such ads, and subclasses
 * override those they support. After a full screen ad is closed, the next one is asked for with a
 * short delay.
 */
#include "ads/networks/ads_base.h"

#include "ads/ads_helper.h"
#include "ads/films.h"
#include "ads/interstitials.h"
#include "base/pieces.h"
#include "base/saved.h"
#include "engine/core/log.h"
#include "engine/core/time.h"

COMPONENT(AdsBase, Component, adsType, toTryLoad, android_app_id, android_bn_id, android_bncl_id, android_native_id, android_native_full_id,
          android_full_id, android_gift_id)

// --- units of a placement ----------------------------------------------------------------------------------------------------------------
void AdECPMs::listFromDstring(const std::string& ids) {
  constexpr size_t kShortest = 4;
  // Ids shorter than four characters and those already listed are skipped, so each id added here
  // stands once and the first mention sets its place.
  for (const std::string& id : pieces(ids, ';'))
    if (id.size() >= kShortest && !isContainAdId(id)) list.push_back({id});
}
bool AdECPMs::isContainAdId(const std::string& id) const {
  return std::any_of(list.begin(), list.end(), [&](const AdECPMItem& item) { return item.adsId == id; });
}
void AdECPMs::coppyIdSFrom(const AdECPMs& other) {
  idxHighPriority = other.idxHighPriority;
  idxCurrEcpm = other.idxCurrEcpm;
  list.clear();
  // Only the ids are taken. The new items start without the other placement's load state, since
  // its ads were not loaded for this one.
  for (const AdECPMItem& item : other.list) list.push_back({item.adsId});
}
// Carries the state of known units over into a new list. A unit in both keeps its new place but
// gets its old state, and one missing from the new list goes to the end. A list of a, b with b, c
// known becomes a, b, c.
void AdECPMs::keep(const std::vector<AdECPMItem>& known) {
  for (const AdECPMItem& item : known) {
    auto same = std::find_if(list.begin(), list.end(), [&](const AdECPMItem& one) { return one.adsId == item.adsId; });
    same == list.end() ? list.push_back(item) : void(*same = item);
  }
}

// An entry has three parts: names, priority, units. "full_x;full_y,1,unit1;unit2" gives both
// placements two units and the priority 1. Entries with another number of parts, or with five
// characters or fewer for the units, are dropped silently.
template <class Placement>
void AdsBase::addAdPlacement(AdPlacements<Placement>& table, const std::string& data, bool isReplaceIds) {
  std::vector<std::string> parts = allPieces(data, ',');
  if (parts.size() != 3 || parts[2].size() <= 5) return;
  std::optional<int> priority = wholeNumber(parts[1]);
  if (!priority) return logWarning("an ad placement's priority is no number: " + data);
  for (const std::string& name : pieces(parts[0], ';')) {
    if (name.size() <= 2) continue;
    Placement* placement = table.find(name);
    if (!placement) {
      placement = &table.emplace_back();
      placement->placement = name;
    }
    AdECPMs& units = placement->adECPM;
    units.idxHighPriority = *priority;
    std::vector<AdECPMItem> known;
    if (isReplaceIds) {
      // The old items are set aside rather than thrown away, because they know which units are
      // loaded; keep puts them back below.
      known = std::exchange(units.list, {});
      units.idxCurrEcpm = 0;
    }
    units.listFromDstring(parts[2]);
    units.keep(known);
  }
}
// Configured entries set the order of the units. The one that comes with the game is added last
// without replacing, so its units go behind the configured ones, or stand alone if there is no
// configuration.
template <class Placement>
void AdsBase::fillTable(AdPlacements<Placement>& table, const std::string& config, const char* initial) {
  for (const std::string& entry : pieces(config, '#')) addAdPlacement(table, entry, true);
  addAdPlacement(table, initial, false);
}
template void AdsBase::fillTable(AdPlacements<AdPlacementFull>&, const std::string&, const char*);
template void AdsBase::fillTable(AdPlacements<AdPlacementBanner>&, const std::string&, const char*);
template void AdsBase::fillTable(AdPlacements<AdPlacementNative>&, const std::string&, const char*);

// Gives one placement the units of another, in the same order, while its own units keep their load
// state. The source must exist, as it is used unchecked.
template <class Placement>
void AdsBase::mirror(AdPlacements<Placement>& table, const std::string& from, const std::string& to) {
  if (!table.find(to)) table.emplace_back().placement = to;
  AdECPMs& units = table.find(to)->adECPM;
  // A copy, because the next step clears the list.
  std::vector<AdECPMItem> known = units.list;
  units.coppyIdSFrom(table.find(from)->adECPM);
  units.keep(known);
}
template void AdsBase::mirror(AdPlacements<AdPlacementNative>&, const std::string&, const std::string&);

void AdsBase::fillSecond(AdPlacements<AdPlacementFull>& table, const std::string& config) {
  // The second default follows the first unless the configuration names it and it made its way
  // into the table.
  bool isConfigured = config.find(PLFull2Default) != config.npos;
  if (table.find(PLFullDefault) && !(isConfigured && table.find(PLFull2Default))) mirror(table, PLFullDefault, PLFull2Default);
}

// --- placements by name ------------------------------------------------------------------------------------------------------------------
template <class Placement>
static Placement* named(AdPlacements<Placement>& table, const std::string& asked, const std::string& name, const char* initial) {
  Placement* found = table.find(name);
  if (!found) found = table.find(initial);
  if (found) found->getPlacement = asked;
  return found;
}
// For loading, the placement itself or its default is returned. For showing, a loaded one counts
// more than the right name: if the placement has nothing, another loaded one stands in under the
// asked name. If none is loaded the first find is returned, which may be null.
static AdPlacementFull* interstitial(AdPlacements<AdPlacementFull>& table, const std::string& name, bool is4Show) {
  bool second = name.starts_with("full_2_") && table.find(AdsBase::PLFull2Default);
  AdPlacementFull* found = named(table, name, name, second ? AdsBase::PLFull2Default : AdsBase::PLFullDefault);
  if (!is4Show || (found && found->isloaded)) return found;
  for (AdPlacementFull& other : table) {
    if (!other.isloaded) continue;
    other.getPlacement = name;
    found = &other;  // the last one
  }
  return found;
}

AdPlacementFull* AdsBase::getPlOpenAd(const std::string& placement) {
  // Open ads may be asked for by the name of an interstitial: "full_start" is looked up as
  // "openad_start", while the placement notes the name as it was asked.
  std::string name = placement.starts_with("full_") ? replaced(placement, "full_", "openad_") : withKind("openad_", placement);
  return named(dicPLOpenAd, placement, name, PLOpenDefault);
}
AdPlacementBanner* AdsBase::getPlBanner(const std::string& placement, int type) {
  if (type == 0) return named(dicPLBanner, placement, placement, PLBnDefault);
  if (type == 1) return named(dicPLCl, placement, placement, PLClDefault);
  return named(dicPLRect, placement, placement, PLRectDefault);
}
AdPlacementNative* AdsBase::getPlNt(const std::string& placement) { return named(dicPLNative, placement, placement, PLNtDefault); }
// The default has the same name as that of collapsible banners, but it is looked up in the table
// of native ones.
AdPlacementNative* AdsBase::getPlNtCl(const std::string& placement) { return named(dicPLNativeCl, placement, placement, PLClDefault); }
AdPlacementFull* AdsBase::getPlGift(const std::string& placement) { return named(dicPLGift, placement, placement, PLGiftDefault); }
AdPlacementFull* AdsBase::getPlFull(const std::string& placement, bool is4Show) { return interstitial(dicPLFull, placement, is4Show); }
AdPlacementFull* AdsBase::getPlNtFull(const std::string& placement, bool is4Show) {
  return interstitial(dicPLNtFull, withKind("full_", placement), is4Show);
}

// --- ids of units, kept for each network -------------------------------------------------------------------------------------------------
std::string AdsBase::unitKey(const char* format) const { return "mem_df" + std::to_string(adsType) + "_" + format + "_id"; }
void AdsBase::onCreate() {
  appId = android_app_id;
  // Banner, interstitial and rewarded ids given in an earlier run win over the built-in ones,
  // which serve as the fallback. The other kinds are not saved.
  bannerId = saved::read(unitKey("bn"), android_bn_id);
  bannerCollapseId = android_bncl_id;
  nativeId = android_native_id;
  nativeFullId = android_native_full_id;
  fullId = saved::read(unitKey("full"), android_full_id);
  giftId = saved::read(unitKey("gift"), android_gift_id);
  // Off before AdsAwake, where a subclass may switch itself on; the other way round its choice
  // would be undone.
  isEnable = false;
  AdsAwake();
}
static void setUnit(std::string& id, const std::string& key, const std::string& given) {
  constexpr size_t kShortest = 4;
  // An id such as "abc" is ignored, and both the current and the saved one stay.
  if (given.size() < kShortest) return;
  id = given;
  saved::write(key, given);
}
void AdsBase::setBannerId(const std::string& adid) { setUnit(bannerId, unitKey("bn"), adid); }
void AdsBase::setFullId(const std::string& adid) { setUnit(fullId, unitKey("full"), adid); }
void AdsBase::setGiftId(const std::string& adid) { setUnit(giftId, unitKey("gift"), adid); }

// --- what a network without such ads answers ---------------------------------------------------------------------------------------------
static bool none(const AdCallBack& report) {
  if (report) report(AD_State::AD_LOAD_FAIL);
  return false;
}
void AdsBase::loadOpenAd(const std::string&, AdCallBack report) { none(report); }
bool AdsBase::showOpenAd(const std::string&, bool, bool, AdCallBack) { return false; }
void AdsBase::loadNativeFull(const std::string&, AdCallBack report) { none(report); }
void AdsBase::loadFull(const std::string&, AdCallBack report) { none(report); }
void AdsBase::loadGift(const std::string&, AdCallBack report) { none(report); }
void AdsBase::loadBanner(const std::string&, bool, AdCallBack report) { none(report); }
void AdsBase::loadCollapseBanner(const std::string&, AdCallBack report) { none(report); }
void AdsBase::loadRectBanner(const std::string&, AdCallBack report) { none(report); }
bool AdsBase::showBanner(const std::string&, bool, int, int, AdCallBack report, float, bool) { return none(report); }
bool AdsBase::showCollapseBanner(const std::string&, const std::string&, int, int, float, AdCallBack report) { return none(report); }
bool AdsBase::showRectBanner(const std::string&, int, float, float, float, AdCallBack report) { return none(report); }

int AdsBase::getOpenAdLoaded(const std::string& placement) {
  AdPlacementFull* found = getPlOpenAd(placement);
  return found && found->isloaded;
}
// Asks as if to show, so any loaded placement of the table counts, not just the named one. The
// same goes for getFullLoaded.
int AdsBase::getNativeFullLoaded(const std::string& placement) {
  AdPlacementFull* found = getPlNtFull(placement, true);
  return found && found->isloaded;
}
int AdsBase::getFullLoaded(const std::string& placement) {
  AdPlacementFull* found = getPlFull(placement, true);
  return found && found->isloaded;
}
// No other placement stands in here: only the named one or its default counts.
int AdsBase::getGiftLoaded(const std::string& placement) {
  AdPlacementFull* found = getPlGift(placement);
  return found && found->isloaded;
}

// --- after an ad -------------------------------------------------------------------------------------------------------------------------
constexpr double kBreath = 2;  // seconds
void AdsBase::onFullClose(const std::string& placement) {
  AdsHelper* ads = AdsHelper::Instance();
  if (!ads || !ads->isFullLoadWhenClose) return;
  // Only the name is captured. The helper is fetched again after the delay, since it may be gone
  // by then, and the level is the one current at that time rather than at closing.
  runOnMain(
      [placement] {
        if (AdsHelper* ads = AdsHelper::Instance())
          ads->loadFull4ThisTurn(placement, false, ads->interstitials->levelCurr4Full, 0, false, {});
      },
      kBreath);
}
void AdsBase::onGiftClose(const std::string& placement) {
  AdsHelper* ads = AdsHelper::Instance();
  if (!ads || !ads->isGiftLoadWhenClose) return;
  runOnMain(
      [placement] {
        if (AdsHelper* ads = AdsHelper::Instance()) ads->loadGift4ThisTurn(placement, ads->films->levelCurr4Gift, {});
      },
      kBreath);
}
