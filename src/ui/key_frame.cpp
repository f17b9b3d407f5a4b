// Menus without a pointer: arrows lead a frame from button to button, beginning on the one that the screen is about, and Enter presses it.
// In a fight, and while the player types, these keys are something else.
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rect.h"
#include "engine/ui/scroll_view.h"
#include "ui/main_button.h"
#include "ui/ui_manager.h"

class KeyFrame : public Component {
 public:
  void onFrame(float) override;
  void onLateFrame(float) override;

 private:
  bool isAway();
  bool stillFights();
  void press();
  void go(vec2 way);
  bool scroll(vec2 way);
  void choose(Object* place);

  Ref<Object> chosen, frame;
  Ref<ScrollView> scrolled;  // just now: its cells have yet to follow
  Box from;
  vec2 way{0, 0};
  vec2 mouse{0, 0};
  double rests = 0;  // the fight's keys, from then on
};
COMPONENT(KeyFrame, Component)

// On a hand that points at something: there the frame begins.
class Pointing : public Component {};
COMPONENT(Pointing, Component)

// --- where the frame can be --------------------------------------------------------------------------------------------------------------
// A button that does nothing now is a place, too: from the row that was claimed it goes on to the next.
static bool isButton(const Object& object) {
  if (auto button = object.get<Button>()) return button->running();
  auto field = object.get<InputField>();
  return field && field->running();
}
static bool isList(const Object& object) {
  auto list = object.get<ScrollView>();
  return list && list->running() && list->range() != vec2(0) && !object.getInParents<Button>();
}
static bool fillsScreen(Object& object) {
  vec2 size = rectOf(object).fullSize(), all = canvasSize();
  return size.x >= all.x && size.y >= all.y;
}
// A tap on its middle would reach it.
static bool isInFront(Object& object) {
  if (!object.activeInTree()) return false;
  std::vector<Object*> there = elementsAt(canvasToScreen(rectOf(object).middle()));
  Object* top = there.empty() ? nullptr : there.front();
  while (top && top != &object && !isButton(*top)) top = top->parent();
  return top == &object;
}
// A list that shows no button is a place itself: what lies further down would never come in.
static void collect(Object& from, std::vector<Object*>& all) {
  if (!from.activeInTree()) return;
  size_t before = all.size();
  if (isButton(from) && isInFront(from)) all.push_back(&from);
  for (Object* child : from.children())
    if (!child->get<Canvas>()) collect(*child, all);
  if (all.size() == before && isList(from) && isInFront(from)) all.push_back(&from);
}
static std::vector<Object*> places() {
  std::vector<Object*> all;
  for (Canvas* canvas : canvasesShown()) collect(*canvas->object, all);
  if (!std::ranges::all_of(all, [](Object* each) { return fillsScreen(*each); }))  // "tap anywhere" behind the rest
    std::erase_if(all, [](Object* each) { return fillsScreen(*each); });
  return all;
}
static Box boxOf(Object& object) {
  auto corners = rectOf(object).corners();
  return {corners[0], corners[2]};
}
static bool isPointedAt(Object& place) {
  return std::ranges::any_of(canvasesShown(), [&](Canvas* canvas) {
    return std::ranges::any_of(canvas->object->all<Pointing>(), [&](Pointing* hand) {
      return hand->object->activeInTree() && boxOf(place).contains(rectOf(*hand->object).middle());
    });
  });
}
static Object* cheapest(const std::vector<Object*>& all, const std::function<float(Object&)>& cost) {
  Object* found = nullptr;
  float least = INFINITY;
  for (Object* each : all)
    if (float now = cost(*each); now < least) least = now, found = each;
  return found;
}

// To the sides whatever stands in the same row comes first; above and below also what is aside, where it is much nearer.
static Object* nextTo(const std::vector<Object*>& all, const Box& from, vec2 way) {
  return cheapest(all, [&](Object& place) {
    constexpr float kAside = 0.3f, kBeside = 4, kLeast = 8, kLast = 10'000;
    vec2 along = glm::abs(way), across{along.y, along.x};
    Box to = boxOf(place);
    vec2 step = glm::abs(to.centre() - from.centre()), gap = glm::max(step - (to.size() + from.size()) * 0.5f, vec2(0));
    float ahead = glm::dot(to.centre() - from.centre(), way), aside = glm::dot(step, across), beside = glm::dot(gap, across);
    float further = ahead + glm::dot(to.size() - from.size(), along) * 0.5f;  // what only ends sooner isn't there
    if (std::min(ahead, further) < kLeast || beside > ahead * 4) return INFINITY;
    bool isLast = beside > 0 && (way.y == 0 || glm::dot(gap, along) == 0);
    return ahead + kAside * aside + kBeside * beside + (isLast ? kLast : 0);
  });
}

