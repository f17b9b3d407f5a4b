/*
 * Lets the Gadsme service draw into the pictures of a board and follows what becomes of each. A
 * board listens to its placements from its setup on and shows itself once one is filled. The
 * helper passes camera and consent to the service, and sends it the taps on filled pictures;
 * without a service it makes no boards.
 */
#include "ads/absent_networks/gadsme_helper.h"

#include "ads/inworld/ad_canvas_helper.h"
#include "base/saved.h"
#include "engine/stage/sprite.h"
#include "sdk/ad_settings.h"

COMPONENT(GadsmePlacement, Component)
COMPONENT(GadsmeObject, BaseAdCanvasObject)
COMPONENT(GadsmeHelper, BaseAdCanvas)

void GadsmeObject::initAds(BaseAdCanvas& provider) {
  for (const BaseAdInfo& info : listAdInfo) {
    // Each picture's object must carry a placement, as it is dereferenced unchecked.
    GadsmePlacement& placement = *info.mesh->object->get<GadsmePlacement>();
    placement.fallback = AdCanvasHelper::Instance()->textureDefault;
    placement.showsFallbackWhileLoading = false;
    // The mesh is captured by value, as the loop's info belongs to a single round while the event
    // comes later.
    placement.contentLoaded.listen(*this, [this, mesh = info.mesh] {
      infoOf(*mesh->object)->isAdLoaded = true;
      showAds(true);
    });
    placement.contentFailed.listen(*this, [this] {
      // One picture's failure must not hide the others: the board is shown if it counts as loaded,
      // and otherwise stays as it is.
      if (isLoaded()) showAds(true);
    });
  }
  BaseAdCanvasObject::initAds(provider);
}

BaseAdCanvasObject* GadsmeHelper::genAd(AdCanvasSize size, const AdPlace& place) {
  return service ? BaseAdCanvas::genAd(size, place) : nullptr;
}
void GadsmeHelper::onChangeCamera(Camera* camera) {
  if (service) service->setMainCamera(camera);
}
void GadsmeHelper::onCMPOK(const std::string& consent) {
  if (service) service->setConsent(consent);
}
void GadsmeHelper::onStart() {
  constexpr size_t kLongerThan = 10;
  if (!service) return;
  service->setMainCamera(AdCanvasHelper::Instance()->mainCam.get());
  service->init();
  // A consent text of 10 characters or fewer isn't passed on at all.
  if (std::string consent = adKept::consent; consent.size() > kLongerThan) service->setConsent(consent);
  service->handleTaps(false);
}

void GadsmeHelper::onTap(BaseAdCanvasObject& board, BaseAdInfo& picture) {
  // A picture without an ad has nothing for the service to open, so the tap is handled as on any
  // other board.
  if (!service || !picture.isAdLoaded) return BaseAdCanvas::onTap(board, picture);
  service->interact(*picture.mesh->object->get<GadsmePlacement>());
  onClick("Gadsme_onclick", 1);
}
