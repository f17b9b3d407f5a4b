// Small places for other games of ours: a list of them, and a single button whose game changes. Hidden while there is nothing to show.
#pragma once
#include "sdk/promo_games.h"
#include "sdk/promo_views.h"

class CopyList;

class ListOtherGame : public Component {
 public:
  Ref<Object> obList;       // what is hidden
  Ref<CopyList> listGames;  // of PromoGames
  int numOfItem = 3;

  void showListOther();
  void onStart() override { isStart = true, showListOther(); }
  void onEnable() override {
    if (isStart) showListOther();
  }

 private:
  bool isStart = false;
};

class WrapperBtOtherGame : public Component {
 public:
  Ref<PromoGame> gameOther;

  void showPromoGame();
  void onStart() override { isStart = true, showPromoGame(); }
  void onEnable() override {
    if (isStart) showPromoGame();
  }

 private:
  bool isStart = false;
  int64_t timeShoPromogame = 0;  // when the game changed last
  promoGames::Pick gameProCurr;
};
