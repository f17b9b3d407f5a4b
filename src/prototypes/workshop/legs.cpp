// Feet that find the ground by themselves, tried on the skeletons of bosses.
#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/units/aid.h"
#include "battle/units/base_tank.h"
#include "enemies/bosses/stepping_legs.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "prototypes/workshop/leg_probe.h"

vec2 groundNear(vec2 point, vec2 up, vec2 velocity, float range) {
  constexpr float kLean = 10;
  static const LayerMask ground = layerMask({"Ground"});
  for (auto [lean, reach] : {std::pair(-kLean, range), std::pair(kLean, range * (1 + glm::length(velocity)))}) {
    vec2 way = Normalized(up + velocity * lean);
    if (RayHit hit = castRay(point + way * reach * 0.5f, -way, 2 * reach, ground)) return hit.point;
  }
  return point;
}

// A joint that is dragged along when it is too far from where it hangs.
class Test_SingleLeg : public Component {
 public:
  Ref<Object> AnchorPoint;
  float maxDistance = 3;
  Ref<Object> LowestPoint;    // the foot
  float maxFootDistance = 2;  // of a placed one, above the ground

  void onLateFrame(float) override {
    constexpr float kLoose = 0.01f, kStep = 0.1f;  // units; the latter each frame
    vec2 at = object->position(), anchor = AnchorPoint->position(), away = at - anchor;
    if (glm::length(away) <= maxDistance + kLoose) return;
    vec2 back = anchor + Normalized(away) * maxDistance - at;
    object->setPosition(glm::length(back) <= kStep ? at + back : at + Normalized(back) * kStep);
  }
};
COMPONENT(Test_SingleLeg, Component, AnchorPoint, maxDistance, LowestPoint, maxFootDistance)

class Test_MoveLegs : public SteppingLegs {
 public:
  std::vector<Ref<Test_SingleLeg>> joints;

  Test_MoveLegs() { evenly = bodyOrientation = true; }
  void onStart() override {
    for (Ref<Test_SingleLeg> joint : joints) legTargets.push_back(joint->LowestPoint);
    run(Walk());
  }

 protected:
  vec2 footing(vec2 aim) const override { return groundNear(aim + velocity * velocityMultiplier, object->up(), velocity, raycastRange); }
};
COMPONENT(Test_MoveLegs, SteppingLegs, joints)

// A body that hovers, and is driven with the controls of the tank.
class Test_Mid_Air_Moving : public Component {
 public:
  float moveSpeed = 10, offsetGround = 2;
  vec2 offsetRay{0, 0};

  void onFrame(float) override {
    hoz = float(input().held(Control::right)) - float(input().held(Control::left));
    RayHit ground = groundBelow(object->position() + offsetRay, offsetGround);
    if (!ground) return;
    object->setPosition(vec2(object->position().x, ground.point.y + offsetGround));
    get<Body>()->setVelocity({get<Body>()->velocity().x, 0});
  }
  void onStep(float) override { get<Body>()->setVelocity({hoz * moveSpeed, get<Body>()->velocity().y}); }

 protected:
  float hoz = 0;
};
NEEDS(Test_Mid_Air_Moving, Body)
COMPONENT(Test_Mid_Air_Moving, Component, moveSpeed, offsetGround, offsetRay)

// And throws a foot forward.
class Test_LegsMove : public Test_Mid_Air_Moving {
 public:
  std::vector<Ref<Test_SingleLeg>> SingleLegs;
  float stepDistance = 0.5f, rayDistance = 5;

  void onFrame(float time) override {
    Test_Mid_Air_Moving::onFrame(time);
    if (hoz != 0) SingleLegs.at(0)->object->setPosition(NextStep(*SingleLegs[0]));
  }

 private:
  // Ahead of where the leg hangs. From where the foot is it would run off, a step each frame.
  vec2 NextStep(const Test_SingleLeg& foot) const {
    vec2 ahead = foot.AnchorPoint->position() + vec2(stepDistance * 2 * hoz, 0);
    RayHit ground = groundBelow(ahead, rayDistance);
    return ground ? ground.point + vec2(0, foot.maxFootDistance) : ahead;
  }
};
COMPONENT(Test_LegsMove, Test_Mid_Air_Moving, SingleLegs, stepDistance, rayDistance)

// One foot that follows its tank from step to step.
struct FootInfor {
  float stepDistance = 1, smooth = 1;  // smooth: share of the way in each frame
};
RECORD(FootInfor, stepDistance, smooth)

class Test_MyLeg : public Component {
 public:
  Ref<BaseTank> baseTank;  // the one above, unless told
  FootInfor footInfors;
  Ref<Object> hip, currentStep;  // the latter: where the foot goes
  float rayDis = 5;

  void onStart() override {
    if (!baseTank) baseTank = getInParents<BaseTank>();
    currentStep->setParent(mapObject());  // it stays while the tank moves on
    currentStep->setPosition(object->position());
  }
  void onDestroy() override {
    if (currentStep) destroy(*currentStep);
  }
  void onFrame(float) override {
    constexpr float kThere = 0.2f;
    if (!walking && std::abs(object->position().x - hip->position().x) > footInfors.stepDistance) {
      walking = true;
      currentStep->setPosition(NextStep());
    }
    vec2 goal = currentStep->position();
    object->setPosition(mix(object->position(), goal, std::clamp(footInfors.smooth, 0.0f, 1.0f)));
    if (glm::distance(object->position(), goal) < kThere) walking = false;
  }

 private:
  vec2 NextStep() const {
    constexpr float kWithin = 0.1f;
    float way = baseTank->horizontalMove == 0 ? 1 : baseTank->horizontalMove;
    vec2 ahead = hip->position() + vec2(way * (footInfors.stepDistance - kWithin), 0);
    RayHit ground = groundBelow(ahead, rayDis);
    return ground ? ground.point : ahead;
  }
  bool walking = false;
};
COMPONENT(Test_MyLeg, Component, baseTank, footInfors, hip, currentStep, rayDis)
