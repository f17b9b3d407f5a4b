/*
 * Hangs an endless-looking fall of particles under a given object and moves it with the main
 * camera, from its start and in each frame after.
 */
#include "battle/presentation/weather.h"

#include "engine/stage/camera.h"

class OverTheView : public Component {
 public:
  void onStart() override { follow(); }
  void onFrame(float) override { follow(); }

 private:
  void follow() {
    // Without a main camera it stays where it was.
    if (Camera* eye = Camera::main()) object->setPosition(eye->object->position());
  }
};
COMPONENT(OverTheView, Component)

void letFall(const Preset<Effect>& weather, Object& under) {
  Object& made = *new Object("Weather");
  made.setParent(&under, false);
  made.add<OverTheView>();
  Particles& falling = made.add<Particles>();
  falling.effect = weather;
  falling.sorting = Sorting::back;
  falling.play();
}
