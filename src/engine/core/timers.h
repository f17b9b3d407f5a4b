// All that waits: delayed calls, tweens, routines and what other threads handed over. The world runs them at their place in the frame.
#pragma once
#include "engine/core/routine.h"

namespace timers {
void runQueued();
void runCalls();
void runTweens();
void runWaits();
void runStepWaits();
void runEndOfFrame();
void stopRoutinesOf(Object& object);
void stopMembersOf(Component& component);
void clear();
}  // namespace timers

// One running routine. It hangs on the object that owns it, and on the component whose member function it is.
struct RoutineRun final : Trackable {
  Routine::Handle handle;
  Object* owner = nullptr;
  Component* component = nullptr;  // that it was run on
  Component* member = nullptr;
  RoutineRun *nextOfOwner = nullptr, *nextOfMember = nullptr;
  bool inside = false;   // it is on the stack right now
  bool stopped = false;  // ends at its next wait

  void resume();
  void stop();
};
