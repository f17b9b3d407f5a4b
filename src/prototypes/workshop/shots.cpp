// Shots, throws and what they strike.
#include "battle/units/base_attack.h"
#include "battle/units/contracts.h"
#include "battle/units/projectile.h"
#include "engine/core/log.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/stage/line.h"
#include "island/island_object.h"
#include "prototypes/workshop/workshop.h"

// Missiles on a house of an island, as after a raid.
class Test_Canon : public Component, public Exhibit {
 public:
  Ref<Object> hold;  // where the island stands
  Template missile;
  int missiles = 4, house = 0;

  void onStart() override {
    DataIsland data = islands::GetDataIsland(0);
    island = SpawnIsland(data, *hold, {0, 0, 0});
    island->Init(data, data.Id + 1, 0);
  }
  void onFrame(float) override {
    if (input().keyPressed("Keypad 0")) run(salvo());
  }
  std::vector<Deed> deeds() override {
    return {{"Fire", [this] { run(salvo()); }}};
  }

 private:
  Routine salvo() {
    Ref<ComponentFill> target = island->houses.at(size_t(house));
    for (int i = 0; i < missiles; ++i) {
      Object& rocket = instantiate(missile, hold.get());
      rocket.setLocalPosition({looksRandom().range(-9.0f, 9.0f), 8, 21});
      need<Missile>(rocket).Init(*target, 0);
      need<Missile>(rocket).onDone = [target, &rocket] {
        target->hit();
        destroy(rocket);
      };
      co_await seconds(looksRandom().range(0.1f, 0.5f));
    }
  }
  Ref<IslandObject> island;
};
COMPONENT(Test_Canon, Component, hold, missile, missiles, house)

class Test_FireHoming : public Component, public Exhibit {
 public:
  float m_launchIntensity = 1;
  Template m_projectile;
  vec2 dir{-1, 1};
  LayerMask layerMask;

  std::vector<Deed> deeds() override {
    return {{"Fire", [this] { Fire(); }}};
  }

 private:
  void Fire() {
    Object& shot = instantiate(m_projectile, object->position(), object->angle(), object->parent());
    need<Projectile>(shot).Init(dir, 1, 1, layerMask, 0, {});
    need<Body>(shot).addImpulse(dir * m_launchIntensity);
  }
};
COMPONENT(Test_FireHoming, Component, m_launchIntensity, m_projectile, dir, layerMask)

// Draws the way that a gun's shot will take, and marks where it strikes.
class Test_Trajectory : public Component, public Exhibit {
 public:
  Ref<Line> line;
  int resolution = 30, linecastResolution = 16;
  float yLimit = -100;
  LayerMask canHit;
  Ref<BaseAttack> baseAttack;
  Ref<Object> FirePoint, MidlePoint, TargetPoint;

  void onFrame(float) override {
    velocity = (MidlePoint->position() - FirePoint->position()) * baseAttack->speed;
    if (velocity.x == 0) velocity.x = 0.1f;
    float end = (HitPosition().x - FirePoint->position().x) / velocity.x;
    line->points.clear();
    for (int i = 0; i <= resolution; ++i) line->points.push_back(CalculateLinePoint(end / float(resolution) * float(i)));
  }
  std::vector<Deed> deeds() override {
    return {{"Fire", [this] { SpawnBullet(); }}};
  }

 private:
  vec2 CalculateLinePoint(float time) const {
    float fall = kGravity * need<Body>(baseAttack->bullet).gravityScale / 2;
    return FirePoint->position() + velocity * time + vec2(0, fall * time * time);
  }
  // Until a heavy shot is as low as yLimit. One that never gets up to it is followed to its highest point.
  float MaxTimeY() const {
    float square = velocity.y * velocity.y - 2 * kGravity * (FirePoint->position().y - yLimit);
    return (velocity.y + std::sqrt(std::max(0.0f, square))) / -kGravity;
  }
  vec2 HitPosition() const {
    float end = MaxTimeY(), each = end / float(linecastResolution);
    for (int i = 0; i <= linecastResolution; ++i) {
      RayHit hit = castSegment(CalculateLinePoint(each * float(i)), CalculateLinePoint(each * float(i + 1)), canHit);
      if (!hit) continue;
      TargetPoint->setPosition(hit.point);
      return hit.point;
    }
    return CalculateLinePoint(end);
  }
  void SpawnBullet() {
    Object& shot = instantiate(baseAttack->bullet, FirePoint->position(), 0, object->parent());
    need<Projectile>(shot).Init(velocity, 0, 1, canHit, 0, {});
  }
  vec2 velocity{0, 0};
};
COMPONENT(Test_Trajectory, Component, line, resolution, linecastResolution, yLimit, canHit, baseAttack, FirePoint, MidlePoint, TargetPoint)

