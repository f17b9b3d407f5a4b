// Guns that fire a volley like the plain one, each with a trick of its own.
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"

// With the unit's own bullet speed instead of the gun's.
class RifleAttack : public NormalAttack {
 public:
  // A part of a MixAttack gets its own speed back as bulletSpeed, so for a rifle in a mix this
  // assignment changes nothing.
  void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) override {
    // The field is overwritten, not just passed on: whoever reads speed later, as the aim check in
    // Controller does, sees the bullet speed of the last shot.
    speed = bulletSpeed;
    NormalAttack::OnShoot(damage, bulletSpeed, autoCalculateFireDir, layerTarget);
  }
};
COMPONENT(RifleAttack, NormalAttack)

// Scatters its shots. They come fast, so only some are heard when they strike.
class RapirFireAttack : public BaseAttack {
 public:
  float RandomPos = 1;  // how far above and below the muzzle
  float firstDelay = 0;
  bool randomDir = false;  // each a little faster or slower
  float multipleRandomMin = 0.9f, multipleRandomMax = 1.1f;
  bool setSFX = false;

  void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) override {
    // The rate is applied once here and the result cut to a whole number: damage 25 at a rate of
    // 0.5 gives 12 for each shot, not for the volley.
    run(volley(int(dameRate * float(damage)), bulletSpeed, autoCalculateFireDir, layerTarget));
  }

 private:
  Routine volley(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      Random& chance = playRandom();
      // Measured again for each shot, so a volley follows the gun while it turns.
      vec2 way = gunPoint->position() - shootOrigin->position();
      // Bends the shot by its own slope: (1, -0.1) becomes (2, -0.1), and (1, 0.05) becomes (0.5,
      // 0.05).
      if (autoCalculateFireDir) way.x -= 10 * way.y;
      // Both parts get the same factor, so the angle stays and just the length changes.
      if (randomDir) way *= chance.range(multipleRandomMin, multipleRandomMax);
      Projectile& shot = need<Projectile>(SpawnBullet());
      PlayFXFire();
      // The direction was taken from the gun before this shift, so scattered shots fly parallel
      // instead of fanning out.
      shot.object->setPosition(shot.object->position() + vec2(0, chance.range(-RandomPos, RandomPos)));
      // With 10 bullets the step is 5 and shots 0 and 5 are heard; with 7 it is 3, for shots 0, 3
      // and 6. A single bullet would make the step 0, and the remainder undefined, without the
      // max.
      if (setSFX) shot.isPlaySFX = i % std::max(1, bullTotal / 2) == 0;
      shot.Init(way, damage, bulletSpeed, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(RapirFireAttack, BaseAttack, RandomPos, firstDelay, randomDir, multipleRandomMin, multipleRandomMax, setSFX)

// One from each of several points, each faster than the last.
class PointsAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  std::vector<Ref<Object>> PointsSpawnBullet;
  float multipleSpeed = 0;

  // The caller's bullet speed and auto aim are ignored: the speed comes from the gun's own field.
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(volley(int(dameRate * float(damage)), layerTarget)); }

 private:
  Routine volley(int damage, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    PlaySoundFirst();
    // Taken once, after the first delay, so all shots of a volley share one direction even if the
    // gun turns meanwhile.
    vec2 way = gunPoint->position() - shootOrigin->position();
    // The list of points sets the number of shots here, not bullTotal.
    for (size_t i = 0; i < PointsSpawnBullet.size(); ++i) {
      Projectile& shot = need<Projectile>(SpawnBullet());
      PlayFXFire();
      shot.object->setPosition(PointsSpawnBullet[i]->position());
      // Speed 10 with multipleSpeed 2 gives 10, 12 and 14 from three points; the first keeps the
      // plain speed.
      shot.Init(way, damage, speed + multipleSpeed * float(i), layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(PointsAttack, BaseAttack, firstDelay, PointsSpawnBullet, multipleSpeed)

// Several attacks as one.
class MixAttack : public BaseAttack {
 public:
  std::vector<Ref<BaseAttack>> baseAttacks;

  void Init(int dicMove, int layer, LayerMask layerTarget) override {
    BaseAttack::Init(dicMove, layer, layerTarget);
    for (Ref<BaseAttack> each : baseAttacks) each->Init(dicMove, layer, layerTarget);
  }
  void InitCB(HitCallback report) override {
    // The parts get copies first, because the move below gives the callback away.
    for (Ref<BaseAttack> each : baseAttacks) each->InitCB(report);
    BaseAttack::InitCB(std::move(report));
  }
  void ChangeLvBullet(int level) override {
    for (Ref<BaseAttack> each : baseAttacks) each->ChangeLvBullet(level);
  }
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override {
    // The damage goes on unscaled, since the parts apply rates of their own; the rate of the mix
    // isn't used. Each part fires at its own speed.
    for (Ref<BaseAttack> each : baseAttacks) each->OnShoot(damage, each->speed, false, layerTarget);
  }
};
COMPONENT(MixAttack, BaseAttack, baseAttacks)
