// A picture in the world: a tank's hull, a shot, a health bar's fill.
//   sprite.picture = Picture::named("Units/gun-short"); sprite.color.a = 0.5f; sprite.flash();
#pragma once
#include "engine/core/tween.h"
#include "engine/draw/picture.h"
#include "engine/skeleton/clip_target.h"
#include "engine/stage/drawable.h"

inline constexpr float kUnitsPerPictureUnit = 1 / 64.0f;

// How a partly filled sprite is cut: from which side it grows, or like a clock's hand from the top.
enum class FillWay { right, left, up, down, clockwise, counterclockwise };

class Sprite : public Drawable, public ClipColored {
 public:
  Picture picture;  // none: a plain box of the colour, once it has a size
  Color color;
  vec2 size{0, 0};       // in units; 0 takes the picture's own, 64 of its units to 1
  vec2 pivot{0.5, 0.5};  // the part of it that lies on the object's place, from the lower left
  bool flipX = false, flipY = false;
  bool tiled = false;  // repeats the picture over its size instead of stretching it
  bool additive = false;
  float fill = 1;  // the part of it that is shown
  FillWay fillWay = FillWay::right;

  vec2 drawnSize() const;
  void draw(Painter& painter, const mat4& place) override;
  Box bounds() const override;
  bool covers(vec2 local) const override { return bounds().contains(local); }

  Color clipColor() const override { return color; }
  void setClipColor(Color now) override { color = now; }
};

Tween colorTo(Sprite& sprite, Color to, float seconds);
Tween fadeTo(Sprite& sprite, float alpha, float seconds);
Tween fillTo(Sprite& sprite, float to, float seconds);
