/*
 * Moves, aims, damages and slows a tank-like unit. Initialized gathers the body and wheels that
 * the driving code relies on, so it comes before the rest, while takeSide comes before it.
 * MotorMovement turns the wheels and decides whether the tank is reared, which Balance then reads;
 * RbMovement adds forces to the body in the physics step. Damage runs through TakeDamage to
 * UpdateHealth, which either moves the bars or calls Death. The flags isDeath, isSlow and
 * isHypnosis link these paths.
 */
#include "battle/units/base_tank.h"

#include "base/vectors.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/player_death.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/line.h"
#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"

RECORD(SkillConfig, animationName, delay, attackType, require, animationNameMid, animationNameEnd, midAnimDuration, trackIndex,
       isAttackByEvent, autoCalculateFireDir, mixDuration, timeScale)
ENUM(RequireAttack, NONE, SEQUEN)
NEEDS(BaseTank, Body)
COMPONENT(BaseTank, Component, type, moterSpeed, moveSpeed, torque, grip, brake, lean, speedTrack, lr, FXDirt, FirePoint, MidlePoint,
          GunPoint, RootBarrel, GunBarrel, Gun, gunBone, minAngle, maxAngle, multiplyAngle, closeAngle, knockBack, multiplier, animRecoil,
          easeRecoil, TargetBarelX, maxHealth, damage, healthBar, sprHealtBar, sprShrinkBar, gradient, FXFlame, FXSlow, tankDeath, MainBody,
          TrackMain, spawnCD, skeletonAnimation, skillCf, subSkillCf, specialSkillConfig, autoSkillCf, layerTarget, speedBullet, isRandom)

void BaseTank::Initialized() {
  rb = get<Body>();
  // Cleared first, so that initializing again does not list the wheels twice.
  wheels.clear();
  for (WheelJoint* wheel : object->all<WheelJoint>()) wheels.push_back(wheel);
  isDeath = isStun = false;
  currentHealth = maxHealth;
  ResetHealthBar();
  if (GunBarrel) OriginBarelX = GunBarrel->localPosition().x;
  if (FXDirt) dirtFrom = std::abs(FXDirt->object->localPosition().x);
  if (skeletonAnimation) AttackInitialized();
}
void BaseTank::takeSide(int team, int layer, LayerMask targets, int facing) {
  bool allied = layer == layerNumber("Player");
  teamId = int8_t(team);
  dicMove = facing;
  layerTarget = targets;
  object->layer = layer;
  if (MainBody) MainBody->layer = layer;
  // The wheels are searched for here because the list is filled only by Initialized, which runs
  // later.
  for (WheelJoint* wheel : object->all<WheelJoint>()) wheel->object->layer = layerNumber(allied ? "AlliesWheel" : "EnemiesWheel");
  for (Ref<Object> part : {Ref<Object>(object), healthBar})  // the bar stays as it is
    if (part) part->setScale(vec2(part->scale()) * vec2(facing, 1));
  int shots = layerNumber(allied ? "AlliesProjectile" : "EnemiesProjectile");
  for (BaseAttack* attack : object->all<BaseAttack>()) attack->Init(facing, shots, targets);
}
bool BaseTank::givesWay() const { return !isDeath && rb && rb->kind == BodyKind::Dynamic && !rb->freeze && !rb->freezeX; }
vec2 BaseTank::velocity() const { return rb ? rb->velocity() : vec2(0, 0); }
// Collected at the first call and kept: a body that is added afterwards does not appear in it.
const std::vector<Ref<Body>>& BaseTank::bodies() {
  if (parts.empty())
    for (Body* part : object->all<Body>()) parts.push_back(part);
  return parts;
}

