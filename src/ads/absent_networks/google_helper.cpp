/*
 * Keeps the ad unit ids of two billboard services whose genAd makes no boards. One hands out its
 * placement ids in turn by size; the other reads groups of ids from a kept text, at the start and
 * again whenever the game's keys are parsed.
 */
#include "ads/absent_networks/google_helper.h"

#include "base/pieces.h"
#include "base/saved.h"
#include "engine/core/log.h"
#include "sdk/ad_settings.h"
#include "sdk/fir_helper.h"

using BidstackPlacementType = BidstackHelper::Placement;
using BidstackPlacementIdWithType = BidstackHelper::PlacementIds;
ENUM(BidstackPlacementType, P_300x250, P_300x50, P_V4x3, P_300x600, P_960x540)
RECORD(BidstackPlacementIdWithType, type, listPlacements)
COMPONENT(BidstackHelper, BaseAdCanvas, listPlacementsWithType)
COMPONENT(GoogleHelper, BaseAdCanvas)

std::string BidstackHelper::getPlacementId(Placement type) {
  for (PlacementIds& ids : listPlacementsWithType) {
    if (ids.type != type) continue;
    if (ids.listPlacements.empty()) return "";
    // Returns the id at idx and moves idx on, back to 0 after the last. With ids a and b, three
    // calls give a, b, a. The empty list is caught above, as the remainder by 0 is undefined.
    return ids.listPlacements[size_t(std::exchange(ids.idx, (ids.idx + 1) % int(ids.listPlacements.size())))];
  }
  return "";
}
void BidstackHelper::onShowCmpNative() { logInfo("trokit: adcv Bidstack onShowCmpiOS"); }
void BidstackHelper::onCMPOK(const std::string& consent) { logInfo("trokit: adcv Bidstack onCMPOK=" + consent); }

void GoogleHelper::onStart() {
  auto read = [this] { initListIds(adKept::inWorldUnits); };
  // Read at once, so that the ids kept from before serve until new keys come.
  read();
  FIRhelper::OnParseGameKeys.listen(*this, read);
}
void GoogleHelper::initListIds(const std::string& text) {
  // Cleared first, since each reading replaces the last one. "a;b#c" gives the groups {a, b} and
  // {c}.
  listIds.clear();
  for (const std::string& group : allPieces(text, '#')) listIds.push_back(allPieces(group, ';'));
}
