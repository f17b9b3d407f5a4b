// A window onto something larger: dragged, thrown, or turned by the wheel. Its child "Content" moves; what sticks out isn't drawn.
#pragma once
#include "engine/core/tween.h"
#include "engine/ui/pointing.h"

class Rect;

class ScrollView final : public Component, public PointerTaker {
 public:
  bool horizontal = false, vertical = true;
  Ref<Rect> content;

  Event<vec2> scrolled;

  vec2 offset() const { return offset_; }  // of the window from the content's upper left, right and down
  vec2 range() const;                      // the furthest offset
  void scrollTo(vec2 offset, float seconds = 0);

  bool takesPresses() const override { return false; }
  bool takesDrag(vec2 way) const override;
  void dragBegan(const Touch&) override;
  void dragged(const Touch&) override;
  void dragEnded(const Touch&) override;
  bool wheel(float) override;
  void onCreate() override;
  void onFrame(float) override;
  void onDisable() override { held = false; }  // nobody tells it then that the finger let go

 private:
  void move(vec2 offset);
  vec2 offset_{0, 0}, before{0, 0}, speed{0, 0}, goal{0, 0};
  bool held = false;
  Tween motion;
};
