// The provider that needs no service: it always has boards, with posters of our own on them.
#include "ads/inworld/ad_canvas_helper.h"
#include "engine/core/random.h"
#include "engine/stage/sprite.h"

class AdTestHelper : public BaseAdCanvas {};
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
    BaseAdCanvasObject::place(where);
    Picture shown = AdCanvasHelper::Instance()->textureDefault;
    if (!shown && !posters.empty()) shown = fresh();
    for (BaseAdInfo& info : listAdInfo)
      if (shown && info.mesh->picture) info.mesh->picture = shown;
  }

 private:
  Picture fresh() const {  // one that hangs nowhere else, as long as there is one
    std::vector<Picture> left = posters;
    for (BaseAdCanvasObject* other : adCanvasHelper->used())
      if (other != this) std::erase(left, other->listAdInfo.at(0).mesh->picture);
    return looksRandom().pick(left.empty() ? posters : left);
  }
};
COMPONENT(AdTestObject, BaseAdCanvasObject, posters)
