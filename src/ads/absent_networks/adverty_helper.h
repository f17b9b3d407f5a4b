// Boards filled by the Adverty service, which reports by the objects that it draws on: a board's pictures, two levels below it.
#pragma once
#include "ads/inworld/base_ad_canvas.h"

class AdvertyService {
 public:
  struct Settings {
    bool isSandbox = false;
    std::string apiKey;
    std::string consent;  // nothing: unknown
  };
  virtual ~AdvertyService() = default;
  virtual void init(const Settings& settings, std::function<void(Object& unit)> onUnitActivated) = 0;
  virtual void updateConsent(const std::string& text) = 0;
  virtual void setMainCamera(Camera* camera) = 0;
};

class AdvertyHelper : public BaseAdCanvas {
 public:
  inline static AdvertyService* service = nullptr;  // none: it has no boards

  bool isAdCanvasSandbox = false;

  BaseAdCanvasObject* genAd(AdCanvasSize size, const AdPlace& place) override;
  void onChangeCamera(Camera* camera) override;
  void onCMPOK(const std::string& consent) override;
  void onStart() override;
};
