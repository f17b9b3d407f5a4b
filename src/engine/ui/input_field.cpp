/*
 * Lets the player edit text in one field at a time; the shared edited says which. onFrame ends
 * editing on a press elsewhere or Escape, moves the caret by keys and passes typed letters to
 * type(), while show() brings label, placeholder and caret up to date. The caret is a byte offset,
 * moved by whole letters so that none is split.
 */
#include "engine/ui/input_field.h"

#include "engine/core/time.h"
#include "engine/core/utf8.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"

COMPONENT(InputField, Component, text, limit, typed, placeholder, caret)

static Ref<InputField> edited;
bool typingText() { return bool(edited); }
bool InputField::editing() const { return edited == this; }

void InputField::set(const std::string& now) {
  size_t end = 0;
  // Counts letters but cuts at bytes: with limit 3, "añbc" ends at byte 4, since ñ takes two.
  for (int i = 0; end < now.size() && (limit <= 0 || i < limit); ++i) end = letterAfter(now, end);
  at = end;
  // changed fires only for a real difference, so a listener that sets the same text again doesn't
  // go round in circles.
  if (text != now.substr(0, end)) {
    text = now.substr(0, end);
    changed(text);
  }
  show();
}
void InputField::edit() {
  if (editing()) return;
  // The former field ends first, so its ended listeners run while no field is edited.
  if (edited) edited->end();
  edited = this;
  at = text.size();
  moved = realTime();
  show();
}
void InputField::end() {
  if (!editing()) return;
  // Cleared before ended is fired: a listener that calls end() again, or disables the field, finds
  // nothing left to do.
  edited = nullptr;
  show();
  ended(text);
}

void InputField::type(const std::string& input) {
  std::string old = text;
  for (size_t i = 0; i < input.size() && editing();) {
    size_t next = letterAfter(input, i);
    std::string letter = input.substr(i, next - i);
    i = next;
    if (letter == "\n" || letter == "\r") {
      // Listeners hear of the last letters before they hear that editing ended.
      if (text != old) changed(text);
      return end();
    }
    if (letter == "\b") {
      size_t from = letterBefore(text, at);
      text.erase(from, at - from);
      at = from;
    } else if ((unsigned char)letter[0] >= ' ' && (limit <= 0 || letterCount(text) < limit)) {
      // Control characters don't get here. The cast to unsigned char lets through the bytes from
      // 128 up, which are negative where char is signed.
      text.insert(at, letter);
      at += letter.size();
    }
  }
  if (text != old) changed(text);
}

void InputField::clicked(const Touch& touch) {
  edit();
  if (!typed || text.empty()) return;
  constexpr float kLineFirst = 100;  // the nearest place in the tapped line, not the nearest of all
  vec2 tapped = typed->object->toLocal(touch.at);
  // Height counts a hundredfold: a place 300 to the side in the tapped line is nearer than one 4
  // above or below, which counts as 400.
  auto away = [&](size_t place) { return glm::length((caretPlace(place) - tapped) * vec2(1, kLineFirst)); };
  at = 0;
  for (size_t place = 0; place < text.size();) {
    place = letterAfter(text, place);
    if (away(place) < away(at)) at = place;
  }
  show();
}

void InputField::onFrame(float) {
  if (!editing()) return;
  const Input& now = input();
  for (const Pointer& p : now.pointers)
    if (p.pressed && !rectOf(*object).contains(p.at)) return end();
  if (now.keyPressed("Escape")) return end();
  size_t old = at;
  if (now.keyPressed("Left")) at = letterBefore(text, at);
  if (now.keyPressed("Right")) at = letterAfter(text, at);
  if (now.keyPressed("Home")) at = 0;
  if (now.keyPressed("End")) at = text.size();
  if (now.keyPressed("Delete") && at < text.size()) text.erase(at, letterAfter(text, at) - at), changed(text);
  if (!now.typed.empty()) type(now.typed);
  if (!editing()) input().keysPressed.clear();  // the Enter that ends it presses nothing else
  if (at != old) moved = realTime();
  show();
}

vec2 InputField::caretPlace(size_t place) const {
  const TextBlock& block = typed->block();
  const TextBlock::Glyph* near = nullptr;  // the one that the place lies in, or the last one before it
  for (const TextBlock::Glyph& glyph : block.glyphs)
    if (glyph.from <= int(place) && (!near || glyph.from > near->from)) near = &glyph;
  vec2 corner = typed->corner();
  if (text.empty() || !near) return {corner.x, 0};
  auto above = std::ranges::count_if(
      block.lines, [at = int(near - block.glyphs.data())](const TextBlock::Line& line) { return line.first + line.count <= at; });
  // The middle of the glyph's line: with two lines in a block 100 high and one line above, 75
  // below the corner.
  float y = corner.y - block.size.y * (float(above) + 0.5f) / float(block.lines.size());
  // Joined letters are one glyph: there it's a guess.
  auto lettersTo = [&](size_t end) { return float(letterCount(std::string_view(text).substr(near->from, end - near->from))); };
  // How far into the glyph the place lies: after the first of two joined letters it's 0.5, past
  // the glyph it's 1. Right-to-left glyphs count from their other side.
  float share = lettersTo(std::min(int(place), near->to)) / std::max(1.0f, lettersTo(near->to));
  return {corner.x + near->at.x + near->advance * (near->leftwards ? 1 - share : share), y};
}
void InputField::show() {
  // text is public and may have become shorter since the caret was placed.
  at = std::min(at, text.size());
  if (typed) typed->text = text;
  if (placeholder) placeholder->object->setActive(text.empty() && !editing());
  if (!caret || !typed) return;
  // Lit for 0.6 of each second, counted from the last move, so it stays visible while it travels.
  caret->setActive(editing() && std::fmod(realTime() - moved, 1.0) < 0.6);
  if (!caret->active()) return;
  Rect& rect = rectOf(*caret);
  rect.anchors = {};
  rect.pivot = vec2(0, 0.5f);
  rect.at = caretPlace(at);
}
