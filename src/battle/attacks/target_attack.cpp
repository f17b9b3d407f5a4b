// A gun that lobs, and hits where it aims: all the while it works out where its shot would land, and fires harder or softer until that is
// where its target stands. A marker warns of each landing.
#include "battle/battle.h"
#include "battle/player/hover_drone.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"

class TargetGun : public Component {
 public:
  float multiple = 10;  // how fast it corrects itself
  Ref<Line> line;       // the way of the shot, where it shows one and there is somebody to hit
  float yLimit = -200;
  LayerMask canHit;
  Ref<BaseAttack> baseAttack;
  Ref<Object> FirePoint, MidlePoint, TargetPoint, Barrel;
  bool leads = false;        // aims at where the player will be by then
  bool targetPlayer = true;  // else the first enemy in reach, on the ground if there is one
  float detectRadius = 15;
  LayerMask layerDetect;  // of a drone's gun: whom the drone looks for

  float speed = 0;

  void onStart() override {
    speed = baseAttack->speed;
    fall = -kGravity * need<Body>(baseAttack->bullet).gravityScale;
    drone = getInParents<HoverDrone>();
  }
  void onFrame(float time) override {
    constexpr float kNear = 0.1f, kSlowest = 0.1f, kHostile = 5, kFriendly = 3;
    if (CameraController::IsOutOfScreen(object->position().x, -1, 10)) return;
    float missed = target().x - TargetPoint->position().x, way = MidlePoint->position().x - FirePoint->position().x;
    if (std::abs(missed) >= kNear) speed += multiple * time * (missed * way > 0 ? 1 : -1);
    speed = std::clamp(speed, kSlowest, targetPlayer ? kHostile : kFriendly);
    predict();
    if (Barrel) Barrel->setAngle(std::lerp(Barrel->angle(), -2 * std::abs(object->position().x - TargetPoint->position().x), 0.1f));
  }

 private:
  vec2 target() {
    aims = true;
    if (targetPlayer) {
      auto player = battle.Player;
      if (!player) return object->position() - vec2(10, 0);
      return player->object->position() + (leads ? player->velocity() * flight : vec2(0, 0));
    }
    constexpr float kInside = 0.2f;  // of its reach: the middle of a large one may lie beyond, where no landing is looked for
    vec2 own = object->position();
    auto found = overlapCircle(own, detectRadius, drone ? drone->layerDetect : layerDetect);
    if (drone) std::erase_if(found, [this](Collider* c) { return !drone->isTarget(*c); });
    aims = !found.empty();
    if (!aims) return own + vec2(10, 0);
    auto onGround = std::find_if(found.begin(), found.end(), [](Collider* c) { return c->object->getInParents<BaseTank>(); });
    vec2 at = (onGround != found.end() ? *onGround : found[0])->object->position();
    float reach = detectRadius - kInside;
    return {std::clamp(at.x, own.x - reach, own.x + reach), at.y};
  }
  void predict() {
    constexpr int kParts = 17, kDrawn = 30;
    vec2 from = FirePoint->position(), velocity = speed * (MidlePoint->position() - from);
    if (from.y <= yLimit || fall <= 0) return;
    auto at = [&](float t) { return from + velocity * t - vec2(0, fall * t * t / 2); };
    float last = (velocity.y + std::sqrt(velocity.y * velocity.y + 2 * fall * (from.y - yLimit))) / fall, lands = last;
    for (int i = 0; i < kParts; ++i) {
      float t = last * float(i) / (kParts - 1), next = last * float(i + 1) / (kParts - 1);
      RayHit hit = castSegment(at(t), at(next), canHit);
      if (!hit) continue;
      float x = hit.point.x;
      if (!targetPlayer) x = std::clamp(x, object->position().x - detectRadius, object->position().x + detectRadius);
      TargetPoint->setPosition(vec2(x, hit.point.y));
      lands = std::lerp(t, next, glm::distance(at(t), hit.point) / glm::distance(at(t), at(next)));
      break;
    }
    flight = lands;
    if (!line) return;
    line->points.clear();
    for (int i = 0; aims && i <= kDrawn; ++i) line->points.push_back(at(lands * float(i) / kDrawn));
  }
  float fall = 0, flight = 0;
  bool aims = false;
  Ref<HoverDrone> drone;
};
COMPONENT(TargetGun, Component, multiple, line, yLimit, canHit, baseAttack, FirePoint, MidlePoint, TargetPoint, Barrel, leads, targetPlayer,
          detectRadius, layerDetect)

class TargetAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  bool playFXFirst = false;
  Ref<TargetGun> _Trajectory2;
  Template WarningPref;  // goes by itself

  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(volley(int(dameRate * float(damage)), layerTarget)); }

 private:
  void ActiveWarning() {
    if (WarningPref) instantiate(WarningPref, _Trajectory2->TargetPoint->position() + vec2(0, 0.5f), 0, mapObject());
  }
  Routine volley(int damage, LayerMask layerTarget) {
    if (playFXFirst && subFX) subFX->play();
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      ActiveWarning();
      if (!playFXFirst)
        PlayFXFire();
      else if (isPlaySound)
        playShot();
      vec2 way = (gunPoint->position() - shootOrigin->position()) * _Trajectory2->speed;
      need<Projectile>(SpawnBullet()).Init(way, damage, 1, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(TargetAttack, BaseAttack, firstDelay, playFXFirst, _Trajectory2, WarningPref)

// Its blast throws light enemies off, too.
class MissleAirStrike : public Projectile {
 protected:
  void PlayFX(Collider* struck) override {
    constexpr float kThrows = 3;
    Projectile::PlayFX(struck);
    throwLight(object->position(), kThrows);
  }
};
COMPONENT(MissleAirStrike, Projectile)

// A row of missiles, one behind the other. Their way is drawn a second before they come, and they keep to it; so their unit stands still.
class AirStrike : public BaseAttack {
 public:
  float seeks = 0.5f, firstDelay = 1;  // until the way is drawn, and from then on
  Ref<TargetGun> gun;                  // only while it seeks
  Template WarningPref;                // goes by itself

  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(row(int(dameRate * float(damage)), layerTarget)); }

 private:
  Routine row(int damage, LayerMask layerTarget) {
    bossBase->TakeStun();
    gun->setEnabled(true);
    co_await seconds(seeks);
    gun->setEnabled(false);
    gun->line->setEnabled(true);
    vec2 way = (gunPoint->position() - shootOrigin->position()) * gun->speed;
    if (WarningPref) instantiate(WarningPref, gun->TargetPoint->position() + vec2(0, 0.5f), 0, mapObject());
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      PlayFXFire();
      need<Projectile>(SpawnBullet()).Init(way, damage, 1, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
    gun->line->setEnabled(false);
    bossBase->StopStun();
  }
};
COMPONENT(AirStrike, BaseAttack, seeks, firstDelay, gun, WarningPref)
