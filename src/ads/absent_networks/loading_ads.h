// A sign of waiting, to lie over a screen whose interstitial has yet to come. assets/Ads/LoadingAds.json is one.
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"

using onSHowPgr = std::function<void(int)>;  // 1: an ad is ready, 0: none came in time

class LoadingAdsCtr : public Component {
 public:
  std::string placement;

  void showPgr(const std::string& placement, onSHowPgr callback);  // calls back once

  void onEnable() override;
  void onFrame(float) override;

 private:
  Routine closeMy();
  void end(int result);

  onSHowPgr _cb;
};
