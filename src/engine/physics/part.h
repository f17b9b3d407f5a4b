// What bodies, colliders and joints have in common: the physics hears of it when their object's place changes.
#pragma once
#include "engine/core/object.h"

class Body;

class PhysicsPart : public Component {
 public:
  void onEnable() override;
  void onDisable() override;

  // For the physics itself.
  virtual void join() = 0;                 // became active
  virtual void leave() = 0;                // no longer is
  virtual void follow(bool rescaled) = 0;  // code or a tween moved its object, or hung it elsewhere
  virtual Body* asBody() { return nullptr; }
  PhysicsPart* next = nullptr;  // the next one on the same object
};
