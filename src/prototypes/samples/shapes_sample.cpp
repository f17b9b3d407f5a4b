// ./play --scene Shapes: the physics. What there is stands in assets/Scenes/Shapes.json; here is only what must be told by code.
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/physics/physics.h"
#include "engine/stage/camera.h"
#include "engine/stage/line.h"
#include "engine/ui/pointing.h"

namespace {
// Goes up and down for ever.
class SampleLift : public Component {
 public:
  float height = 5;

  void onStart() override {
    vec2 up = vec2(object->localPosition()) + vec2(0, height);
    moveTo(*object, up, 3).ease(Ease::InOutSine).loop().backAndForth();
  }
};
COMPONENT(SampleLift, Component, height)

// Drives between two places.
class SampleCart : public Component {
 public:
  float from = -5, to = 5;

  void onStep(float) override {
    float x = object->position().x;
    if (x < from) way = 1;
    if (x > to) way = -1;
    for (WheelJoint* wheel : object->all<WheelJoint>()) wheel->motorSpeed = -way * 360;  // negative ones drive to the right
  }

 private:
  float way = 1;
};
COMPONENT(SampleCart, Component, from, to)

// Flashes when it touches something, solid or not.
class SampleFeeler : public Component {
 public:
  float speed = 4;

  void onStart() override { get<Body>()->setVelocity({speed, 0}); }
  void onTouch(Collider&) override { flash(*object, 0.2f); }
};
COMPONENT(SampleFeeler, Component, speed)

// Looks around, and lights up what it sees.
class SampleRay : public Component {
 public:
  Ref<Line> beam;
  Ref<Object> end;

  void onStep(float) override {
    float angle = radians(-90 + 60 * float(std::sin(gameTime() * 0.7)));
    vec2 eye = object->position();
    RayHit hit = castRay(eye, {std::cos(angle), std::sin(angle)}, 12, layerMask({"Ground"}));
    if (!hit) return;
    beam->points = {eye, hit.point};
    end->setPosition(hit.point);
    if (hit.collider->body()) flash(*hit.collider->object, 0.03f);
  }
};
COMPONENT(SampleRay, Component, beam, end)

// A pile of crates, and one more for each tap beside the buttons.
class SampleDropper : public Component {
 public:
  Template crate;

  void onStart() override {
    for (int row = 0; row < 4; ++row)
      for (int i = 0; i < 4 - row; ++i) instantiate(crate, {9 + i * 1.05f + row * 0.5f, 0.5f + row});
  }
  void onFrame(float) override {
    const Pointer* finger = input().pointer();
    if (!finger || !finger->pressed || pointerOnUi()) return;
    Object& dropped = instantiate(crate, Camera::main()->toWorld(finger->at), playRandom().range(0.0f, 90.0f));
    destroy(dropped, 30);  // seconds
  }
};
COMPONENT(SampleDropper, Component, crate)
}  // namespace
