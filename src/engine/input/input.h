// What the player does: pointers (mouse or fingers), keys and the game's controls. Filled by the window or by the robot.
#pragma once
#include "engine/core/basics.h"

enum class Control { left, right, up, down, fire, special, back };

struct Pointer {
  int id = 0;     // 0 is the mouse or the first finger
  vec2 at{0, 0};  // pixels from the lower left
  bool held = false;
  bool pressed = false, released = false;  // in this frame
  bool lifted = false;                     // a finger left the glass: gone in the next frame
  float wheel = 0;                         // scrolled in this frame
};

struct Input {
  std::vector<Pointer> pointers;
  std::vector<std::string> keysPressed;  // in this frame, by SDL's names: "Escape", "F3", "Alt+Return"
  std::string typed;                     // text entered in this frame; "\b" takes a character away, "\n" ends it

  bool held(Control c) const { return held_[int(c)] != 0; }
  bool pressed(Control c) const { return held_[int(c)] && !before_[int(c)]; }
  bool released(Control c) const { return !held_[int(c)] && before_[int(c)]; }
  bool keyPressed(std::string_view name) const;
  const Pointer* pointer(int id = 0) const;  // none when it is neither held nor hovering

  // For whoever fills it. A control is held while any source holds it: keys, buttons on the screen, the robot.
  enum Source { keys = 1, buttons = 2, robot = 4 };
  void beginFrame();
  void hold(Control c, Source source, bool held);  // a key for a frame at least
  Pointer& movePointer(int id, vec2 at);
  void pressPointer(int id, vec2 at, bool held);
  void liftPointer(int id);

 private:
  uint8_t held_[7] = {}, before_[7] = {}, ending_[7] = {};  // ending: let go in the frame in which it was pressed
};
Input& input();
