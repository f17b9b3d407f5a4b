// Films that pay, which come only when the player asks for one.
#pragma once
#include "ads/ad_screen.h"

class AdNetworks;
class Interstitials;
class RemovedAds;

class Films {
 public:
  explicit Films(AdsHelper& helper);

  int showGift(const std::string& placement, int level, AdCallBack report);
  void loadGift4ThisTurn(const std::string& placement, int level, AdCallBack report);
  bool isGift4Show(const std::string& placement, bool isAll);

  int levelCurr4Gift = 0;  // of the last request

 private:
  bool showGiftCircle(const AdScreen::Request& request);

  AdsHelper& helper;
  ObjectAdsCf& config;
  AdNetworks& networks;
  RemovedAds& removed;
  AdScreen& screen;
  Interstitials& interstitials;

  int idxGiftShowCircle = 0;  // whose turn it is
};
