// Small places for other games of ours: a list of them, and a single button whose game changes. Hidden while there is nothing to show.
#include "engine/ui/lists.h"
#include "sdk/downloads.h"
#include "sdk/game_helper.h"
#include "sdk/promo_games.h"
#include "sdk/promo_views.h"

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

COMPONENT(ListOtherGame, Component, obList, listGames, numOfItem)
COMPONENT(WrapperBtOtherGame, Component, gameOther)

void ListOtherGame::showListOther() {
  std::vector<PromoGameOb> games = promoGames::getListGamePromo(numOfItem);
  obList->setActive(!games.empty());
  listGames->show(int(games.size()), [&](Object& button, int i) {
    PromoGame& view = *button.get<PromoGame>();
    view.intitGame(games[i]);
    button.setActive(false);  // until its picture is there
    view.show();
  });
}

void WrapperBtOtherGame::showPromoGame() {
  constexpr int64_t kEach = 90'000;
  gameOther->object->setActive(false);
  int64_t now = GameHelper::CurrentTimeMilisReal();
  if (timeShoPromogame <= 0 || now - timeShoPromogame >= kEach)
    if (promoGames::Pick game = timeShoPromogame <= 0 ? promoGames::getGamePromo() : promoGames::nextGamePromo()) {
      gameProCurr = game;
      timeShoPromogame = now;
    }
  if (!gameProCurr || !ImageLoader::isCached(gameProCurr->getImg(0))) return;
  Picture picture = ImageLoader::fromCache(gameProCurr->getImg(0));
  if (!picture)  // damaged
    if (promoGames::Pick other = promoGames::getGameHasIcon()) {
      gameProCurr = other;
      picture = ImageLoader::fromCache(other->getImg(0));
    }
  gameOther->intitGame(*gameProCurr);
  gameOther->show(picture);
}
