/*
 * Draws a frame by walking the object tree, gathering what is drawable into one list for the world
 * and one for each canvas, and sorting. Cameras then draw the world's list in their order, and
 * canvases follow on top. The walk places objects by shownInParent(), which blends the last two
 * physics steps. Camera::objectAt() walks the tree by itself, with the same rules on what lies in
 * front.
 */
#include "engine/stage/stage.h"

#include "engine/core/event.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/draw/order.h"
#include "engine/draw/painter.h"
#include "engine/stage/camera.h"
#include "engine/stage/solids.h"

mat4 placeMatrix(const vec3& position, const quat& rotation, const vec3& scale);

COMPONENT(CanvasBase, Component, order)

namespace {
vec2 screen{1920, 1080};

struct Seen {
  Drawable* what;
  mat4 place;
  Box box;  // in the world
  int64_t depth;
  bool always;  // its size is unknown
};
// The world's list is sorted by depth later; a canvas's elements stay in tree order.
struct Collected {
  std::vector<Seen> world;
  std::vector<std::pair<CanvasBase*, std::vector<Seen>>> canvases;
  std::vector<CameraBase*> cameras;
};

// The list is where drawables go: the world's, or that of the nearest canvas above.
void collect(Object& object, const mat4& parent, std::vector<Seen>* list, Collected& all) {
  if (!object.activeInTree()) return;
  mat4 place = parent * shownInParent(object);
  std::vector<Seen> own;
  CanvasBase* canvas = nullptr;
  bool diorama = false;
  size_t first = list->size();
  for (Component* c : object.components()) {
    if (!c->running()) continue;
    if (c->type->drawable) {
      auto* drawable = static_cast<Drawable*>(c);
      Box box = drawable->bounds();
      // Sorting fills the upper 32 bits, so it outweighs any 32-bit order: sorting 1 with order -1
      // gives 4294967295, still above sorting 0 with its highest order, 2147483647.
      list->push_back({drawable, place, boxAround(box, place), (int64_t(drawable->sorting) << 32) + drawable->order, box == Box{}});
    } else if (auto* camera = as<CameraBase>(c)) {
      all.cameras.push_back(camera);
      diorama |= as<Diorama>(camera) != nullptr;
    } else if (auto* found = as<CanvasBase>(c)) {
      canvas = found;
    }
  }
  // Drawables may come before the canvas among the components, so they are moved over only after
  // the loop.
  if (canvas) {  // what stands beside it belongs to it too
    own.assign(list->begin() + first, list->end());
    list->resize(first);
  }
  // A diorama draws its subtree itself; cameras and canvases in there aren't gathered either.
  if (!diorama)
    for (Object* child : object.children()) collect(*child, place, canvas ? &own : list, all);
  // Added after its children, so of two nested canvases with equal order the outer one is drawn
  // later, on top.
  if (canvas) all.canvases.emplace_back(canvas, std::move(own));
}

// What one component throws is its own loss.
template <class Draw>
void attempt(const Component& c, Draw draw) {
  try {
    draw();
  } catch (...) {
    logException(("draw of " + c.type->name + " on " + c.object->path()).c_str());
  }
}
void drawOne(const Seen& seen, Painter& painter) {
  attempt(*seen.what, [&] { seen.what->draw(painter, seen.place); });
}

void drawWorld(const Camera& camera, const std::vector<Seen>& world, Painter& painter) {
  Box area = camera.area();
  vec2 eye = shownPlace(*camera.object)[3];
  // The camera's size is half the height it sees: 5 in an area 1080 pixels high gives 108 pixels
  // per unit.
  float pixels = area.size().y / (2 * camera.size);
  painter.setClip(area);
  // Puts the eye at the middle of the area. Only the position of the camera's object counts, not
  // its turn or scale.
  painter.setView({{pixels, 0}, {0, pixels}, area.centre() - eye * pixels});
  Box view = Box::around(eye, area.size() / pixels);
  for (const Seen& seen : world)
    if (camera.sees.has(seen.what->object->layer) && (seen.always || seen.box.overlaps(view))) drawOne(seen, painter);
}
}  // namespace

vec2 screenSize() { return screen; }
void setScreenSize(vec2 pixels) { screen = pixels; }

