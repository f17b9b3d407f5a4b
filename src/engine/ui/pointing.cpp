/*
 * Turns the pointers of the input into enter, press, drag, release and click calls on PointerTaker
 * components, and finds objects on screen by text or path. pointAtUi passes each pointer to
 * follow, which keeps a Finger for it in the shared map and takes it through press, slide, drag
 * and lift. Hit tests walk the elements in drawing order, so the last one that covers a point is
 * on top. The finders use the same tests to tell whether something else would get the tap.
 */
#include "engine/ui/pointing.h"

#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/element.h"
#include "engine/ui/label.h"

COMPONENT(PointerEvents, Component)

bool PointerTaker::takesDrag(vec2) const { return false; }

// --- what lies where ---------------------------------------------------------------------------------------------------------------------
namespace {
bool covers(const Element& element, vec2 point) {
  const Rect& rect = element.rect();
  const Rect::Shown& shown = rect.shown;
  // A point outside the clip misses, even where the rectangle itself covers it.
  return element.touchable && shown.tappable && !(shown.clip && !shown.clip->contains(point)) && rect.covers(point);
}

template <class Call>
void eachElement(Object& object, const Call& call) {  // in the order that they are drawn in; other canvases apart
  if (!object.activeInTree()) return;
  for (Component* c : object.components())
    if (c->type->drawable && c->running())
      if (auto* element = dynamic_cast<Element*>(c)) call(*element);
  for (Object* child : object.children())
    if (!child->get<CanvasBase>()) eachElement(*child, call);
}
}  // namespace

std::vector<Object*> elementsAt(vec2 screen) {
  std::vector<Object*> found;
  vec2 point = screenToCanvas(screen);
  for (Canvas* canvas : canvasesShown())
    eachElement(*canvas->object, [&](Element& e) {
      // An object's own elements come one after another, before its children's, so a look at the
      // last entry is enough to list it once.
      if (covers(e, point) && (found.empty() || found.back() != e.object)) found.push_back(e.object);
    });
  std::reverse(found.begin(), found.end());
  return found;
}
bool isOnTopAt(vec2 screen, const Object& element) {
  std::vector<Object*> there = elementsAt(screen);
  // Something below the element in the tree, such as its caption, counts as the element.
  return !there.empty() && (there.front() == &element || there.front()->isBelow(element));
}

