// What every ad network offers. The facade knows it by a number, keeps it on its own object, and asks it to load and show ads at named
// placements; the answers come through callbacks. A placement has a list of ad units, the dearest first, which are asked one after another.
#pragma once
#include <deque>

#include "engine/core/object.h"
#include "sdk/ad_layer.h"

class AdsNativeObject;

struct AdECPMItem {
  std::string adsId;
  bool isLoaded = false;
  int64_t timeShow = 0;  // seconds; when its banner came while it was wanted
};
struct AdECPMs {
  int idxHighPriority = -1;  // units up to here count as dear ones
  int idxCurrEcpm = 0;       // the one that is asked, or whose ad is there
  std::vector<AdECPMItem> list;

  void listFromDstring(const std::string& ids);  // adds those that are missing
  bool isContainAdId(const std::string& id) const;
  void coppyIdSFrom(const AdECPMs& other);
  void keep(const std::vector<AdECPMItem>& known);  // what is known of units, and at the end those that are missing
};

struct AdPlacementBase {
  std::string placement, getPlacement;  // its name, and the one by which it was asked for last
  bool isLoading = false, isloaded = false, isAdHigh = false;
  int countLoad = 0;  // how often its units were gone through for this request
  AdECPMs adECPM;
  AdCallBack cbLoad;
};
struct AdPlacementBanner : AdPlacementBase {
  bool isShow = false;  // wanted
  int posBanner = 0;
};
struct AdPlacementNative : AdPlacementBase {
  bool isShow = false;
};
struct AdPlacementFull : AdPlacementBase {
  AdCallBack cbShow;
};

// In the order in which they were added; adding more moves none.
template <class Placement>
struct AdPlacements : std::deque<Placement> {
  Placement* find(const std::string& name) {
    for (Placement& one : *this)
      if (one.placement == name) return &one;
    return nullptr;
  }
};

class AdsBase : public Component {
 public:
  static constexpr const char *PLOpenDefault = "openad_default", *PLFullSplash = "full_splash", *PLBnDefault = "bn_default",
                              *PLClDefault = "cl_default", *PLRectDefault = "rect_default", *PLNtDefault = "nt_default",
                              *PLFullDefault = "full_default", *PLFull2Default = "full_2_default", *PLGiftDefault = "gift_default";

  int adsType = 0, toTryLoad = 1;
  std::string android_app_id, android_bn_id, android_bncl_id, android_native_id, android_native_full_id, android_full_id, android_gift_id;

  std::string appId, bannerId, bannerCollapseId, nativeId, nativeFullId, fullId, giftId;  // in use
  bool isEnable = false;
  std::string fullAdNetwork, giftAdNetwork;                    // whose ads were loaded last
  bool isOpenAd2 = false, isFullNt2 = false, isFull2 = false;  // what shows follows another ad
  bool isRewardCom = false;                                    // the film that runs has earned its reward

  AdPlacements<AdPlacementFull> dicPLOpenAd, dicPLNtFull, dicPLFull, dicPLGift;
  AdPlacements<AdPlacementBanner> dicPLBanner, dicPLCl, dicPLRect;
  AdPlacements<AdPlacementNative> dicPLNative, dicPLNativeCl;

  virtual std::string getname() = 0;
  virtual void InitAds() {}  // once, when the ads start
  virtual void AdsAwake() {}

  // Loading tells AD_LOAD_OK or AD_LOAD_FAIL. Showing answers whether an ad comes, and tells later how it went on. A network has only the
  // kinds that it overrides; of the others it says at once that there are none, so that the next one is asked.
  virtual void loadOpenAd(const std::string& placement, AdCallBack);
  virtual bool showOpenAd(const std::string& placement, bool isShow2, bool isDelay, AdCallBack);