// --- driving -----------------------------------------------------------------------------------------------------------------------------
int BaseTank::wheelsDown() const {
  return int(std::count_if(wheels.begin(), wheels.end(), [](Ref<WheelJoint> w) { return w->get<CircleCollider>()->touching > 0; }));
}
// Strength weakens only the drive to the right. With 0.4, a move of 1 gives 0.4 and -1 stays -1;
// under hypnosis the move is turned round first, so -1 gives 0.4. A pushed tank gets its strength
// whatever it wants.
float BaseTank::driving() const {
  if (isPushed) return strength;
  float way = isHypnosis ? -horizontalMove : horizontalMove;
  return way > 0 ? way * strength : way;
}
// One that stands on its tail would stay there while its last wheel drives: it stands still until it is down.
void BaseTank::MotorMovement() {
  constexpr float kSteepest = 45;
  // This holds on to its state: it sets in beyond 45 degrees with fewer than two wheels down, and
  // then lasts at any angle until two wheels touch again.
  reared = !onGround() && (reared || std::abs(object->angle()) > kSteepest);
  turnWheels(reared ? 0 : moterSpeed * -driving());
}
void BaseTank::turnWheels(float speed) {
  for (Ref<WheelJoint> wheel : wheels) wheel->motorSpeed = speed;
  // The track follows the position and not the motor, so it does not run while the wheels spin on
  // the spot. The sign makes up for a mirrored tank.
  if (lr) lr->textureOffset.x = speedTrack * object->position().x * (object->worldScale().x < 0 ? -1 : 1);
}
void BaseTank::RbMovement() {
  float drive = driving() * moveSpeed;
  if (drive != 0) {
    rb->addForce({drive * slowPercent, 0});
    rb->addTorque(kStepTime * torque * drive);
  }
  holdGround(drive != 0);
  if (!isSlow || !onGround()) return;
  // The motors hold their speed against any brake, so a slowed one is taken back a share of its way.
  vec2 along = object->right() * glm::dot(rb->velocity(), object->right());
  // At a slowPercent of 0.6 and a speed of 5 along its hull, it is set back by 2 units a second,
  // which leaves 3. Only the part along the hull counts, so a fall is not held up.
  object->setPosition(object->position() - along * (1 - slowPercent) * kStepTime);
}
// Grip presses along the tank's own down, which also holds it to a slope. The brake is multiplied
// by the mass, so that heavy and light tanks lose the same share of their speed.
void BaseTank::holdGround(bool drives) {
  if (!onGround()) return;
  rb->addForce(object->up() * -grip);
  if (!drives) rb->addForce(object->right() * -glm::dot(rb->velocity(), object->right()) * brake * rb->mass);
}
void BaseTank::FreezeMove() {
  horizontalMove = 0;
  rb->freezeX = true;
}
// Clears the other locks of the body too, not just the one that FreezeMove sets.
void BaseTank::UnFreezeMove() {
  horizontalMove = 0;
  rb->freeze = rb->freezeX = rb->freezeRotation = false;
}

// One that leans far over is turned back a little each frame; one on its tail more, as each shot pushes it up again.
void BaseTank::Balance() {
  constexpr float kGoal = 20, kShare = 0.01f, kShareOnTail = 0.04f;
  // With a lean of 0.5 help starts at a tilt of 60 degrees, as the sine of 30 is 0.5. At 80
  // degrees a frame turns it to 79.4, towards 20 and not towards level; when reared, 80 becomes
  // 76.8.
  float angle = object->angle(), half = std::sin(radians(angle) / 2);
  if (reared) return object->setAngle(angle * (1 - kShareOnTail));
  if (std::abs(half) < lean) return;
  object->setAngle(angle + ((half > 0 ? kGoal : -kGoal) - angle) * kShare);
}
void BaseTank::PlayFXDirt() {
  if (!FXDirt) return;
  bool drives = horizontalMove != 0 && !isDeath && !isSlow;
  // Play and stop are called only when the state changes, not each frame.
  if (drives != throwsDirt) drives ? FXDirt->play() : FXDirt->stop();
  throwsDirt = drives;
  if (!drives) return;
  // It drifts to the wheels that are behind now.
  constexpr float kShare = 0.05f;
  Object& dirt = *FXDirt->object;
  // The way in the tank's own space: hypnosis and a mirrored scale each turn it round. The dirt's
  // goal lies on the opposite side, and each frame covers a twentieth of what is left.
  float way = horizontalMove * (isHypnosis ? -1 : 1) * (object->scale().x < 0 ? -1 : 1);
  vec2 at = dirt.localPosition();
  dirt.setLocalPosition(vec2(at.x + (-way * dirtFrom - at.x) * kShare, at.y));
  dirt.setScale(vec2(way, 1));
}

// --- the gun -----------------------------------------------------------------------------------------------------------------------------
void BaseTank::ChangeAngleBarrel() {
  constexpr float kFar = 30;  // beyond both limits
  float middle = GunPoint->localPosition().y, lowest = minAngle - (closeUp ? closeAngle : 0);
  // The step of 30 overshoots, so the clamp makes a limit the goal. With the gun point at 1 and
  // limits of -0.5 and 5, up aims for 6 and down for 0.5. With barrel at 0 the height stays,
  // unless the limits have moved past it, as when closeUp ends.
  float y = std::clamp(RootBarrel->localPosition().y + barrel * kFar, middle + lowest, middle + maxAngle);
  vec3 goal(GunPoint->localPosition().x, y, RootBarrel->localPosition().z);
  RootBarrel->setLocalPosition(Slerp(RootBarrel->localPosition(), goal, multiplyAngle * kFrameTime));
  aimGun();
}
void BaseTank::aimGun() {
  if (!skeletonAnimation || gunBone.empty()) return;
  Object& figure = *skeletonAnimation->object;
  Affine gun = skeletonAnimation->bonePlace(gunBone);
  // Both points are in the figure's space, so the angle also fits a tank that is mirrored or
  // tilted.
  vec2 way = figure.toLocal(RootBarrel->position()) - gun.at;
  skeletonAnimation->takeBone(gunBone, {.angle = degrees(std::atan2(way.y, way.x))});
}
void BaseTank::KnockBack(Body* body, vec2 direc, float force) {
  if (body) body->addForce(direc * force);
}
void BaseTank::slideBarrel() {
  if (!animRecoil || !GunBarrel) return;
  Object& slide = *GunBarrel;
  // A shot during the slide ends the old movement and starts from where the barrel is. Back takes
  // 0.15 seconds and home 0.85, to the place that Initialized noted.
  tw_GunRecoil.stop();
  tw_GunRecoil = moveTo(slide, {TargetBarelX, slide.localPosition().y}, 0.15f).ease(easeRecoil).onEnd([this, &slide] {
    tw_GunRecoil = moveTo(slide, {OriginBarelX, slide.localPosition().y}, 0.85f);
  });
}