// --- who takes it ------------------------------------------------------------------------------------------------------------------------
namespace {
template <class Fits>
bool hasTaker(const Object* object, Fits fits) {
  if (!object) return false;
  for (Component* c : object->components())
    if (c->running())
      if (auto* taker = dynamic_cast<PointerTaker*>(c); taker && fits(*taker)) return true;
  return false;
}
template <class Fits>
Object* takerAbove(Object* from, Fits fits) {
  while (from && !hasTaker(from, fits)) from = from->parent();
  return from;
}
Object* pressTaker(Object* from) {
  return takerAbove(from, [](PointerTaker& t) { return t.takesPresses(); });
}

void tell(const Ref<Object>& object, void (PointerTaker::*what)(const Touch&), const Touch& touch) {
  if (!object) return;
  // Collected as references first, because a handler may destroy or stop components; each is
  // checked again just before its turn.
  std::vector<Ref<PointerTaker>> all;
  for (Component* c : object->components())
    if (auto* taker = dynamic_cast<PointerTaker*>(c)) all.push_back(taker);
  for (Ref<PointerTaker>& taker : all) {
    if (!taker || !dynamic_cast<Component*>(taker.get())->running()) continue;
    try {
      (taker.get()->*what)(touch);
    } catch (...) {
      // One taker's exception is logged, and the others still get their call.
      logException("a pointer");
    }
  }
}

struct Finger {
  Touch touch;
  // onUi is settled by the press and kept while the finger is down: one that went down beside the
  // interface stays off it, even when it crosses a button.
  bool known = false, down = false, onUi = false;
  bool moved = false;              // too far from where it went down to be a tap
  Ref<Object> over, on, dragging;  // under it; what it went down on; what it drags
};
// By pointer id. follow holds a reference to an entry while handlers run, which a map keeps valid
// when others are added.
std::map<int, Finger> fingers;

constexpr float kDragStart = 14;  // a finger never holds quite still

// A stick, a slider or a list follows one finger; the next one has to wait until that lets go.
bool isFree(const Object& object, const Finger& finger) {
  return std::none_of(fingers.begin(), fingers.end(), [&](auto& each) {
    const Finger& other = each.second;
    return &other != &finger && (other.dragging == &object || other.on == &object);
  });
}

void press(Finger& f, Object* top) {
  f.down = true;
  f.moved = false;
  f.onUi = top != nullptr;
  f.touch.start = f.touch.at;
  f.touch.inside = true;
  f.on = pressTaker(top);
  // Asked with no way at all, this finds the takers that drag in whatever direction. If another
  // finger has such a one, this press goes to nobody.
  bool follows = hasTaker(f.on.get(), [](PointerTaker& t) { return t.takesDrag({0, 0}); });
  if (follows && !isFree(*f.on, f)) f.on = nullptr;
  tell(f.on, &PointerTaker::pressed, f.touch);
}
void slide(Finger& f, Object* over) {
  auto slides = [](PointerTaker& t) { return t.slidesOn(); };
  // Both have to slide on; otherwise the press stays with what it began on and other takers that
  // the finger crosses are not pressed.
  if (f.on == over || !hasTaker(f.on.get(), slides) || !hasTaker(over, slides)) return;
  tell(std::exchange(f.on, over), &PointerTaker::released, f.touch);
  tell(f.on, &PointerTaker::pressed, f.touch);
}
void drag(Finger& f, Object* top) {
  vec2 way = f.touch.at - f.touch.start;
  // Stays true once set, even if the finger comes back. 10 across and 10 up is about 14.1, which
  // is enough.
  f.moved |= glm::length(way) >= kDragStart;
  if (!f.dragging && way != vec2(0) && f.onUi) {
    Object* from = f.on ? f.on.get() : top;
    // Each taker on the way up judges the direction, so one that refuses it leaves the drag to one
    // further up.
    Object* taker = takerAbove(from, [&](PointerTaker& t) { return t.takesDrag(way); });
    bool own = taker && f.on == taker;
    // What was pressed may drag from the first movement; another taker has to wait until the
    // finger has moved far enough, so that a shaky tap stays a tap.
    if (!taker || (!own && !f.moved)) return;
    if (!own) {
      // The pressed object is let go without a click, since the drag now belongs to another.
      f.touch.inside = false;
      tell(std::exchange(f.on, nullptr), &PointerTaker::released, f.touch);
    }
    // While another finger holds the taker, dragging stays empty and a later call tries again.
    if (!isFree(*taker, f)) return;
    f.dragging = taker;
    tell(f.dragging, &PointerTaker::dragBegan, f.touch);
  }
  if (f.dragging && f.touch.moved != vec2(0)) tell(f.dragging, &PointerTaker::dragged, f.touch);
}
void lift(Finger& f) {
  f.down = false;
  // A drag that stayed within the distance of a tap still clicks.
  bool dragged = f.dragging && f.moved;
  // Both references are emptied before any handler runs. The order is dragEnded, released,
  // clicked; if a handler destroys the object, the calls after it are skipped.
  Ref<Object> on = std::exchange(f.on, nullptr);
  tell(std::exchange(f.dragging, nullptr), &PointerTaker::dragEnded, f.touch);
  tell(on, &PointerTaker::released, f.touch);
  if (f.touch.inside && !dragged) tell(on, &PointerTaker::clicked, f.touch);
}

void follow(const Pointer& p) {
  Finger& f = fingers[p.id];
  vec2 at = screenToCanvas(p.at);
  f.touch.pointer = p.id;
  // A pointer seen for the first time has no earlier place, so it has not moved.
  f.touch.moved = f.known ? at - f.touch.at : vec2(0);
  f.touch.at = at;
  f.known = true;

  std::vector<Object*> below = elementsAt(p.at);
  Object* top = below.empty() ? nullptr : below.front();
  Object* over = pressTaker(top);
  if (f.over != over) {
    tell(std::exchange(f.over, over), &PointerTaker::exited, f.touch);
    tell(f.over, &PointerTaker::entered, f.touch);
  }
  // Comes before inside is worked out, as it may hand the press to what is under the finger now.
  if (f.down) slide(f, over);
  if (f.down) f.touch.inside = f.on && f.on == over;
  if (!f.down) f.onUi = top != nullptr;

  if (f.down) drag(f, top);
  // The order lets one frame hold several steps: a release ends the old press before a new one
  // starts, and a press that is no longer held is lifted at once, so a very short tap still
  // clicks.
  if (f.down && p.released) lift(f);
  if (p.pressed) press(f, top);
  if (f.down && !p.held) lift(f);
  if (p.wheel != 0)
    for (Object* o = top; o; o = o->parent())
      if (auto taker = o->get<PointerTaker>(); taker && taker->wheel(p.wheel)) break;
}
}  // namespace

