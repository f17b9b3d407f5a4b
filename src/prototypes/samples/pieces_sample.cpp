// ./play --scene Pieces: small things to look at that are attached in files: lightning, pictures that change, a band that runs.
#include "battle/presentation/thunder_effect.h"
#include "engine/input/input.h"
#include "engine/stage/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/pointing.h"
#include "ui/image_change.h"

namespace {
class PiecesSample : public Component {
 public:
  Ref<ThunderEffect> lightning;
  Ref<ImageChange> stars, lamp;
  Ref<Button> star, blink;

  void onStart() override {
    star->click.listen(*this, [this] { light(lit % 3 + 1); });
    blink->click.listen(*this, [this] {
      blinks = !blinks;
      blinks ? lamp->Fade() : lamp->StopFade();
    });
    light(2);
    lamp->Fade();
  }
  void onFrame(float) override {  // it strikes where one taps
    const Pointer* finger = input().pointer();
    if (finger && finger->pressed && !pointerOnUi())
      lightning->Setup(lightning->m_StartObject->position(), Camera::main()->toWorld(finger->at));
  }

 private:
  void light(int count) {
    lit = count;
    stars->ChangeAll(0);
    for (int i = 0; i < count; ++i) stars->object->children()[i]->get<ImageChange>()->ChangeImage(1);
  }
  int lit = 0;
  bool blinks = true;
};
COMPONENT(PiecesSample, Component, lightning, stars, lamp, star, blink)
}  // namespace
