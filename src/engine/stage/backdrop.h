// What lies behind a battle: the sky's colours, and hills that repeat sideways and move slower the farther they are.
// It fills whatever camera looks, wherever its object stands.
#pragma once
#include "engine/draw/picture.h"
#include "engine/stage/drawable.h"
#include "engine/stage/gradient.h"
#include "engine/stage/preset.h"

struct BackdropLayer {
  Picture picture;
  float follow = 0.5f;  // 1 moves with the camera, as the sky does; 0 stands still in the world, as the ground does
  float height = 0;     // units from its lower to its upper side; 0: 64 of the picture's own to 1
  float bottom = 0;     // units of its lower side above the height of the horizon
  float drift = 0;      // units a second, for clouds
  float gap = 0;        // units between two repeats
  Color color;
  Color below{0, 0, 0, 0};  // fills what lies below the picture
  bool sun = false;         // or moon: one of the far look takes its place
};
struct BackdropLook {  // assets/Landscapes/meadow.backdrop.json
  static constexpr const char* kKind = "backdrop";
  static constexpr const char* kEnding = ".backdrop.json";

  Gradient sky;                       // from the lower side of the screen to the upper one
  std::vector<BackdropLayer> layers;  // the farthest first
};

class Backdrop : public Drawable {
 public:
  Backdrop() { sorting = Sorting::sky; }

  Preset<BackdropLook> look;  // may change at any time
  Preset<BackdropLook> far;   // its sky replaces that of the look, and its layers lie behind those: stars, a moon
  Color skyLight, light;      // tints of the sky, and of all before it
  float horizon = 0;          // height in the world that the layers stand on

  void draw(Painter& painter, const mat4& place) override;
};
