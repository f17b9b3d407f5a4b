// The button over a repair kit that costs a film. It comes when the crate is hit, and goes with it, or after a while.
#include "battle/level/repair_kit.h"
#include "engine/ui/button.h"
#include "engine/ui/follow.h"
#include "engine/ui/label.h"

class KitOffer : public Component {
 public:
  Ref<Button> film;

  void onStart() override {
    film->click.listen(*this, [this] {
      if (kit) kit->Watch();
    });
    onKitOffered.listen(*this, [this](RepairKit& hit) {
      kit = &hit;
      film->object->get<FollowWorld>()->target = hit.object;
      film->object->child("Text")->get<Label>()->text = "+" + std::to_string(hit.healPercent) + "%";
      film->object->setActive(true);
    });
  }
  void onFrame(float) override {
    if (film->object->active() && !(kit && kit->offers())) film->object->setActive(false);
  }

 private:
  Ref<RepairKit> kit;
};
COMPONENT(KitOffer, Component, film)
