/*
 * Turns pass progress into one height, level plus filled share of the step, and draws the level
 * number, bar and point text from it. A rise is tweened and then announced, while a first showing
 * or a drop is set at once. The shown, goal and told fields carry that state between calls.
 */
#include "events/pass_progress.h"

#include "data/records.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/celebration.h"
#include "ui/text_mutil.h"

COMPONENT(PassProgress, Component, level, points, passed, fill, icon, delay)

static float heightOf(const tankPass::Progress& at) { return float(at.level) + std::min(1.0f, float(at.points) / float(at.step)); }

void PassProgress::show(const EventData& event) {
  constexpr float kFirst = 0.3f, kEach = 0.25f;
  if (!object->activeInTree()) return;
  tankPass::Progress now = tankPass::progress(event);
  float height = heightOf(now);
  last = int(event.EventGifts.size()) - 1;
  if (icon) icon->picture = ItemData::GetIcon(event.eventCollectionUse);
  points->text = std::to_string(now.points) + "/" + std::to_string(now.step);
  // The id is stored even when nothing else changes. An unchanged goal returns early, so repeated
  // calls don't restart a running tween.
  bool isNew = std::exchange(pass, event.eventId) != event.eventId;
  if (!isNew && height == goal) return;
  if (isNew || height < shown) return put(height);
  stopTweens(*fill);
  goal = height;
  int levels = now.level - int(shown);
  tween(*fill, kFirst + kEach * float(levels),
        [this, from = shown](float t) {
          int before = int(shown);
          draw(from + (goal - from) * t);
          if (int(shown) > before) jump(*level->object->parent());
        })
      .delay(delay)
      .onEnd([this, level = now.level] { tell(level); });
}
void PassProgress::showFrom(const EventData& event, const tankPass::Progress& before) {
  // Setting the id first keeps show from taking the pass for a new one and jumping straight to the
  // end.
  pass = event.eventId;
  last = int(event.EventGifts.size()) - 1;
  put(heightOf(before));
  show(event);
}
void PassProgress::put(float height) {
  stopTweens(*fill);
  draw(goal = height);
  told = std::min(int(height), last);
}
void PassProgress::draw(float height) {
  // Clamping to the last level lets its bar fill up: with last 9, height 10 draws level 10 at
  // amount 1, not level 11 at 0.
  int now = std::min(int(height), last);
  shown = height;
  level->text = std::to_string(now + 1);
  fill->amount = height - float(now);
}
void PassProgress::tell(int now) {
  constexpr float kRead = 2.5f;
  int levels = now - std::exchange(told, now);
  if (levels <= 0) return;
  UIExtention::SetText(passed->getInChildren<Label>(), levels == 1 ? "pass_level_up" : "pass_levels_up", {std::to_string(levels)});
  passed->setActive(true);
  later("Told", kRead, [this] { passed->setActive(false); });
}
void PassProgress::onDisable() {
  cancel("Told");
  if (passed) passed->setActive(false);
}
