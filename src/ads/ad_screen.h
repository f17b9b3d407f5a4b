// The screen, which only one ad fills at a time, or a first and a second that follows it. An ad tells AD_SHOW, then AD_REWARD_OK or _FAIL
// when it is a film that pays, and at last one closing state; whatever its network does, nobody hears a thing twice or waits for ever.
#pragma once
#include <memory>

#include "engine/core/ref.h"
#include "sdk/ad_layer.h"

class AdsHelper;

// Only the last of its ads to end is reported as the end.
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

class AdScreen : public Trackable {
 public:
  using Request = std::shared_ptr<AdRequest>;
  enum class Turn { first, second };

  explicit AdScreen(AdsHelper& ads) : ads(ads) {}

  bool isShowing();  // or is about to
  // Asks a network for one ad of a request. False: none comes.
  bool show(const Request& request, Turn turn, const std::function<bool(const AdCallBack&)>& ask);

  int64_t tFullShow = 0, tFullImgShow = 0, tFull2Show = 0, tGiftShow = 0;  // when the last of each kind showed or ended

 private:
  struct Course;
  void expect(Course& course, bool expected);
  void watch(const std::shared_ptr<Course>& course);
  void onEnd(Course& course, AD_State state);
  void setIsAdsShowing(bool isshow);
  void fill(AdRequest& request, bool screen);

  AdsHelper& ads;
  double tShowAdsCheckContinue = 0;  // real time of the last that was promised
  std::weak_ptr<AdRequest> showing;  // the last that filled the screen
};
