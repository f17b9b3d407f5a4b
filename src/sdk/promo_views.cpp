/*
 * Shows another game as a loop of small pictures to tap, or as a popup with its text and a larger
 * picture. intitGame takes the game, show puts up the first picture and fetches the rest, and
 * animate starts the loop once the last has come. Each fetch for the loop remembers the turn it
 * began in; a later intitGame or show raises turn, so a late picture is freed instead of shown.
 */
#include "sdk/promo_views.h"

#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/downloads.h"
#include "sdk/languages.h"
#include "sdk/sdk_manager.h"

COMPONENT(PromoGame, Component, uiBt, uiImg, spDefault)
COMPONENT(PromoGamePopup, Component, name, text, picture, close, ok)

void PromoGame::intitGame(const PromoGameOb& game) {
  gameOb = game;
  isLoadOk = false;
  ++turn;
  // Cleared first, as a second intitGame would otherwise add another listener and one tap would
  // count twice.
  uiBt->click.clear();
  uiBt->click.listen(*this, [this] { onclickOtherGame(); });
}
void PromoGame::onclickOtherGame() {
  if (!gameOb) return;
  promoGames::onClickPromoGame(*gameOb);
  if (SDKManager* sdk = SDKManager::Instance()) sdk->onClickAd();
}

void PromoGame::show(Picture picture) {
  if (!uiImg || !gameOb || gameOb->icons.empty()) return;
  int mine = ++turn;
  if (picture) {
    // Set before setActive, so that onEnable finds it and reports the game.
    isLoadOk = true;
    uiImg->picture = picture;
    keepOnly({picture});
    object->setActive(true);
    return loadNextImgs();
  }
  uiImg->picture = spDefault;
  keepOnly({});
  ImageLoader::loadImageTexture(gameOb->getImg(0), [self = Ref<PromoGame>(this), mine](Picture fetched) {
    if (!self || self->turn != mine) return fetched.free();
    self->object->setActive(true);  // before it counts as shown: only a game that was ready at once is reported
    self->show(fetched);
  });
}
void PromoGame::loadNextImgs() {
  std::vector<std::string> all = gameOb->listImgs();
  // Slot 0 holds the picture already shown; the others wait empty, so arrivals may come in any
  // order. Of three, C before B gives {A, empty, C}, and only B's arrival starts the loop.
  ListTT.resize(all.size());
  for (size_t i = 1; i < all.size(); ++i)
    ImageLoader::loadImageTexture(all[i], [self = Ref<PromoGame>(this), mine = turn, i](Picture fetched) {
      if (!self || self->turn != mine) return fetched.free();
      self->ListTT[i] = fetched;
      self->animate();
    });
}
void PromoGame::animate() {
  bool isComplete = ListTT.size() > 1 && std::ranges::all_of(ListTT, [](const Picture& one) { return bool(one); });
  if (isComplete && object->activeInTree()) animation = run(aniGame());
}
Routine PromoGame::aniGame() {
  constexpr float kEach = 0.3f, kPause = 3.5f;
  for (size_t i = 0;; i = (i + 1) % ListTT.size()) {
    uiImg->picture = ListTT[i];
    // With three pictures the waits are 0.3, 0.3 and 3.8 seconds.
    co_await seconds(i + 1 < ListTT.size() ? kEach : kEach + kPause);
  }
}
void PromoGame::keepOnly(std::vector<Picture> pictures) {
  // Stopped before anything is freed, since the loop would go on to show freed pictures. One that
  // is also first in the new list is spared.
  animation.stop();
  for (Picture& old : std::exchange(ListTT, std::move(pictures)))
    if (ListTT.empty() || old != ListTT[0]) old.free();
}
void PromoGame::onEnable() {
  if (isLoadOk && gameOb) promoGames::report(*gameOb, false);
  animate();
}

// --- while no store sells it -------------------------------------------------------------------------------------------------------------
void PromoGamePopup::onCreate() {
  for (Ref<Button> button : {close, ok}) button->click.listen(*this, [this] { destroy(*object); });
}
void PromoGamePopup::show(const PromoGameOb& game) {
  SDKManager* sdk = SDKManager::Instance();
  if (!sdk) return;
  PromoGamePopup* popup = sdk->openPopup("Popup/OtherGame", sdk->popupParent()).getInChildren<PromoGamePopup>();
  popup->name->text = game.name;
  popup->text->text = MutilLanguage::getStringWithKey(game.des, StateCapText::None, FormatText::None, {}, game.des);
  ImageLoader::loadImageTexture(game.imgH.empty() ? game.getImg(0) : game.imgH, [self = Ref<PromoGamePopup>(popup)](Picture fetched) {
    // Closed before the picture came: no onDestroy will free it any more.
    if (!self) return fetched.free();
    self->picture->picture = self->shown = fetched;
  });
}
