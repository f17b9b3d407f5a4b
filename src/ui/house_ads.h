// Ads of our own that fill the screen, each with a picture and a way out that comes after a few seconds. Where no network has an
// interstitial, one of these tells of another game. ./play --scene HouseAds shows both kinds.
#pragma once
#include "engine/core/time.h"
#include "engine/draw/picture.h"
#include "ui/older_stack.h"

class Button;
class Image;

struct MyOpenAdsOb {
  int idOb = 0;
  std::string linkAds{}, gameId{};  // the game: a web address, or what the store calls it
  Picture texture;

  std::string toText() const;
  bool fromString(const std::string& text);
};

// Inactive until it's wanted. The game stands still below it.
class PopupMyOpenAds : public Component {
 public:
  Ref<Button> btClose, imgContent;

  // 1 it shows, 2 it's gone. open: what a tap does instead of leading to the game's page.
  void initAds(const MyOpenAdsOb& ads, std::function<void(int)> shown, std::function<void()> open = {});
  void onclickAds();
  void onClickClose() { object->setActive(false); }

  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  MyOpenAdsOb myads;
  std::function<void(int)> _cbShow;
  std::function<void()> opens;
  Freeze freeze;
};

class MyOpenAdsStaticCtrl : public BasePopup {
 public:
  bool isClose = true;  // by a tap on the picture, too
  Ref<Button> btCclose, imgBg;

  // The picture is a .png in the data folder; without it the popup keeps its own.
  void initAds(bool close, const std::string& imgurl, const std::string& linkstore);
  void onClickAds();

  void onCreate() override;
  void onEnable() override;
  void onDestroy() override;

 private:
  bool maybeClosed = false;
  std::string _link;
  Picture own;
};
