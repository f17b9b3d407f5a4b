/*
 * Shows two kinds of full-screen ads and keeps the way out shut for the first seconds.
 * PopupMyOpenAds sits in a scene, freezes the game while enabled and reports 1 and 2 through a
 * callback; showOtherGame() fills it with a promoted game and turns those numbers into ad states.
 * MyOpenAdsStaticCtrl reads its picture from a file, and owns and frees it. In both, initAds()
 * belongs before the popup is enabled.
 */
#include "ui/house_ads.h"

#include "ads/interstitials.h"
#include "base/pieces.h"
#include "engine/state/files.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/downloads.h"
#include "sdk/game_helper.h"
#include "sdk/languages.h"
#include "sdk/promo_games.h"
#include "sdk/sdk_manager.h"

COMPONENT(PopupMyOpenAds, Component, btClose, imgContent)
COMPONENT(MyOpenAdsStaticCtrl, BasePopup, isClose, btCclose, imgBg)

static constexpr float kLocked = 3;  // seconds until one may close it, also over a frozen game

// With id 7, link "a" and game "b" this gives "id:7,link:a,gid:b"; an empty gameId leaves out the
// last part. The texture isn't written.
std::string MyOpenAdsOb::toText() const {
  return "id:" + std::to_string(idOb) + ",link:" + linkAds + (gameId.empty() ? "" : ",gid:" + gameId);
}
// Takes the parts in any order, split at commas, so no value may contain one. Ten characters or
// fewer are refused, such as "id:1,link:", and the fields then stay as they were. An id that is no
// number becomes 0.
bool MyOpenAdsOb::fromString(const std::string& text) {
  std::vector<std::string> parts = allPieces(text, ',');
  if (text.size() <= 10 || parts.size() < 2) return false;
  for (const std::string& part : parts) {
    if (part.starts_with("id:")) idOb = wholeNumber(part.substr(3)).value_or(0);
    if (part.starts_with("link:")) linkAds = part.substr(5);
    if (part.starts_with("gid:")) gameId = part.substr(4);
  }
  return true;
}

// --- in a scene --------------------------------------------------------------------------------------------------------------------------
void PopupMyOpenAds::onCreate() {
  imgContent->click.listen(*this, [this] { onclickAds(); });
  btClose->click.listen(*this, [this] { onClickClose(); });
}
void PopupMyOpenAds::initAds(const MyOpenAdsOb& ads, std::function<void(int)> shown, std::function<void()> open) {
  myads = ads;
  opens = std::move(open);
  _cbShow = std::move(shown);
  if (myads.texture) imgContent->get<Image>()->picture = myads.texture;
}
// Counts in real time because the popup freezes the game. The reference is checked afterwards, as
// the popup may be gone by then.
static Routine unlock(Ref<Button> close) {
  co_await realSeconds(kLocked);
  if (close) close->interactable = true;
}
void PopupMyOpenAds::onEnable() {
  freeze.hold();
  btClose->interactable = false;
  run(unlock(btClose));
  if (_cbShow) _cbShow(1);
}
void PopupMyOpenAds::onDisable() {
  freeze.release();
  // Taken out of the member before the call, since the callback may destroy this popup; 2 is told
  // once for each initAds().
  if (auto tell = std::exchange(_cbShow, {})) tell(2);
}
void PopupMyOpenAds::onclickAds() {
  // Both are copied first: switching the object off runs onDisable(), whose callback may destroy
  // this component.
  std::string game = myads.gameId;
  auto open = opens;
  object->setActive(false);
  if (open) return open();
  GameHelper* device = GameHelper::Instance();
  if (game.empty() || !device) return;
  game.starts_with("http") ? device->gotoLink(game) : device->gotoStore(game);
}

// --- where no network has an interstitial ------------------------------------------------------------------------------------------------
static bool showOtherGame(const AdCallBack& hear) {
  SDKManager* sdk = SDKManager::Instance();
  promoGames::Pick game = sdk ? promoGames::getGame4Native(MyAdNativeOrient::Horizontal) : promoGames::Pick();
  // False tells the caller that nothing was shown, and then hear is never called.
  if (!game) return false;
  Picture picture = ImageLoader::fromCache(game->imgH);
  if (!picture) {  // it will be there the next time
    ImageLoader::loadImageTexture(game->imgH);
    return false;
  }
  Object& ad = sdk->openPopup("Popup/HouseAd", sdk->popupParent());
  ad.child("Name")->get<Label>()->text = game->name;
  ad.child("About")->get<Label>()->text = MutilLanguage::getStringWithKey(game->des, StateCapText::None, FormatText::None, {}, game->des);
  // Must come before setActive(true), because onEnable() reports state 1 through the callback that
  // is set here.
  ad.get<PopupMyOpenAds>()->initAds(
      {.texture = picture},
      [hear, picture, popup = Ref<Object>(ad)](int state) mutable {
        if (state == 1) return hear(AD_State::AD_SHOW);
        // The popup goes before the picture it shows is freed, and the caller hears of it last.
        if (popup) destroy(*popup);
        picture.free();
        hear(AD_State::AD_CLOSE);
      },
      [game] {
        promoGames::onclickNativePromo(*game);
        if (SDKManager* sdk = SDKManager::Instance()) sdk->onClickAd();
      });
  ad.setActive(true);
  return true;
}
// Initialising this constant puts showOtherGame in place at program start; the comma expression
// then yields true.
[[maybe_unused]] static const bool stepsIn = (Interstitials::showOwn = showOtherGame, true);

// --- on the service layer's stack --------------------------------------------------------------------------------------------------------
void MyOpenAdsStaticCtrl::onCreate() {
  imgBg->click.listen(*this, [this] { onClickAds(); });
  btCclose->click.listen(*this, [this] { OnCloseClick(); });
}
void MyOpenAdsStaticCtrl::initAds(bool close, const std::string& imgurl, const std::string& linkstore) {
  maybeClosed = close;
  _link = linkstore;
  btCclose->object->setActive(false);
  // A popup that already runs gets no onEnable() of its own, so the wait for the close button is
  // started here.
  if (running()) onEnable();
  std::optional<std::string> file = files::exists(imgurl + ".png") ? files::read(imgurl + ".png") : std::nullopt;
  Picture picture = file ? Picture::fromBytes(*file) : Picture();
  if (!picture) return;
  imgBg->get<Image>()->picture = picture;
  // The image already has the new picture when the previous one is freed; own keeps the new one
  // for the next change or onDestroy().
  std::exchange(own, picture).free();
}
static Routine bring(Ref<Button> close) {
  co_await realSeconds(kLocked);
  if (close) close->object->setActive(true);
}
void MyOpenAdsStaticCtrl::onEnable() {
  // If closing wasn't allowed in initAds(), the button stays hidden.
  if (maybeClosed) run(bring(btCclose));
}
void MyOpenAdsStaticCtrl::onClickAds() {
  // Copied because closing may destroy this popup before the link is opened.
  std::string link = _link;
  if (isClose) OnCloseClick();
  if (GameHelper* device = GameHelper::Instance()) device->gotoLink(link);
}
void MyOpenAdsStaticCtrl::onDestroy() {
  BasePopup::onDestroy();
  own.free();
}
