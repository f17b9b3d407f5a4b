// A guided missile for scenes in space. The physics has no bodies there, so it moves itself: it looks ahead for somebody who bears its tag,
// and bends its way towards him. What flies in battles is SmartMissle2D.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/stage/curve.h"

class SmartMissile3D : public Component {
 public:
  float m_lifeTime = 5;  // seconds; 0: for ever
  float m_searchRange = 10;
  int m_searchAngle = 90;        // degrees, from one side to the other
  bool m_canLooseTarget = true;  // lets him go who gets farther away, or to the side
  float m_guidanceIntensity = 5;
  Curve m_distanceInfluence{1};  // of the guidance, from far (0) to there (1)
  vec3 m_targetOffset{0, 0, 0};
  std::string m_targetTag = "Untagged";
  vec3 velocity{0, 0, 0};

  Event<> m_onNewTargetFound, m_onTargetLost;
  Ref<Object> m_target;

  void onStart() override;
  void onStep(float time) override;

 private:
  bool isWithinRange(vec3 point) const;
  Object* findNewTarget() const;
  void goToTarget();
  bool chasing = false;
  float m_targetDistance = 0;  // how far away he may be
};
