// Aircraft that cross the screen in a straight line and let go over the player: a bomber once, a raider again and again.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "enemies/air/base_plane.h"
#include "enemies/air/warning.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/camera.h"

class CrossingPlane : public BasePlane {
 public:
  vec2 offset{0, -1};  // from there it looks down for the player
  Template ObjWaning;  // shown at the edge before it comes; none: it comes without a word

  void Initialized(vec2 place, bool resetHealBar) override {
    BasePlane::Initialized(place, resetHealBar);
    drop = dropDone = away = false;
    cancel("DropDone");
    if (ObjWaning) sign = Warning::show(ObjWaning, sign);
    rbPlane->setVelocity(vel * moveSpeed);
  }
  void onDestroy() override {
    if (sign) destroy(*sign->object);
  }

 protected:
  virtual void Leave() = 0;  // it is out of sight

  void fly(float) override {
    constexpr float kBeyond = 1;
    vec2 way = rbPlane->velocity();
    if (way != vec2(0)) object->setAngle(degrees(std::atan2(way.y, way.x)) + 180);  // drawn facing left
    Action();
    float x = object->position().x;
    Box view = Camera::main()->view();
    bool passed = vel.x < 0 ? x < view.min.x - kBeyond : x > view.max.x + kBeyond;  // one that met nobody goes too
    bool out = x < view.min.x - kBeyond || x > view.max.x + kBeyond;
    if (passed || (dropDone && out)) {
      if (!std::exchange(away, true)) Leave();
    }
  }

 private:
  void Action() {
    if (drop || !playerBelow(object->position() + offset)) return;
    drop = true;
    attack();
    later("DropDone", 1, [this] { dropDone = true; });
  }

  bool drop = false, dropDone = false, away = false;
  Ref<Warning> sign;
};
COMPONENT(CrossingPlane, BasePlane, offset, ObjWaning)

class PlaneBomber : public CrossingPlane {
 protected:
  void Leave() override {  // unharmed: nothing bursts, and no gold is left
    LevelManager::Instance()->currentMap->RemoveToList(*this, TypeEnemy::PLANE);
    destroy(*object);
  }
};
COMPONENT(PlaneBomber, CrossingPlane)

// It returns twice, with the health that it has left.
class PlaneEnemy : public CrossingPlane {
 public:
  float respawnTime = 3;

  void Initialized(vec2 place, bool resetHealBar) override {
    constexpr float kLongest = 20;
    CrossingPlane::Initialized(place, resetHealBar);
    cancel("Death");
    later("Death", kLongest, [this] { Death(true); });
  }
  void Death(bool destroyOndeath) override {
    cancel("Death");
    cancel("Respawn");
    CrossingPlane::Death(destroyOndeath);
  }

 protected:
  void Leave() override {
    constexpr int kPasses = 3;
    ColBody->trigger = true;
    later("Respawn", respawnTime, [this] {
      if (++respawnCount >= kPasses) return Death(true);
      Initialized(LevelManager::Instance()->currentMap->spawnEnemy->pointSpawnPlane(), false);
    });
  }

 private:
  int respawnCount = 0;
};
COMPONENT(PlaneEnemy, CrossingPlane, respawnTime)
