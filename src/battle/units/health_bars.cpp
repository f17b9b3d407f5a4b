/*
 * Moves the two fills of a bar on separate tweens, stopping the old one before a new one starts,
 * so that only the latest share counts.
 */
#include "battle/units/health_bars.h"

#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"

constexpr float kPause = 0.25f;  // before a fill begins to move

void HealthBars::show(float share) {
  constexpr float kBurns = 0.3f;
  sprHealtBar->fill = share;
  sprHealtBar->color = gradient.at(share);
  if (!FXFlame) return;
  // At 0.3 or more the fire goes out. Below that it is lit only if it isn't burning, since a
  // running count comes here again and again.
  if (share >= kBurns)
    FXFlame->stop();
  else if (!FXFlame->isPlaying())
    FXFlame->play();
}
void HealthBars::showHealth(float share, float duration) {
  tw_Health.stop();
  if (!sprHealtBar) return;
  if (duration <= 0) return show(share);
  tw_Health = count(*sprHealtBar, sprHealtBar->fill, share, duration, [this](float now) { show(now); }).delay(kPause);
}
void HealthBars::trailHealth(float share, float duration) {
  tw_Shrink.stop();
  if (!sprShrinkBar) return;
  if (duration <= 0)
    sprShrinkBar->fill = share;
  else
    tw_Shrink = fillTo(*sprShrinkBar, share, duration).delay(kPause);
}
void HealthBars::fullHealth() {
  if (sprShrinkBar) sprShrinkBar->fill = 1;
  if (sprHealtBar) show(1);
  if (healthBar) healthBar->setActive(true);
}
void HealthBars::stopHealth() { tw_Health.stop(); }
