// What pictures and texts on a canvas have in common.
#pragma once
#include "engine/skeleton/clip_target.h"
#include "engine/stage/drawable.h"
#include "engine/ui/rect.h"

struct Affine;

class Element : public Drawable, public ClipColored {
 public:
  Color color;
  bool touchable = true;  // pointers stop at it; else they go on to what lies behind

  Rect& rect() const { return rectOf(*object); }
  void draw(Painter& painter, const mat4& place) final;
  // tint: of the groups and buttons that it is in.
  virtual void paint(Painter& painter, const Affine& place, const Box& area, Color tint) = 0;
  virtual void fitRect(Rect&) {}  // for those whose rectangle follows from what they show
  void onCreate() override;

  Color clipColor() const override { return color; }
  void setClipColor(Color now) override { color = now; }
};

// Everything on its object and below is shown with this alpha, and can be kept from taking taps.
class Group final : public Component, public ClipColored {
 public:
  float alpha = 1;
  bool tappable = true;  // false: pointers go through to what lies behind

  Color clipColor() const override { return Color().withAlpha(alpha); }
  void setClipColor(Color now) override { alpha = now.a; }
};
