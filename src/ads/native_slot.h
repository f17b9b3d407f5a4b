// A place for a native ad inside a screen. While no network brings one, another game of ours stands there, and a new one every while.
// Of several slots on screen only those of the topmost layer take taps, so that nobody taps one through a popup.
#pragma once
#include "engine/core/object.h"
#include "engine/draw/picture.h"
#include "sdk/ad_layer.h"
#include "sdk/promo_games.h"

class AdsNativeWrapper;
class Button;
class Image;
class Label;

enum class E_PlacementNative {
  nt_default,
  nt_choise_langage,
  nt_splash,
  nt_main,
  nt_shop,
  nt_loading,
  nt_win,
  nt_lose,
  nt_setting,
  nt_profile,
  nt_other1,
  nt_other2,
  nt_other3
};

// What is seen of a slot: inactive until there is something.
class AdsNativeObject : public Component {
 public:
  Ref<Image> contentImg, iconImg;
  Ref<Label> headlineTxt, bodyTxt, callActionTxt;  // the last one isn't on every slot
  Ref<Button> btntGame;

  void setEnableClick(bool isEnable);
  void switchAdType(int type);                                       // 0 an ad, 1 a game
  bool adTakesTaps() const { return adType == 0 && isEnableClick; }  // for the network that draws one here
  bool isActiveIcon() const;
  void pushPromoToNative(const PromoGameOb& game, Picture icon, Picture content);  // owns the pictures from now on
  void onclickGamePromo();

  void onCreate() override;
  void onDestroy() override;

 private:
  int adType = 0;
  bool isEnableClick = true;
  promoGames::Pick trovikPromo;
  Picture ttIcon, ttContent;
};

class AdsNativeWrapper : public Component {
 public:
  E_PlacementNative placement = E_PlacementNative::nt_default;
  int defaultShow = 1;  // the flag of a placement that has no rule yet
  MyAdNativeOrient AdOrientation = MyAdNativeOrient::Horizontal;
  int layerObject = -1;                              // slots of one number share a layer; 0 or less: one of its own
  int timeRefresh = 45, timeRefreshWhenEnable = 60;  // seconds; the second is an ad's age when its screen opens again
  int timeDelayShow = 0;
  bool stillShowWhenRmAd = true;  // without ads, too
  Ref<AdsNativeObject> adNativeObject;

  void onNative(AD_State state);  // what a network tells of the ad that it was asked for

  void onEnable() override;
  void onStart() override;
  void onFrame(float dt) override;
  void onDisable() override;

 private:
  bool isAllowed();  // by the placement's rule; hides the view when it isn't
  void getAd();
  void getPromo();
  void loadAndShowPromo();
  void downicGame(const PromoGameOb& game, Picture content);
  void pushPromoGame(const PromoGameOb& game, Picture icon, Picture content);
  void showAds();

  bool isStart = false, isLoaed = false, isShowTrovik = false;  // isLoaed: an ad came, and the place is its from then on
  promoGames::Pick trovikPromo;
  int64_t tLoadAd = 0;
  float tCount4CheckRefresh = 0;
};
