/*
 * Helpers that attacks and units share: they pick the next skill, boil found colliders down to
 * distinct victims, spread directions, and search the world for light enemies or ground. The
 * repeat count belongs to the caller, and the layer masks are built once, on first use.
 */
#include "battle/units/aid.h"

#include "base/numbers.h"
#include "battle/units/base_tank.h"
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"

int anySkill(int now, int first, int end, int& repeats) {
  int next = playRandom().range(first, end);
  if (end - first > 1 && next == now) {
    // The first repeat passes with repeats at 1. A second is redrawn up to ten times; if the same
    // skill still comes, it is returned and the count stays, so the next repeat is redrawn too.
    if (++repeats < 2) return next;
    for (int draw = 0; draw < 10 && next == now; ++draw) next = playRandom().range(first, end);
    if (next == now) return next;
  }
  repeats = 0;
  return next;
}

std::vector<Target> targetsAmong(const std::vector<Collider*>& found, int fromLayer) {
  std::vector<Target> targets;
  for (Collider* collider : found) {
    auto* who = collider->object->getInParents<CanTakeDamage>();
    bool known = std::any_of(targets.begin(), targets.end(), [&](const Target& t) { return t.who == who; });
    if (who && !known && who->CheckCanTakeDamage(fromLayer)) targets.push_back({who, collider});
  }
  return targets;
}

double secondsSince(double moment) { return std::round((gameTime() - moment) * kTicksPerSecond) / kTicksPerSecond; }

LayerMask unitsAmong(LayerMask targets) {
  static const LayerMask units = layerMask({"Player", "Enemy"});
  return {targets.bits & units.bits};
}

std::vector<vec2> fanOf(int shots, vec2 middle, float spacing, bool isRandom) {
  std::vector<vec2> ways;
  // Four shots give i from -2 to 1, five give -2 to 2: an even fan has its extra shot below the
  // middle.
  for (int i = -(shots / 2); i < shots - shots / 2; ++i) {
    float apart = isRandom ? S_Mathf::Round(playRandom().range(0.0f, spacing), 3) : spacing;
    ways.push_back(middle + vec2(0, apart * float(i)));
  }
  return ways;
}

void throwLight(vec2 from, float radius) {
  static const LayerMask enemies = layerMask({"Enemy"});
  for (Collider* caught : overlapCircle(from, radius, enemies))
    if (BaseTank* tank = caught->object->get<BaseTank>()) tank->ThrownAway(caught->object->position().x < from.x ? -1.0f : 1.0f);
}

RayHit groundBelow(vec2 point, float reach) {
  static const LayerMask ground = layerMask({"Ground"});
  return castRay(point, {0, -1}, reach, ground);
}
