// Lets the picture of a beam run along its line.
#include "engine/stage/line.h"

class BeamFlow : public Component {
 public:
  float speed = 4;  // repeats a second
  void onFrame(float time) override { get<Line>()->textureOffset.x -= speed * time; }
};
COMPONENT(BeamFlow, Component, speed)
