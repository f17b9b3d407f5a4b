// Plants the feet of a walking skeleton on the ground while its body moves. Between the feet of a pair lies their centre of gravity; when
// the body has gone too far from it, or they stand too far apart, the foot that is farther away takes a step.
#include "battle/battle.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_tank.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/stage/curve.h"
#include "engine/stage/particles.h"
#include "sound/audio_manager.h"

// The shape of a step.
struct FootMovement {
  Curve xMoveCurve, raiseCurve;  // share of the way, and lift, over its progress
  float maxRaise = 1;
  float minDistanceCompensate = 1, maxDistanceCompensate = 1;  // it varies that much in length
};
RECORD(FootMovement, xMoveCurve, raiseCurve, maxRaise, minDistanceCompensate, maxDistanceCompensate)

struct Foot {
  Ref<Object> bone;  // leads the bone
  vec2 worldPos{0, 0}, worldPosPrev{0, 0}, worldPosNext{0, 0};
  float slope = 0, slopeNext = 0;  // degrees of the ground below it
  float displacementFromCenter = 0, distanceFromCenter = 0;
  float lerp = 1;  // progress of its step

  bool IsStepInProgress() const { return lerp < 1; }
  bool IsPrettyMuchDoneStepping() const { return lerp > 0.7f; }
  void UpdateDistance(float centre) {
    displacementFromCenter = worldPos.x - centre;
    distanceFromCenter = std::abs(displacementFromCenter);
  }
  void StartNewStep(float displacement, float centre, float tentativeY, float rayRaise, vec2 size) {
    constexpr float kReach = 5;
    static const LayerMask ground = layerMask({"Ground"});
    lerp = 0;
    worldPosPrev = worldPos;
    worldPosNext = {centre - displacement, tentativeY};
    RayHit hit = castBox(worldPosNext + vec2(0, rayRaise), size, 0, {0, -1}, kReach, ground);
    if (hit) worldPosNext = hit.point;
    slopeNext = hit && hit.normal.y > 0 ? degrees(std::atan2(-hit.normal.x, hit.normal.y)) : 0;
  }
  // True when it lands.
  bool UpdateStepProgress(float time, float speed, float shuffle, const FootMovement& forward, const FootMovement& backward) {
    if (!IsStepInProgress()) return false;
    lerp += time * speed;
    float stride = worldPosNext.x - worldPosPrev.x, part = std::clamp(lerp, 0.0f, 1.0f);
    const FootMovement& shape = stride >= 0 ? forward : backward;
    worldPos.x = worldPosPrev.x + stride * std::clamp(shape.xMoveCurve.at(lerp), 0.0f, 1.0f);
    worldPos.y = mix(worldPosPrev.y, worldPosNext.y, part);
    if (std::abs(stride) > shuffle)
      worldPos.y += std::clamp(std::abs(stride) * 0.5f, 1.0f, 2.0f) * shape.raiseCurve.at(lerp) * shape.maxRaise;
    else
      lerp += time;  // a shuffle: along the ground, and quicker
    slope += (slopeNext - slope) * part;
    if (lerp < 1) return false;
    lerp = 1;
    return std::abs(stride) > shuffle;
  }
};

struct FootPair {
  Ref<Object> nearFoot, farFoot;  // with BoneFollowers that lead the bones
  Ref<Object> Tpos;               // on the ground below the body
  vec2 footSize{0.5f, 0.1f};
  float footRayRaise = 2, comfyDistance = 1, centerOfGravityXOffset = -0.25f, feetTooFarApartThreshold = 3, offBalanceThreshold = 1.4f;
  float minimumSpaceBetweenFeet = 0.5f, maxNewStepDisplacement = 2, shuffleDistance = 1, baseLerpSpeed = 3.5f;
  FootMovement forward, backward, forward1, backward1;  // while it goes to the left, and to the right

  Foot near, far;
  bool toTheRight = false;

