/*
 * Connects the boards in the game to the Adverty service, and does nothing while no service is
 * set. On start the service gets its key, the consent and the camera; later changes of camera and
 * consent are passed on. When it reports a picture as filled, the board above that picture is
 * found, marked and shown.
 */
#include "ads/absent_networks/adverty_helper.h"

#include "ads/inworld/ad_canvas_helper.h"
#include "base/saved.h"
#include "sdk/ad_settings.h"

// Adds nothing of its own, but gives UnitActivated a type by which it finds the board.
class AdvertyObject : public BaseAdCanvasObject {};
COMPONENT(AdvertyObject, BaseAdCanvasObject)
COMPONENT(AdvertyHelper, BaseAdCanvas, isAdCanvasSandbox)

static void UnitActivated(Object& unit) {
  // Two levels up from the picture is the board. An object with fewer levels above it, or without
  // a board there, is ignored.
  Object* above = unit.parent() ? unit.parent()->parent() : nullptr;
  auto board = above ? above->get<AdvertyObject>() : nullptr;
  if (!board) return;
  if (BaseAdInfo* info = board->infoOf(unit)) info->isAdLoaded = true;
  board->showAds(true);
}

BaseAdCanvasObject* AdvertyHelper::genAd(AdCanvasSize size, const AdPlace& place) {
  return service ? BaseAdCanvas::genAd(size, place) : nullptr;
}
void AdvertyHelper::onChangeCamera(Camera* camera) {
  if (service) service->setMainCamera(camera ? camera : Camera::main());
}
void AdvertyHelper::onCMPOK(const std::string& consent) {
  if (service) service->updateConsent(consent);
}
void AdvertyHelper::onStart() {
  constexpr size_t kLongerThan = 10;
  if (!service) return;
  std::string consent = adKept::consent;
  // A text of 10 characters or fewer is passed as empty, which the service takes as unknown.
  if (consent.size() <= kLongerThan) consent.clear();
  service->init({isAdCanvasSandbox, saved::read("cf_adverty_key", std::string()), consent}, UnitActivated);
  onChangeCamera(AdCanvasHelper::Instance()->mainCam.get());
}
