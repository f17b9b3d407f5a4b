// What a unit sounds like when it is struck, if not like armour: wood, a thick plate, or a shield while its object is active.
#pragma once
#include "engine/audio/sound.h"
#include "engine/core/object.h"

class Collider;

class HitSound : public Component {
 public:
  Sound sound;

  static Sound of(const Collider& struck);  // none for most
};
