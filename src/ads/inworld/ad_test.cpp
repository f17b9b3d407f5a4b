// The provider that needs no service: it always has a board, with a poster of ours on it, or the operator's. One is enough to look at.
#include "ads/inworld/ad_canvas_helper.h"
#include "engine/core/random.h"
#include "engine/stage/sprite.h"

class AdTestHelper : public BaseAdCanvas {
  BaseAdCanvasObject* genAd(AdCanvasSize size, const AdPlace& place) override {
    return used().empty() ? BaseAdCanvas::genAd(size, place) : nullptr;
  }
};
COMPONENT(AdTestHelper, BaseAdCanvas)

class AdTestObject : public BaseAdCanvasObject {
 public:
  std::vector<Picture> posters;

  void initAds(BaseAdCanvas& provider) override {
    adCanvasHelper = &provider;
    showAds(true);
  }
  bool isLoaded() const override { return true; }
  void place(const AdPlace& where) override {
    Picture shown = AdCanvasHelper::Instance()->textureDefault;
    if (!shown && !posters.empty()) shown = looksRandom().pick(posters);
    for (BaseAdInfo& info : listAdInfo)
      if (shown && info.mesh->picture) info.mesh->picture = shown;
    BaseAdCanvasObject::place(where);
  }
};
COMPONENT(AdTestObject, BaseAdCanvasObject, posters)