// A throw that stands still in the end, where the formula says that it must be. Time stands still before it, too. All places are seen from
// the parent.
class Test_ThrowSkewers : public Component, public Exhibit {
 public:
  Ref<Object> targetTf;             // shows the place by the formula
  vec2 A{0, 0}, B1{5, 5}, V{1, 1};  // from A with this speed, until it is above or below B1
  float radius = 0.5f;
  LayerMask layerTarget;
  Ref<Object> pointHit;  // where it touches one of those

  void onStart() override {
    steps = int(std::lround((B1.x - A.x) / V.x / kStepTime));
    float time = float(steps) * kStepTime;
    targetTf->setLocalPosition(A + V * time + fall() * time * (time + kStepTime) / 2.0f);  // a step changes the speed, then the place
    object->setLocalPosition(A);
    stands.hold();
  }
  void onFrame(float) override {
    if (input().keyPressed("A")) Throw();
  }
  void onStep(float) override {
    vec2 at = object->position();
    for (Collider* near : overlapCircle(at, radius, layerTarget)) pointHit->setPosition(near->closestPoint(at));
  }
  void onDisable() override { stands.release(); }
  std::vector<Deed> deeds() override {
    return {{"Throw", [this] { Throw(); }}};
  }

 private:
  vec2 fall() const { return {0, kGravity * get<Body>()->gravityScale}; }
  void Throw() {
    if (!thrown) thrown = run(fly());
  }
  Routine fly() {
    object->setLocalPosition(A - V * kStepTime);
    get<Body>()->setVelocity(V - fall() * kStepTime);
    stands.release();
    for (int i = 0; i <= steps; ++i) co_await nextStep();
    stands.hold();
  }
  Freeze stands;
  Running thrown;
  int steps = 0;
};
NEEDS(Test_ThrowSkewers, Body)
COMPONENT(Test_ThrowSkewers, Component, targetTf, A, B1, V, radius, layerTarget, pointHit)

// Pushed to and fro with the controls of the tank, up to a speed.
class Test_BodyMove : public Component {
 public:
  float _speed = 1;

  void onStep(float) override {
    constexpr float kPush = 50;
    Body& body = *get<Body>();
    if (std::abs(body.velocity().x) >= _speed) return;
    body.addForce({kPush * (float(input().held(Control::right)) - float(input().held(Control::left))), 0});
  }
};
NEEDS(Test_BodyMove, Body)
COMPONENT(Test_BodyMove, Component, _speed)

// Tells what turns about three axes are as one.
class Test_Angle : public Component {
 public:
  vec3 ang{0, 0, 0};  // degrees

  void onStart() override {
    object->setLocalTurn(ang);
    const quat& turn = object->localRotation();
    char text[100];
    std::snprintf(text, sizeof text, "qua = (%.3f, %.3f, %.3f, %.3f)", double(turn.x), double(turn.y), double(turn.z), double(turn.w));
    logInfo(text);
  }
};
COMPONENT(Test_Angle, Component, ang)

// --- what can be hit ---------------------------------------------------------------------------------------------------------------------
class Test_Dummy : public Component, public CanTakeDamage {
 public:
  bool CheckCanTakeDamage(int) const override { return true; }
  void TakeDamage(int damage, vec2 direction, float knockBack) override {
    logInfo("the dummy was hit by " + std::to_string(damage));
    get<Body>()->addForce(direction * knockBack);
  }
  void TakeDamgeFlame(int) override {}
};
NEEDS(Test_Dummy, Body)
COMPONENT(Test_Dummy, Component)

// Stops shots, and that is all.
class Test_Player : public Component, public CanTakeDamage {
 public:
  bool CheckCanTakeDamage(int) const override { return true; }
  void TakeDamage(int, vec2, float) override {}
  void TakeDamgeFlame(int) override {}
};
COMPONENT(Test_Player, Component)

class Test_Boss1 : public Component {};  // for whatever is tried next
COMPONENT(Test_Boss1, Component)
