/*
 * Runs the kit's small widgets: counting numbers, rank frames, step marks, enlarging and popping
 * in.
 */
#include "engine/ui/kit.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"

ENUM(Rank, grey, green, blue, violet, orange, red)
COMPONENT(Counter, Component, amount, number, plus)
COMPONENT(RewardCell, Component, rank, icon, amount)
COMPONENT(Pips, Component, count, done)
COMPONENT(Enlarge, Component, needs, frame)
COMPONENT(Appear, Component, from, way, seconds, delay, inTurn, fullScale, fullAlpha)

void Counter::set(int64_t to, bool atOnce) {
  // Setting the same amount again mustn't restart a count that is under way.
  if (!atOnce && to == amount && motion.running()) return;  // it is on its way there
  int64_t before = amount;
  amount = to;
  if (!number) return;
  motion.stop();
  motion = countTo(*number, before, to, 1, text).realTime();
  if (atOnce) motion.finish();
}

void RewardCell::set(Picture picture, const std::string& number, Rank now) {
  rank = now;
  if (icon) icon->picture = picture;
  if (amount) amount->text = number;
  if (auto frame = get<Image>()) frame->picture = Picture::named("UI/cell-" + nameOf(rank));
}
void RewardCell::onCreate() {
  if (auto frame = get<Image>()) frame->picture = Picture::named("UI/cell-" + nameOf(rank));
}

void Pips::show(int now) {
  done = now;
  get<CopyList>()->show(count, [now](Object& mark, int i) { mark.child("On")->setActive(i < now); });
}
Object& Pips::mark(int index) const { return get<CopyList>()->item(index); }

void Enlarge::onLateFrame(float) {
  vec2 room = spaceAround(*object), least = needs + vec2(frame ? frame->size.x : 0, 0);
  float scale = std::max(1.0f, std::min(room.x / least.x, room.y / least.y));
  // Room 2000 by 1000 for needs of 1000 by 800 gives scale 1.25 and edges of 200 and 100. The 1600
  // by 800 left between them, scaled, fills the room exactly.
  vec2 edge = room * (0.5f - 0.5f / scale);
  rectOf(*object).margin = {edge, edge};
  object->setScale(scale);
}

void Appear::onEnable() {
  // Empty except while it pops in, so a scale that is still growing is never taken for the full
  // one.
  if (!fullScale) {
    fullScale = object->scale();
    if (auto group = get<Group>()) fullAlpha = group->alpha;
  }
  // At its starting look at once, or it would stand there full-sized during the delay.
  show(0);
  float wait = delay + inTurn * object->sibling();
  motion =
      tween(*this, seconds, [this](float t) { show(t); }).ease(Ease::OutBack).delay(wait).realTime().onEnd([this] { fullScale.reset(); });
}
void Appear::finish() {
  if (!motion.running()) return;
  motion.stop();
  show(1);
  // Only after show(1), which reads it.
  fullScale.reset();
}
void Appear::show(float t) {
  object->setScale(*fullScale * (from + (1 - from) * t));
  if (way != vec2(0)) object->setLocalPosition(rectOf(*object).placed + way * (1 - t));
  // Opaque from t = 2/3 on; the clamp also holds it there when OutBack overshoots 1.
  if (auto group = get<Group>()) group->alpha = fullAlpha * std::clamp(t * 1.5f, 0.0f, 1.0f);
}
