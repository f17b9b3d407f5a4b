// A picture that repeats over its rectangle, and runs sideways.
#include "engine/draw/painter.h"
#include "engine/ui/element.h"

class TextureTiling : public Element {
 public:
  Picture picture;
  float speed = -0.3f;  // repeats a second; below 0 to the right

  void onFrame(float time) override { x = std::fmod(x + speed * time, 1.0f); }
  void paint(Painter& painter, const Affine& place, const Box& area, Color tint) override {
    if (picture) painter.tiled(picture, place, area, picture.size(), tint * color, Blend::normal, {x, 0});
  }

 private:
  float x = 0;
};
COMPONENT(TextureTiling, Element, picture, speed)
