// What lets a success be felt, on any screen: numbers that jump, sparks, coins that fly to the top bar, and a tank that is glad.
#pragma once
#include "engine/core/tween.h"

class Label;
class Particles;
class SkeletonView;
enum class RewardType;

void jump(Object& changed);                       // a number or an icon that has just become more
void flyToTopBar(Object& from, RewardType what);  // gold or gems, which then count up there to what the player has
// Counts a row's number up after a while; it jumps, and gold and gems fly from the row's icon to the top bar.
Tween countEarned(Label& number, int amount, RewardType what, float delay, std::function<std::string(int64_t)> text = {});
void greet(SkeletonView& tank);                                                                   // then it rests again
Particles& sparkle(std::string_view effect, Object& element, vec2 at = {0, 0}, float scale = 1);  // an effect, as large as in a battle

// The player's tank on a result: drives in, jumps for joy, and salutes now and then.
class ProudTank : public Component {
 public:
  Ref<SkeletonView> tank;
  float delay = 0.6f;  // until it comes

  void onEnable() override { run(celebrate()); }
  void onDisable() override;

 private:
  Routine celebrate();
  float home = 0;
  bool away = false;  // not yet where it belongs
};

// Turns slowly for as long as it is seen: the rays behind something great.
class Turning : public Component {
 public:
  float speed = 9;  // degrees a second
  void onFrame(float) override;
};
