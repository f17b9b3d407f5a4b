// The game asks here for every ad: by the name of its place, and with a callback for how it went. Whether one may show now, and which
// network brings it, is decided by the configuration. What fills the screen tells AD_SHOW, then AD_REWARD_OK or _FAIL when it is a film
// that pays, and at last one closing state; nothing comes after that.
#pragma once
#include <map>

#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "sdk/ad_layer.h"

class AdsBase;

enum class AD_BANNER_POS { TOP, BOTTOM, CENTER, TOPDOWN };

// What remote configuration says of one placement.
struct AdCfPlacement {
  int flagShow = 2;                      // 0 off; for interstitials also which short list of networks, plus 1
  int lvStart = -1, maxShow = 100;       // from this level on; as often on one level
  int delTime = 5;                       // seconds between two
  int apply_interval = 0, typeAd = 0;    // 1: one in so many requests; not 0: the native kind is loaded ahead
  int64_t timeShow = 0;                  // of the last one, in seconds
  int lv4countShow = -1, countshow = 0;  // the level that is counted for, and the count
};

// A request whose ads fill the screen: the first one, and a second that may follow it. Only the last of them to end is reported as the end.
struct AdRequest {
  std::string placement;
  int level = 0;
  AdCallBack report;
  bool isFull = true;  // an interstitial, no film that pays
  bool isAllowShow2 = false;
  FullOptions how;
  bool replacesImage = false;  // the time since the last one counts on

  std::string network;   // of the first ad
  int statusAds2 = 0;    // ads that haven't ended
  int expected = 0;      // of them, those that show or may still come
  bool counted = false;  // it holds the screen
};

class AdsHelper : public Component, public AdLayer {
 public:
  static AdsHelper* Instance();

  // Networks, by the numbers under which orders name them.
  Ref<AdsBase> adsAdmob, adsAdmobMy;  // 0: the second one, as long as the first is there too
  Ref<AdsBase> adsAdmobMyLower;       // 10
  Ref<AdsBase> adsIron, adsApplovinMax, adsApplovinMaxMy, adsApplovinMaxLow, adsMyTarget, adsMyYandex, adsToponMe;  // 3 6 60 11 8 9 12
  std::string OpenAdIdAndroid;
  bool isFullLoadStart = false, isGiftLoadStart = false, isFullLoadWhenClose = false, isGiftLoadWhenClose = false;

  inline static Event<int> CBShowFullGift;  // 1 an interstitial shows, 2 a film that pays

  // --- films that pay. 0: one shows, or the player needs none and has his reward; -1 not now, -2 none is there, -3 another ad shows, -4
  // they are off. Below 0 nothing is reported.
  int showGift(const std::string& placement, int level, AdCallBack report);
  void loadGift4ThisTurn(const std::string& placement, int level, AdCallBack report);
  bool isGift4Show(const std::string& placement, bool isAll);
  int levelCurr4Gift = 0;

  // --- interstitials. False: none showed, and nothing is reported.
  bool showFull(const std::string& placement, int level, AdCallBack report, const FullOptions& how = {}) override;
  void loadFull4ThisTurn(const std::string& placement, bool isSplash, int level, int typeImg, bool ischecknumover,
                         AdCallBack report) override;
  bool isFull4Show(const std::string& placement, bool isAll) override;
  bool showFullLower(const std::string& placement, AdCallBack report) override;
  int levelCurr4Full = 0;

  bool isShowing();  // or is about to

  // --- banners. Asked for before the networks are ready, they come when these are.
  void showBanner(const std::string& placement, AD_BANNER_POS location, int orien, bool isCollapse, int width, float dxCenter);
  bool showBannerCollapse(const std::string& placement, const std::string& bnPlReplace, AD_BANNER_POS location, int orien, int width,
                          float dxCenter, int dfFlagShow, int lvShow);
  void loadBannerCollapse(const std::string& placement, int dfFlagShow, int lvShow);
  void showBannerRect(const std::string& placement, AD_BANNER_POS location, float width, float dxCenter, float dyVertical, int dfFlagShow);
  void hideBanner();
  static void noBanner();  // hides it, if there are ads at all
  void destroyBanner();
  void hideBannerCollapse(bool isDestroy);
  void hideBannerRect();
  void hideOtherBanner(int type);
  void onBannerLoadOk(int type);
  void onBannerLoadFail(int type);
  int bnOrien = 0, bnCurrShow = -1;  // 1 landscape; the network that was asked last
  bool isBannerClExpand = false;

  // --- the ad at the start, and native ones
  int isShowOpenAds(bool isShowFirst) override;
  void showNative(const std::string& placement, Object* view, bool stillShowWhenRmAd, int dfShow);  // or hides the view

  // --- without ads
  bool isRemoveAds(int flagCheckGift) override;
  void setRemoveAds(int flag, int hours, int start);
  void resetAdsSub();
  void removeAdsWithTimeInterval(int hours, std::function<void(bool)> done) override;
  void setStartTimeNoAds();
  bool isNoAdsTime();
  bool isRemoveAdsInterval();
  bool isDisableAds(int format);  // 0 banner, 1 interstitial, 2 film

