// What is left of a unit: loose pieces that fly from the middle of the blast, fire, and a shake. Three seconds later they are gone.
#pragma once
#include "engine/audio/mixer.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"
#include "engine/draw/picture.h"

class Particles;
class Random;

class PlayerDeath : public Component {
 public:
  Template PartClone;         // a sprite with a body
  std::vector<Picture> Body;  // the pieces
  Ref<Particles> FX_Death, FX_Flame;
  Ref<Object> PointExplosion;
  float explosionForce = 400;
  Sound subAudioExplosion;

  void OnExplosion();
  void onCreate() override;

 private:
  void ResetPart(Object& part, Random& chance);
  Routine IE_FadeBodyPart(float delay);
  std::vector<Ref<Object>> parts;
  Running fading;
};
