/*
 * Turns a finger's place into a value between low and high, and the value into the places of knob
 * and filled part; both directions keep half a knob free at the ends.
 */
#include "engine/ui/slider.h"

#include "engine/ui/rect.h"

COMPONENT(Slider, Component, low, high, value, whole, interactable, filled, knob)

void Slider::set(float to) {
  // min and max let low be the larger one, for a slider that runs backwards.
  to = std::clamp(whole ? std::round(to) : to, std::min(low, high), std::max(low, high));
  if (to == value) return;
  value = to;
  show();
  changed(value);
}
void Slider::follow(const Touch& touch) {
  if (!interactable) return;
  Rect& rect = rectOf(*object);
  // With a knob of 40 on a width of 400, x from -180 to 180 spans the values.
  float ends = knob ? knob->size.x / 2 : 0, half = rect.fullSize().x / 2 - ends;
  float x = object->toLocal(touch.at).x;
  if (half > 0) set(low + (high - low) * std::clamp((x + half) / (2 * half), 0.0f, 1.0f));
}
void Slider::show() {
  float part = high == low ? 0 : std::clamp((value - low) / (high - low), 0.0f, 1.0f);
  float inwards = (knob ? knob->size.x / 2 : 0) * (1 - 2 * part);  // the knob never sticks out
  if (knob) {
    knob->anchors = Anchors::at(part, 0.5f);
    knob->pivot = vec2(0.5f);
    knob->at.x = inwards;
    knob->place();
  }
  if (filled) {
    filled->anchors.max.x = part;
    // A negative margin reaches past the anchor, to the knob's middle.
    filled->margin.z = -inwards;
    filled->place();
  }
}
