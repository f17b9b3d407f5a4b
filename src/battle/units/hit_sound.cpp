/*
 * Finds the unit above a struck collider and takes the sound of its first HitSound whose object is
 * active, else an empty one.
 */
#include "battle/units/hit_sound.h"

#include "battle/units/contracts.h"
#include "engine/physics/collider.h"

COMPONENT(HitSound, Component, sound)

Sound HitSound::of(const Collider& struck) {
  auto* unit = dynamic_cast<Component*>(struck.object->getInParents<CanTakeDamage>());
  if (!unit) return {};
  for (HitSound* each : unit->object->all<HitSound>())
    if (each->object->activeInTree()) return each->sound;
  return {};
}
