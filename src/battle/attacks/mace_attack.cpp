// A boss's mace on a rope. It marks the ground below, drops there, and is pulled back up; by itself too, when the player comes below it.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/core/need.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"
#include "sound/audio_manager.h"

class MaceAttack : public BaseAttack {
 public:
  float firstDelay = 0;  // from the mark to the drop
  Ref<Object> ObjMace;
  Template PrefWarning;  // removes itself
  Ref<Sprite> sprRope;   // its height is the rope's length
  float radius = 2;      // of the mace
  vec2 sizeDetect{0, 0}, offsetDetect{0, 0};
  float skillCD = 4;
  Ease easeMace = Ease::InQuad;
  float streng = 0.25f, duration = 0.25f;  // of the camera's shake when it lands
  Ref<Particles> FXLanding;
  Sound landingFx;

  void OnShoot(int, float, bool, LayerMask) override {
    sendamage = false;
    run(OnShootRoutine());
  }
  void onFrame(float) override {
    constexpr float kDown = 1.5f;
    if (timerCD > skillCD - firstDelay - kDown) bossBase->StopMove();  // it stands until the mace comes up again
  }
  void onStep(float time) override {
    static const LayerMask players = layerMask({"Player"});
    if (bossBase->isDeath || bossBase->spawnCD > 0) return;  // nobody can move while a boss is introduced
    float tilt = object->parent()->angle();
    if (timerCD <= 0 && firstInBox(object->position() + offsetDetect, sizeDetect, tilt, players)) OnShoot(0, speed, false, players);
    timerCD = std::max(0.0f, timerCD - time);
    Collider* struck = sendamage ? nullptr : firstInCircle(ObjMace->position(), radius, players);
    if (!struck) return;
    sendamage = true;
    invokeCbResult1(true, struck->closestPoint(object->position()));
    if (PlayerController* player = battle.Player.get()) player->TakeDamage(int(dameRate * float(bossBase->damage)), {0, 0}, 0);
  }

 private:
  Routine OnShootRoutine() {
    constexpr float kLies = 0.5f;
    bossBase->StopMove();
    need<Body>(*bossBase).setVelocity({0, 0});
    timerCD = skillCD;
    vec2 target = below();
    instantiate(PrefWarning, target, 0, mapObject());
    co_await seconds(firstDelay);
    Tween falls = pull(moveInWorld(*ObjMace, target, 1));
    co_await falls;
    if (FXLanding) FXLanding->play();
    audio().PlaySFX(landingFx);
    CameraController::shake(duration, streng);
    co_await seconds(kLies);
    pull(moveTo(*ObjMace, {0, 0}, 1));
  }
  vec2 below() const {
    constexpr float kReach = 50, kMiddle = 1.25f;  // of the mace, above the ground
    RayHit ground = groundBelow(object->position(), kReach);
    return ground ? ground.point + vec2(0, kMiddle) : object->position();
  }
  Tween pull(Tween mace) {
    return mace.ease(easeMace).onStep([this] { ElasticRope(); });
  }
  void ElasticRope() {
    vec2 way = ObjMace->position() - object->position();
    Object& rope = *sprRope->object;
    sprRope->size.y = glm::length(way) / std::abs(rope.worldScale().y);
    rope.setPosition(object->position() + way * 0.5f);
    if (way != vec2(0, 0)) rope.setAngle(degrees(std::atan2(way.y, way.x)) + 90);
  }

  float timerCD = 0;
  bool sendamage = false;  // this swing has struck
};
COMPONENT(MaceAttack, BaseAttack, firstDelay, ObjMace, PrefWarning, sprRope, radius, sizeDetect, offsetDetect, skillCD, easeMace, streng,
          duration, FXLanding, landingFx)