// --- health ------------------------------------------------------------------------------------------------------------------------------
void BaseTank::TakeDamage(int damage, vec2, float push) {
  // A positive push drives it against the way it faces, a negative one pulls it forward.
  if (push > 0) TakeCountersink2(float(-dicMove), push);
  if (push < 0) TakeCountersink2(float(dicMove), -push);
  if (MainBody && !isDeath) flash(*MainBody);
  UpdateHealth(damage, 0, 1);
}
// Half of the push goes to the body, half to all of it by weight, or its wheels would hold on to the ground and tip it over.
void BaseTank::TakeCountersink2(float hoz, float force) {
  float strength = force * moveSpeed, weight = 0;
  std::vector<Body*> parts = object->all<Body>();
  for (Body* part : parts) weight += part->mass;
  for (Body* part : parts)
    if (part != Gun.get()) KnockBack(part, {hoz, 0.25f}, strength / 2 * (part->mass / weight + (part == rb.get())));
  KnockBack(Gun.get(), {-0.25f * hoz, -0.5f}, strength);
  isKnockBack = true;
  // Another blow starts the 2.5 seconds afresh; otherwise the earlier timer would end the state
  // too soon.
  cancel("UnKnockBack");
  later("UnKnockBack", 2.5f, [this] { isKnockBack = false; });
}
void BaseTank::UpdateHealth(int damage, float t1, float t2) {
  if (isDeath) return;
  // Reckoned in 64 bits, so that huge damage cannot overflow. Negative damage heals, up to
  // maxHealth. At 0 the bars are left alone, as Death stops them.
  currentHealth = int(std::clamp<int64_t>(int64_t(currentHealth) - damage, 0, maxHealth));
  if (currentHealth == 0) return Death(true);
  HealthBar(damage, t1);
  ShrinkBar(t2);
}

void BaseTank::HealthBar(int, float duration) { showHealth(healthShare(currentHealth, maxHealth), duration); }
void BaseTank::ResetHealthBar() { fullHealth(); }

void BaseTank::Death(bool destroyOndeath) {
  constexpr float kPiecesFly = 3.5f;
  // Set first: from here on UpdateHealth ignores further damage and CheckCanTakeDamage refuses it.
  isDeath = true;
  stopHealth();
  for (Ref<Object> part : {healthBar, MainBody, TrackMain})
    if (part) part->setActive(false);
  for (Ref<Particles> effect : {FXDirt, FXFlame, FXSlow})
    if (effect) effect->stop();
  for (const Skills* list : {&skillCf, &subSkillCf, &specialSkillConfig, &autoSkillCf})
    for (auto& skill : *list)
      if (skill->attackType) skill->attackType->stopRoutines();  // a volley in progress
  if (auto own = get<Collider>()) own->trigger = true;
  object->layer = layerNumber("Explode");
  // Static, and with its own collider as a trigger, the wreck stays where it died without blocking
  // anyone. When asked to, it removes the object after 3.5 seconds.
  rb->kind = BodyKind::Static;
  if (destroyOndeath) destroy(*object, kPiecesFly);
}

// --- what can befall it ------------------------------------------------------------------------------------------------------------------
void BaseTank::TakeSlow(float seconds, float percent) {
  slowUntil = gameTime() + seconds;
  slowPercent = 1 - percent / 100;
  isSlow = true;
}
void BaseTank::OnSlow() {
  if (!isSlow) return;
  if (FXSlow && !FXSlow->isPlaying()) FXSlow->play();
  // Negative until the end is reached. The slow lasts until a call of this finds it over, so it
  // must be called regularly.
  if (secondsSince(slowUntil) < 0) return;
  isSlow = false;
  slowPercent = 1;
  if (FXSlow) FXSlow->stop();
}
