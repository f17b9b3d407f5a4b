// A friendly plane that crosses the screen and drops a repair kit ahead of the player. The level sends it.
#include "battle/battle.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/stage/camera.h"

class PlaneHealer : public Component {
 public:
  LayerMask layerTarget;
  float speed = 8;
  Ref<Object> startPoint, endPoint, KitDropPos;
  vec2 offset{0, -1};
  Template repairKit;

  void onStart() override {
    vec2 vel = endPoint->position() - startPoint->position();
    get<Body>()->setVelocity(vel * speed);
    xSpawn = playRandom().range(1.5f, 5.5f);  // farther ahead, whoever comes next would cover it
  }
  void onFrame(float) override {
    vec2 way = get<Body>()->velocity();
    if (way != vec2(0)) object->setAngle(degrees(std::atan2(way.y, way.x)) + 180);
    Action();
    constexpr float kBeyond = 1;
    if (object->position().x < Camera::main()->view().min.x - kBeyond) destroy(*object);
  }

 private:
  void Action() {
    constexpr float kReach = 100;
    if (drop || object->position().x > Camera::main()->object->position().x + xSpawn + driven() || enemyBefore()) return;
    if (!castRay(object->position() + offset, {0, -1}, kReach, layerTarget)) return;
    drop = true;
    KitDropPos->setActive(false);  // shows the crate until then
    instantiate(repairKit, KitDropPos->position(), 0, mapObject());
  }
  // How far the tank gets while a crate falls.
  static float driven() {
    constexpr float kFalls = 2;  // seconds
    auto player = battle.Player;
    return player ? std::max(0.0f, player->velocity().x) * kFalls : 0;
  }
  // No shot gets past whoever stands between the tank and the crate: it flies on until it has passed him.
  bool enemyBefore() const {
    constexpr float kClosest = 4, kWidth = 3;  // from the tank, where it drops in any case; and of an enemy's front half
    auto player = battle.Player;
    const LevelData* map = LevelManager::Instance()->currentMap.get();
    if (!player || !map) return false;
    float from = player->object->position().x, x = object->position().x;
    return x > from + kClosest && map->enemyBetween(from, x + kWidth);
  }
  bool drop = false;
  float xSpawn = 0;  // how far right of the camera it may drop
};
COMPONENT(PlaneHealer, Component, layerTarget, speed, startPoint, endPoint, KitDropPos, offset, repairKit)
