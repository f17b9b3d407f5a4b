// A salvo of missiles that rise, turn towards where the gun points, and then go for what they find there. The gun point lies behind the
// origin, for they leave backwards.
#include "base/vectors.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

// One routine, salvo, runs the whole attack frame by frame: it drops missiles that are gone,
// steers the others, launches the next when it is due and now and then searches again. All
// missiles share one target point, which search writes and steer reads. The routine ends once all
// have been launched and none is flying.
class HomingMissle : public BaseAttack {
 public:
  float dirMaxDelta = 8;  // degrees that one turns in a frame
  LayerMask layerDetect;

  void Init(int dicMove, int layer, LayerMask layerTarget) override {
    BaseAttack::Init(dicMove, layer, layerTarget);
    layerDetect = unitsAmong(layerTarget);
  }
  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override { run(salvo(damage, bulletSpeed, layerTarget)); }

 private:
  struct Missile {
    Ref<Projectile> shot;
    float heading;  // degrees
  };
  Routine salvo(int damage, float bulletSpeed, LayerMask layerTarget);
  void steer(Missile& missile, bool ahead);
  void search(LayerMask layers, vec2 ahead);

  vec2 target{0, 0};
};
COMPONENT(HomingMissle, BaseAttack, dirMaxDelta, layerDetect)

void HomingMissle::search(LayerMask layers, vec2 ahead) {
  constexpr vec2 kAbove{0, 5}, kArea{30, 20};
  vec2 origin = shootOrigin->position();
  if (Collider* found = firstInBox(origin + kAbove, kArea, 0, layers)) {
    // The point is a snapshot; a moving target is followed only because salvo searches again.
    target = found->object->position();
    return;
  }
  Random& chance = playRandom();
  // With nobody found, they head for a random point far ahead, and each empty search draws
  // another.
  target = {origin.x + ahead.x * chance.range(50.0f, 70.0f), origin.y + chance.range(-12.0f, 12.0f)};
}
void HomingMissle::steer(Missile& missile, bool ahead) {
  constexpr float kRises = 2, kTurns = 3, kEases = 10;
  vec2 at = missile.shot->object->position();
  float away = std::abs(at.x - shootOrigin->position().x);
  float level = ahead ? 0 : 180, up = ahead ? 20 : 160;
  if (away < kRises) {
    // Level for the first 2 units beside the origin, then up to 3 units it eases towards 20
    // degrees upwards, and after that it homes in.
    missile.heading = level;
  } else if (away < kTurns) {
    missile.heading += (up - missile.heading) * std::min(1.0f, kEases * kFrameTime);
  } else {
    vec2 way = target - at;
    float wanted = degrees(std::atan2(way.y, way.x));
    // The remainder picks the shorter way round: from 170 to -170 the difference of -340 becomes
    // 20, which the limit of 8 cuts, so the heading is 178 next.
    missile.heading += std::clamp(std::remainder(wanted - missile.heading, 360.0f), -dirMaxDelta, dirMaxDelta);
  }
  float angle = radians(missile.heading);
  need<Body>(*missile.shot).setVelocity(vec2(std::cos(angle), std::sin(angle)) * speed);
  missile.shot->object->setAngle(missile.heading);
}
Routine HomingMissle::salvo(int damage, float bulletSpeed, LayerMask layerTarget) {
  constexpr double kSearches = 0.25;
  vec2 ahead = Normalized(shootOrigin->position() - gunPoint->position());
  std::vector<Missile> missiles;
  int spawned = 0;
  // So far in the past that the first missile leaves in the first frame.
  double lastShot = -1e9, searched = gameTime();
  PlayFXFire();
  search(unitsAmong(layerTarget), ahead);
  while (spawned < bullTotal || !missiles.empty()) {
    // This must come before steering, which uses the shot without checking that it still exists.
    std::erase_if(missiles, [](const Missile& m) { return !m.shot || !m.shot->flying(); });
    for (Missile& missile : missiles) steer(missile, ahead.x >= 0);
    if (spawned < bullTotal && secondsSince(lastShot) > shootDelay) {
      Projectile& shot = need<Projectile>(SpawnBullet());
      // The upward direction hardly counts: from the next frame on, steer sets the velocity from
      // the heading and the attack's own speed.
      shot.Init({0, 1}, int(dameRate * float(damage)), bulletSpeed, layerTarget, bulletLayer, cbProjectile);
      missiles.push_back({&shot, ahead.x >= 0 ? 0.0f : 180.0f});
      ++spawned;
      lastShot = gameTime();
    }
    if (secondsSince(searched) > kSearches) {
      search(layerDetect, ahead);
      searched = gameTime();
    }
    co_await endOfFrame();
  }
}
