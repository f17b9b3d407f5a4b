// Billboards of two services that bring none yet: whoever asks them goes on to the next provider.
#pragma once
#include "ads/inworld/base_ad_canvas.h"

class BidstackHelper : public BaseAdCanvas {
 public:
  enum class Placement { P_300x250, P_300x50, P_V4x3, P_300x600, P_960x540 };
  struct PlacementIds {
    Placement type = Placement::P_300x250;
    std::vector<std::string> listPlacements;
    int idx = 0;  // the next one
  };
  std::vector<PlacementIds> listPlacementsWithType;

  std::string getPlacementId(Placement type);  // nothing: there is none
  BaseAdCanvasObject* genAd(AdCanvasSize, const AdPlace&) override { return nullptr; }
  void onShowCmpNative() override;
  void onCMPOK(const std::string& consent) override;
};

class GoogleHelper : public BaseAdCanvas {
 public:
  std::vector<std::vector<std::string>> listIds;  // of ad units, in groups

  void initListIds(const std::string& text);  // "a;b#c"
  void onclickGoogle() { onClick("Google_onclick", 16); }
  BaseAdCanvasObject* genAd(AdCanvasSize, const AdPlace&) override { return nullptr; }
  void onStart() override;
};
