// Keeps the skeleton of the player's tank idle, moving or shooting, in step with the tank.
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/draw/picture.h"

class PlayerController;
class Skeleton;

enum class AnimState { IDLE, MOVE, SHOOT, CHEER, DEAD, CELEBRATE };

class SpineAnimCtl : public Component {
 public:
  AnimState animState = AnimState::IDLE;  // setting SHOOT starts a shot in the next frame

  void onCreate() override;
  void onFrame(float) override;

 private:
  Routine shot();
  Ref<Skeleton> skeletonAnimation;
  Ref<PlayerController> tank;
  bool isShoot = false, idles = false;
};

// Keeps one object where another one is.
class PointFollowPoint : public Component {
 public:
  Ref<Object> point, followPoint;
  void onLateFrame(float) override;
};

// Gives a decoration one of several looks when it appears.
class RandomSprite : public Component {
 public:
  bool randomRot = false;
  std::vector<Picture> spriteRenderers;
  std::vector<float> scale;  // one for each picture, or none
  void onCreate() override;
};
