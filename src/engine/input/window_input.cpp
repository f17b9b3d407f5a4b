#include "engine/input/window_input.h"

#include <SDL.h>

#include "engine/core/world.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/ui/input_field.h"

static const std::pair<SDL_Scancode, Control> kKeys[] = {
    {SDL_SCANCODE_A, Control::left},      {SDL_SCANCODE_LEFT, Control::left},   {SDL_SCANCODE_D, Control::right},
    {SDL_SCANCODE_RIGHT, Control::right}, {SDL_SCANCODE_W, Control::up},        {SDL_SCANCODE_UP, Control::up},
    {SDL_SCANCODE_S, Control::down},      {SDL_SCANCODE_DOWN, Control::down},   {SDL_SCANCODE_F, Control::fire},
    {SDL_SCANCODE_SPACE, Control::fire},  {SDL_SCANCODE_RETURN, Control::fire}, {SDL_SCANCODE_KP_ENTER, Control::fire},
    {SDL_SCANCODE_G, Control::special},   {SDL_SCANCODE_ESCAPE, Control::back}, {SDL_SCANCODE_AC_BACK, Control::back}};

// A control is held while any of its keys is. By what was reported, not by how they are now: a short tap would be missed.
static void takeKey(const SDL_KeyboardEvent& key) {
  static std::set<SDL_Scancode> down;
  if (key.repeat) return;
  if (key.type == SDL_KEYDOWN && !(key.keysym.mod & KMOD_ALT) && !typingText())
    down.insert(key.keysym.scancode);
  else
    down.erase(key.keysym.scancode);
  bool held[7] = {};
  for (auto& [code, control] : kKeys) held[int(control)] |= down.contains(code) && !typingText();
  for (int i = 0; i < 7; ++i) input().hold(Control(i), Input::keys, held[i]);
}

// Held, it leads on through a list or a text.
static bool leads(SDL_Keycode key) {
  return key == SDLK_LEFT || key == SDLK_RIGHT || key == SDLK_UP || key == SDLK_DOWN || key == SDLK_DELETE;
}

// Digits go by their place: some languages have letters there.
static std::string nameOf(const SDL_Keysym& key) {
  bool isDigit = key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0;
  return isDigit ? SDL_GetScancodeName(key.scancode) : SDL_GetKeyName(key.sym);
}

// The system numbers fingers as it likes. Ours have the lowest number that is free in this frame.
static std::map<SDL_FingerID, int> fingers;
static int freeNumber() {
  auto isBusy = [](const Pointer* p) { return p && (p->held || p->released); };
  int number = 0;
  while (isBusy(input().pointer(number))) ++number;
  return number;
}

static vec2 fromTop(float x, float y) { return {x, screen().size().y - y}; }

// Nobody should lose a battle that can't be seen.
static void setAway(bool away) {
  static Freeze freeze;
  world().appPause(away);
  away ? freeze.hold() : freeze.release();
}

static void take(const SDL_Event& e) {
  Input& in = input();
  // Windows count in their own units, which on some displays are larger than pixels.
  auto mouse = [](int x, int y) {
    int w = 1, h = 1;
    if (SDL_Window* window = SDL_GetMouseFocus()) SDL_GetWindowSize(window, &w, &h);
    return fromTop(x * screen().size().x / w, y * screen().size().y / h);
  };
  auto finger = [&](const SDL_TouchFingerEvent& t) { return fromTop(t.x * screen().size().x, t.y * screen().size().y); };
  switch (e.type) {
    case SDL_MOUSEMOTION:
      if (e.motion.which != SDL_TOUCH_MOUSEID) in.movePointer(0, mouse(e.motion.x, e.motion.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (e.button.which != SDL_TOUCH_MOUSEID && e.button.button == SDL_BUTTON_LEFT)
        in.pressPointer(0, mouse(e.button.x, e.button.y), e.type == SDL_MOUSEBUTTONDOWN);
      break;
    case SDL_MOUSEWHEEL:
      in.movePointer(0, mouse(e.wheel.mouseX, e.wheel.mouseY)).wheel += e.wheel.preciseY;
      break;
    case SDL_FINGERDOWN:
      in.pressPointer(fingers[e.tfinger.fingerId] = freeNumber(), finger(e.tfinger), true);
      break;
    case SDL_FINGERMOTION:
      in.movePointer(fingers[e.tfinger.fingerId], finger(e.tfinger));
      break;
    case SDL_FINGERUP:
      in.movePointer(fingers[e.tfinger.fingerId], finger(e.tfinger));
      in.liftPointer(fingers[e.tfinger.fingerId]);
      fingers.erase(e.tfinger.fingerId);
      break;
    case SDL_KEYUP:
      takeKey(e.key);
      break;
    case SDL_KEYDOWN:
      takeKey(e.key);
      if (e.key.keysym.sym == SDLK_BACKSPACE) in.typed += '\b';
      if (e.key.keysym.sym == SDLK_RETURN || e.key.keysym.sym == SDLK_KP_ENTER) in.typed += '\n';
      if (!e.key.repeat || leads(e.key.keysym.sym))
        in.keysPressed.push_back((e.key.keysym.mod & KMOD_ALT ? "Alt+" : "") + nameOf(e.key.keysym));
      break;
    case SDL_TEXTINPUT:
      in.typed += e.text.text;
      break;
    case SDL_WINDOWEVENT:
      if (e.window.event == SDL_WINDOWEVENT_MINIMIZED || e.window.event == SDL_WINDOWEVENT_HIDDEN) setAway(true);
      if (e.window.event == SDL_WINDOWEVENT_RESTORED || e.window.event == SDL_WINDOWEVENT_SHOWN) setAway(false);
      break;
    default:
      break;
  }
}

void followWindow() { screen().onEvent = take; }
