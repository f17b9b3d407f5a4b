// Features ask here for an ad at a named placement, and grant its reward when it reports AD_REWARD_OK. Networks come later; until then a
// short film of our own plays, on real time, over the frozen game.
#pragma once
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "sdk/ad_layer.h"

enum class AdTest { ok, refuse, late, silent };  // how the film behaves for the robot

class AdsHelper : public Component, public AdLayer {
 public:
  static AdsHelper* Instance();

  Template film;  // with a FilmCtr

  // 0: it is showing, and reports later; below 0: there is none.
  int showGift(const std::string& placement, int level, AdCallBack report);
  // An interstitial. False: none showed, and nothing is reported.
  bool showFull(const std::string& placement, int level, AdCallBack report) override;
  bool isShowing() const { return count4AdShowing > 0; }

  inline static AdTest test = AdTest::ok;

  void onCreate() override;
  void onDestroy() override;

 private:
  void end(bool rewarded);
  int count4AdShowing = 0;
  AdCallBack report;
  Freeze freeze;
};
