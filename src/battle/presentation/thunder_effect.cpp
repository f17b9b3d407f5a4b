/*
 * Stretches a line between two objects and flickers through its pictures, with the optional
 * collider laid anew along it in every frame, so whoever moves an end object moves the bolt too.
 */
#include "battle/presentation/thunder_effect.h"

#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"

COMPONENT(ThunderEffect, Component, m_StartObject, m_EndObject, m_LineRenderer, m_SpriteList, lineCollider)

void ThunderEffect::Setup(vec2 start, vec2 end) {
  m_StartObject->setPosition(start);
  m_EndObject->setPosition(end);
  // With the timer at 0, the call below chooses a new picture at once.
  m_Timer = 0;
  onFrame(0);
}
void ThunderEffect::onFrame(float time) {
  vec2 start = m_StartObject->position(), end = m_EndObject->position();
  Line& line = *m_LineRenderer;
  line.points = {start, end};
  m_Timer -= time;
  if (int frames = int(m_SpriteList.size()); m_Timer <= 0 && frames > 0) {
    m_Timer = 0.05f;
    // With 4 pictures at index 3, a step of 2 gives 5 % 4 = 1.
    currentIndex = (currentIndex + looksRandom().range(1, frames)) % frames;
    line.texture = m_SpriteList[currentIndex];
  }
  if (float length = glm::distance(start, end); line.texture && length > 0) {  // whole pictures only, or it would miss its end
    float one = line.width * line.texture.size().x / line.texture.size().y;
    line.textureScale.x = std::max(1.0f, std::round(length / one)) * one / length;
  }
  if (!lineCollider) return;
  vec2 way = end - start;
  lineCollider->size = {glm::length(way), 0.5f};
  lineCollider->object->setPosition((start + end) * 0.5f);
  lineCollider->object->setAngle(degrees(std::atan2(way.y, way.x)));
}
