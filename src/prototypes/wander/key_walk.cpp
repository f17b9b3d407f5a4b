// "keys" leads the frame that arrows move over the whole screen as it is now, into its lists too, and fails with the buttons that a tap
// reaches and the frame never does.
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/stage.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rect.h"
#include "engine/ui/scroll_view.h"

namespace {
constexpr const char* kArrows[] = {"Down", "Right", "Up", "Left"};

class KeyWalk {
 public:
  bool frame();  // true when the frame has been everywhere

 private:
  using Place = std::string;
  struct Ways {
    std::optional<Place> to[4];
  };
  void look();
  Place placeOf(Object& button) const;
  int nextArrow() const;
  std::string missed() const;

  std::map<Place, Ways> been;  // with what it had beside it
  std::set<Place> seen, reached;
  std::map<std::string, float> rest;  // of each list: how much of it never came in
  Place at;
  float scrolled = 0;  // all lists together
  int arrow = -1, presses = 0, frames = 0;
};

bool takesTap(const Object& object) {
  if (auto button = object.get<Button>()) return button->running() && button->interactable;
  auto field = object.get<InputField>();
  return field && field->running();
}
// Wherever on it a finger might come down. Behind the rest "tap anywhere" doesn't count.
bool canBeTapped(Object& object) {
  if (rectOf(object).fullSize().x >= canvasSize().x) return false;
  auto corners = rectOf(object).corners();
  for (float x : {0.5f, 0.2f, 0.8f})
    for (float y : {0.5f, 0.2f, 0.8f}) {
      std::vector<Object*> there = elementsAt(canvasToScreen(corners[0] + (corners[1] - corners[0]) * x + (corners[3] - corners[0]) * y));
      Object* top = there.empty() ? nullptr : there.front();
      while (top && top != &object && !takesTap(*top)) top = top->parent();
      if (top == &object) return true;
    }
  return false;
}

// A list's cells are the same ones again further down: they go by where they stand in it.
KeyWalk::Place KeyWalk::placeOf(Object& button) const {
  std::string name = button.path();
  if (auto list = button.get<ScrollView>()) name += " " + std::to_string(int(list->offset().x + list->offset().y));
  for (Object* o = &button; o; o = o->parent())
    if (auto list = o->get<ScrollView>(); list && o != &button && list->content) {
      vec2 in = rectOf(button).middle() - list->content->middle();
      return o->path() + " " + button.name + " " + std::to_string(std::lround(in.x / 20)) + " " + std::to_string(std::lround(in.y / 20));
    }
  for (Object* o = &button; o->parent(); o = o->parent()) name += "." + std::to_string(o->sibling());
  return name;
}

void KeyWalk::look() {
  Object* frame = nullptr;
  for (Canvas* canvas : canvasesShown())
    if (Object* found = canvas->object->findChild("KeyFrame"); found && found->activeInTree()) frame = found;
  at.clear();
  scrolled = 0;
  int outsideLists = 0;  // some come and go with what a list shows; then the arrows lead elsewhere
  auto isFramed = [&](Object& object) {
    auto corners = rectOf(object).corners();
    vec2 around = frame ? rectOf(*frame).fullSize() - glm::abs(corners[2] - corners[0]) : vec2(-1);
    return around.x >= 0 && around.x < 30 && around.y >= 0 && around.y < 30 &&
           glm::length(rectOf(object).middle() - rectOf(*frame).middle()) < 3;
  };
  auto visit = [&](auto& self, Object& object) -> void {
    if (!object.activeInTree()) return;
    ScrollView* list = object.getInParents<Button>() ? nullptr : object.get<ScrollView>();
    if (list && isOnTopAt(canvasToScreen(rectOf(object).middle()), object)) {
      vec2 left = list->range() - list->offset();
      scrolled += list->offset().x + list->offset().y;
      float& least = rest.emplace(object.path(), INFINITY).first->second;
      least = std::min(least, left.x + left.y);
    }
    if ((list || object.get<Button>() || object.get<InputField>()) && isFramed(object)) at = placeOf(object);
    if (findRect(object) && takesTap(object)) {
      outsideLists += !object.getInParents<ScrollView>();
      if (Place place = placeOf(object); !seen.contains(place) && canBeTapped(object)) seen.insert(place);
    }
    for (Object* child : std::vector<Object*>(object.children())) self(self, *child);
  };
  for (Canvas* canvas : canvasesShown())
    if (!canvas->object->parent() || !canvas->object->parent()->getInParents<Canvas>()) visit(visit, *canvas->object);
  if (at.empty()) return;
  reached.insert(at);
  at += " of " + std::to_string(outsideLists);
}

// The way to the nearest place that has an arrow left to try.
int KeyWalk::nextArrow() const {
  std::map<Place, int> first{{at, -1}};
  std::vector<Place> next{at};
  for (size_t n = 0; n < next.size(); ++n) {
    Place place = next[n];
    auto known = been.find(place);
    for (int i = 0; i < 4; ++i) {
      int began = first[place] < 0 ? i : first[place];
      if (known == been.end() || !known->second.to[i]) return began;
      const Place& to = *known->second.to[i];
      if (first.emplace(to, began).second) next.push_back(to);
    }
  }
  return -1;
}

std::string KeyWalk::missed() const {
  constexpr float kRim = 60;
  std::string all;
  for (const Place& place : seen)
    if (!reached.contains(place)) all += "\n  " + place;
  for (auto& [list, left] : rest)
    if (left > kRim) all += "\n  the end of " + list;
  return all;
}

bool KeyWalk::frame() {
  constexpr int kMost = 4000, kBetween = 3;
  if (frames++ % kBetween) return false;
  Place from = at;
  float before = scrolled;
  look();
  bool onlyScrolled = from == at && scrolled != before;  // the same arrow leads further
  if (arrow >= 0 && !from.empty() && !onlyScrolled) been[from].to[arrow] = at;
  if (!at.empty()) been[at];
  arrow = nextArrow();
  if (arrow < 0 || ++presses > kMost) {
    if (std::string left = missed(); !left.empty()) throw std::runtime_error("the frame doesn't reach" + left);
    logInfo("keys: " + std::to_string(been.size()) + " places, " + std::to_string(presses) + " presses");
    return true;
  }
  input().keysPressed.push_back(kArrows[arrow]);
  return false;
}
}  // namespace

[[maybe_unused]] static const bool keyWords = [] {
  static std::optional<KeyWalk> walk;
  Robot::teachPlay("keys", [](const Robot::Words&, bool first) {
    if (first) walk.emplace();
    return walk->frame();
  });
  return true;
}();
