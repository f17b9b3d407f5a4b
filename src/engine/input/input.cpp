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

void Input::beginFrame() {
  std::copy(std::begin(held_), std::end(held_), before_);
  std::erase_if(pointers, [](const Pointer& p) { return p.id != 0 && !p.held; });
  for (Pointer& p : pointers) p.pressed = p.released = false, p.wheel = 0;
  keysPressed.clear();
  typed.clear();
}
void Input::movePointer(int id, vec2 at) {
  if (!pointer(id)) pointers.push_back({id});
  const_cast<Pointer*>(pointer(id))->at = at;
}
void Input::pressPointer(int id, vec2 at, bool held) {
  movePointer(id, at);
  Pointer& p = *const_cast<Pointer*>(pointer(id));
  (held ? p.pressed : p.released) = held != p.held || p.pressed;
  p.held = held;
}
void Input::liftPointer(int id) {
  if (const Pointer* p = pointer(id)) pressPointer(id, p->at, false);
}
