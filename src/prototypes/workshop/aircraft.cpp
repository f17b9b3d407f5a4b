// Early aircraft, and somebody who sends a whole list of units one after another.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "enemies/air/hovering_planes.h"
#include "engine/core/routine.h"
#include "engine/physics/collider.h"
#include "engine/stage/camera.h"
#include "prototypes/workshop/workshop.h"

// A gunship that turns over while it travels. Once it has let go over the player it may be left behind: then it comes anew.
class Test_Mid_air_Enemy : public PlaneGunFire, public Exhibit {
 public:
  vec2 offset{0, -2};  // from there it looks down for the player

  void Initialized(vec2 place, bool resetHealBar) override {
    PlaneGunFire::Initialized(place, resetHealBar);
    drop = dropDone = deactive = false;
    cancel("DropDone");
    cancel("Respawn");
  }
  void Death(bool destroyOndeath) override {
    cancel("Respawn");
    PlaneGunFire::Death(destroyOndeath);
  }
  std::vector<Deed> deeds() override {
    return {{"Look down", [this] { Action(); }}};
  }

 protected:
  void fly(float time) override {
    float way = currentTargetMove.x < object->position().x ? -1 : 1;
    if (travel(moveSpeed * time)) {
      stand(time);
      BarrelForcusPlayer();
    } else {
      object->setAngle(object->angle() + way * rotateForce * time);
    }
    DeactivePlane();
  }

 private:
  void Action() {
    if (isDeath || drop || !playerBelow(object->position() + offset)) return;
    drop = true;
    NewAttack();
    later("DropDone", 1, [this] { dropDone = true; });
  }
  void DeactivePlane() {
    constexpr float kBeyond = 1, kAway = 10;
    Box view = Camera::main()->view();
    float x = object->position().x;
    if (!dropDone || deactive || (x >= view.min.x - kBeyond && x <= view.max.x + kBeyond)) return;
    deactive = ColBody->trigger = true;
    later("Respawn", kAway, [this] { Initialized(LevelManager::Instance()->currentMap->spawnEnemy->pointSpawnPlane(), false); });
  }
  bool drop = false, dropDone = false, deactive = false;
};
COMPONENT(Test_Mid_air_Enemy, PlaneGunFire, offset)

// Nothing but a load, which it drops once, over the player. Others carry it.
class Test_Plane1 : public Gunner {
 public:
  vec2 offset{0, -2};
  int bomNum = 3;

  void Action() {
    constexpr float kEach = 0.25f;
    if (drop || !playerBelow(object->position() + offset)) return;
    drop = true;
    NewAttack();
    later("DropDone", float(bomNum + 1) * kEach, [this] { dropDone = true; });
  }
  bool dropDone = false;

 private:
  bool drop = false;
};
COMPONENT(Test_Plane1, Gunner, offset, bomNum)

// Carries it over the player and then up and away, again and again.
class BomberCarrier : public Component {
 public:
  Template plane;
  float width = 36, speed = 9;  // units, and units a second

  void onFrame(float time) override {
    constexpr float kClimb = 0.5f;
    if (!carried) carried = instantiate(plane, object->position(), 0, object).get<Test_Plane1>();
    Object& load = *carried->object;
    load.setPosition(load.position() + vec2(-1, carried->dropDone ? kClimb : 0) * speed * time);
    carried->Action();
    if (load.position().x < object->position().x - width) destroy(load);
  }

 private:
  Ref<Test_Plane1> carried;
};
COMPONENT(BomberCarrier, Component, plane, width, speed)

class Test_SpawnPlane : public Component, public Exhibit {
 public:
  std::vector<Template> PrefPlane, Boss, baseTank;
  Ref<Object> PointSpawn2;  // where those on the ground appear

  std::vector<Deed> deeds() override {
    return {{"Aircraft", [this] { run(spawn(PrefPlane, true)); }},
            {"Bosses", [this] { run(spawn(Boss, false)); }},
            {"Tanks", [this] { run(spawn(baseTank, false)); }}};
  }

 private:
  Routine spawn(std::vector<Template> units, bool fly) {
    constexpr float kEach = 4;
    for (const Template& unit : units) {
      bring(unit, fly ? LevelManager::Instance()->currentMap->spawnEnemy->pointSpawnPlane() : PointSpawn2->position(), *object);
      co_await seconds(kEach);
    }
  }
};
COMPONENT(Test_SpawnPlane, Component, PrefPlane, Boss, baseTank, PointSpawn2)
