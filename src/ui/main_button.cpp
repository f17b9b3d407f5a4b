/*
 * Lets keys press a button only where a tap on its middle would: it must be interactable, inside
 * the canvas and on top. MainButton also waits 0.6 s after it was enabled; KeyButton answers at
 * once.
 */
#include "ui/main_button.h"

#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rect.h"

static bool takesTap(const Component& of) {
  vec2 middle = of.get<Rect>()->middle();
  if (!of.get<Button>()->interactable || !Box::around(vec2(0), canvasSize()).contains(middle)) return false;
  return isOnTopAt(canvasToScreen(middle), *of.object);
}

bool enterPressed() { return input().keyPressed("Return") || input().keyPressed("Keypad Enter") || input().keyPressed("Space"); }

void MainButton::onEnable() { shown = realTime(); }
void MainButton::onFrame(float) {
  constexpr double kSeen = 0.6;  // whoever still fires with the same key hasn't read it
  if (!enterPressed() || typingText() || realTime() - shown < kSeen || !takesTap(*this)) return;
  // Cleared before the press, so that a button which the press brings up doesn't take the same key
  // in this frame.
  input().keysPressed.clear();  // one press, one button
  get<Button>()->press();
}
COMPONENT(MainButton, Component)

void KeyButton::onFrame(float) {
  if (input().keyPressed(key) && !typingText() && takesTap(*this)) get<Button>()->press();
}
COMPONENT(KeyButton, Component, key)
