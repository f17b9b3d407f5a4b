/*
 * Turns the wishes drive, aim and fire into motor speeds and shots, in the same way for the
 * player's tank and for enemies. A shot hands its damage to the tank it touches; with no health
 * left the tank throws its scraps, reports its death to the ProvingGround and is destroyed. Shots,
 * scraps and sounds go through that one instance, so it has to exist before a tank fires or is
 * hit. The chain takes no part in this and is only drawn around the wheels.
 */
#include "prototypes/proving/proving_tank.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"
#include "engine/stage/stage.h"
#include "prototypes/proving/proving_ground.h"

COMPONENT(ProvingTank, Component, topSpeed, response, grip, lowestAim, highestAim, reload, recoil, health, enemy, shot, scraps, shootSound,
          hitSound, deathSound, gun, firePoint)
COMPONENT(ProvingShot, Component, speed, damage)
COMPONENT(ProvingTrack, Line)

void ProvingTank::onCreate() {
  body = get<Body>();
  for (WheelJoint* wheel : object->all<WheelJoint>()) wheels.push_back(wheel);
  // The health at this moment counts as full; share() divides by it.
  fullHealth = health;
}
bool ProvingTank::onGround() const {
  return std::count_if(wheels.begin(), wheels.end(), [](Ref<WheelJoint> w) { return w->get<CircleCollider>()->touching > 0; }) > 1;
}
float ProvingTank::speed() const { return body->velocity().x; }

void ProvingTank::onStep(float time) {
  throttle += (drive - throttle) * std::min(1.0f, response * time);
  for (Ref<WheelJoint> wheel : wheels) wheel->motorSpeed = -throttle * topSpeed;
  // Pushes along the tank's own down and not the world's, so it is pressed against a slope too. In
  // the air nothing is added.
  if (onGround()) body->addForce(object->up() * -grip);

  // The gun follows its wish with a motor, so that it swings a little when the tank bumps.
  aimAngle = std::clamp(aimAngle + aim * 70 * time, lowestAim, highestAim);
  // The motor runs faster the further the gun is off: an enemy's aim of 10 becomes -10, and with
  // the gun at -4 it gets (-10 + 4) * 12 = -72.
  gun->motorSpeed = (aimAngle * (enemy ? -1 : 1) - gun->turned()) * 12;
  if (fire && gameTime() >= loadedAt) shoot();
}

void ProvingTank::shoot() {
  loadedAt = gameTime() + reload;
  Object& muzzle = *firePoint;
  instantiate(shot, muzzle.position(), muzzle.angle(), ProvingGround::Instance()->object);
  playEffect("Effects/muzzle", muzzle, {0, 0}, 0, 0.8f);
  body->addForceAt(-muzzle.right() * recoil, muzzle.position());
  Object& barrel = *gun->object->child("Barrel");
  punchPosition(barrel, {-0.25f, 0}, 0.25f, 1, 0);
  ProvingGround::Instance()->sound(shootSound, enemy ? 0.3f : 0.8f);
}

void ProvingTank::hit(int damage, vec2 from) {
  // Another shot may land before the object is gone; without this the tank would burst and be
  // counted twice.
  if (health <= 0) return;
  health -= damage;
  flash(*object);
  // The small lift keeps normalize from getting a zero vector when the shot is exactly at the
  // tank's position.
  body->addForceAt(glm::normalize(object->position() - from + vec2(0, 0.01f)) * 60.0f, from);
  ProvingGround::Instance()->sound(hitSound, 0.6f);
  if (health <= 0) burst();
}

void ProvingTank::burst() {
  vec2 at = object->position();
  playEffect("Effects/explosion-big", at + vec2(0, 0.5f));
  ProvingGround::Instance()->sound(deathSound, 0.9f);
  for (size_t i = 0; i < scraps.size(); ++i) {
    Object& scrap =
        instantiate(Template::named("Prototypes/Proving/Scrap"), at + vec2(i * 0.6f - 1, 0.8f), 0, ProvingGround::Instance()->object);
    scrap.get<Sprite>()->picture = scraps[i];
    // Measured from the picture, which therefore has to be set first.
    scrap.get<CircleCollider>()->radius = std::max(0.15f, scrap.get<Sprite>()->drawnSize().y * 0.4f);
    Body& flying = *scrap.get<Body>();
    flying.setVelocity({playRandom().range(-5.0f, 5.0f), playRandom().range(5.0f, 11.0f)});
    flying.setAngularVelocity(playRandom().range(-500.0f, 500.0f));
    if (i == 0) playEffect("Effects/wreck-fire", scrap);
    destroy(scrap, 3.5f);
  }
  ProvingGround::Instance()->onDeath(*this);
  destroy(*object);
}

// --- shots -------------------------------------------------------------------------------------------------------------------------------
void ProvingShot::onStart() {
  get<Body>()->setVelocity(object->right() * speed);
  destroy(*object, 3);
}
void ProvingShot::onStep(float) {
  vec2 way = get<Body>()->velocity();
  object->setAngle(degrees(std::atan2(way.y, way.x)));
}
void ProvingShot::onTouch(Collider& other) {
  vec2 at = object->position();
  // The collider touched may belong to a part below the tank, such as a wheel.
  if (auto* tank = other.object->getInParents<ProvingTank>()) {
    tank->hit(damage, at);
    playEffect("Effects/hit-metal", at, object->angle() + 180);
  } else {
    playEffect("Effects/hit-ground", at);
  }
  playEffect("Effects/explosion-small", at, 0, 0.8f);
  ProvingGround::Instance()->shake(0.12f);
  destroy(*object);
}

// --- the chain ---------------------------------------------------------------------------------------------------------------------------
void ProvingTrack::onCreate() {
  for (Object* sibling : object->parent()->children())
    if (sibling->get<WheelJoint>()) wheels.push_back(sibling->get<CircleCollider>());
}
void ProvingTrack::draw(Painter& painter, const mat4& place) {
  constexpr int kPoints = 40;
  points.clear();
  for (int i = 0; i < kPoints; ++i) {  // the outermost point of all wheels in each direction, clockwise
    float turn = -2 * kPi * i / kPoints;
    vec2 way{std::cos(turn), std::sin(turn)}, furthest{0, 0};
    float most = -1e9f;
    for (Ref<CircleCollider> wheel : wheels) {
      vec2 rim = vec2(shownInParent(*wheel->object)[3]) + way * wheel->radius;
      // Of two wheels at x = 0 and x = 2 with radius 0.5, the direction to the right reaches 0.5
      // and 2.5, so the second one's rim is taken.
      if (float reach = glm::dot(rim, way); reach > most) most = reach, furthest = rim;
    }
    if (points.empty() || glm::distance(points.back(), furthest) > 0.02f) points.push_back(furthest);
  }
  // Angle times radius is the way rolled, so the picture runs with the first wheel: a quarter turn
  // at radius 0.5 shifts it by about 0.79. At least one wheel is needed here.
  textureOffset.x = radians(wheels.front()->object->localAngle()) * wheels.front()->radius / 1.0f;
  Line::draw(painter, place);
}
