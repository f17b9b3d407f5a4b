// Draws the world: what each camera sees, and the canvases above it. Runs once a frame, and only when somebody looks.
#pragma once
#include "engine/core/object.h"
#include "engine/stage/drawable.h"

class Painter;
struct Affine;

// A root of user interface. The subtree of its object is drawn by it, in tree order, and not by the cameras.
class CanvasBase : public Component {
 public:
  int order = 0;
  virtual void begin(Painter& painter) = 0;  // sets the view, before its elements are drawn
};

vec2 screenSize();  // in pixels; off screen 1920 x 1080 unless told otherwise
void setScreenSize(vec2 pixels);
void drawStage(Painter& painter);
mat4 shownPlace(const Object& object);  // where it is drawn in this frame, between two physics steps
mat4 shownInParent(const Object& object);
Box boxAround(const Box& local, const mat4& place);        // upright, around where the place puts it
Box shownBy(const Painter& painter, const Affine& place);  // upright, around what the painter shows now, as seen from the place
