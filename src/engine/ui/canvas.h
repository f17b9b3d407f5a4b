// A canvas is a root of user interface. All canvases share one space of design units, 1080 high on wide screens and 1920 wide on tablet
// shapes, with its origin in the middle of the screen and y upwards. An element's object->position() is a point in it.
// A canvas below another one shows its part at its own order, above or below the rest.
#pragma once
#include "engine/stage/stage.h"

class Canvas final : public CanvasBase {
 public:
  void begin(Painter& painter) override;
  void onEnable() override;
  void onDisable() override;
};

vec2 canvasSize();
bool tabletShape();  // the longer side is less than 1.65 times the shorter

// Screen points are pixels from the lower left, as pointers have them.
float pixelsPerUnit();
vec2 canvasToScreen(vec2 point);
vec2 screenToCanvas(vec2 pixels);
vec2 worldToCanvas(vec2 point);  // through the battle's camera
vec2 canvasToWorld(vec2 point);

// For the elements.
float realFrameTime();                 // seconds since the last frame, also while the game is frozen
std::vector<Canvas*> canvasesShown();  // in the order that they are drawn in
void settleCanvases();                 // places everything; before a frame is drawn
