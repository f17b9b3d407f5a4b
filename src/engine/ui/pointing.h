// Pointers on the user interface. Each finger goes to the topmost element under it, and from there up to the nearest object that takes it.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"

struct Touch {
  int pointer = 0;
  vec2 at{0, 0}, start{0, 0}, moved{0, 0};  // canvas points; moved: since the last frame
  bool inside = true;                       // still over the object that it went down on
};

// For components that take pointers. All of one object hear the same.
class PointerTaker {
 public:
  virtual ~PointerTaker() = default;
  virtual bool takesPresses() const { return true; }
  virtual bool takesDrag(vec2 way) const;          // then a press that moves away ends for what lies on it; follows one finger at a time
  virtual bool slidesOn() const { return false; }  // a finger that slides onto another one of these presses that instead

  virtual void pressed(const Touch&) {}
  virtual void released(const Touch&) {}  // also when somebody took it over as a drag
  virtual void clicked(const Touch&) {}   // released where it was pressed
  virtual void entered(const Touch&) {}
  virtual void exited(const Touch&) {}
  virtual void dragBegan(const Touch&) {}
  virtual void dragged(const Touch&) {}
  virtual void dragEnded(const Touch&) {}
  virtual bool wheel(float) { return false; }  // true: it was of use
};

// Lets any element tell what pointers do to it: buttons that are held, previews, areas to drag in.
class PointerEvents final : public Component, public PointerTaker {
 public:
  Event<const Touch&> down, up, enter, exit, click, drag;

  bool takesDrag(vec2) const override { return !drag.empty(); }
  void pressed(const Touch& t) override { down(t); }
  void released(const Touch& t) override { up(t); }
  void clicked(const Touch& t) override { click(t); }
  void entered(const Touch& t) override { enter(t); }
  void exited(const Touch& t) override { exit(t); }
  void dragged(const Touch& t) override { drag(t); }
};

std::vector<Object*> elementsAt(vec2 screen);        // topmost first
bool isOnTopAt(vec2 screen, const Object& element);  // it, or what lies on it
bool pointerOnUi(int pointer = 0);                   // over an element, or went down on one: no business of the game behind

// What a player sees, for whoever plays by it. middle is in pixels.
struct Sight {
  Ref<Object> object;  // none: it isn't on screen
  vec2 middle{0, 0};
  std::string coveredBy;  // what a tap there would reach instead
  bool disabled = false;  // a button that does nothing now
};
Sight findByText(std::string_view text);
Sight findByPath(std::string_view path);  // "MainUI/Play": objects in between may be left out

void pointAtUi();  // once a frame, after the input was filled
