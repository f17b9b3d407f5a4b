#include "engine/ui/follow.h"

#include "engine/stage/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"

COMPONENT(FollowWorld, Component, target, offset, worldOffset)

void FollowWorld::follow() {
  Camera* camera = Camera::main();
  if (!target || !camera) return;
  // Where both are drawn, or it would tremble beside its target.
  vec2 way = vec2(shownPlace(*target)[3]) + worldOffset - vec2(shownPlace(*camera->object)[3]);
  vec2 pixels = camera->toScreen(camera->object->position() + way);
  rectOf(*object).goTo(screenToCanvas(pixels) + offset);
}
