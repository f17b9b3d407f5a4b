// What the service layer needs of the ads, which stand above it and fill this in. Until they do, nothing shows.
#pragma once
#include <functional>
#include <string>

#include "sdk/ads_config.h"

enum class AD_State {
  AD_NONE,
  AD_LOAD_FAIL,
  AD_LOAD_OK,
  AD_LOAD_OK_WAIT,
  AD_SHOW_FAIL,
  AD_SHOW,
  AD_SHOW_MISS_CB,
  AD_REWARD_FAIL,
  AD_REWARD_OK,
  AD_CLOSE,
  AD_LOAD_FROM_EXIST,
  AD_SHOW_FAIL2,
  AD_SHOW2,
  AD_CLOSE2
};
using AdCallBack = std::function<void(AD_State)>;

// How an interstitial is asked for: each place has its own way.
struct FullOptions {
  int typeShowImg = 0;            // one of the short lists of networks instead of the usual order
  int typeShowOnPlaying = 0;      // above 0: in the middle of a run; 2 leaves the time between two ads as it is
  bool isShowLoad = false;        // the waiting overlay lies over the game until it comes
  bool ischecknumover = false;    // one in so many requests
  bool isCheckDeltaTime = false;  // so long after the last one
  bool isAllowShow2 = false;      // a second one may follow
};

class AdLayer {
 public:
  virtual ~AdLayer() = default;

  ObjectAdsCf currConfig;
  int isNewlogFirtOpen = 1, statusLogicIron = 0;
  bool isShowFulled = false;  // an interstitial came in this launch
  int count4AdShowing = 0;    // ads that fill the screen now

  // Configuration.
  virtual void configWithRegion(bool) {}  // from remote configuration?
  virtual void parserConfigAdsPlacement(const std::string&) {}
  virtual void setUnitId(const std::string&, const std::string&, const std::string&) {}  // network, format, id
  virtual void setCfNtFull(const std::string&) {}                                        // five numbers for native interstitials
  virtual void checkChangeSpecialCon() {}

  // Without ads.
  virtual bool isRemoveAds(int) { return false; }                                               // 1: without films that pay, too
  virtual void removeAdsWithTimeInterval(int, std::function<void(bool)> done) { done(false); }  // hours from now, by the server's clock

  // Showing.
  virtual int placementFlag(const std::string&, int initial) { return initial; }  // 0 or below: the placement shows nothing
  virtual int isShowOpenAds(bool) { return 0; }                                   // as the first of this launch? 0: none
  virtual void loadNative(const std::string&, bool) {}
  virtual void loadFull4ThisTurn(const std::string&, bool, int, int, bool, AdCallBack) {}  // as a splash, level, typeShowImg, count
  virtual bool isFull4Show(const std::string&, bool) { return false; }  // from any network, or only from those that take turns
  virtual bool showFull(const std::string&, int, AdCallBack, const FullOptions& = {}) { return false; }
  virtual bool showFullLower(const std::string&, AdCallBack) { return false; }  // from the network of last resort alone
};
AdLayer& adLayer();
void setAdLayer(AdLayer* layer);
