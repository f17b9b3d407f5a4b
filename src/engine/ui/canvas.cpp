/*
 * Converts between design units, pixels and world points, keeps the list of enabled canvases, and
 * lays out their trees before a frame is drawn. settleCanvases runs as the world's layout phase
 * and starts settle at canvases with no other canvas above them. settle works from parent to
 * child, handing down size, tint, tappability and clip, and leaves the result in Rect::shown,
 * which elements draw from later.
 */
#include "engine/ui/canvas.h"

#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/draw/painter.h"
#include "engine/stage/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/element.h"
#include "engine/ui/follow.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

COMPONENT(Canvas, CanvasBase)

static constexpr vec2 kDesign{1920, 1080};

// --- units -------------------------------------------------------------------------------------------------------------------------------
bool tabletShape() {
  vec2 screen = screenSize();
  // 2048 by 1536 counts, as 2048 is below 1.65 * 1536 = 2534. 1920 by 1080 doesn't, as 1.65 * 1080
  // = 1782.
  return std::max(screen.x, screen.y) < 1.65f * std::min(screen.x, screen.y);
}
float pixelsPerUnit() { return std::min(screenSize().x / kDesign.x, screenSize().y / kDesign.y); }  // nothing of the design is cut off
// At least 1920 by 1080, and more along the side with room to spare: 2048 by 1536 pixels give
// 1.067 pixels per unit, so 1920 by 1440 units.
vec2 canvasSize() { return screenSize() / pixelsPerUnit(); }
vec2 canvasToScreen(vec2 point) { return point * pixelsPerUnit() + screenSize() * 0.5f; }
vec2 screenToCanvas(vec2 pixels) { return (pixels - screenSize() * 0.5f) / pixelsPerUnit(); }
vec2 worldToCanvas(vec2 point) {
  Camera* camera = Camera::main();
  // Without a main camera the point comes back unchanged.
  return camera ? screenToCanvas(camera->toScreen(point)) : point;
}
vec2 canvasToWorld(vec2 point) {
  Camera* camera = Camera::main();
  return camera ? camera->toWorld(canvasToScreen(point)) : point;
}

// --- all canvases ------------------------------------------------------------------------------------------------------------------------
static std::vector<Canvas*> shownCanvases;

void Canvas::onEnable() {
  shownCanvases.push_back(this);
  // A root canvas must sit at the origin, since begin() puts that in the middle of the screen. One
  // below another object keeps its place there.
  if (!object->parent()) object->setPosition(vec2(0, 0));
}
void Canvas::onDisable() { std::erase(shownCanvases, this); }

void Canvas::begin(Painter& painter) {
  float scale = pixelsPerUnit();
  painter.setView({{scale, 0}, {0, scale}, screenSize() * 0.5f});
}

// Sibling numbers from the root down. Vectors compare number by number and a prefix comes first,
// so {0, 2} sorts before {0, 2, 1}, and that before {0, 3}: parents before children.
static std::vector<int> treePlace(const Object& object) {
  std::vector<int> way;
  for (const Object* o = &object; o; o = o->parent()) way.insert(way.begin(), o->sibling());
  return way;
}
std::vector<Canvas*> canvasesShown() {
  std::vector<Canvas*> sorted = shownCanvases;
  std::sort(sorted.begin(), sorted.end(), [](Canvas* a, Canvas* b) {
    return a->order != b->order ? a->order < b->order : treePlace(*a->object) < treePlace(*b->object);
  });
  return sorted;
}

// --- before a frame is drawn -------------------------------------------------------------------------------------------------------------
namespace {
struct Roles {  // what on an object matters here; found by comparing types, as this happens for every object in every frame
  Rect* rect = nullptr;
  Group* group = nullptr;
  Layout* layout = nullptr;
  ScrollView* scroll = nullptr;
  Button* button = nullptr;
  FollowWorld* follow = nullptr;
  Element* element = nullptr;

