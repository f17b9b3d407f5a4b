/*
 * Works out from anchors, pivot, margins and size where an element stands in its parent and how
 * large it is, and reads and writes anchors for files. The space to fill comes from the nearest
 * Rect further up, or from the canvas where there is none. place() goes from the top down and ends
 * in placeIn, which moves the object and stores shown.size. The questions about corners, middle
 * and contains place first, while covers relies on the last placing.
 */
#include "engine/ui/rect.h"

#include "engine/core/json.h"
#include "engine/ui/canvas.h"

// --- anchors in files --------------------------------------------------------------------------------------------------------------------
namespace {
const std::vector<std::pair<std::string, Anchors>>& anchorNames() {
  static const std::vector<std::pair<std::string, Anchors>> all = {
      {"middle", Anchors()},
      {"top", Anchors::at(0.5f, 1)},
      {"bottom", Anchors::at(0.5f, 0)},
      {"left", Anchors::at(0, 0.5f)},
      {"right", Anchors::at(1, 0.5f)},
      {"topLeft", Anchors::at(0, 1)},
      {"topRight", Anchors::at(1, 1)},
      {"bottomLeft", Anchors::at(0, 0)},
      {"bottomRight", Anchors::at(1, 0)},
      {"stretch", Anchors::stretch()},
      {"stretchTop", {{0, 1}, {1, 1}}},
      {"stretchX", {{0, 0.5f}, {1, 0.5f}}},
      {"stretchBottom", {{0, 0}, {1, 0}}},
      {"stretchLeft", {{0, 0}, {0, 1}}},
      {"stretchY", {{0.5f, 0}, {0.5f, 1}}},
      {"stretchRight", {{1, 0}, {1, 1}}},
  };
  return all;
}
}  // namespace

void AnchorsType::read(void* to, const Json& from, Reader& reader) const {
  Anchors& anchors = *static_cast<Anchors*>(to);
  if (from.is_array()) {
    std::vector<float> v;
    typeOf<std::vector<float>>().read(&v, from, reader);
    if (v.size() == 2) return void(anchors = Anchors::at(v[0], v[1]));
    if (v.size() == 4) return void(anchors = {{v[0], v[1]}, {v[2], v[3]}});
    return reader.problem("anchors are written as a name, [x, y] or [left, bottom, right, top]");
  }
  // What is neither a list nor a text is dumped, so that the problem can quote it.
  std::string name = from.is_string() ? from.get<std::string>() : from.dump();
  std::vector<std::string> known;
  for (auto& [each, value] : anchorNames()) {
    if (each == name) return void(anchors = value);
    known.push_back(each);
  }
  reader.problem("unknown anchors \"" + name + "\"" + closestName(name, known));
}
void AnchorsType::write(const void* from, Json& to, JsonStyle) const {
  const Anchors& a = *static_cast<const Anchors*>(from);
  // Names aren't kept: "top" goes out as [0.5, 1, 0.5, 1], which reads back as the same anchors.
  to = Json::array({a.min.x, a.min.y, a.max.x, a.max.y});
}

COMPONENT(Rect, Component, anchors, pivot, at, size, margin, loose, placed)

// --- place -------------------------------------------------------------------------------------------------------------------------------
Rect* findRect(const Object& object) {
  static const ComponentType* type = &componentType(typeid(Rect));
  for (Component* c : object.components())
    if (c->type == type) return static_cast<Rect*>(c);
  return nullptr;
}
Rect& rectOf(Object& object) {
  Rect* rect = findRect(object);
  return rect ? *rect : object.add<Rect>();
}
Rect& stretch(Object& object) {
  Rect& rect = rectOf(object);
  rect.anchors = Anchors::stretch();
  rect.at = {0, 0};
  rect.margin = vec4(0);
  object.setScale(1);
  rect.place();
  return rect;
}

static Rect* rectAbove(const Object& object) {  // plain objects in between have no size of their own
  for (Object* o = object.parent(); o; o = o->parent())
    if (Rect* rect = findRect(*o)) return rect;
  return nullptr;
}
vec2 spaceAround(const Object& object) {
  Rect* above = rectAbove(object);
  return above ? above->fullSize() : canvasSize();
}

vec2 Rect::sizeIn(vec2 parent) const {
  // An axis with two different anchors ignores size: across a parent 600 wide, margins of 20 leave
  // 560. Margins wider than the span give 0, not a negative size.
  vec2 full = size;
  if (anchors.min.x != anchors.max.x) full.x = std::max(0.0f, (anchors.max.x - anchors.min.x) * parent.x - (margin.x + margin.z));
  if (anchors.min.y != anchors.max.y) full.y = std::max(0.0f, (anchors.max.y - anchors.min.y) * parent.y - (margin.y + margin.w));
  return full;
}
vec2 Rect::middleIn(vec2 parent) const {
  // Counted from the parent's middle. For "top", at -40 and 120 high in a parent of 1000, the
  // anchor is at 500, the pivot puts the middle 60 lower and at makes it 400: the upper edge is at
  // 460.
  vec2 low = (anchors.min - 0.5f) * parent, middle = low + (0.5f - pivot.value_or(anchors.min)) * size;
  if (anchors.min.x != anchors.max.x) middle.x = (low.x + margin.x + (anchors.max.x - 0.5f) * parent.x - margin.z) * 0.5f;
  if (anchors.min.y != anchors.max.y) middle.y = (low.y + margin.y + (anchors.max.y - 0.5f) * parent.y - margin.w) * 0.5f;
  return at + middle;
}
vec2 Rect::fullSize() const { return sizeIn(spaceAround(*object)); }

void Rect::placeIn(vec2 parent) {
  vec2 middle = middleIn(parent), now = object->localPosition();
  // On the first placing or under a new parent, a position that differs from placed wins: at takes
  // up the difference, so the object stays there and follows its anchors from then on.
  bool arrived = !known || placedIn != object->parent();
  known = true;
  if (arrived) placedIn = object->parent();
  if (arrived && now != placed) {  // it was put there in the world, or written so in the file
    at += now - middle;
    placed = now;
  } else if (arrived || middle != placed) {
    // While the fields give the same place as last time, this is skipped, so a position set from
    // outside lasts.
    placed = middle;
    object->setLocalPosition(middle);
  }
  shown.size = sizeIn(parent);
}
void Rect::place() {
  // Those above go first, as this object's canvas position depends on theirs.
  if (Rect* above = rectAbove(*object)) above->place();
  placeIn(spaceAround(*object));
}
void Rect::onCreate() { placeIn(spaceAround(*object)); }

void Rect::goTo(vec2 point) {
  place();
  // at shifts the middle one to one whatever the anchors are, so the way still to go is simply
  // added, in the parent's axes.
  vec2 there = object->parent() ? object->parent()->toLocal(point) : point;
  at += there - placed;
  place();
}

std::array<vec2, 4> Rect::corners() {
  place();
  vec2 half = shown.size * 0.5f;
  return {object->toWorld(-half), object->toWorld({half.x, -half.y}), object->toWorld(half), object->toWorld({-half.x, half.y})};
}
vec2 Rect::middle() {
  place();
  return object->position();
}
bool Rect::covers(vec2 point) const { return !object->vanished() && Box::around({0, 0}, shown.size).contains(object->toLocal(point)); }
bool Rect::contains(vec2 screen) {
  place();
  return covers(screenToCanvas(screen));
}
