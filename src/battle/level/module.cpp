/*
 * Finds the upper corners of a terrain piece in its ground's points and dresses it with a look, a
 * light and scattered sprites. Initialized has to run before scatter, which walks from one corner
 * to the other.
 */
#include "battle/level/module.h"

#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/stage/ground.h"
#include "engine/stage/sprite.h"

COMPONENT(Module, Component, startPoint)
NEEDS(Module, Ground)

void Module::Initialized() {
  Ground& ground = *getInChildren<Ground>();
  topLeft = ground.points.at(startPoint).at;
  // With startPoint 1 and six points, the corners are points 1 and 4.
  topRight = ground.points.at(ground.points.size() - 2).at;
}
void Module::setLook(const Preset<GroundLook>& look, Color light) {
  for (Ground* ground : object->all<Ground>()) ground->look = look, ground->light = light;
}
// Behind the ground's edge, so that their feet are in the grass.
void Module::scatter(const std::vector<Picture>& things, Color light) {
  constexpr float kSunk = 0.15f;
  if (things.empty()) return;
  Random& chance = looksRandom();
  Ground& ground = *getInChildren<Ground>();
  // Starts 3 to 12 units in and stops 3 before the right corner, so a very short piece may stay
  // bare.
  for (float x = topLeft.x + chance.range(3.0f, 12.0f); x < topRight.x - 3; x += chance.range(5.0f, 18.0f)) {
    Object& thing = *new Object("Thing");
    thing.setParent(ground.object, false);
    thing.setLocalPosition(vec2(x, ground.heightAt(x) - kSunk));
    thing.setScale(chance.range(0.9f, 1.25f));
    Sprite& look = thing.add<Sprite>();
    look.picture = things[chance.range(0, int(things.size()))];
    look.pivot = {0.5f, 0};
    look.color = light;
    look.flipX = chance.chance(0.5f);
    look.sorting = Sorting::ground;
    look.order = -1;
  }
}
