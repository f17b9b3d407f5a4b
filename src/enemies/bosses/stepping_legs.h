// Legs that really step: one foot at a time lifts and comes down on the ground ahead, the others stay planted while the body moves on.
// It moves only the feet, objects that the skeleton's legs reach for ("BoneFollower": { "mode": "Reach" }).
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"

class SteppingLegs : public Component {
 public:
  std::vector<Ref<Object>> legTargets;  // the feet
  float stepSize = 0.15f;               // a foot that is farther from its place makes a step
  int smoothness = 8;                   // physics steps that it takes; also how slowly the legs notice a change of speed
  float stepHeight = 0.15f;
  float raycastRange = 1.5f;     // how far down a foot looks for its first ground
  float velocityMultiplier = 7;  // so many physics steps ahead the feet aim
  float offsetUp = 3;            // of the point whose speed counts, above the body's origin
  bool evenly = false;           // a foot comes down where its way ends; else it is there a moment before, and then comes down
  bool bodyOrientation = false;  // the body leans as its first two feet stand, the left one being the first

 protected:
  Routine Walk();  // from where the feet are now
  virtual bool walks() const { return true; }
  virtual vec2 footing(vec2 aim) const = 0;  // where a foot comes down
  vec2 velocity{0, 0};                       // of the body, smoothed; units a physics step

 private:
  struct Foot {
    vec2 home, planted;  // in the body; in the world
  };
  vec2 middle() const { return object->position() + object->up() * offsetUp; }
  void watchSpeed();
  void beginStep();
  void lean();

  std::vector<Foot> feet;
  vec2 lastVelocity{0, 0}, lastMiddle{0, 0};
  int moving = -1, passed = 0;  // the foot in the air, and for how many physics steps
  vec2 goal{0, 0};
};
