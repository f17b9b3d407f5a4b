// The drones that are fitted to a tank, in flight beside its figure.
#pragma once
#include "engine/core/object.h"

class SkeletonView;
struct Tank;

class Escort : public Component {
 public:
  std::vector<Ref<SkeletonView>> drones;  // left, right

  void show(const Tank& tank);
};
