// Whatever flies and shoots: aircraft and drones. It holds skills like a tank, but an animation that is still playing isn't begun anew:
// then nothing is fired, and the turn is used up all the same.
#pragma once
#include "battle/units/skill_config.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"

class Skeleton;
struct TrackEntry;

class Gunner : public Component {
 public:
  Ref<Skeleton> skeletonAnimation;  // a plain picture has none
  Skills skillCf;
  bool isRandom = false;
  int damage = 0;
  float speedBullet = 0;
  LayerMask layerTarget;

  void AttackInitialized();
  void NewAttack();  // when the last one's delay has passed
  TrackEntry* PlayAnimation(const std::string& name, bool loop);
  void OnIdle() { PlayAnimation("Idle", true); }
  float BulletReloadRate() const;

 protected:
  void fire(SkillConfig& skill);
  void idleIn(float seconds);

  std::shared_ptr<SkillConfig> currentSkill;
  int indexAttack = 0, turnAttack = 0;

 private:
  int countRandomDuplicate = 0;
  double lastTimeAttack = 0;
  float delayAttack = 0;
};