  struct Types {
    const ComponentType *rect = &componentType(typeid(Rect)), *group = &componentType(typeid(Group)),
                        *layout = &componentType(typeid(Layout)), *scroll = &componentType(typeid(ScrollView)),
                        *button = &componentType(typeid(Button)), *toggle = &componentType(typeid(Toggle)),
                        *follow = &componentType(typeid(FollowWorld));
  };
  explicit Roles(const Object& object) {
    static const Types types;
    for (Component* c : object.components()) {  // most are rectangles and what they show
      const ComponentType* type = c->type;
      // A component that isn't running has no say: a switched-off Group, for one, neither fades
      // nor blocks taps.
      if (!c->running()) continue;
      if (type == types.rect)
        rect = static_cast<Rect*>(c);
      else if (type->drawable)
        element = element ? element : type->base == &typeid(Element) ? static_cast<Element*>(c) : as<Element>(c);
      else if (type == types.group)
        group = static_cast<Group*>(c);
      else if (type == types.layout)
        layout = static_cast<Layout*>(c);
      else if (type == types.scroll)
        scroll = static_cast<ScrollView*>(c);
      else if (type == types.button || type == types.toggle)
        button = static_cast<Button*>(c);
      else if (type == types.follow)
        follow = static_cast<FollowWorld*>(c);
    }
  }
};

Box around(const Object& object, vec2 size) { return boxAround(Box::around({0, 0}, size), object.world()); }

// Boxes that don't meet give an empty box, not one turned inside out: 0 to 10 and 20 to 30 give 20
// to 20.
Box common(const Box& a, const Box& b) {
  vec2 min = glm::max(a.min, b.min);
  return {min, glm::max(min, glm::min(a.max, b.max))};
}

void settle(Object& object, vec2 space, const Rect::Shown& above) {
  if (!object.active()) return;  // those above it are
  Roles has(object);
  constexpr int kPasses = 4;  // a layout that takes its size from its children changes their places, and so on
  for (int pass = 0; pass < kPasses; ++pass) {
    // Each pass starts again from what came from above, or a group's alpha would be multiplied in
    // once per pass.
    Rect::Shown shown = above;
    if (has.rect) {
      // Both may change the rectangle, so they come before placeIn, whose size is read right
      // after.
      if (has.element) has.element->fitRect(*has.rect);
      if (has.follow) has.follow->follow();
      has.rect->placeIn(space);
      shown.size = has.rect->shown.size;
    } else {
      // An object without a rectangle hands its parent's space on to its children.
      shown.size = space;
    }
    if (has.group) {
      // Groups multiply: 0.5 within 0.5 shows at 0.25. Tappable can only be lost on the way down,
      // never regained.
      shown.tint.a *= has.group->alpha;
      shown.tappable &= has.group->tappable && has.group->alpha > 0;
    }
    if (has.button && (!has.button->interactable || has.button->spent)) shown.tint = shown.tint * has.button->disabledTint;
    // Stored before the scroll view narrows the clip, so its window cuts its children but not the
    // element on the scroll view's own object.
    if (has.rect) has.rect->shown = shown;
    if (has.scroll) {
      Box window = around(object, shown.size);
      shown.clip = shown.clip ? common(*shown.clip, window) : window;
    }
    for (size_t i = 0; i < object.children().size(); ++i) settle(*object.children()[i], shown.size, shown);
    // Only after the children are settled, as their sizes may be what it arranges by. When it
    // returns true, all is placed once more, up to kPasses.
    if (!has.layout || !has.layout->arrange(shown.size)) break;
  }
}

double lastFrame = 0;
float frameTime = 0;
}  // namespace

float realFrameTime() { return frameTime; }

void settleCanvases() {
  // Capped at a tenth of a second, so that after a long stall, or in the first frame, what moves
  // by this time doesn't leap.
  frameTime = float(std::clamp(clocks().real - lastFrame, 0.0, 0.1));
  lastFrame = clocks().real;
  for (size_t i = 0; i < shownCanvases.size(); ++i) {
    Object& root = *shownCanvases[i]->object;
    // A canvas inside another is reached from the outer one, with the tint and clip from there;
    // starting at it too would overwrite them.
    if (root.activeInTree() && (!root.parent() || !root.parent()->getInParents<Canvas>())) settle(root, canvasSize(), {});
  }
}

[[maybe_unused]] static const bool takesPart = [] {
  world().phases.layout = settleCanvases;
  world().phases.input = pointAtUi;
  return true;
}();
