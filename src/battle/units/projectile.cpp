/*
 * Carries a shot from its arming to its removal. Either Init stores the side, the damage and the
 * targets and ends in arm, which sets active and starts the timer that destroys the shot. While
 * active holds, onFrame lets Colision look for a collider and hand it to Oncolision, which plays
 * the effects, rests the body and then deals the damage or yields to a shield; Explosding adds the
 * splash. Once active is false, the shot neither looks for targets nor can be put out.
 */
#include "battle/units/projectile.h"

#include "battle/battle.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/base_tank.h"
#include "battle/units/hit_sound.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/stage/sprite.h"
#include "sound/audio_manager.h"

COMPONENT(Projectile, Component, sprBullet, LifeTime, isAutoMove, sizeDetect, offset, canRotateFX, setParentFX, sprExplosion, FXExplosion,
          hitGround, hitMetal, explosionRadius, explosionDuration, isShaking, dealExplosionDmg, shakeDuration, shakeStreng,
          canDestroysByOther, isShield, MissleBullet, subAudioSource, subAudioClip, isRifleBullet, isPlaySFX, listSoundImpact)

static Routine destroyAfter(Ref<Object> object, float time) {
  co_await seconds(time);
  if (object) destroy(*object);
}

void Projectile::onCreate() { rbBullet = get<Body>(); }

void Projectile::takeSide(int layer) {
  sideLayer = int8_t(layer);
  if (layer) object->layer = layer;
}
void Projectile::Init(vec2 direc, int damage, float bulletSpeed, LayerMask layerTarget, int myLayer, HitCallback report) {
  takeSide(myLayer);
  cbResult1 = std::move(report);
  vel = direc;
  speed = bulletSpeed;
  this->damage = damage;
  this->layerTarget = layerTarget;
  if (MissleBullet) MissleBullet->setActive(true);
  if (isAutoMove) Moving();
  arm();
}
void Projectile::Init(int damage, LayerMask layerTarget, int myLayer, HitCallback report) {
  takeSide(myLayer);
  // Without a side layer the report is dropped, so nobody hears where such a shot struck.
  if (sideLayer) cbResult1 = std::move(report);
  this->damage = damage;
  this->layerTarget = layerTarget;
  arm();
}
void Projectile::arm() {
  active = true;
  exploding = false;
  if (sprExplosion) sprExplosion->setScale(0);
  audio().PlayLoop(flight, subAudioSource);
  // The old timer goes first, so a shot armed again has its full LifeTime.
  life.stop();
  life = ::run(*object, destroyAfter(object, LifeTime));
}
void Projectile::Moving() { rbBullet->setVelocity(vel * speed); }

void Projectile::onFrame(float) {
  if (!active) return;
  Colision();
  // Colision may just have ended the flight, so active is asked once more.
  if (!isAutoMove || !active) return;
  vec2 way = rbBullet->velocity();
  // At rest atan2 would give 0 and turn the shot to the right, so the last angle stays. A velocity
  // of (1, 1) gives 45.
  if (way != vec2(0, 0)) angle = degrees(std::atan2(way.y, way.x));
  object->setAngle(angle);
}
void Projectile::Colision() {
  if (Collider* found = firstInBox(object->position() + offset, sizeDetect, angle, layerTarget)) Oncolision(*found);
}

void Projectile::Oncolision(Collider& col) {
  // Off the screen nothing is struck, but active stays set, so a later frame can still hit.
  if (!active || CameraController::IsOutOfScreen(object->position().x, -1, 1)) return;
  vec2 closest = col.closestPoint(object->position());
  auto* target = col.object->getInParents<CanTakeDamage>();
  auto* other = col.object->getInParents<Projectile>();
  // Cleared before effects, reports and damage: if one of them leads back to this shot, putOut
  // does nothing.
  active = false;
  PlayFX(&col);
  stop();
  if (isShaking) shake();
  exploding = true;
  if (!target) {
    Explosding(nullptr);
    invokeCbResult1(false, closest);
  } else if (!target->CheckCanTakeDamage(object->layer)) {
    // Who refuses the damage still stops the shot, without a splash. The timer from arm goes on
    // and removes it.
    return;
  } else {
    invokeCbResult1(true, closest);
    // The shield isn't hurt and there is no splash. As active is false already, the effects aren't
    // played twice.
    if (other && other->isShield) {
      other->DestroysOtherProjectile(*this);
    } else {
      // This is the direction given to Init, not the present velocity, which may have changed on
      // the way.
      target->TakeDamage(damage, vel, 0);
      Explosding(target);
    }
  }
  // Time counts anew from the strike: with a LifeTime of 4, a shot that hits after 3 seconds stays
  // 4 more, so its effects can finish.
  life.stop();
  destroy(*object, LifeTime);
}

