// The track around a tank's wheels. It stands on the object that holds the wheels; each wheel says by its role where the track runs.
#pragma once
#include "engine/stage/line.h"

enum class WheelRole { front, back, top, bottom, hidden, both };  // both: the track runs above and below

class SingleWheel : public Component {
 public:
  WheelRole Type = WheelRole::front;
  float tension_radius = 1;  // how far from its middle the track runs, in radii
  int num_points = 10;       // on the arc of a front or back wheel
  int diff1 = 1, diff2 = 1;  // steps before the first point, and further steps in the half circle
  float angleRot = 0;        // turns the arc, in degrees

  std::vector<std::vector<vec2>> points() const;  // around its middle; two groups for "both"
};

class TrackMain : public Line {
 public:
  TrackMain() { inWorld = false, closed = true; }

  void InitTrack();
  void onCreate() override { InitTrack(); }
  void draw(Painter& painter, const mat4& place) override;

  struct Holder {  // points that go where their wheel goes
    Ref<Object> wheel;
    std::vector<vec2> points;
  };
  const std::vector<Holder>& path() const { return holders; }

 private:
  std::vector<Holder> holders;
};
