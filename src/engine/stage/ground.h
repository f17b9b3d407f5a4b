// Rolling ground along a smooth edge: a body filled with a repeating picture, and a strip of grass, sand or snow that follows the slope.
// Also floating pieces, when closed. With an EdgeCollider on the same object, what drives stands on exactly what is seen.
#pragma once
#include "engine/draw/painter.h"
#include "engine/stage/drawable.h"
#include "engine/stage/preset.h"

class EdgeCollider;

struct GroundLook {  // assets/Landscapes/meadow.ground.json
  static constexpr const char* kKind = "ground look";
  static constexpr const char* kEnding = ".ground.json";

  Picture fill;        // repeats over the body
  float fillSize = 4;  // units that one takes
  Color fillColor;     // its tint at the edge ...
  Color deepColor;     // ... and from deepAt units below on
  float deepAt = 8;
  Picture edge;            // repeats along the edge
  float edgeHeight = 1;    // units
  float edgeAbove = 0.3f;  // units of it above the line on which wheels roll
  Color edgeColor;
};

struct GroundPoint {
  vec2 at{0, 0};
  vec2 before{0, 0}, after{0, 0};  // handles, from the point; both 0: found from its neighbours
  bool corner = false;             // no smoothing here
};

class Ground : public Drawable {
 public:
  Ground() { sorting = Sorting::ground; }

  std::vector<GroundPoint> points;  // from left to right, around the object; a closed one clockwise
  Preset<GroundLook> look;          // may change at any time ...
  Color light;                      // ... as may its tint
  float depth = 12;                 // units from the lowest point down to its lower end
  bool closed = false;              // the last point leads back to the first, and there is no depth
  float beyond = 0;                 // units at both ends that lie over its neighbours: between them, whole pictures of the edge fit

  void rebuild();                         // after a change of points: edge, collider and picture
  const std::vector<vec2>& edge() const;  // as drawn and driven on, around the object
  float heightAt(float x) const;          // of the edge, around the object; beyond its ends, that of the nearer one

  void onCreate() override;
  void draw(Painter& painter, const mat4& place) override;
  Box bounds() const override;

 private:
  struct Piece {  // so many sections of the edge, and where they lie
    size_t first, last;
    Box box;
  };
  void build() const;
  void collide(EdgeCollider& first);
  void cutBody() const;
  void drawEdge(Painter& painter, const Affine& place, const Box& view) const;

  mutable std::vector<vec2> line;
  mutable std::vector<float> along;  // length up to each of its points
  mutable std::vector<Piece> pieces;
  mutable Box box;
  mutable std::vector<Tile> body;  // as its look wanted it
  mutable Preset<GroundLook> bodyLook;
  mutable Color bodyLight;
};
