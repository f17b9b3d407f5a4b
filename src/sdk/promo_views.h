// Other games of ours, as the player sees them: a picture to tap, and what is told of a game while no store sells it.
#pragma once
#include "engine/core/routine.h"
#include "engine/draw/picture.h"
#include "sdk/promo_games.h"

class Button;
class Image;
class Label;

// Small pictures play in a loop: all but the last are short. It frees what it has shown.
class PromoGame : public Component {
 public:
  Ref<Button> uiBt;
  Ref<Image> uiImg;
  Picture spDefault;  // until the first one is there

  void intitGame(const PromoGameOb& game);
  void show(Picture picture = {});  // becomes active with it; without one it fetches its own
  void onclickOtherGame();

  void onEnable() override;
  void onDestroy() override { keepOnly({}); }

 private:
  void loadNextImgs();
  void animate();  // when all are there, and it is seen
  void keepOnly(std::vector<Picture> pictures);
  Routine aniGame();

  promoGames::Pick gameOb;
  std::vector<Picture> ListTT;  // an empty one is on its way
  bool isLoadOk = false;        // no placeholder
  int turn = 0;                 // of showing: what comes later belongs to nobody
  Running animation;
};

class PromoGamePopup : public Component {
 public:
  Ref<Label> name, text;
  Ref<Image> picture;
  Ref<Button> close, ok;

  static void show(const PromoGameOb& game);
  void onCreate() override;
  void onDestroy() override { shown.free(); }

 private:
  Picture shown;
};
