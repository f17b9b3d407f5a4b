// A sign of waiting, which lies over the game until its interstitial comes: assets/Ads/LoadingAds.json. The game stands still below it.
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"

using onSHowPgr = std::function<void(int)>;  // 1: an ad is ready, 0: none came in time

class LoadingAdsCtr : public Component {
 public:
  std::string placement;

  void showPgr(const std::string& placement, onSHowPgr callback);  // calls back once
  void giveUp() { end(0); }                                        // none will come

  void onEnable() override;
  void onDisable() override { freeze.release(); }
  void onFrame(float) override;

 private:
  Routine closeMy();
  void end(int result);

  onSHowPgr _cb;
  Freeze freeze;
};
