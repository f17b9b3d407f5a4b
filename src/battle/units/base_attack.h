// An attack of a unit: a gun, a volley, a blast. Units hold theirs in skill records and call OnShoot with their own damage and targets.
#pragma once
#include "battle/units/contracts.h"
#include "engine/audio/sound.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"
#include "engine/stage/particles.h"

class BaseTank;
class Projectile;

class BaseAttack : public Component {
 public:
  Template bullet;                       // with a Projectile
  std::vector<Template> PrebBulletEvol;  // by evolution level, from 1
  Ref<Object> gunPoint, shootOrigin;     // shots appear at the origin and fly from there towards the gun point
  std::vector<Preset<Effect>> fireFx;    // muzzle flashes; one is chosen
  int bullTotal = 1;
  float dameRate = 1, shootDelay = 0;
  float speed = 0;  // of shots, for each unit between the two points
  Sound shootFx;
  bool isPlaySound = true, isPlaySoundFirst = false;
  bool hasTargetBarrel = false, isNearSkill = false;
  Ref<Object> target_Barrel;
  int bulletLayer = 0;
  Ref<Particles> subFX;
  Ref<BaseTank> bossBase;  // the unit that it belongs to; unless told, the one above it

  virtual void Init(int dicMove, int bulletLayer, LayerMask layerTarget);
  virtual void InitCB(HitCallback report) { cbProjectile = std::move(report); }
  virtual void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget);
  virtual void ChangeLvBullet(int level);
  float fall() const;  // of its shots, by a second each second

  void onCreate() override;
  void onDisable() override;

 protected:
  Object& SpawnBullet();
  void PlayFXFire();
  void PlaySoundFirst();
  void playShot();
  void invokeCbResult1(bool isOnTarget, vec2 point) const;

  HitCallback cbProjectile;
  int evLevel = 0;

 private:
  Ref<Particles> FXFire;
};

// A volley of shots, one after another.
class NormalAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  bool playFXFirst = false;  // the side effect comes before the delay, and there is no flash
  bool isShake = false;
  float streng = 0.25f, duration = 0.25f;  // of the camera's shake
  float recoil = 0;                        // pushes its unit back at the muzzle, with each shot

  void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) override;

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget);
};
