// A sign at the right edge of the screen that flickers before an aircraft crosses it.
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"

class Template;

class Warning : public Component {
 public:
  Ref<Object> ObjWarning;
  int flickCount = 3;
  float time = 0.1f;

  // Uses the one that was shown before, when there is one.
  static Ref<Warning> show(const Template& sign, Ref<Warning> before);

 private:
  Routine IE_Flick();
  Running flicking;
};
