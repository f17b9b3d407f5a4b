/*
 * Holds a flash as its end in game time; of overlapping calls the later end counts, so a short
 * flash never cuts a longer one.
 */
#include "engine/stage/drawable.h"

#include "engine/core/time.h"

ENUM(Sorting, sky, back, ground, object, effect, front)
COMPONENT(Drawable, Component, sorting, order)

void Drawable::flash(float seconds) { flashEnd = std::max(flashEnd, gameTime() + seconds); }
bool Drawable::flashing() const { return gameTime() < flashEnd; }
void flash(Object& all, float seconds) {
  for (Drawable* each : all.all<Drawable>()) each->flash(seconds);
}
