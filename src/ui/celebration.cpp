/*
 * Plays the small shows around a reward. countEarned counts a row's number up, lets it jump and
 * may then call flyToTopBar, whose copied icons land on the bar and start its count there.
 * ProudTank starts a routine at each enabling that drives the tank in and then goes on without an
 * end of its own, while onDisable puts a half-driven tank back.
 */
#include "ui/celebration.h"

#include "data/data_manager.h"
#include "data/tanks.h"
#include "engine/core/random.h"
#include "engine/stage/particles.h"
#include "engine/ui/canvas.h"
#include "engine/ui/kit.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/ui_manager.h"

COMPONENT(ProudTank, Component, tank, delay)
COMPONENT(Turning, Component, speed)

void jump(Object& changed) {
  // An older jump still running would pull at the same scale.
  stopTweens(changed);
  changed.setScale(1.35f);
  scaleTo(changed, 1, 0.35f).ease(Ease::OutBack).realTime();
}

static void countUp(Counter& counter, RewardType what) {
  // Anything but GEM counts as gold, here and in flyToTopBar, so other kinds must not be passed.
  counter.set(what == RewardType::GEM ? DataManager::GetGem() : DataManager::GetGold());
}
void flyToTopBar(Object& from, RewardType what) {
  TopUI* bar = UIManager::Instance()->topUI.get();
  if (!bar) return;
  constexpr int kIcons = 9;
  constexpr float kApart = 0.05f, kFlies = 0.55f;
  Random& chance = looksRandom();
  Counter& counter = what == RewardType::GEM ? *bar->gem : *bar->coin;
  Object& icon = *counter.object->child("Icon");
  vec2 start = rectOf(from).middle();
  for (int i = 0; i < kIcons; ++i) {
    Object& copy = instantiate(icon, counter.object);
    Rect& rect = rectOf(copy);
    vec2 goal = rect.at;
    rect.goTo(start);
    // Read back after goTo, so begin and goal are in the same coordinates.
    vec2 begin = rect.at, aside{chance.range(-150.0f, 150.0f), chance.range(-170.0f, 30.0f)};
    copy.setScale(0);
    tween(rect, kFlies,
          [=, &rect](float t) {  // they burst apart, then all find the same way
            // At t = 0.5 a copy has gone a quarter of the way and is a full aside off it; at t = 1
            // the second part is 0 and it sits on the icon.
            rect.at = begin + (goal - begin) * t * t + aside * (4 * t * (1 - t));
            rect.place();
            rect.object->setScale(std::min(1.0f, 0.5f + t));
          })
        .delay(kApart * float(i))
        .ease(Ease::InOutSine)
        .realTime()
        .onEnd([=, &copy, &icon, &counter] {
          destroy(copy);
          jump(icon);
          // The first to land, after 0.55 seconds, starts the count; the last lands at 0.95, which
          // is 8 * 0.05 + 0.55.
          if (i == 0) countUp(counter, what);
        });
  }
  audio().PlayPickItemFx();
}

Tween countEarned(Label& number, int amount, RewardType what, float delay, std::function<std::string(int64_t)> text) {
  constexpr float kCounts = 0.6f;
  stopTweens(number);
  number.text = '0';
  return countTo(number, 0, amount, kCounts, text).delay(delay).onEnd([&number, what] {
    if (!number.object->activeInTree()) return;  // the player has gone on
    jump(*number.object);
    if (what != RewardType::NONE) flyToTopBar(*number.object->parent()->child("Icon"), what);
  });
}

Particles& sparkle(std::string_view effect, Object& element, vec2 at, float scale) {
  constexpr float kUnit = 64;  // canvas units to one of the world
  return playEffect(effect, element, at, 0, kUnit * scale);
}

// --- the tank ----------------------------------------------------------------------------------------------------------------------------
void greet(SkeletonView& tank) {
  tank.play("Emotion");
  tank.play("Idle", true, 1, 0, true);
}
void ProudTank::onDisable() {
  Rect& place = rectOf(*tank->object);
  // A tank hidden on its way goes back, or celebrate would take the place it had reached for home
  // the next time.
  if (std::exchange(away, false)) place.at.x = home;
}
Routine ProudTank::celebrate() {
  constexpr float kOutside = 1400, kDrives = 0.6f, kRests = 3.2f;
  Rect& place = rectOf(*tank->object);
  home = place.at.x;
  away = true;
  place.at.x = home - kOutside;
  PlayerTank::dress(*tank, PlayerTank::GetCurrentTank());
  tank->play("Move", true);
  co_await seconds(delay);
  Tween way = slideXTo(place, home, kDrives);
  co_await way;
  away = false;
  greet(*tank);
  sparkle("Effects/confetti", *object, {0, 120});
  audio().PlaySFX(Sound::named("Sounds/salute"));
  for (bool shoots = true;; shoots = !shoots) {
    co_await seconds(kRests);
    tank->play(shoots ? "Shoot" : "Emotion");
    tank->play("Idle", true, 1, 0, true);
  }
}

// Takes the real frame time in place of its argument; at 9 degrees a second a full turn takes 40
// seconds.
void Turning::onFrame(float) { object->setLocalAngle(object->localAngle() + speed * realFrameTime()); }
