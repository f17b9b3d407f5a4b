// ./play --scene HouseAds: the two kinds of ads for games of our own that fill the screen.
#include "engine/draw/pixels.h"
#include "engine/state/files.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "ui/house_ads.h"

namespace {
class HouseAdsSample : public Component {
 public:
  Ref<Button> wide, tall;
  Ref<PopupMyOpenAds> popup;
  Ref<Label> told;

  void onStart() override {
    wide->click.listen(*this, [this] {
      MyOpenAdsOb ad;
      ad.gameId = "com.quelmora.cloudferry";
      ad.texture = Picture::named("OtherGames/cloud-ferry-wide");
      popup->initAds(ad, [this](int state) { told->text = state == 1 ? "It shows." : "It's gone."; });
      popup->object->setActive(true);
    });
    tall->click.listen(*this, [] {  // such ads are fetched into the data folder before
      files::write("house-ad.png", Picture::named("OtherGames/deep-lantern-tall").pixels(2).png());
      MyOpenAdsStaticCtrl& ad = PopupManager::Instance().get<MyOpenAdsStaticCtrl>();
      ad.initAds(true, "house-ad", "https://example.com/");
      ad.Show();
    });
  }
};
COMPONENT(HouseAdsSample, Component, wide, tall, popup, told)
}  // namespace
