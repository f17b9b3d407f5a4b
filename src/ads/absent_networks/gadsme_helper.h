// Boards filled by the Gadsme service. It draws into placements, one for each picture of a board, and tells what became of them; taps are
// found by the game, as it knows nothing of our screens.
#pragma once
#include "ads/inworld/base_ad_canvas.h"
#include "engine/core/event.h"

class GadsmePlacement : public Component {  // beside a board's picture
 public:
  Picture fallback;  // while it has no ad
  bool showsFallbackWhileLoading = true;
  Event<> contentLoaded, contentFailed;
};

class GadsmeService {
 public:
  virtual ~GadsmeService() = default;
  virtual void init() = 0;
  virtual void setMainCamera(Camera* camera) = 0;
  virtual void setConsent(const std::string& text) = 0;
  virtual void handleTaps(bool itself) = 0;
  virtual void interact(GadsmePlacement& placement) = 0;  // tapped: opens where the ad leads
};

class GadsmeObject : public BaseAdCanvasObject {
 public:
  void initAds(BaseAdCanvas& provider) override;
};

class GadsmeHelper : public BaseAdCanvas {
 public:
  inline static GadsmeService* service = nullptr;  // none: it has no boards

  BaseAdCanvasObject* genAd(AdCanvasSize size, const AdPlace& place) override;
  void onChangeCamera(Camera* camera) override;
  void onCMPOK(const std::string& consent) override;
  void onStart() override;

 protected:
  void onTap(BaseAdCanvasObject& board, BaseAdInfo& picture) override;
};
