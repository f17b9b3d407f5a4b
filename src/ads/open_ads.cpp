// The ad at the start or when the app comes back, and native ones inside screens.
#include "ads/ads_helper.h"
#include "base/saved.h"
#include "engine/core/object.h"
#include "sdk/game_res.h"

int AdsHelper::isShowOpenAds(bool isShowFirst) {
  int from = saved::read("cf_open_ad_showat", -1), first = saved::read("cf_open_ad_show_firstopen", 0);
  if (from <= 0 || saved::read("mem_gl_count_play", 0) < from || GameRes::LevelCommon() < saved::read("cf_open_ad_level_show", 3)) return 0;
  return isShowFirst ? std::max(0, first) : 1;
}

static std::string nativeName(const std::string& placement) { return placement.starts_with("nt_") ? placement : "nt_" + placement; }

// The view fills itself; here it's only decided whether it may stay.
void AdsHelper::showNative(const std::string& placement, Object* view, bool stillShowWhenRmAd, int dfShow) {
  AdCfPlacement* rule = getCfAdsPlacement(nativeName(placement), dfShow);
  bool may = (stillShowWhenRmAd || !isRemoveAds(0)) && (!rule || rule->flagShow != 0);
  if (!may && view) view->setActive(false);
}
