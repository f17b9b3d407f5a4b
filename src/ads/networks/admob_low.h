// Interstitials alone, of cheap units. They take their turn like those of other networks, and stand in where a dear one won't come.
#pragma once
#include "ads/networks/admob_full_screen.h"

class AdsAdmobMyLow : public AdmobFullScreen {
 public:
  std::string getname() override { return "adsmobMyLow"; }
  void AdsAwake() override { isEnable = true; }
  void checkFloorInitRemote() override;
  void onStart() override;

 protected:
  AdmobBridge* bridge() const override { return AdsAdmobMyLowBridge::Instance(); }
};
