/*
 * Draws the ads of our own network and holds the game still below them. The views count real time,
 * so they go on while the game is frozen. AdView freezes and mutes from enable to disable and
 * tells its outcome through onEnd. AdBanner puts its height at the top into a shared set while it
 * shows, and BelowBanner reads the greatest one each frame.
 */
#include "ads/simulated/ad_views.h"

#include <set>

#include "engine/audio/mixer.h"
#include "engine/core/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect.h"
#include "sdk/plugin.h"

COMPONENT(AdView, Component, length, lingers, mayBeLeft, progress, left, close, picture)
COMPONENT(AdBanner, Component, strip, sheet, fold, picture, unfoldedFor)
COMPONENT(BelowBanner, Component)

// --- over the whole screen ---------------------------------------------------------------------------------------------------------------
void AdView::onCreate() {
  began = realTime();
  close->click.listen(*this, [this] { end(realTime() - began >= length); });
  onFrame(0);
}
void AdView::onFrame(float) {
  float passed = float(realTime() - began);
  progress->amount = std::min(1.0f, passed / length);
  left->text = passed < length ? std::to_string(int(std::ceil(length - passed))) : "";
  close->object->setActive(mayBeLeft || passed >= length);
  // With a length of 3 and 1 to linger, the view ends by itself at 4 seconds, and as seen.
  if (passed >= length + lingers) end(true);
}
void AdView::end(bool seen) {
  destroy(*object);
  // onEnd is emptied before the call, so a second end, by the button or a timer, reports nothing.
  if (auto call = std::exchange(onEnd, nullptr)) call(seen);
}

void AdView::onEnable() {
  freeze.hold();
  if (pluginViews++ == 0) mixer().pause(true);
}
void AdView::onDisable() {
  freeze.release();
  if (--pluginViews == 0 && !away) mixer().pause(false);
}
void AdView::onAppPause(bool paused) {  // the game's own sound has heard of it before, and begins again when the app comes back
  away = paused;
  mixer().pause(true);
}

static std::multiset<float> takenAtTop;  // by each: they lie over one another

// --- at its edge -------------------------------------------------------------------------------------------------------------------------
void AdBanner::onCreate() {
  began = realTime();
  if (isUnfolded()) freeze.hold();
  if (fold) fold->click.listen(*this, [this] { keepFolded(); });
}
bool AdBanner::isUnfolded() const { return sheet && sheet->active(); }
void AdBanner::keepFolded() {
  if (!isUnfolded()) return;
  sheet->setActive(false);
  freeze.release();
  folded();
}
void AdBanner::onFrame(float) {
  if (realTime() - began >= unfoldedFor) keepFolded();
}

void AdBanner::put(int where, float width, vec2 offset) {
  constexpr float kUsual = 320, kGap = 12;
  enum { kBottom = 1, kMiddle = 2 };
  float y = where == kBottom ? 0 : where == kMiddle ? 0.5f : 1;
  strip->anchors = Anchors::at(0.5f + offset.x, y + offset.y);
  strip->pivot = vec2(0.5f, y);
  float scale = width > 0 ? width / kUsual : 1;
  strip->object->setScale(scale);
  takeTop(false);
  // Only a strip at the top needs room: one 50 high at width 640 has scale 2 and needs 50 * 2 + 12
  // = 112.
  height = y == 1 ? strip->size.y * scale + kGap : 0;
  takeTop(object->activeInTree());
}
void AdBanner::takeTop(bool takes) {
  // Erasing what find returned removes one entry, so another banner of the same height keeps its
  // own. 0 is never inserted, so a banner that holds nothing erases nothing.
  if (auto mine = takenAtTop.find(std::exchange(taken, 0)); mine != takenAtTop.end()) takenAtTop.erase(mine);
  if (takes && height > 0) takenAtTop.insert(taken = height);
}
float AdBanner::heightAtTop() { return takenAtTop.empty() ? 0 : *takenAtTop.rbegin(); }
void AdBanner::onEnable() { takeTop(true); }
void AdBanner::onDisable() {
  takeTop(false);
  freeze.release();
}

void BelowBanner::onFrame(float) {
  // Moves by the change alone: from 0 to 62 it goes down by 62, and up again when the banner
  // leaves, so other moves of the object are kept.
  get<Rect>()->at.y -= AdBanner::heightAtTop() - moved;
  moved = AdBanner::heightAtTop();
}
