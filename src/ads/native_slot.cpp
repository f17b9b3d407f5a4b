/*
 * A slot asks the networks for an ad and fills the wait with a game of ours: onStart, onEnable and
 * the refresh in onFrame lead to getAd or getPromo. A game's pictures travel through
 * loadAndShowPromo, downicGame when an icon is seen, and pushPromoGame to AdsNativeObject, which
 * frees them later. Once onNative reports a loaded ad, games that arrive are dropped. Enabled
 * slots also stand in one shared list of layers, which decides who takes taps.
 */
#include "ads/native_slot.h"

#include "ads/ads_helper.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/downloads.h"
#include "sdk/languages.h"
#include "sdk/sdk_manager.h"
#include "sdk/sdk_util.h"

COMPONENT(AdsNativeObject, Component, contentImg, iconImg, headlineTxt, bodyTxt, callActionTxt, btntGame)
COMPONENT(AdsNativeWrapper, Component, placement, defaultShow, AdOrientation, layerObject, timeRefresh, timeRefreshWhenEnable,
          timeDelayShow, stillShowWhenRmAd, adNativeObject)
ENUM(MyAdNativeOrient, Vertical, Horizontal)
ENUM(E_PlacementNative, nt_default, nt_choise_langage, nt_splash, nt_main, nt_shop, nt_loading, nt_win, nt_lose, nt_setting, nt_profile,
     nt_other1, nt_other2, nt_other3)

// --- layers ------------------------------------------------------------------------------------------------------------------------------
namespace {
struct LayerNativeOb {
  int number;
  std::vector<Ref<AdsNativeWrapper>> listNativeOb;
};
std::vector<LayerNativeOb> listLayerNative;  // the last one is on top

void letTopTakeTaps() {
  for (LayerNativeOb& layer : listLayerNative)
    for (Ref<AdsNativeWrapper>& slot : layer.listNativeOb)
      if (slot && slot->adNativeObject) slot->adNativeObject->setEnableClick(&layer == &listLayerNative.back());
}
void checkAddLayer(AdsNativeWrapper& slot) {
  auto layer = std::find_if(listLayerNative.begin(), listLayerNative.end(),
                            [&](const LayerNativeOb& one) { return slot.layerObject > 0 && one.number == slot.layerObject; });
  // A new layer goes to the end and so on top; joining an existing one doesn't raise it. Slots
  // numbered 2, -1 and 2, enabled in that order, give two layers, and the one of -1 keeps the
  // taps.
  if (layer == listLayerNative.end()) layer = listLayerNative.insert(layer, {slot.layerObject, {}});
  layer->listNativeOb.push_back(&slot);
  letTopTakeTaps();
}
void checkRemoveLayer(AdsNativeWrapper& slot) {
  for (LayerNativeOb& layer : listLayerNative)
    std::erase_if(layer.listNativeOb, [&](const Ref<AdsNativeWrapper>& one) { return !one || one == &slot; });
  // Empty layers must go before taps are dealt out again, or the last one would hold the top
  // without any slot. References to slots that are gone are dropped along with this one.
  std::erase_if(listLayerNative, [](const LayerNativeOb& layer) { return layer.listNativeOb.empty(); });
  letTopTakeTaps();
}
}  // namespace

// --- what is seen ------------------------------------------------------------------------------------------------------------------------
void AdsNativeObject::onCreate() {
  if (btntGame) btntGame->click.listen(*this, [this] { onclickGamePromo(); });
}
void AdsNativeObject::setEnableClick(bool isEnable) {
  isEnableClick = isEnable;
  // The button belongs to the game, so it is off while an ad stands here. The wish itself is kept
  // in isEnableClick, and switchAdType applies it again when the content changes.
  if (btntGame) btntGame->setEnabled(adType == 1 && isEnable);
}
void AdsNativeObject::switchAdType(int type) {
  adType = type;
  setEnableClick(isEnableClick);
}
bool AdsNativeObject::isActiveIcon() const { return iconImg && iconImg->object->active(); }

void AdsNativeObject::pushPromoToNative(const PromoGameOb& game, Picture icon, Picture content) {
  trovikPromo = game;
  auto put = [](Ref<Image>& image, Picture& own, Picture picture) {
    // A picture that is missing or has no image to go on leaves what is shown as it was, and is
    // freed here because the caller has given it away.
    if (!picture || !image) return picture.free();
    image->picture = picture;
    // The old picture is freed after the new one is in place, and not at all when both are the
    // same, since it is still on screen then.
    if (own != picture) own.free();
    own = picture;
  };
  put(iconImg, ttIcon, icon);
  put(contentImg, ttContent, content);
  auto say = [](Ref<Label>& label, const std::string& key) {
    if (label) label->text = MutilLanguage::getStringWithKey(key, StateCapText::None, FormatText::None, {}, key);
  };
  say(headlineTxt, game.name);
  say(bodyTxt, game.des);
  say(callActionTxt, "INSTALL");
  object->setActive(true);
}
void AdsNativeObject::onclickGamePromo() {
  if (!trovikPromo) return;
  promoGames::onclickNativePromo(*trovikPromo);
  if (SDKManager* sdk = SDKManager::Instance()) sdk->onClickAd();
}
void AdsNativeObject::onDestroy() {
  for (Picture* own : {&ttIcon, &ttContent}) own->free();
}

// --- what comes there --------------------------------------------------------------------------------------------------------------------
static bool adsRemoved() { return AdsHelper::Instance() && AdsHelper::Instance()->isRemoveAds(0); }

