#include "ads/other_games.h"

#include "engine/ui/lists.h"
#include "sdk/downloads.h"
#include "sdk/game_helper.h"

COMPONENT(ListOtherGame, Component, obList, listGames, numOfItem)
COMPONENT(WrapperBtOtherGame, Component, gameOther)

void ListOtherGame::showListOther() {
  std::vector<PromoGameOb> games = promoGames::getListGamePromo(numOfItem);
  obList->setActive(!games.empty());
  listGames->show(int(games.size()), [&](Object& button, int i) {
    PromoGame& view = *button.get<PromoGame>();
    view.intitGame(games[i]);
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
