// What moves on islands and around them without anybody's doing.
#include <glm/gtc/quaternion.hpp>

#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/stage/solids.h"

namespace {
// Goes round its place for ever: people on their walk, boats, gulls, clouds.
class Circling : public Component {
 public:
  vec2 radius{3, 3};                  // to the sides, and in depth
  float seconds = 20;                 // for a round; below 0 the other way
  float hop = 0, hops = 0, flap = 0;  // so high, so often a second; and so often its wings beat

  void onCreate() override {
    home = object->localPosition();
    begun = looksRandom().range(0.0f, 1.0f);
  }
  void onFrame(float) override {
    float time = float(gameTime()), angle = 2 * kPi * (begun + time / seconds);
    float up = hop * std::abs(std::sin(kPi * (hops * time + begun)));
    object->setLocalPosition(home + vec3(std::cos(angle) * radius.x, up, -std::sin(angle) * radius.y));
    if (flap > 0)
      object->setScale(vec2(size(), size() * (0.78f + 0.22f * std::cos(2 * kPi * (flap * time + begun)))));
    else if (get<Solid>())
      object->setLocalRotation(glm::angleAxis(angle + (seconds > 0 ? kPi / 2 : -kPi / 2), vec3(0, 1, 0)));
  }

 private:
  float size() const { return object->scale().x; }
  vec3 home{0};
  float begun = 0;
};
COMPONENT(Circling, Component, radius, seconds, hop, hops, flap)
}  // namespace