  virtual void loadBanner(const std::string& placement, bool isCollapse, AdCallBack);
  virtual bool showBanner(const std::string& placement, bool isCollapse, int pos, int width, AdCallBack, float dxCenter, bool highP);
  virtual void hideBanner() {}
  virtual void destroyBanner() {}
  virtual void loadCollapseBanner(const std::string& placement, AdCallBack);
  virtual bool showCollapseBanner(const std::string& placement, const std::string& plBnReplace, int pos, int width, float dxCenter,
                                  AdCallBack);
  virtual void hideCollapseBanner() {}
  virtual void destroyCollapseBanner() {}
  virtual void loadRectBanner(const std::string& placement, AdCallBack);
  virtual bool showRectBanner(const std::string& placement, int pos, float width, float dxCenter, float dyVertical, AdCallBack);
  virtual void hideRectBanner() {}
  virtual void destroyRectBanner() {}

  virtual void loadNative(const std::string&, AdsNativeObject*, AdCallBack) {}
  virtual bool showNative(const std::string&, AdsNativeObject*, bool, AdCallBack) { return false; }  // isRefresh
  virtual void freeNative(AdsNativeObject*) {}
  virtual void freeAllNative() {}
  virtual void loadNtCl(const std::string&, AdCallBack) {}
  virtual bool showNtCl(const std::string&, int, int, float, AdCallBack) { return false; }  // position, width, dxCenter
  virtual void hideNtCl() {}

  virtual void loadNativeFull(const std::string& placement, AdCallBack);
  // May be closed after timeClose seconds; comes after timeDelay milliseconds.
  virtual bool showNativeFull(const std::string&, bool, int, int, bool, AdCallBack) { return false; }  // isShow2, .., isAutoCloseWhenClick
  virtual void clearCurrFull(const std::string&) {}
  virtual void loadFull(const std::string& placement, AdCallBack);
  virtual bool showFull(const std::string&, bool, float, AdCallBack) { return false; }  // isShow2, seconds until it comes
  virtual void clearCurrGift(const std::string&) {}
  virtual void loadGift(const std::string& placement, AdCallBack);
  virtual bool showGift(const std::string&, float, AdCallBack) { return false; }

  // 0 nothing, 1 an ad, 2 one of a dear unit.
  virtual int getOpenAdLoaded(const std::string& placement);
  virtual int getNativeFullLoaded(const std::string& placement);
  virtual int getFullLoaded(const std::string& placement);
  virtual int getGiftLoaded(const std::string& placement);

  virtual void checkFloorInitRemote() {}           // remote configuration may have brought other units
  virtual void setCfNtFull(const std::string&) {}  // five numbers for its native interstitials

  // From remote configuration; too short ones don't count.
  void setBannerId(const std::string& adid);
  void setFullId(const std::string& adid);
  void setGiftId(const std::string& adid);

  // The placement of that name, or the default one; none when both are missing. For showing, another one with an ad may stand in.
  AdPlacementFull* getPlOpenAd(const std::string& placement);
  AdPlacementBanner* getPlBanner(const std::string& placement, int type);  // 0 normal, 1 collapsible, else a rectangle
  AdPlacementNative* getPlNt(const std::string& placement);
  AdPlacementNative* getPlNtCl(const std::string& placement);
  AdPlacementFull* getPlNtFull(const std::string& placement, bool is4Show);
  AdPlacementFull* getPlFull(const std::string& placement, bool is4Show);
  AdPlacementFull* getPlGift(const std::string& placement);

  void onCreate() override;

 protected:
  // Takes in one entry "names,priority,ids". isReplaceIds: its units come first, and those known before keep what is known of them.
  template <class Placement>
  static void addAdPlacement(AdPlacements<Placement>& table, const std::string& data, bool isReplaceIds);
  // Takes in the configured entries, and the unit that the game brings along as the last one of its placement.
  template <class Placement>
  static void fillTable(AdPlacements<Placement>& table, const std::string& config, const char* initial);
  // Gives one placement the units of another, before those that only itself knew.
  template <class Placement>
  static void mirror(AdPlacements<Placement>& table, const std::string& from, const std::string& to);
  // Unless it is configured, what shows second has the units of what shows first.
  static void fillSecond(AdPlacements<AdPlacementFull>& table, const std::string& config);

  // The next ad for the place where one was just closed.
  void onFullClose(const std::string& placement);
  void onGiftClose(const std::string& placement);

 private:
  std::string unitKey(const char* format) const;
};