// Its place in the parent, between the last two steps when a step moved it; a jump is shown at once.
mat4 shownInParent(const Object& o) {
  constexpr float kJump = 2.1f;  // nothing moves further in one step
  const Object::Before& b = o.before;
  vec3 way = o.localPosition() - b.position;
  // Without a record from the current step there is nothing to blend. A jump skips the blending of
  // turn and scale as well.
  if (!b.step || b.step != clocks().steps || glm::dot(way, way) > kJump * kJump)
    return placeMatrix(o.localPosition(), o.localRotation(), o.scale());
  float fraction = world().stepFraction();
  // A quaternion and its negative are the same rotation; matching the signs makes the blend go the
  // short way round.
  float side = glm::dot(b.rotation, o.localRotation()) < 0 ? -1.0f : 1.0f;
  // A weighted sum of two rotations is shorter than 1, so it has to be normalized.
  quat turn = glm::normalize(b.rotation * (1 - fraction) + o.localRotation() * (side * fraction));
  return placeMatrix(b.position + way * fraction, turn, b.scale + (o.scale() - b.scale) * fraction);
}
// Every ancestor is blended too, so a child moves smoothly along with its parent.
mat4 shownPlace(const Object& object) {
  mat4 local = shownInParent(object);
  return object.parent() ? shownPlace(*object.parent()) * local : local;
}

Box boxAround(const Box& local, const mat4& place) {
  vec2 half = local.size() * 0.5f;
  vec2 centre = place * vec4(local.centre(), 0, 1);
  // Adds up how far both turned half sides reach along each axis: a box of 2 by 1 turned by 90
  // degrees becomes 1 by 2.
  vec2 reach = glm::abs(vec2(place[0])) * half.x + glm::abs(vec2(place[1])) * half.y;
  return {centre - reach, centre + reach};
}

Box shownBy(const Painter& painter, const Affine& place) {
  Affine pixels = painter.view() * place;
  float area = pixels.x.x * pixels.y.y - pixels.x.y * pixels.y.x;
  // A place squashed flat can't be inverted.
  if (area == 0) return {};
  // The columns of the inverse, which lead from pixels back to the place's own units. At 100
  // pixels per unit, a clip of 1920 by 1080 becomes 19.2 by 10.8.
  vec2 x = vec2(pixels.y.y, -pixels.x.y) / area, y = vec2(-pixels.y.x, pixels.x.x) / area;
  vec2 from = painter.clip().centre() - pixels.at, half = painter.clip().size() * 0.5f;
  vec2 centre = x * from.x + y * from.y, reach = glm::abs(x) * half.x + glm::abs(y) * half.y;
  return {centre - reach, centre + reach};
}

static void drawAll(Painter& painter) {
  Collected all;
  for (Object* root : world().roots()) collect(*root, mat4(1), &all.world, all);
  // Stable, so that equals keep their tree order and don't flicker between frames.
  std::stable_sort(all.world.begin(), all.world.end(), [](const Seen& a, const Seen& b) { return a.depth < b.depth; });
  std::stable_sort(all.cameras.begin(), all.cameras.end(), [](auto* a, auto* b) { return a->order < b->order; });
  std::stable_sort(all.canvases.begin(), all.canvases.end(), [](auto& a, auto& b) { return a.first->order < b.first->order; });

  // A camera that is no Diorama is taken for a Camera without a check; a new kind needs its own
  // branch here.
  for (CameraBase* each : all.cameras) {
    if (auto* diorama = as<Diorama>(each))
      attempt(*diorama, [&] { diorama->draw(painter); });
    else
      drawWorld(static_cast<Camera&>(*each), all.world, painter);
  }
  painter.clearClip();
  for (auto& [canvas, elements] : all.canvases) {
    attempt(*canvas, [&] { canvas->begin(painter); });
    for (const Seen& seen : elements) drawOne(seen, painter);
    painter.clearClip();
  }
}
void drawStage(Painter& painter) {
  {
    // Has to live through the first pass and end before the second. If something was ordered, the
    // picture is begun again and drawn once more, with no third try.
    Lacking lacking;
    drawAll(painter);
    if (!lacking.ordered) return;
  }
  painter.begin(painter.size());
  drawAll(painter);
}

Object* Camera::objectAt(vec2 screen, LayerMask layers) const {
  vec2 point = toWorld(screen);
  Drawable* best = nullptr;
  auto search = [&](auto& self, Object& object) -> void {
    if (!object.activeInTree() || object.get<CanvasBase>() || object.get<Diorama>()) return;
    if (layers.has(object.layer) && sees.has(object.layer))
      for (Component* c : object.components()) {
        if (!c->type->drawable || !c->running()) continue;
        auto* drawable = static_cast<Drawable*>(c);
        // On a tie the later one in the tree wins, as it is also drawn later.
        bool above = !best || std::pair(drawable->sorting, drawable->order) >= std::pair(best->sorting, best->order);
        if (above && drawable->covers(object.toLocal(point))) best = drawable;
      }
    for (Object* child : object.children()) self(self, *child);
  };
  for (Object* root : world().roots()) search(search, *root);
  return best ? best->object : nullptr;
}
