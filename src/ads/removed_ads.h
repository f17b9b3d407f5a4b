// Who sees no ads, and for how long: it was bought, for good or for hours; it came with an offer, and runs by the server's clock; the game
// is new; or a kind of ad is off for everybody.
#pragma once
#include <functional>

#include "engine/core/ref.h"

class AdsHelper;

enum class AdKind { banner, interstitial, film };  // by the bits of maskAdsStatus

class RemovedAds : public Trackable {
 public:
  explicit RemovedAds(AdsHelper& ads) : ads(ads) {}

  bool isOff(AdKind kind) const;  // films that pay have rules of their own
  bool isDisableAds(AdKind kind) const;

  bool isRemoveAds(int flagCheckGift) const;  // 1: films that pay, too
  void setRemoveAds(int flag, int hours, int start);
  void resetAdsSub();
  void onFrame(float seconds);

  void removeAdsWithTimeInterval(int hours, std::function<void(bool)> done);
  void checkRemoveAdsInterval();
  bool isRemoveAdsInterval() const;

  void setStartTimeNoAds();  // the first hours begin, which stay free of them
  bool isNoAdsTime() const;

 private:
  void endBoughtTime();  // once it is over
  void readServerClock(std::function<void(bool success)> done);

  AdsHelper& ads;
  float time4CheckTimeRm = 0;
  int timeOnline = 0, timeWhenGetOnline = 0;  // minutes by the server's clock, and by the device's when it was asked
  int countTryCheckRemoveInterval = 0;
};
