/*
 * Fills the bar and counts the seconds down until the film ends, by itself or by the close button,
 * and tells onEnd which it was.
 */
#include "ads/film.h"

#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

COMPONENT(FilmCtr, Component, length, progress, left, close)

void FilmCtr::onCreate() {
  began = realTime();
  close->click.listen(*this, [this] { end(realTime() - began >= length); });
}
void FilmCtr::onFrame(float) {
  float passed = float(realTime() - began);
  progress->amount = std::min(1.0f, passed / length);
  left->text = passed < length ? std::to_string(int(std::ceil(length - passed))) : "";
  // The full bar stays for one second: a film of 3 ends at 4.
  if (passed >= length + 1) end(true);
}
void FilmCtr::end(bool watched) {
  destroy(*object);
  // Emptied before the call, so a second end reports nothing.
  if (auto call = std::exchange(onEnd, nullptr)) call(watched);
}
