#include "engine/stage/stage.h"

#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/stage/camera.h"

mat4 placeMatrix(const vec3& position, const quat& rotation, const vec3& scale);

namespace {
vec2 screen{1920, 1080};

struct Seen {
  Drawable* what;
  mat4 place;
  int64_t depth;
};
struct Layered {
  std::vector<Seen> world;
  std::vector<std::pair<CanvasBase*, std::vector<Seen>>> canvases;
};

// Its place in the parent, between the last two steps when a step moved it; a jump is shown at once.
mat4 shownLocal(const Object& o, float fraction) {
  constexpr float kJump = 2.1f;  // nothing moves further in one step
  const Object::Before& b = o.before;
  vec3 way = o.localPosition() - b.position;
  if (!b.step || b.step != clocks().steps || glm::dot(way, way) > kJump * kJump)
    return placeMatrix(o.localPosition(), o.localRotation(), o.scale());
  float side = glm::dot(b.rotation, o.localRotation()) < 0 ? -1.0f : 1.0f;
  quat turn = glm::normalize(b.rotation * (1 - fraction) + o.localRotation() * (side * fraction));
  return placeMatrix(b.position + way * fraction, turn, b.scale + (o.scale() - b.scale) * fraction);
}

void collect(Object& object, const mat4& parent, float fraction, std::vector<Seen>* list, Layered& all) {
  if (!object.activeInTree()) return;
  mat4 place = parent * shownLocal(object, fraction);
  std::vector<Seen> own;
  CanvasBase* canvas = nullptr;
  for (Component* c : object.components()) {
    if (!c->running()) continue;
    if (auto* found = dynamic_cast<CanvasBase*>(c)) canvas = found;
    if (!c->type->drawable) continue;
    auto* drawable = static_cast<Drawable*>(c);
    own.push_back({drawable, place, (int64_t(drawable->sorting) << 32) + drawable->order});
  }
  auto* into = canvas ? &own : list;
  if (!canvas) into->insert(into->end(), own.begin(), own.end());
  for (Object* child : object.children()) collect(*child, place, fraction, into, all);
  if (canvas) all.canvases.emplace_back(canvas, std::move(own));
}
}  // namespace

vec2 screenSize() { return screen; }
void setScreenSize(vec2 pixels) { screen = pixels; }

mat4 shownPlace(const Object& object) {
  mat4 local = shownLocal(object, world().stepFraction());
  return object.parent() ? shownPlace(*object.parent()) * local : local;
}
