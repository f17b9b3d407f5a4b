/*
 * Places an object's children in lines and, where asked, sizes the object by them. arrange first
 * compares a hash of its inputs with the one kept from its last run, then splits the children into
 * lines, measures them, settles its own size and places the children from the top line down.
 * spaceFor is the question from the other side: how much one child may take beside its siblings.
 */
#include "engine/ui/layout.h"

#include <bit>

ENUM(Flow, row, column, grid)
COMPONENT(Layout, Component, flow, spacing, padding, align, cell, columns, rows, fill, fitWidth, fitHeight)

template <class Call>
static void eachArranged(const Object& object, Call call) {
  for (Object* child : object.children())
    if (Rect* rect = findRect(*child); rect && child->active() && !rect->loose) call(*rect);
}
static std::vector<Rect*> arrangedChildren(const Object& object) {
  std::vector<Rect*> all;
  eachArranged(object, [&](Rect& rect) { all.push_back(&rect); });
  return all;
}

// All that the result depends on, as one number.
size_t Layout::state(vec2 full) const {
  size_t sum = 1;
  auto mix = [&](size_t value) { sum = (sum ^ value ^ sum >> 32) * 1099511628211u; };
  // bit_cast wants values of exactly four bytes, so the bools go in as int.
  auto add = [&](auto... values) { (mix(std::bit_cast<uint32_t>(values)), ...); };
  add(full.x, full.y, int(flow), spacing.x, spacing.y, padding.x, padding.y, padding.z, padding.w, align.min.x, align.min.y);
  add(cell.x, cell.y, columns, rows, int(fill), int(fitWidth), int(fitHeight));
  eachArranged(*object, [&](Rect& child) {
    vec2 size = child.sizeIn(full);
    // The address makes a new order count, even among children of equal size.
    mix(reinterpret_cast<size_t>(&child));
    add(size.x, size.y);
  });
  return sum;
}

// A row is one line; a column is a line for each child; a grid breaks.
std::vector<Layout::Line> Layout::lines(vec2 room) const {
  std::vector<Rect*> all = arrangedChildren(*object);
  size_t most = flow == Flow::row ? all.size() : 1;
  if (flow == Flow::grid && !all.empty()) {
    float width = cell.x > 0 ? cell.x : all[0]->size.x;
    // The last cell needs no gap after it, so one is added to the room, and 0.5 forgives rounding.
    // Cells of 100 with gaps of 10 in a room of 320: 330.5 / 110 gives 3.
    most = columns > 0 ? columns : std::max(1, int((room.x + spacing.x + 0.5f) / (width + spacing.x)));
    // Ten children in 2 rows need (10 + 1) / 2 = 5 to a line, even if only 3 would fit.
    if (rows > 0) most = std::max(most, (all.size() + rows - 1) / rows);
  }
  std::vector<Line> found;
  for (size_t i = 0; i < all.size(); i += most) found.emplace_back(all.begin() + i, all.begin() + std::min(all.size(), i + most));
  return found;
}

bool Layout::arrange(vec2 full) {
  if (state(full) == arranged) return false;
  Rect& own = rectOf(*object);
  vec2 room = full - edges();
  std::vector<Line> all = lines(room);
  // Starts one gap below zero, as each line adds a gap before itself; with no lines the clamp
  // further down makes it 0.
  vec2 used(0, -spacing.y);
  std::vector<vec2> sizes;  // of the lines
  for (Line& line : all) {
    vec2 size(-spacing.x, 0);
    for (Rect* child : line) {
      vec2 wanted = flow == Flow::grid && cell != vec2(0) ? cell : child->sizeIn(full);
      if (fill && flow == Flow::row) wanted.y = room.y;
      if (fill && flow == Flow::column) wanted.x = room.x;
      // Two lines in a room of 100 with a gap of 10 get 110 / 2 - 10 = 45 each.
      if (fill && flow == Flow::grid) wanted.y = (room.y + spacing.y) / all.size() - spacing.y;
      child->anchors = {};
      child->pivot.reset();
      child->size = wanted;
      size = {size.x + spacing.x + wanted.x, std::max(size.y, wanted.y)};
    }
    sizes.push_back(size);
    used = {std::max(used.x, size.x), used.y + spacing.y + size.y};
  }
  used = glm::max(used, vec2(0));
  if (fitWidth) own.size.x = used.x + edges().x;
  if (fitHeight) own.size.y = used.y + edges().y;
  own.place();
  full = own.shown.size;
  vec2 from = full * -0.5f + vec2(padding.x, padding.y), spare = full - edges();

  // At align.min.y 1 the lines start at the upper padding, at 0 the last one ends on the lower.
  float top = from.y + spare.y - (spare.y - used.y) * (1 - align.min.y);
  for (size_t i = 0; i < all.size(); ++i) {
    float x = from.x + (spare.x - sizes[i].x) * align.min.x;
    for (Rect* child : all[i]) {
      float lower = top - sizes[i].y + (sizes[i].y - child->size.y) * align.min.y;
      child->at = {x + child->size.x / 2, lower + child->size.y / 2};
      child->placeIn(full);
      x += child->size.x + spacing.x;
    }
    top -= sizes[i].y + spacing.y;
  }
  // Taken again because this run has changed the sizes that go into it; the earlier number would
  // cause another run.
  arranged = state(full);
  return true;
}

vec2 Layout::spaceFor(const Rect& child) const {
  vec2 full = rectOf(*object).fullSize(), room = full - edges();
  eachArranged(*object, [&](Rect& other) {
    if (&other == &child) return;
    if (flow == Flow::row) room.x -= other.sizeIn(full).x + spacing.x;
    if (flow == Flow::column) room.y -= other.sizeIn(full).y + spacing.y;
  });
  if (flow == Flow::grid && cell != vec2(0)) room = cell;
  // A side that is fitted to the children can't limit them, so it counts as endless. The others
  // are at least 1, even when the siblings take more than there is.
  return {fitWidth ? 1e6f : std::max(1.0f, room.x), fitHeight ? 1e6f : std::max(1.0f, room.y)};
}
