/*
 * Fills lists with objects made from one example. CopyList keeps a copy for each item and hides
 * the surplus. RecycleList sizes the scrolled content for all items but holds cells only for the
 * lines in the window: update moves cells that left it from live to spare, then takes spare ones,
 * or new ones, for the indexes that came in. show sets the count and starts from the top; after
 * that onLateFrame follows the scrolling.
 */
#include "engine/ui/lists.h"

#include "engine/core/template.h"
#include "engine/ui/scroll_view.h"

COMPONENT(CopyList, Component)
COMPONENT(RecycleList, Component, cell, spacing, padding, lanes)

// --- copies of the first child -----------------------------------------------------------------------------------------------------------
void CopyList::onCreate() {
  if (!object->children().empty()) object->children()[0]->setActive(false);
}
void CopyList::show(int count, const std::function<void(Object&, int)>& fill) {
  if (object->children().empty()) throw std::logic_error(object->path() + " has no child to copy");
  Object& example = *object->children()[0];
  example.setActive(false);
  // The example is child 0, so 3 items need 4 children and item i is child i + 1. Surplus copies
  // are kept hidden and serve again when the count grows.
  count_ = std::max(0, count);
  while (int(object->children().size()) <= count_) instantiate(example, object);
  for (int i = 0; i + 1 < int(object->children().size()); ++i) {
    Object& each = *object->children()[i + 1];
    each.setActive(i < count_);
    if (i < count_ && fill) fill(each, i);
  }
}
Object& CopyList::item(int index) const { return *object->children().at(index + 1); }

// --- cells that are used again -----------------------------------------------------------------------------------------------------------
void RecycleList::onCreate() {
  view = get<ScrollView>();
  if (cell) cell->object->setActive(false);
}
// At least 1, because update divides by it. Needs view and cell to be there.
float RecycleList::step() const { return std::max(1.0f, view->vertical ? cell->size.y + spacing.y : cell->size.x + spacing.x); }

void RecycleList::show(int count) {
  if (!view) view = get<ScrollView>();
  if (!view || !view->content || !cell) throw std::logic_error(object->path() + " needs a ScrollView with Content and a Cell in it");
  cell->object->setActive(false);
  count_ = std::max(0, count);
  // Rounded up: 7 items in 3 lanes make 9 / 3 = 3 lines. lanes has to be 1 or more.
  int rows = (count_ + lanes - 1) / lanes;
  float length = rows * step();
  Rect& content = *view->content;
  if (view->vertical) {
    content.anchors = {{0, 1}, {1, 1}};
    // length has a gap after every line, and the last one is taken off: 3 lines of 50 with gaps of
    // 10 are 180 - 10 = 170, plus padding.
    content.size.y = std::max(0.0f, length - spacing.y) + padding.y + padding.w;
  } else {
    content.anchors = {{0, 0}, {0, 1}};
    content.size.x = std::max(0.0f, length - spacing.x) + padding.x + padding.z;
  }
  view->scrollTo({0, 0});
  refill();
}
void RecycleList::refill() { update(true); }
void RecycleList::jumpTo(int index, float seconds) {
  float to = index / lanes * step();
  view->scrollTo(view->vertical ? vec2(0, to) : vec2(to, 0), seconds);
  update();
}
Object* RecycleList::at(int index) const {
  auto found = live.find(index);
  return found == live.end() ? nullptr : found->second.get();
}
void RecycleList::onLateFrame(float) {
  if (count_) update();
}

Object& RecycleList::newCell() {
  while (!spare.empty()) {
    Ref<Object> used = spare.back();
    spare.pop_back();
    // A spare cell may have been destroyed meanwhile; its empty reference is dropped and the next
    // one tried.
    if (used) return *used;
  }
  return instantiate(*cell->object, view->content->object);
}

void RecycleList::put(Rect& rect, int index) const {
  int line = index / lanes, lane = index % lanes;
  // Lanes lie evenly about the middle: -1, 0, 1 for three, -0.5 and 0.5 for two. A single lane
  // keeps the anchors that the cell has across the list.
  float side = lane - (lanes - 1) / 2.0f;
  rect.pivot.reset();
  if (view->vertical) {
    rect.anchors.min.y = rect.anchors.max.y = 1;
    rect.at.y = -(padding.w + line * step());
    if (lanes > 1) rect.anchors.min.x = rect.anchors.max.x = 0.5f, rect.at.x = side * (cell->size.x + spacing.x);
  } else {
    rect.anchors.min.x = rect.anchors.max.x = 0;
    rect.at.x = padding.x + line * step();
    if (lanes > 1) rect.anchors.min.y = rect.anchors.max.y = 0.5f, rect.at.y = -side * (cell->size.y + spacing.y);
  }
  rect.place();
}

void RecycleList::update(bool anew) {
  vec2 window = rectOf(*object).fullSize();
  float from = view->vertical ? view->offset().y - padding.w : view->offset().x - padding.x;
  float length = view->vertical ? window.y : window.x;
  int lines = (count_ + lanes - 1) / lanes;
  // With a step of 60, a window of 200 that starts at 130 shows lines floor(2.17) = 2 to ceil(5.5)
  // - 1 = 5. The clamps hold when the view is pulled past either end.
  int firstLine = std::clamp(int(std::floor(from / step())), 0, std::max(0, lines - 1));
  int lastLine = std::clamp(int(std::ceil((from + length) / step())) - 1, firstLine, std::max(0, lines - 1));
  int first = count_ ? firstLine * lanes : -1, last = count_ ? std::min(count_, (lastLine + 1) * lanes) - 1 : -1;
  if (first == first_ && last == last_ && !anew) return;
  first_ = first;
  last_ = last;
  // Cells are put away before any is asked for, so those that leave serve the new lines in the
  // same pass.
  for (auto each = live.begin(); each != live.end();) {
    bool stays = each->second && each->first >= first && each->first <= last;
    if (!stays && each->second) each->second->setActive(false), spare.push_back(each->second);
    each = stays ? std::next(each) : live.erase(each);
  }
  for (int i = std::max(0, first); i <= last; ++i) {
    bool stays = live.count(i);  // a cell that is seen stays where it is: the player may be pressing it
    if (stays && !anew) continue;
    Object& now = stays ? *live[i] : newCell();
    live[i] = &now;
    now.name = std::to_string(i);
    put(rectOf(now), i);
    now.setActive(true);
    if (fill) fill(now, i);
  }
  // Not reached when the range stayed the same, unless by a refill; listeners find the cells
  // already filled.
  scrolled();
}