bool AdsNativeWrapper::isAllowed() {
  AdsHelper* ads = AdsHelper::Instance();
  AdCfPlacement* rule = ads ? ads->getCfAdsPlacement(nameOf(placement), defaultShow) : nullptr;
  // Without AdsHelper or a rule the slot is allowed; a rule forbids it only by a flagShow of 0.
  bool allowed = !rule || rule->flagShow != 0;
  if (!allowed) adNativeObject->object->setActive(false);
  return allowed;
}
void AdsNativeWrapper::onEnable() {
  constexpr int kShortest = 20, kShortestWhenEnable = 15;
  checkAddLayer(*this);
  timeRefresh = std::max(timeRefresh, kShortest);
  timeRefreshWhenEnable = std::max(timeRefreshWhenEnable, kShortestWhenEnable);
  // On the first enabling isStart is still false, and the request is left to onStart, which may
  // delay it. Later a slot without an ad asks at once, one with an ad only when that is old
  // enough: 60 seconds are compared as 60000 milliseconds.
  if (isStart && (!isLoaed || SdkUtil::CurrentTimeMilis() - tLoadAd >= timeRefreshWhenEnable * 1000)) getAd();
  showAds();
}
void AdsNativeWrapper::onStart() {
  isStart = true;
  if (timeDelayShow <= 0) return getAd();
  runOnMain(
      [self = Ref<AdsNativeWrapper>(this)] {
        if (self) self->getAd();
      },
      timeDelayShow);
}
void AdsNativeWrapper::onDisable() { checkRemoveLayer(*this); }

void AdsNativeWrapper::showAds() {
  if (adsRemoved() && !stillShowWhenRmAd)
    object->setActive(false);
  else if (isAllowed())
    adNativeObject->object->setActive(isLoaed || isShowTrovik);
}
void AdsNativeWrapper::getAd() {
  if (!isAllowed()) return;
  // With an ad there, only its clock starts anew. Otherwise a game is chosen if none was yet, or
  // the chosen one is loaded again if it isn't on show. The network is asked in all these cases.
  if (isLoaed)
    tLoadAd = SdkUtil::CurrentTimeMilis();
  else if (!trovikPromo)
    getPromo();
  else if (!isShowTrovik)
    loadAndShowPromo();
  if (AdsHelper* ads = AdsHelper::Instance()) ads->showNative(nameOf(placement), adNativeObject->object, stillShowWhenRmAd, defaultShow);
}
void AdsNativeWrapper::onNative(AD_State state) {
  // A failure counts only while no ad has ever come; an ad already here stays.
  if (state == AD_State::AD_LOAD_FAIL && !isLoaed) getPromo();
  if (state != AD_State::AD_LOAD_OK) return;
  isLoaed = true;
  isShowTrovik = false;
  tLoadAd = SdkUtil::CurrentTimeMilis();
  adNativeObject->switchAdType(0);
}
void AdsNativeWrapper::onFrame(float dt) {  // a frozen game changes nothing
  if (!isLoaed && !isShowTrovik) return;
  // Frame times add up to a second before the clock is read, so the age is checked about once a
  // second.
  tCount4CheckRefresh += dt;
  if (tCount4CheckRefresh < 1) return;
  tCount4CheckRefresh = 0;
  if (SdkUtil::CurrentTimeMilis() - tLoadAd < timeRefresh * 1000) return;
  // Set before asking, so that the next check doesn't ask again while the new content is still on
  // its way.
  tLoadAd = SdkUtil::CurrentTimeMilis();
  isLoaed ? getAd() : getPromo();
}

// --- another game of ours ----------------------------------------------------------------------------------------------------------------
void AdsNativeWrapper::getPromo() {
  if (!isAllowed()) return;
  trovikPromo = promoGames::getGame4Native(AdOrientation);
  loadAndShowPromo();
}
void AdsNativeWrapper::loadAndShowPromo() {
  if (adsRemoved() && !stillShowWhenRmAd) return object->setActive(false);
  if (!trovikPromo) return;
  const std::string& address = AdOrientation == MyAdNativeOrient::Horizontal ? trovikPromo->imgH : trovikPromo->imgV;
  // The game is copied into the callback because trovikPromo may hold another one by the time the
  // picture arrives. If the slot is gone by then, nobody else would free the picture.
  ImageLoader::loadImageTexture(address, [self = Ref<AdsNativeWrapper>(this), game = *trovikPromo](Picture content) {
    if (!self) return content.free();
    self->adNativeObject->isActiveIcon() ? self->downicGame(game, content) : self->pushPromoGame(game, {}, content);
  });
}
void AdsNativeWrapper::downicGame(const PromoGameOb& game, Picture content) {
  // The content picture waits in this callback for the icon, so both have to be freed here when
  // the slot is gone.
  ImageLoader::loadImageTexture(game.getImg(0), [self = Ref<AdsNativeWrapper>(this), game, content](Picture icon) mutable {
    if (self) return self->pushPromoGame(game, icon, content);
    icon.free();
    content.free();
  });
}
void AdsNativeWrapper::pushPromoGame(const PromoGameOb& game, Picture icon, Picture content) {
  if (isLoaed) {  // an ad was faster
    icon.free();
    content.free();
    return;
  }
  // A game's age counts from when it is shown, not from when its download began.
  tLoadAd = SdkUtil::CurrentTimeMilis();
  isShowTrovik = true;
  adNativeObject->pushPromoToNative(game, icon, content);
  adNativeObject->switchAdType(1);
}
