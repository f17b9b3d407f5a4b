// What every tank-like unit is: a body on driven wheels with a gun that is aimed, health and its bar, what can befall it, and its skills.
// It does nothing by itself: each kind of unit calls these operations each frame and step, in its own order.
#pragma once
#include "battle/units/contracts.h"
#include "battle/units/health_bars.h"
#include "battle/units/skill_config.h"
#include "data/formulas.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"

class Body;
class Collider;
class Line;
class Particles;
class PlayerDeath;
class Skeleton;
class Sprite;
class WheelJoint;
struct TrackEntry;

class BaseTank : public Component, public CanTakeDamage, public HealthBars {
 public:
  TypeEnemy type = TypeEnemy::NONE;

  // Driving.
  float moterSpeed = 500;  // of the wheels, degrees a second
  float moveSpeed = 20;    // drives the body, and scales every push
  float torque = 20;
  float grip = 0;        // presses it down while its wheels touch, so that it neither slips nor rears
  float brake = 0;       // share of its speed that it loses each second on the ground, when nobody drives
  float lean = 0.5f;     // sine of half the tilt from which it is helped up
  float speedTrack = 1;  // repeats of the track's picture for each unit driven
  Ref<Line> lr;          // the track
  Ref<Particles> FXDirt;
  float horizontalMove = 0;  // -1 left, 1 right
  float strength = 1;        // share of its drive to the right that it has: less while it pushes others there, or is pushed
  bool isPushed = false;     // to the right: it rolls along, wherever it wants to go

  // The gun. The barrel points to the root, an aim that goes up and down between two heights above the gun point.
  Ref<Object> FirePoint, MidlePoint, GunPoint, RootBarrel, GunBarrel;
  Ref<Body> Gun;
  std::string gunBone = "gun";
  float minAngle = -0.5f, maxAngle = 5, multiplyAngle = 1.5f;
  float closeAngle = 0;  // how much lower it goes when somebody stands right before it: most shots would pass over a flat one
  bool closeUp = false;  // somebody does
  float knockBack = 1000, multiplier = 0.5f;  // of the gun's body when it fires
  bool animRecoil = true;
  Ease easeRecoil = Ease::OutQuad;
  float TargetBarelX = 0.5f;

  // Health.
  int maxHealth = 1, currentHealth = 0, damage = 50;
  Ref<Particles> FXSlow;
  Ref<PlayerDeath> tankDeath;
  Ref<Object> MainBody, TrackMain;
  bool isDeath = false, isStun = false, isHypnosis = false, isSlow = false, isKnockBack = false;
  int8_t teamId = -1;  // in the lane battle: 0 for the left castle's, 1 for the right one's
  float spawnCD = 1;   // seconds of protection after it came
  int dicMove = 1;     // faces right, or left with -1

  // Skills.
  Ref<Skeleton> skeletonAnimation;
  Skills skillCf, subSkillCf, specialSkillConfig, autoSkillCf;
  LayerMask layerTarget;
  float speedBullet = 0;
  bool isRandom = false;  // of the main skills, any may be next
  bool ready2UseSubSkills = false, isNearSkill = false;
  vec2 hitPoint{0, 0};  // where its last shot struck

  virtual void Initialized();
  // In the lane battle the same tanks, and what they call, fight on both sides. Before it is initialised.
  void takeSide(int team, int layer, LayerMask targets, int facing);
  vec2 ahead(vec2 offset) const { return {offset.x * float(dicMove), offset.y}; }
  virtual void MotorMovement();  // each frame
  virtual void RbMovement();     // each physics step
  virtual void StopMove() { horizontalMove = 0; }
  void MoveLeft() { horizontalMove = -1; }
  void MoveRight() { horizontalMove = 1; }
  void FreezeMove();
  void UnFreezeMove();
  void Balance();
  void PlayFXDirt();
  void ChangeAngleBarrel();
  void BarrelUp() { barrel = 1; }
  void BarrelDown() { barrel = -1; }
  void BarrelStop() { barrel = 0; }
  vec2 velocity() const;
  const std::vector<Ref<Body>>& bodies();  // its hull, its wheels, and what else moves with it
  float driving() const;                   // -1 to 1: the way that it really goes, and how strongly
  virtual bool givesWay() const;           // it pushes others and is pushed; not while something else moves it