void Projectile::Explosding(CanTakeDamage* struck) {
  exploding = false;
  if (dealExplosionDmg) splash(struck);
  if (sprExplosion) {
    if (auto disc = sprExplosion->children().empty() ? nullptr : sprExplosion->children()[0]->get<Sprite>())
      fadeTo(*disc, 0, explosionDuration).ease(Ease::InQuart);
    scaleTo(*sprExplosion, explosionRadius, explosionDuration).ease(Ease::OutQuad).onEnd([disc = sprExplosion] {
      if (disc) disc->setActive(false);
    });
  }
  // Only after the splash, which shows this layer to CheckCanTakeDamage and needs the one that the
  // shot flew on.
  object->layer = layerNumber("Explode");
}
// Hurts one more at most: the first that can be hurt. The farther its middle, the less.
void Projectile::splash(CanTakeDamage* struck) {
  vec2 middle = object->position();
  for (Collider* near : overlapCircle(middle, explosionRadius, layerTarget)) {
    auto* target = near->object->getInParents<CanTakeDamage>();
    // The one struck directly is left out, or it would be hurt twice by one shot.
    bool hurts = target && target != struck && target->CheckCanTakeDamage(object->layer);
    // Those passed over are reported as well, so one shot can call the listener several times.
    invokeCbResult1(hurts, near->closestPoint(middle));
    if (!hurts) continue;
    float distance = glm::distance(middle, near->object->position());
    float share = distance <= explosionRadius ? 1 - distance / explosionRadius : 1 - explosionRadius / distance;
    target->TakeDamage(int(std::nearbyint(share * damage)), {0, 0}, 0);
    return;
  }
}

void Projectile::PlayFX(Collider* col) {
  if (FXExplosion) {
    vec2 way = rbBullet->velocity();
    if (canRotateFX) FXExplosion->object->setLocalAngle(-degrees(std::atan2(way.y, way.x)));
    if (setParentFX) {
      FXExplosion->object->setParent(mapObject());
      FXExplosion->object->setLocalAngle(0);
    }
    FXExplosion->play();
  }
  if (col) {
    bool ground = col->object->layer == layerNumber("Ground");
    const Preset<Effect>& splinters = ground ? hitGround : hitMetal;
    // Off the ground splinters aren't turned; off anything else they fly back: a shot at angle 30
    // throws them at 210.
    if (splinters) playEffect(splinters.path(), col->closestPoint(object->position()), ground ? 0 : angle + 180);
  }
  PlaySFX(col);
}
void Projectile::PlaySFX(Collider* col) {
  // Ahead of the check below, so that a shot without impact sounds also ends its loop.
  flight.stop();
  if (!isPlaySFX) return;
  // A list of its own comes first, except for rifle bullets. A struck tank that hears blows adds
  // nothing here; for the rest a HitSound goes before ground and metal.
  if (!isRifleBullet && !listSoundImpact.empty()) {
    audio().PlaySFX(looksRandom().pick(listSoundImpact));
  } else if (auto* tank = col ? col->object->getInParents<BaseTank>() : nullptr; !tank || !tank->hearsBlows()) {
    if (!isRifleBullet) audio().PlayImpact();  // a shell's weight, whatever it strikes
    if (Sound special = col ? HitSound::of(*col) : Sound())
      audio().PlaySFX(special);
    else if (col && col->object->layer == layerNumber("Ground"))
      audio().PlayImpactRifleLand();
    else
      audio().PlayImpactRifleMetal();
  }
  audio().PlaySFX(subAudioClip);
}

void Projectile::stop() {
  rbBullet->kind = BodyKind::Static;
  if (auto own = get<Collider>()) own->setEnabled(false);
  if (sprBullet) sprBullet->object->setActive(false);
}
void Projectile::shake() const { CameraController::shake(shakeDuration, shakeStreng); }

void Projectile::DestroysOtherProjectile(Projectile& other) {
  if (std::exchange(other.active, false)) other.PlayFX(nullptr);  // one that struck has burst already
  other.stop();
  if (other.sprExplosion) other.sprExplosion->setActive(false);
  if (other.isShaking) other.shake();
}
void Projectile::putOut() {
  if (!active) return;
  // Bursts like a shot that a shield swallows: effects, but no damage and no splash. The timer
  // from arm still removes it.
  DestroysOtherProjectile(*this);
  object->layer = layerNumber("Explode");
}

void Projectile::invokeCbResult1(bool isOnTarget, vec2 point) const {
  if (cbResult1) cbResult1(isOnTarget, point);
}
void Projectile::onDisable() {
  flight.stop();
  // This comes after a hit too, so listeners must expect a closing false. Clearing the callback
  // keeps a second disabling quiet.
  invokeCbResult1(false, object->position());
  cbResult1 = nullptr;
}

// A step is an eighth of kStepTime, so 16 steps look two of those ahead. The starting point isn't
// in the list, and 0 steps give an empty one.
std::vector<vec2> Plot(const Body& body, vec2 pos, vec2 velocity, int steps) {
  constexpr int kVelocityRounds = 8;
  float time = kStepTime / kVelocityRounds;
  // Both are distances per round: gravity changes the speed by g * time, which moves the body g *
  // time * time in that round.
  vec2 fall = vec2(0, kGravity) * body.gravityScale * time * time, way = velocity * time;
  std::vector<vec2> points;
  for (int i = 0; i < steps; ++i) {
    way = (way + fall) * (1 - time * body.drag);
    points.push_back(pos += way);
  }
  return points;
}
