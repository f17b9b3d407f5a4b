/*
 * Keeps one shared record of the player's input, which others fill during a frame and the game
 * reads. Each control has a bit for each source, so letting go in one source leaves the others'
 * hold alone. beginFrame turns the current state into the previous one and clears what counts for
 * one frame only.
 */
#include "engine/input/input.h"

#include "engine/core/type.h"

ENUM(Control, left, right, up, down, fire, special, back)

Input& input() {
  static Input all;
  return all;
}

bool Input::keyPressed(std::string_view name) const { return std::find(keysPressed.begin(), keysPressed.end(), name) != keysPressed.end(); }

const Pointer* Input::pointer(int id) const {
  auto found = std::find_if(pointers.begin(), pointers.end(), [&](const Pointer& p) { return p.id == id; });
  return found == pointers.end() ? nullptr : &*found;
}

void Input::hold(Control c, Source source, bool held) {
  int i = int(c);
  // A key pressed and let go within one frame stays held until beginFrame, so pressed() shows
  // first and released() a frame later.
  bool isNew = source == keys && (held_[i] & source) && !(before_[i] & source);  // the frame has yet to see it
  ending_[i] &= ~source;
  if (held)
    held_[i] |= source;
  else if (isNew)
    ending_[i] |= source;
  else
    held_[i] &= ~source;
}
void Input::beginFrame() {
  std::copy(std::begin(held_), std::end(held_), before_);
  for (int i = 0; i < 7; ++i) held_[i] &= ~std::exchange(ending_[i], 0);
  std::erase_if(pointers, [](const Pointer& p) { return p.lifted; });
  for (Pointer& p : pointers) p.pressed = p.released = false, p.wheel = 0;
  keysPressed.clear();
  typed.clear();
}
// The reference holds only until the list of pointers changes.
Pointer& Input::movePointer(int id, vec2 at) {
  if (!pointer(id)) pointers.push_back({id});
  Pointer& moved = const_cast<Pointer&>(*pointer(id));
  moved.at = at;
  return moved;
}
void Input::pressPointer(int id, vec2 at, bool held) {
  Pointer& p = movePointer(id, at);
  (held ? p.pressed : p.released) = held != p.held || p.pressed;
  p.held = held;
  p.lifted = false;
}
void Input::liftPointer(int id) {
  const Pointer* p = pointer(id);
  if (!p) return;
  pressPointer(id, p->at, false);
  movePointer(id, p->at).lifted = true;
}