void pointAtUi() {
  // A copy, because handlers run inside the loop and might change the input's list.
  for (const Pointer& p : std::vector<Pointer>(input().pointers)) follow(p);
  std::vector<int> lifted;
  for (auto& [id, finger] : fingers)
    if (!input().pointer(id)) lifted.push_back(id);
  for (int id : lifted) {
    // Taken out of the map before its last calls, so handlers no longer find it there. A finger
    // that vanished while down is released without a click.
    Finger finger = std::move(fingers[id]);
    fingers.erase(id);
    if (finger.down) finger.touch.inside = false, lift(finger);
    tell(finger.over, &PointerTaker::exited, finger.touch);
  }
}

bool pointerOnUi(int pointer) {
  auto found = fingers.find(pointer);
  return found != fingers.end() && found->second.onUi;
}

// --- finding what a player sees ----------------------------------------------------------------------------------------------------------
static Sight look(Object& object) {
  Sight sight;
  sight.object = &object;
  vec2 point = rectOf(object).middle();
  sight.middle = canvasToScreen(point);
  Object *top = nullptr, *above = nullptr;  // above: drawn later than the object and what is on it
  bool passed = false;
  for (Canvas* canvas : canvasesShown())
    eachElement(*canvas->object, [&](Element& e) {
      bool own = e.object == &object || e.object->isBelow(object);
      // Anything of the object's own starts the search for a cover afresh, so only what is drawn
      // after the last of it counts. This happens even for parts that can't be touched.
      if (own) passed = true, above = nullptr;
      if (!covers(e, point)) return;
      top = e.object;
      if (passed && !own) above = e.object;
    });
  if (Object* taker = pressTaker(&object)) {
    auto button = taker->get<Button>();
    sight.disabled = button && !button->interactable;
    // Takers are compared, not elements: a caption on the same button covers nothing, while a tap
    // that would go elsewhere does.
    if (pressTaker(top) != taker) sight.coveredBy = top ? top->path() : "nothing that takes taps";
  } else if (above) {
    sight.coveredBy = above->path();
  }
  return sight;
}

static std::string textSeen(const Label& label) {  // without the marks of spans
  if (!label.spans) return label.text;
  std::string seen;
  for (size_t at = 0; at < label.text.size(); ++at) {
    // Drops everything from a < to the next >. A < with no > after it is plain text, so 1 < 2 is
    // seen whole.
    size_t end = label.text[at] == '<' ? label.text.find('>', at) : label.text.npos;
    if (end != label.text.npos)
      at = end;
    else
      seen += label.text[at];
  }
  return seen;
}
static bool visible(const Element& e) {
  const Rect::Shown& shown = e.rect().shown;
  return shown.tint.a > 0 && e.color.a > 0 && (!shown.clip || shown.clip->contains(e.object->position()));
}

// The one that a player would tap: not covered, a button that works rather than another one or a caption, and the topmost of equals.
static int worth(const Sight& sight) {
  if (!sight.object) return -1;
  int use = !pressTaker(sight.object.get()) ? 0 : sight.disabled ? 1 : 2;
  // Not being covered outweighs use: a free caption has 3, a covered working button 2, a free
  // disabled button 4 and a free working one 5.
  return (sight.coveredBy.empty() ? 3 : 0) + use;
}
static void keepBetter(Sight& best, const Sight& other) {
  // Equals replace each other, so the one visited last, drawn on top, wins. A sight without an
  // object has -1 and loses to any found.
  if (worth(other) >= worth(best)) best = other;
}

Sight findByText(std::string_view text) {
  Sight best;
  for (Canvas* canvas : canvasesShown())
    eachElement(*canvas->object, [&](Element& e) {
      auto* label = dynamic_cast<Label*>(&e);
      if (label && visible(e) && textSeen(*label) == text) keepBetter(best, look(*e.object));
    });
  return best;
}

// "A/B" finds a B anywhere below an A.
static bool fitsPath(const Object* object, std::string_view path) {
  size_t slash = path.rfind('/');
  if (object->name != path.substr(slash == path.npos ? 0 : slash + 1)) return false;
  if (slash == path.npos) return true;
  // Every ancestor is tried for the rest of the path, so for A/B/C a nearer B that is in no A does
  // not end the search.
  for (object = object->parent(); object; object = object->parent())
    if (fitsPath(object, path.substr(0, slash))) return true;
  return false;
}
Sight findByPath(std::string_view path) {
  Sight best;
  auto search = [&](auto& self, Object& object) -> void {
    if (!object.activeInTree()) return;
    if (fitsPath(&object, path) && findRect(object)) keepBetter(best, look(object));
    for (Object* child : object.children()) self(self, *child);
  };
  // The search goes down through nested canvases, so it starts only at outermost ones; otherwise
  // their objects would be looked at twice.
  for (Canvas* canvas : canvasesShown())
    if (!canvas->object->parent() || !canvas->object->parent()->getInParents<Canvas>()) search(search, *canvas->object);
  return best;
}
