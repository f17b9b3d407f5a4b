/*
 * Each step either searches the scene, bends towards the target or lets it go, and then moves the
 * object by its velocity. The events fire once at each such change. The velocity has to be given
 * from outside, as a missile at rest stays at rest.
 */
#include "battle/attacks/smart_missile_3d.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/core/template.h"

COMPONENT(SmartMissile3D, Component, m_lifeTime, m_searchRange, m_searchAngle, m_canLooseTarget, m_guidanceIntensity, m_distanceInfluence,
          m_targetOffset, m_targetTag, velocity)

static vec3 direction(vec3 way) { return glm::length(way) > 1e-5f ? glm::normalize(way) : vec3(0); }

void SmartMissile3D::onStart() {
  m_targetDistance = m_searchRange;
  if (m_lifeTime > 0) destroy(*object, m_lifeTime);
}
void SmartMissile3D::onStep(float time) {
  if (!chasing) {
    m_target = findNewTarget();
    if (m_target) {
      chasing = true;
      // The limit shrinks from the search range to the distance at the find. Found at 6, he is
      // lost beyond about 6.01 if targets can be lost at all.
      m_targetDistance = glm::distance(m_target->position3(), object->position3()) + 0.01f;
      m_onNewTargetFound();
    }
  } else if (m_target && (!m_canLooseTarget || isWithinRange(m_target->position3()))) {
    goToTarget();
  } else {
    chasing = false;
    m_target = {};
    m_targetDistance = m_searchRange;
    m_onTargetLost();
  }
  object->setPosition(object->position3() + velocity * time);
}

bool SmartMissile3D::isWithinRange(vec3 point) const {
  vec3 way = point - object->position3(), ahead = direction(velocity);
  if (glm::length(way) >= m_targetDistance) return false;
  // A search angle of 90 allows 45 degrees to either side; without a heading, any side will do.
  // The clamp keeps rounding from handing acos a value beyond 1, which would give NaN.
  return ahead == vec3(0) || degrees(std::acos(std::clamp(glm::dot(ahead, direction(way)), -1.0f, 1.0f))) < float(m_searchAngle) / 2;
}
Object* SmartMissile3D::findNewTarget() const {
  Object *scene = object, *found = nullptr;
  while (scene->parent()) scene = scene->parent();
  // Depth first from the root: the first match wins, not the nearest, and an inactive object hides
  // its children too.
  auto search = [&](auto& self, Object& o) -> void {
    if (found || !o.activeInTree()) return;
    if (o.tag == m_targetTag && isWithinRange(o.position3())) found = &o;
    for (Object* child : o.children()) self(self, *child);
  };
  search(search, *scene);
  return found;
}
// The speed stays, the heading bends.
void SmartMissile3D::goToTarget() {
  vec3 way = m_target->position3() + m_targetOffset - object->position3();
  float influence = m_distanceInfluence.at(1 - glm::length(way) / m_searchRange);
  vec3 next = velocity + direction(way) * influence * m_guidanceIntensity;
  float speed = glm::length(velocity);
  velocity = glm::length(next) > speed ? direction(next) * speed : next;
  // Looking straight up or down needs another up vector, as one parallel to the heading gives no
  // rotation.
  if (vec3 ahead = direction(velocity); ahead != vec3(0))
    object->setLocalRotation(glm::quatLookAt(ahead, std::abs(ahead.y) < 0.99f ? vec3(0, 1, 0) : vec3(1, 0, 0)));
}
