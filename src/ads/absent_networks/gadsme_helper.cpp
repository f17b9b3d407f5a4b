#include "ads/absent_networks/gadsme_helper.h"

#include "ads/inworld/ad_canvas_helper.h"
#include "base/saved.h"
#include "engine/input/input.h"
#include "engine/stage/sprite.h"
#include "engine/ui/pointing.h"
#include "sdk/ad_settings.h"
#include "sdk/sdk_util.h"

COMPONENT(GadsmePlacement, Component)
COMPONENT(GadsmeObject, BaseAdCanvasObject)
COMPONENT(GadsmeHelper, BaseAdCanvas)

void GadsmeObject::initAds(BaseAdCanvas& provider) {
  for (const BaseAdInfo& info : listAdInfo) {
    GadsmePlacement& placement = *info.mesh->object->get<GadsmePlacement>();
    placement.fallback = AdCanvasHelper::Instance()->textureDefault;
    placement.showsFallbackWhileLoading = false;
    placement.contentLoaded.listen(*this, [this, mesh = info.mesh] {
      infoOf(*mesh->object)->isAdLoaded = true;
      showAds(true);
    });
    placement.contentFailed.listen(*this, [this] {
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
  if (std::string consent = adKept::consent; consent.size() > kLongerThan) service->setConsent(consent);
  service->handleTaps(false);
}

// A short tap in one place, where nothing of the screen lies over the board.
void GadsmeHelper::onFrame(float) {
  constexpr float kStill = 10;        // pixels
  constexpr int64_t kLongest = 2000;  // milliseconds
  const Pointer* pointer = input().pointer();
  if (!service || !pointer || !AdCanvasHelper::Instance()->isEnableClick) return;
  if (pointer->pressed) press(pointer->at);
  if (!pointer->released || !placementClick) return;
  vec2 way = glm::abs(pointer->at - posClick);
  if (std::max(way.x, way.y) > kStill || SdkUtil::CurrentTimeMilis() - tClickDown > kLongest) return;
  service->interact(*placementClick);
  onClick("Gadsme_onclick", 1);
}
void GadsmeHelper::press(vec2 at) {
  const AdCanvasHelper& helper = *AdCanvasHelper::Instance();
  posClick = at;
  placementClick = nullptr;
  for (Object* element : elementsAt(at))
    if (helper.nameUiObIgnore.find(element->name) == std::string::npos) return;
  Camera* camera = helper.mainCam ? helper.mainCam.get() : Camera::main();
  Object* hit = camera ? camera->objectAt(at, layerMask({"Default", "AdCanvasLayer"})) : nullptr;
  if (!hit || std::abs(hit->position3().z - camera->object->position3().z) > helper.lenghtRayClick) return;
  placementClick = hit->get<GadsmePlacement>();
  tClickDown = SdkUtil::CurrentTimeMilis();
}
