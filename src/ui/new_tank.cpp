/*
 * Hands over a tank: show() dresses the figure, fills in rank and numbers and starts reveal(), a
 * coroutine that grows a dark shape, then turns it into the tank with a flash. It runs on real
 * time, so a frozen game doesn't hold it up.
 */
#include "ui/new_tank.h"

#include "data/tanks.h"
#include "engine/core/time.h"
#include "engine/stage/particles.h"
#include "engine/ui/kit.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sound/audio_manager.h"
#include "ui/celebration.h"

COMPONENT(NewTank, Component, figure, stats, rank, damage, health, flash)

void NewTank::show(const Tank& tank) {
  if (&PlayerTank::GetCurrentTank() != &tank) PlayerTank::unvisited = tank.keyData;
  PlayerTank::dress(*figure, tank);
  rank->set({}, nameOf(tank.rality), Rank(int(tank.rality)));
  damage->text = std::to_string(tank.GetDamage());
  health->text = std::to_string(tank.GetHp());
  since = realTime();
  // A second show() must not leave two reveals at work on one figure.
  revealing.stop();
  revealing = run(reveal());
}
bool NewTank::seen() const { return realTime() > since + 0.4; }
// Else a flash cut off in mid-fade would still be there at the next showing.
void NewTank::onDisable() { flash->color.a = 0; }

Routine NewTank::reveal() {
  constexpr float kShape = 0.75f, kFlash = 0.4f;
  Object& tank = *figure->object;
  figure->color = Color::hex(0x0d111c);
  stats->setActive(false);
  stopTweens(tank);
  tank.setScale(0.7f);
  scaleTo(tank, 0.95f, kShape).realTime();
  co_await realSeconds(kShape);
  figure->color = {};
  greet(*figure);
  jump(tank);
  flash->color.a = 0.9f;
  fadeTo(*flash, 0, kFlash).realTime();
  sparkle("Effects/upgrade-big", tank);
  sparkle("Effects/confetti", *object, {0, 120});
  stats->setActive(true);
  audio().PlaySFX(audio().evolveTank);
}
