// Menus without a pointer: arrows lead a frame from button to button, beginning on the one that the screen is about, and Enter presses it.
// In a fight, and while the player types, these keys are something else.
#include "engine/core/template.h"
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
  void go(vec2 way);
  bool scroll(vec2 way);
  void choose(Object* button);

  Ref<Object> chosen, frame;
  Ref<ScrollView> scrolled;  // just now: what came in where the chosen one was is chosen next
  vec2 before{0, 0};
};
COMPONENT(KeyFrame, Component)

static bool canBePressed(Object& object) {
  if (auto button = object.get<Button>()) return button->running() && button->interactable;
  auto field = object.get<InputField>();
  return field && field->running();
}
// A tap on its middle would reach it.
static bool isReachable(Object& object) {
  if (!canBePressed(object)) return false;
  std::vector<Object*> there = elementsAt(canvasToScreen(rectOf(object).middle()));
  for (Object* top = there.empty() ? nullptr : there.front(); top; top = top->parent())
    if (canBePressed(*top) || top == &object) return top == &object;
  return false;
}
static void collect(Object& from, std::vector<Object*>& all) {
  if (!from.activeInTree()) return;
  if (isReachable(from)) all.push_back(&from);
  for (Object* child : from.children()) collect(*child, all);
}
static std::vector<Object*> reachable() {
  std::vector<Object*> all;
  for (Canvas* canvas : canvasesShown()) collect(*canvas->object, all);
  std::ranges::sort(all);
  all.erase(std::unique(all.begin(), all.end()), all.end());
  return all;
}

void KeyFrame::onFrame(float) {
  constexpr std::pair<const char*, vec2> kWays[] = {{"Left", {-1, 0}}, {"Right", {1, 0}}, {"Up", {0, 1}}, {"Down", {0, -1}}};
  Input& keys = input();
  bool isAway = UIManager::Instance()->inFight() || std::ranges::any_of(keys.pointers, &Pointer::pressed);
  if (Ref<ScrollView> list = std::exchange(scrolled, nullptr)) {
    auto distance = [&](Object* button) {
      return button->getInParents<ScrollView>() == list.get() ? glm::length(rectOf(*button).middle() - before) : INFINITY;
    };
    std::vector<Object*> all = reachable();
    if (auto next = std::ranges::min_element(all, {}, distance); next != all.end()) choose(*next);
  }
  if (isAway || (chosen && !isReachable(*chosen))) choose(nullptr);
  if (isAway || typingText()) return;
  for (auto& [key, way] : kWays)
    if (keys.keyPressed(key)) go(way);
  bool pressed = keys.keyPressed("Return") || keys.keyPressed("Keypad Enter") || keys.keyPressed("Space");
  if (!chosen || !pressed) return;
  keys.keysPressed.clear();  // one press, one button
  Ref<Object> button = chosen;
  if (auto field = button->get<InputField>())
    field->edit();
  else
    button->get<Button>()->press();
}

void KeyFrame::go(vec2 way) {
  std::vector<Object*> all = reachable();
  auto best = [&](auto cost) {
    Object* found = nullptr;
    float least = INFINITY;
    for (Object* button : all)
      if (float now = cost(*button); now < least) least = now, found = button;
    return found;
  };
  if (!chosen) {
    auto isMain = [](Object& button) {
      auto main = button.get<MainButton>();
      return main && main->running();
    };
    return choose(best([&](Object& button) { return glm::length(rectOf(button).middle()) + (isMain(button) ? 0.0f : 10'000.0f); }));
  }
  vec2 from = rectOf(*chosen).middle();
  ScrollView* list = chosen->getInParents<ScrollView>();
  auto further = [&](Object& button) {
    constexpr float kAside = 2.5f, kLeast = 8;
    vec2 step = rectOf(button).middle() - from;
    float ahead = glm::dot(step, way), aside = std::abs(glm::dot(step, vec2(-way.y, way.x)));
    return &button == chosen.get() || ahead < kLeast || aside > ahead * 4 ? INFINITY : ahead + kAside * aside;
  };
  Object* next = best(further);
  bool leavesList = list && (!next || next->getInParents<ScrollView>() != list);
  if (leavesList && scroll(way)) return;
  if (next) choose(next);
}
// What lies beyond the edge of a list comes in first.
bool KeyFrame::scroll(vec2 way) {
  ScrollView& list = *chosen->getInParents<ScrollView>();
  vec2 size = rectOf(*chosen).fullSize() + vec2(40), step(way.x * size.x, -way.y * size.y);
  vec2 to = glm::clamp(list.offset() + step, vec2(0), list.range());
  if (glm::length(to - list.offset()) < 1) return false;
  before = rectOf(*chosen).middle();
  list.scrollTo(to);
  scrolled = &list;
  return true;
}

void KeyFrame::choose(Object* button) {
  chosen = button;
  if (frame) frame->setActive(false);
  if (!button) return;
  Object* root = button;
  while (!root->get<Canvas>()) root = root->parent();
  if (!frame || frame->parent() != root) frame = instantiate(Template::named("Kit/KeyFrame"), root);
  frame->setActive(true);
}
void KeyFrame::onLateFrame(float) {
  constexpr float kAround = 14;
  if (!chosen || !frame) return;
  auto corners = rectOf(*chosen).corners();
  Rect& rect = rectOf(*frame);
  rect.size = vec2(glm::length(corners[1] - corners[0]), glm::length(corners[3] - corners[0])) + kAround;
  rect.goTo(rectOf(*chosen).middle());
  frame->toFront();
}