  // --- configuration
  void configWithRegion(bool iSFromFir) override;
  void parserConfigAdsPlacement(const std::string& text) override;
  AdCfPlacement* getCfAdsPlacement(const std::string& placement, int dfValue);  // made when missing; below 0: none then
  int placementFlag(const std::string& placement, int initial) override { return getCfAdsPlacement(placement, initial)->flagShow; }
  void setUnitId(const std::string& network, const std::string& format, const std::string& id) override;
  void setCfNtFull(const std::string& numbers) override;
  void checkChangeSpecialCon() override;

  // --- networks
  AdsBase* getAdsFromId(int type);
  void initAds();
  void onAdsInitSuc();                              // they are ready
  void clearCurrAds(const std::string& placement);  // drops what was loaded for it
  static bool checkAdShowIsSame(const std::string& namefg1, const std::string& fullgiftadnet);

  void onCreate() override;
  void onStart() override;
  void onFrame(float) override;
  void onDestroy() override;

 private:
  using Request = std::shared_ptr<AdRequest>;
  using Load = std::function<bool(int type, AdsBase&, const AdCallBack&)>;  // false: this one has no such ads

  // --- networks and their orders
  void enter(int type, const Ref<AdsBase>& ads);
  static std::vector<int> inTurn(const NetworkOrder& order, int first);
  void fitOrders();  // to the networks that are there
  bool checkSpecialCon(bool isForceNew);
  void loadInTurn(std::vector<int> types, Load load, AdCallBack report);

  // --- what all ads that fill the screen share
  enum class Turn { first, second };
  bool show(const Request& request, Turn turn, const std::function<bool(const AdCallBack&)>& ask);
  struct Course;
  void expect(Course& course, bool expected);
  void watch(const std::shared_ptr<Course>& course);
  void onEnd(Course& course, AD_State state);
  void beginDay();
  int64_t sinceFirstOpen();
  void setIsAdsShowing(bool isshow);
  void fill(AdRequest& request, bool screen);
  void logShown(const AdRequest& request);
  void checkLogVipAds();

  // --- interstitials
  enum class Verdict { no, notYet, imageOnly, yes };  // imageOnly: too soon for all but the short lists of networks
  bool isOffForFull();
  bool isTooEarlyForFull(int level, int64_t sinceFirst) const;
  int requestsForFull(int level) const;
  const NetworkOrder& fullOrder(int level);
  Verdict checkShowFull(bool isSplash, int level, bool isCheckDeltaTime);
  bool showFullCircle(const Request& request);

  static constexpr int kSecondDelay = 2000;  // milliseconds until a second ad that is asked for with the first
  Verdict checkShowFull2(int level);
  bool showFull2(const Request& request, int timeDelay);
  bool showFull2Circle(const Request& request, int timeDelay);
  std::string full2WillShow(const std::string& placement, int level);
  void loadFull2(const std::string& placement, int level);

  bool showGiftCircle(const Request& request);

  // --- banners
  bool isOffForBanner();
  void showBNCircle();
  void watchBanner();
  bool mayCollapse(AdCfPlacement& rule, int lvShow);

  void readServerClock(std::function<void(bool success)> done);
  void checkRemoveAdsInterval();
  void endBoughtTime();  // once it is over

  struct Network {
    int type;
    Ref<AdsBase> ads;
  };
  std::vector<Network> listAds;
  std::map<std::string, AdCfPlacement> listAdCf;
  bool isinitCall = false, isInitSuc = false;

  inline static const Saved<int> countFullShowOfDay{"mem_ads_count_showFull", 0}, countGiftShowOfDay{"mem_ads_count_showGift", 0};  // left
  inline static const Saved<int> fullsSeen{"count_full_4_point", 0}, giftsSeen{"count_gift_4_point", 0};                            // ever
  int64_t timeOpenSession = 0;
  double tShowAdsCheckContinue = 0;  // real time of the last that was promised
  std::weak_ptr<AdRequest> showing;  // the last that filled the screen
  int specialStartCurr = 0, specialEndCurr = 0, fullDeltalTimeCurr = 0;

  int64_t tFullShow = 0, tFullImgShow = 0, tFull2Show = 0, tGiftShow = 0;  // when the last of each kind showed or ended
  int deltaloverCountFull = 100, deltaloverCountFull2 = 100,
      deltaloverCountCl = 100;  // requests since the last one; the first of all passes
  int idxFullShowCircle = 0, idxFull2ShowCircle = 0, idxGiftShowCircle = 0, idxBNShowCircle = 0;
  int lvFullStepStart = -1, lvFullStepEnd = -1;

  struct Banner {  // as it was asked for
    std::string placement, replacement;
    AD_BANNER_POS position = AD_BANNER_POS::TOP;
    bool isCollapse = false, waits = false;
    float width = 0, dxCenter = 0, dyVertical = 0;
  } normal, collapsible, rectangle;
  bool isShowBanner = false, bnIsCl = false, isLoadBannerok = false;
  NetworkOrder bnOrder;
  std::vector<int> triesBanner;  // networks still to be asked
  int statusLoadBanner = 0;      // 1 loaded, -1 failed
  int64_t tbnLoadFail = 0, tbnLoadOk = 0;

  int timeOnline = 0, timeWhenGetOnline = 0;  // minutes by the server's clock, and by the device's when it was asked
  int countTryCheckRemoveInterval = 0;
  float time4CheckTimeRm = 0;
};
