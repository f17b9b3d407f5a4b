// The moment in which a tank becomes the player's, wherever it came from: first its shape, then itself.
#pragma once
#include "engine/core/routine.h"

class Image;
class Label;
class RewardCell;
class SkeletonView;
struct Tank;

class NewTank : public Component {
 public:
  Ref<SkeletonView> figure;
  Ref<Object> stats;
  Ref<RewardCell> rank;
  Ref<Label> damage, health;
  Ref<Image> flash;

  void show(const Tank& tank);
  bool seen() const;  // else a tap was meant for the button that brought it
  void onDisable() override;

 private:
  Routine reveal();
  Running revealing;
  double since = 0;
};