  void Start() {
    vec2 at = Tpos->position();
    near.bone = nearFoot;
    far.bone = farFoot;
    near.worldPos = at - vec2(comfyDistance, 0);
    far.worldPos = at + vec2(comfyDistance, 0);
  }
  static float GetNewDisplacement(float other, float comfy, float least, float most, const FootMovement& forward,
                                  const FootMovement& backward) {
    const FootMovement& shape = other < 0 ? forward : backward;
    float share = playRandom().range(shape.minDistanceCompensate, shape.maxDistanceCompensate), displacement = other * share;
    return std::abs(displacement) > most || std::abs(other) < least ? std::copysign(share * comfy, displacement) : displacement;
  }
  // Calls for each foot that lands.
  template <class Call>
  void Update(float time, float move, Call landed) {
    if (move != 0) toTheRight = move > 0;
    const FootMovement &ahead = toTheRight ? forward1 : forward, &back = toTheRight ? backward1 : backward;
    vec2 body = Tpos->position();
    float centre = body.x + centerOfGravityXOffset;
    near.UpdateDistance(centre);
    far.UpdateDistance(centre);
    float balance = near.displacementFromCenter + far.displacementFromCenter;
    if (std::abs(balance) > offBalanceThreshold || std::abs(near.worldPos.x - far.worldPos.x) > feetTooFarApartThreshold) {
      bool nearest = far.distanceFromCenter < near.distanceFromCenter;
      Foot &farthest = nearest ? near : far, &other = nearest ? far : near;
      if (!farthest.IsStepInProgress() && other.IsPrettyMuchDoneStepping())
        farthest.StartNewStep(
            GetNewDisplacement(other.displacementFromCenter, comfyDistance, minimumSpaceBetweenFeet, maxNewStepDisplacement, ahead, back),
            centre, body.y, footRayRaise, footSize);
    }
    float speed = baseLerpSpeed + (std::abs(balance) - 0.6f) * 2.5f;
    for (Foot* foot : {&near, &far}) {
      if (foot->UpdateStepProgress(time, speed, shuffleDistance, ahead, back)) landed(foot->worldPos);
      foot->bone->setPosition(foot->worldPos);
      foot->bone->setAngle(foot->slope);
    }
  }
};
RECORD(FootPair, nearFoot, farFoot, Tpos, footSize, footRayRaise, comfyDistance, centerOfGravityXOffset, feetTooFarApartThreshold,
       offBalanceThreshold, minimumSpaceBetweenFeet, maxNewStepDisplacement, shuffleDistance, baseLerpSpeed, forward, backward, forward1,
       backward1)

class SpineFootPlanter : public Component {
 public:
  std::vector<FootPair> pairs;
  Ref<BaseTank> baseTank;  // the way that it goes chooses the shapes
  Preset<Effect> landing;  // of each step
  Sound stepFx;
  float shake = 0;

  void onStart() override {
    for (FootPair& pair : pairs) {
      pair.Start();
      for (Ref<Object> foot : {pair.nearFoot, pair.farFoot}) foot->setParent(mapObject());  // they stay while the body moves
    }
  }
  void onFrame(float time) override {
    for (FootPair& pair : pairs) pair.Update(time, baseTank->horizontalMove, [this](vec2 at) { land(at); });
  }
  void onDestroy() override {
    for (FootPair& pair : pairs)
      for (Ref<Object> foot : {pair.nearFoot, pair.farFoot})
        if (foot) destroy(*foot);
  }

 private:
  void land(vec2 at) {
    if (baseTank->isDeath || CameraController::IsOutOfScreen(at.x, 0, 0)) return;
    if (landing) playEffect(landing.path(), at);
    audio().PlaySFX(stepFx);
    if (shake > 0) CameraController::shake(0.15f, shake);
  }
};
COMPONENT(SpineFootPlanter, Component, pairs, baseTank, landing, stepFx, shake)
