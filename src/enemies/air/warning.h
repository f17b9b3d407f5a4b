// A sign at the right edge of the screen that flickers before an aircraft crosses it.
#pragma once
#include "engine/audio/sound.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"

class Template;

class Warning : public Component {
 public:
  Ref<Object> ObjWarning;
  int flickCount = 3;
  float time = 0.1f;
  Sound engines;  // heard from afar

  // Uses the one that was shown before, when there is one.
  static Ref<Warning> show(const Template& sign, Ref<Warning> before);

  void onFrame(float) override;  // the edge moves on with the player

 private:
  Routine IE_Flick();
  Running flicking;
};
