#include "ui/house_ads.h"

#include "base/pieces.h"
#include "engine/state/files.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "sdk/game_helper.h"

COMPONENT(PopupMyOpenAds, Component, btClose, imgContent)
COMPONENT(MyOpenAdsStaticCtrl, BasePopup, isClose, btCclose, imgBg)

static constexpr float kLocked = 3;  // seconds until one may close it, also over a frozen game

std::string MyOpenAdsOb::toText() const {
  return "id:" + std::to_string(idOb) + ",link:" + linkAds + (gameId.empty() ? "" : ",gid:" + gameId);
}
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
void PopupMyOpenAds::initAds(const MyOpenAdsOb& ads, std::function<void(int)> shown) {
  myads = ads;
  _cbShow = std::move(shown);
  if (myads.texture) imgContent->get<Image>()->picture = myads.texture;
}
static Routine unlock(Ref<Button> close) {
  co_await realSeconds(kLocked);
  if (close) close->interactable = true;
}
void PopupMyOpenAds::onEnable() {
  btClose->interactable = false;
  run(unlock(btClose));
  if (_cbShow) _cbShow(1);
}
void PopupMyOpenAds::onDisable() {
  if (auto tell = std::exchange(_cbShow, {})) tell(2);
}
void PopupMyOpenAds::onclickAds() {
  std::string game = myads.gameId;
  object->setActive(false);
  GameHelper* device = GameHelper::Instance();
  if (game.empty() || !device) return;
  game.starts_with("http") ? device->gotoLink(game) : device->gotoStore(game);
}

// --- on the service layer's stack --------------------------------------------------------------------------------------------------------
void MyOpenAdsStaticCtrl::onCreate() {
  imgBg->click.listen(*this, [this] { onClickAds(); });
  btCclose->click.listen(*this, [this] { OnCloseClick(); });
}
void MyOpenAdsStaticCtrl::initAds(bool close, const std::string& imgurl, const std::string& linkstore) {
  maybeClosed = close;
  _link = linkstore;
  btCclose->object->setActive(false);
  if (running()) onEnable();
  std::optional<std::string> file = files::exists(imgurl + ".png") ? files::read(imgurl + ".png") : std::nullopt;
  Picture picture = file ? Picture::fromBytes(*file) : Picture();
  if (!picture) return;
  imgBg->get<Image>()->picture = picture;
  std::exchange(own, picture).free();
}
static Routine bring(Ref<Button> close) {
  co_await realSeconds(kLocked);
  if (close) close->object->setActive(true);
}
void MyOpenAdsStaticCtrl::onEnable() {
  if (maybeClosed) run(bring(btCclose));
}
void MyOpenAdsStaticCtrl::onClickAds() {
  std::string link = _link;
  if (isClose) OnCloseClick();
  if (GameHelper* device = GameHelper::Instance()) device->gotoLink(link);
}
void MyOpenAdsStaticCtrl::onDestroy() {
  BasePopup::onDestroy();
  own.free();
}