  bool CheckCanTakeDamage(int) const override { return !isDeath; }
  void TakeDamage(int damage, vec2 direc, float knockBack) override;
  virtual bool hearsBlows() const { return false; }  // each has a sound of its own then, and no armour clanks
  void TakeDamgeFlame(int damage) override { UpdateHealth(damage, 0, 0); }
  virtual void UpdateHealth(int damage, float t1, float t2);  // seconds that the bar and its shadow take
  virtual void ResetHealthBar();
  virtual void HealthBar(int damage, float duration);
  void ShrinkBar(float duration) { trailHealth(healthShare(currentHealth, maxHealth), duration); }
  virtual void Death(bool destroyOndeath);

  virtual void TakeStun() {}
  virtual void StopStun() { isStun = false; }  // by whoever gave it
  virtual void ThrownAway(float) {}            // by a blast; -1 to the left
  virtual void TakeHypnosis() { isHypnosis = true; }
  virtual void EndHypnosis() { isHypnosis = false; }
  virtual void TakeSlow(float slowDuration, float slowPercent);
  virtual void OnSlow();
  virtual void GunRecoil() {}

  // The attack loop (tank_attacks.cpp).
  virtual void InitCBAttack();
  virtual void OnCBProjectile(bool, vec2 pos) { hitPoint = pos; }
  virtual float GetDelayRate() const { return 1; }
  virtual void NewAttack(int evLevel);  // fires the next skill, unless the last one still holds it up
  virtual void OnTankShoot() {}         // the first skill starts
  virtual void SpecialSkill() {}
  virtual void OnEvent(const std::string& event, float left);  // of its animation, with the seconds until that is over
  virtual void OnIdle();
  bool IsAttack() const;  // a sub-skill is playing
  vec2 GetDirectionAttack(int index) const;
  Object* GetTargetBarrel(int index) const;
  float BulletReloadRate() const;
  int TurnAttack() const { return turnAttack; }
  int GetCurrentAttack() const { return indexAttack; }  // the main skill that comes next

 protected:
  void AttackInitialized();
  void hearSkeleton();  // again after it was dressed: that drops all listeners
  void KnockBack(Body* body, vec2 direc, float force);
  void TakeCountersink2(float hoz, float force);
  void turnWheels(float speed);  // degrees a second; the track goes with them
  void slideBarrel();            // back with the recoil, and home again
  void aimGun();
  int wheelsDown() const;        // that touch the ground
  void holdGround(bool drives);  // with its grip, and its brake when nobody drives

  bool playAnimation(const std::string& name, bool loop, float timeScale, int track);
  TrackEntry* animate(const SkillConfig& skill);  // none: it still plays from before
  void clearAfter(int track, Running& clearing);
  void fire(SkillConfig& skill, int evLevel, bool withDirection);
  void fireByEvent(const std::shared_ptr<SkillConfig>& skill, int evLevel, bool thenIdle, float left);
  void idleAfter(int track);  // when what it plays has ended

  Ref<Body> rb;
  std::vector<Ref<WheelJoint>> wheels;
  std::vector<Ref<Body>> parts;  // once bodies() was asked for
  std::shared_ptr<SkillConfig> currentSkill;
  int indexAttack = 0, turnAttack = 0, countRandomDuplicate = 0;
  double lastTimeAttack = 0;
  float delayAttack = 0;

 private:
  bool onGround() const { return wheelsDown() > 1; }
  void chooseNext();
  void begin(SkillConfig& skill, int evLevel);
  Routine ClearTrackIfEnd(int track, float left);
  Routine midAndEnd(std::shared_ptr<SkillConfig> skill, float left);

  int barrel = 0;
  bool throwsDirt = false;
  bool reared = false;
  float dirtFrom = 0;  // how far from its middle the dirt flies
  float slowPercent = 1;
  double slowUntil = 0;
  float OriginBarelX = 0;
  Tween tw_GunRecoil;
  Running clearTrackRoutine;
};
