// A missile that looks for somebody in reach and bends its way towards him, for as long as he stays in reach.
#include "base/vectors.h"
#include "battle/units/projectile.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/stage/curve.h"

// Steers an active projectile through its body's velocity. A step without a target only searches;
// the steps after it check that the target can still be hurt and is still in reach, and then bend
// the velocity towards it. The target is kept as an object, so its CanTakeDamage is looked up anew
// in each step.
class SmartMissle2D : public Projectile {
 public:
  float m_searchRange = 10;
  bool m_canLooseTarget = true;
  float m_guidanceIntensity = 5;
  std::vector<Curve> m_distanceInfluence;  // of the guidance, from far (0) to there (1); each missile takes one of them
  vec2 m_targetOffset{0, 0};
  bool changeSpeedAtTime = false;  // faster in the last part of the way
  float timeChange = 0.7f, multipleSpeed = 1;

  void onCreate() override {
    Projectile::onCreate();
    indexInfluence = playRandom().range(0, int(m_distanceInfluence.size()));
    m_targetDistance = m_searchRange;
  }
  void onStep(float) override {
    if (!active) return;
    if (!m_target) return findNewTarget();
    auto* who = m_target->getInParents<CanTakeDamage>();
    if (!who || !who->CheckCanTakeDamage(object->layer)) {
      m_target = {};
    } else if (m_canLooseTarget && !isWithinRange(m_target->position())) {
      m_target = {};
      m_targetDistance = m_searchRange;
    } else {
      goToTarget();
    }
  }

 private:
  bool isWithinRange(vec2 point) const { return glm::distance(point, object->position()) < m_targetDistance; }
  void findNewTarget() {
    // Takes the first that fits, not the nearest. The circle finds whatever it touches, but the
    // reach is measured to the object's position, so a large one that only its edge brings into
    // the circle is passed over.
    for (Collider* near : overlapCircle(object->position(), m_searchRange, layerTarget)) {
      auto* who = near->object->getInParents<CanTakeDamage>();
      if (!who || !who->CheckCanTakeDamage(object->layer) || !isWithinRange(near->object->position())) continue;  // shots aren't worth it
      m_target = near->object;
      // From now on he may not get farther away than he was when found; the small margin lets one
      // who keeps his distance stay the target.
      m_targetDistance = glm::distance(near->object->position(), object->position()) + 0.01f;
      return;
    }
  }
  void goToTarget() {
    vec2 way = m_target->position() + m_targetOffset - object->position();
    // 0 at the edge of the search range, 1 at the target: with a range of 10 and 2 left to go it
    // is 0.8, which is past a timeChange of 0.7.
    float close = 1 - glm::length(way) / m_searchRange;
    float influence = m_distanceInfluence.empty() ? 1 : m_distanceInfluence[indexInfluence].at(close);
    float faster = changeSpeedAtTime && close > timeChange ? multipleSpeed : 1;
    vec2 now = rbBullet->velocity(), next = now + Normalized(way) * influence * m_guidanceIntensity * faster;
    float most = glm::length(now) * faster;
    // The pull bends the way but can't add speed beyond the limit. With a velocity of (10, 0), a
    // pull of (0, 5) and a limit of 10, the sum is 11.2 long and is cut to about (8.9, 4.5).
    rbBullet->setVelocity(glm::length(next) > most ? Normalized(next) * most : next);
  }

  Ref<Object> m_target;
  float m_targetDistance = 10;
  int indexInfluence = 0;
};
COMPONENT(SmartMissle2D, Projectile, m_searchRange, m_canLooseTarget, m_guidanceIntensity, m_distanceInfluence, m_targetOffset,
          changeSpeedAtTime, timeChange, multipleSpeed)
