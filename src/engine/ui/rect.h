// Where an element lies in its parent. Anchors are points of the parent, as fractions from its lower left; files name them:
//   "Rect": { "anchors": "top", "at": [0, -40], "size": [600, 120] }      hangs 40 below the upper edge
//   "Rect": { "anchors": "stretch", "margin": 20 }                        fills its parent, but for 20 on each side
// The object stands in the middle of its rectangle: there it turns and scales, and there its children have their origin.
#pragma once
#include "engine/core/object.h"
#include "engine/skeleton/clip_target.h"

// top, topLeft, left, middle ...; stretch, and stretchTop, stretchX ... for one direction; else [x, y] or [left, bottom, right, top].
struct Anchors {
  vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};

  static Anchors at(float x, float y) { return {{x, y}, {x, y}}; }
  static Anchors stretch() { return {{0, 0}, {1, 1}}; }
  bool operator==(const Anchors&) const = default;
};
class AnchorsType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override;
  void write(const void* from, Json& to, JsonStyle) const override;
  void copy(void* to, const void* from) const override { *static_cast<Anchors*>(to) = *static_cast<const Anchors*>(from); }
  size_t plainSize() const override { return sizeof(Anchors); }
};
template <>
struct TypeFor<Anchors> {
  using type = AnchorsType;
};

class Rect final : public Component, public ClipPlaced {
 public:
  Anchors anchors;
  std::optional<vec2> pivot;  // the point of the element that lies on the anchors; unless told, the one nearest to it: the top for "top"
  vec2 at{0, 0};              // from the anchors to the pivot
  vec2 size{100, 100};        // where it doesn't stretch
  vec4 margin{0, 0, 0, 0};    // left, bottom, right and top, where it stretches between two anchors
  bool loose = false;         // a Layout leaves it where it is

  // These follow from the fields as they are now.
  vec2 fullSize() const;
  std::array<vec2, 4> corners();  // canvas points, from the lower left against the clock
  vec2 middle();
  bool contains(vec2 screen);

  void place();                 // after changing fields; else it happens before the frame is drawn
  void goTo(vec2 canvasPoint);  // with its middle

  void onCreate() override;
  vec2 clipPlace() const override { return at; }
  void setClipPlace(vec2 now) override { at = now, place(); }

  // How it is shown in this frame.
  struct Shown {
    vec2 size{0, 0};
    Color tint;               // of the groups and buttons it is in
    std::optional<Box> clip;  // canvas points
    bool tappable = true;
  } shown;
  vec2 sizeIn(vec2 parentSize) const;
  void placeIn(vec2 parentSize);
  bool covers(vec2 canvasPoint) const;

  vec2 placed{0, 0};  // where its fields put it last: when it stands elsewhere, somebody moved it on purpose

 private:
  vec2 middleIn(vec2 parentSize) const;
  Ref<Object> placedIn;
  bool known = false;
};

Rect* findRect(const Object& object);
Rect& rectOf(Object& object);            // adds one when it has none
vec2 spaceAround(const Object& object);  // the size of what it lies in
Rect& stretch(Object& object);           // over its whole parent, at scale 1