// --- keys --------------------------------------------------------------------------------------------------------------------------------
static bool driving() {
  UIManager* screens = UIManager::IfExists();
  UIBase* battle = screens ? screens->GetUIActive(UIName::GAMEPLAY) : nullptr;
  return battle && battle->isFight();
}
bool KeyFrame::isAway() {
  constexpr float kMoved = 60;  // a mouse that is only touched doesn't count
  const Pointer* now = input().pointer();
  return driving() || std::ranges::any_of(input().pointers, &Pointer::pressed) || (now && glm::length(now->at - mouse) > kMoved);
}
// Whoever still drives and fires with the same keys hasn't read what came over the battle.
bool KeyFrame::stillFights() {
  constexpr double kSeen = 0.6;
  using enum Control;
  bool holds = std::ranges::any_of(std::array{left, right, up, down, fire}, [](Control each) { return input().held(each); });
  if (driving() || (holds && realTime() < rests)) rests = realTime() + kSeen;
  return realTime() < rests;
}
void KeyFrame::onFrame(float) {
  constexpr std::pair<const char*, vec2> kWays[] = {{"Left", {-1, 0}}, {"Right", {1, 0}}, {"Up", {0, 1}}, {"Down", {0, -1}}};
  if (Ref<ScrollView> list = std::exchange(scrolled, nullptr)) {
    std::vector<Object*> all = places();
    std::erase_if(all, [&](Object* each) { return each != list->object && !each->isBelow(*list->object); });
    Object* next = nextTo(all, from, way);
    if (!next) next = cheapest(all, [&](Object& place) { return glm::length(rectOf(place).middle() - from.centre()); });
    choose(next);
  }
  if (chosen && isAway()) choose(nullptr);
  if (stillFights() || typingText()) return;
  for (auto& [key, way] : kWays)
    if (input().keyPressed(key)) go(way);
  if (enterPressed() && chosen && isInFront(*chosen)) press();
}
void KeyFrame::press() {
  input().keysPressed.clear();  // one press, one button
  input().typed.clear();        // nor does it end the text that it begins
  Ref<Object> place = chosen;
  if (auto field = place->get<InputField>())
    field->edit();
  else if (auto button = place->get<Button>())
    button->press();
}

void KeyFrame::go(vec2 way) {
  std::vector<Object*> all = places();
  if (const Pointer* now = input().pointer()) mouse = now->at;
  if (!chosen || !isInFront(*chosen)) {
    auto fromMain = [](Object& place) {
      auto main = place.get<MainButton>();
      auto button = place.get<Button>();
      bool works = button && button->interactable, isMain = works && main && main->running();
      return glm::length(rectOf(place).middle()) + (isPointedAt(place) ? 0.0f : isMain ? 10'000.0f : works ? 20'000.0f : 30'000.0f);
    };
    return choose(cheapest(all, fromMain));
  }
  std::vector<Object*> onIt = all;  // as a row's own buttons
  std::erase_if(onIt, [this](Object* each) { return !each->isBelow(*chosen); });
  Object* next = nextTo(onIt, Box::around(rectOf(*chosen).middle(), vec2(0)), way);
  if (!next) next = nextTo(all, boxOf(*chosen), way);
  ScrollView* list = chosen->getInParents<ScrollView>();
  bool leavesList = list && (!next || next->getInParents<ScrollView>() != list);
  if (leavesList && scroll(way)) return;
  if (next) choose(next);
}
// What lies beyond the edge of a list comes in first.
bool KeyFrame::scroll(vec2 way) {
  ScrollView& list = *chosen->getInParents<ScrollView>();
  vec2 size = chosen == list.object ? rectOf(*chosen).fullSize() * 0.5f : rectOf(*chosen).fullSize() + vec2(40);
  vec2 to = glm::clamp(list.offset() + vec2(way.x, -way.y) * size, vec2(0), list.range());
  if (glm::length(to - list.offset()) < 1) return false;
  vec2 moved = to - list.offset(), seen = list.object->toWorld({-moved.x, moved.y}) - list.object->position();
  from = boxOf(*chosen);
  from.min += seen, from.max += seen;
  this->way = way;
  list.scrollTo(to);
  scrolled = &list;
  return true;
}

void KeyFrame::choose(Object* place) {
  chosen = place;
  if (!place) return;
  ScrollView* list = place->getInParents<ScrollView>();
  if (!list || list->object == place) return;
  // Nothing of it stays beyond the edge.
  Object& view = *list->object;
  Box window = Box::around({0, 0}, rectOf(view).fullSize()), own = boxOf(*place);
  own = {view.toLocal(own.min), view.toLocal(own.max)};
  vec2 hidden = glm::max(own.max - window.max, vec2(0)) - glm::max(window.min - own.min, vec2(0));
  list->scrollTo(list->offset() + vec2(hidden.x, -hidden.y));
}
void KeyFrame::onLateFrame(float) {
  constexpr float kAround = 14;
  bool isShown = chosen && isInFront(*chosen);  // else it comes back with it
  if (frame) frame->setActive(isShown);
  if (!isShown) return;
  Object* root = chosen.get();
  while (!root->get<Canvas>()) root = root->parent();
  if (!frame || frame->parent() != root) {
    if (frame) destroy(*frame);
    frame = instantiate(Template::named("Kit/KeyFrame"), root);
  }
  auto corners = rectOf(*chosen).corners();
  Rect& rect = rectOf(*frame);
  rect.size = glm::min(vec2(glm::length(corners[1] - corners[0]), glm::length(corners[3] - corners[0])) + kAround, canvasSize());
  rect.goTo(rectOf(*chosen).middle());
  frame->toFront();
}
