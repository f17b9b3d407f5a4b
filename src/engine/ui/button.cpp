/*
 * Shrinks buttons under a finger, acts on their clicks, and builds toggles and tabs on that.
 * Toggle::press() adds a change of state to a button's press; the toggle's changed event then
 * reaches Tabs::select(), which sets the other toggles and shows the page. This circle ends
 * because Toggle::set() does nothing when the state is the same.
 */
#include "engine/ui/button.h"

#include "engine/ui/kit.h"

COMPONENT(Button, Component, interactable, pressedScale, disabledTint)
COMPONENT(Toggle, Button, on, staysOn, onMark, offMark)
COMPONENT(Tabs, Component, selected, pages)

Event<Button&>& anyButtonPressed() {
  static Event<Button&> event;
  return event;
}

// --- buttons -----------------------------------------------------------------------------------------------------------------------------
void Button::press() {
  if (!interactable) return;
  // A listener may destroy the button; self then turns false, and click() isn't called on a dead
  // object.
  Ref<Button> self = this;
  anyButtonPressed()(*this);
  if (self) click();
}
void Button::clicked(const Touch&) { press(); }
void Button::pressed(const Touch&) {
  ++fingers;
  if (interactable) shrink(true);
}
void Button::released(const Touch&) {
  // onDisable() forgets the fingers, so a release can come when the count is 0 already.
  fingers = std::max(0, fingers - 1);
  if (!fingers && !atRest) shrink(false);
}
void Button::entered(const Touch&) {
  if (fingers && interactable) shrink(true);
}
void Button::exited(const Touch&) {
  if (!atRest) shrink(false);
}
void Button::onDisable() {
  fingers = 0;
  if (atRest) return;
  motion.stop();
  atRest = true;
  object->setScale(rest);
}

void Button::shrink(bool down) {
  if (auto appear = get<Appear>()) appear->finish();  // its scale then isn't the one to come back to
  // The scale is remembered only at rest. A second press while the button grows back, say at 0.95,
  // would otherwise take that for the full size and leave the button smaller after each quick tap.
  if (atRest) rest = object->scale();
  atRest = false;
  motion.stop();
  motion = scaleTo(*object, down ? rest * pressedScale : rest, down ? 0.05f : 0.15f).ease(down ? Ease::OutQuad : Ease::OutBack).realTime();
  if (!down) motion.onEnd([self = Ref<Button>(this)] { self->atRest = true; });
}

// --- toggles -----------------------------------------------------------------------------------------------------------------------------
void Toggle::set(bool now) {
  if (on == now) return;
  on = now;
  show();
  changed(on);
}
void Toggle::press() {
  if (!interactable) return;
  Ref<Toggle> self = this;
  Button::press();
  if (self) set(staysOn || !on);
}
void Toggle::show() {
  if (onMark) onMark->setActive(on);
  if (offMark) offMark->setActive(!on);
}

// --- tabs --------------------------------------------------------------------------------------------------------------------------------
std::vector<Toggle*> Tabs::toggles() const {
  std::vector<Toggle*> all;
  for (Object* child : object->children())
    if (auto toggle = child->get<Toggle>()) all.push_back(toggle);
  return all;
}
void Tabs::onCreate() {
  std::vector<Toggle*> all = toggles();
  for (int i = 0; i < int(all.size()); ++i) {
    all[i]->staysOn = true;
    // The index counts only children that have a Toggle, in their order, and pages must follow the
    // same order.
    all[i]->changed.listen(*this, [this, i](bool on) {
      if (on) select(i);
    });
  }
  show();
}
void Tabs::select(int index) {
  if (selected == index) return show();
  // Stored before show(), whose calls to set() come back here through the toggle's event.
  selected = index;
  show();
  changed(index);
}
void Tabs::show() {
  std::vector<Toggle*> all = toggles();
  for (int i = 0; i < int(all.size()); ++i) all[i]->set(i == selected);
  for (int i = 0; i < int(pages.size()); ++i)
    if (pages[i]) pages[i]->setActive(i == selected);
}
