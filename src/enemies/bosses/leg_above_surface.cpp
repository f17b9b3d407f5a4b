// A leg that stands still: when it appears, its end finds the ground and leans with it. On request it becomes solid, from the body down.
#include "base/vectors.h"
#include "battle/units/aid.h"
#include "engine/physics/collider.h"

class LegAboveSurface : public Component {
 public:
  float offset2Surface = 0;  // of its end, above the ground
  Ref<Object> RootLeg;       // where the leg begins
  float maxLegStretch = 10;
  float anglePlus = 90;  // of the picture, against the slope
  Ref<Object> EdCol;     // becomes solid along PointEdge, whose last point goes with the leg's end
  std::vector<Ref<Object>> PointEdge;

  void onStart() override;

 private:
  vec2 Hit(vec2 from) const {
    RayHit ground = groundBelow(from, 100);
    return ground ? ground.point : object->position();
  }
  void AddEdgeCol();
};
COMPONENT(LegAboveSurface, Component, offset2Surface, RootLeg, maxLegStretch, anglePlus, EdCol, PointEdge)

void LegAboveSurface::onStart() {
  vec2 own = object->position(), above(0, offset2Surface), end = Hit(own + vec2(0, 2)) + above;
  if (RootLeg && glm::distance(RootLeg->position(), end) > maxLegStretch) end = Hit(RootLeg->position() - vec2(0, 2)) + above;
  vec2 slope = Normalized(Hit(own - vec2(1, 0)) - Hit(own + vec2(1, 0)));
  object->setPosition(end);
  object->setLocalAngle(degrees(std::atan2(slope.y, slope.x)) + anglePlus);
  if (EdCol) later("AddEdgeCol", 0.5f, [this] { AddEdgeCol(); });
}
void LegAboveSurface::AddEdgeCol() {
  if (PointEdge.empty()) return;
  PointEdge.back()->setPosition(object->position());
  auto& edge = EdCol->add<EdgeCollider>();
  edge.filled = false;
  for (Ref<Object> point : PointEdge) edge.points.push_back(vec2(point->localPosition()));
}
