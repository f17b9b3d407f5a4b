// Lightning between two points. Its frames change quickly, and never is one followed by itself.
#pragma once
#include "engine/core/object.h"
#include "engine/draw/picture.h"

class BoxCollider;
class Line;

class ThunderEffect : public Component {
 public:
  Ref<Object> m_StartObject, m_EndObject;  // it follows them
  Ref<Line> m_LineRenderer;
  std::vector<Picture> m_SpriteList;
  Ref<BoxCollider> lineCollider;  // optional: lies along it

  void Setup(vec2 start, vec2 end);
  void onFrame(float time) override;

 private:
  float m_Timer = 0;  // until the next frame
  int currentIndex = 0;
};
