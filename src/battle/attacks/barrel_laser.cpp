// Beams along the barrel, wherever it points, for as long as they last.
#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"
#include "sound/audio_manager.h"

// Keeps a beam alive over many frames after one shot. OnShoot only starts a routine, which waits
// out the delays and then raises activeLaser; from then on onFrame casts the ray, draws the line,
// deals damage by the tick and counts timerLaser. Both ends of a beam go through show(), which
// keeps the line, the end effect and the lit() hook in step. Subclasses change only the reach and
// what happens on lighting.
class BarrelLaser : public BaseAttack {
 public:
  float firstDelay = 0;
  Ref<Line> lineRenderer;
  Template PrefFXEndLaser;  // where it strikes
  Ref<Particles> FXChannelling;
  float channellingDuration = 0;
  float tick = 0.1f, laserDuration = 2;
  float maxLen = 100;

  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(OnShootRoutine(damage, layerTarget)); }
  void onCreate() override;
  void onFrame(float time) override;
  void onDisable() override;

 protected:
  virtual float reach() const { return maxLen; }  // of its damage; it is drawn up to maxLen
  virtual void lit(bool) {}

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget);
  void show(bool on);

  LayerMask layerLaserTarget;
  Ref<Object> fxEndLaser;
  TickTimer timer;
  float timerLaser = 0;
  int damage = 0;
  bool activeLaser = false;
};
COMPONENT(BarrelLaser, BaseAttack, firstDelay, lineRenderer, PrefFXEndLaser, FXChannelling, channellingDuration, tick, laserDuration,
          maxLen)

void BarrelLaser::onCreate() {
  BaseAttack::onCreate();
  lineRenderer->object->setActive(false);
}
Routine BarrelLaser::OnShootRoutine(int newDamage, LayerMask layerTarget) {
  co_await seconds(firstDelay);
  if (FXChannelling) {
    FXChannelling->object->setPosition(shootOrigin->position());
    FXChannelling->play();
  }
  co_await seconds(channellingDuration);
  // Stored only after both waits, because onFrame reads them as soon as the flag below is raised.
  layerLaserTarget = layerTarget;
  damage = newDamage;
  activeLaser = true;
}

void BarrelLaser::onFrame(float time) {
  if (!activeLaser || time <= 0) return;
  vec2 from = shootOrigin->position(), way = Normalized(gunPoint->position() - from), end = from + way * maxLen;
  RayHit hit = castRay(from, way, reach(), layerLaserTarget);
  if (hit) {
    end = hit.point;
    // The tick timer is asked only while something is struck. The damage is cut to a whole number:
    // a rate of 0.5 on 25 deals 12.
    if (timer.due(time, tick))
      if (auto* target = hit.collider->object->getInParents<CanTakeDamage>()) target->TakeDamgeFlame(int(dameRate * float(damage)));
  }
  lineRenderer->points = {from, end};
  // A hidden line means the beam has just begun. Its points are set before, so it never appears at
  // its old place, and the effect is moved after, since show() creates it.
  if (!lineRenderer->object->active()) show(true);
  if (fxEndLaser) fxEndLaser->setPosition(end);
  // With a duration of 2 and frames of 0.5 the timer is full after four frames, and the fifth puts
  // the beam out.
  if (timerLaser < laserDuration)
    timerLaser += time;
  else
    show(false);
}
void BarrelLaser::show(bool on) {
  activeLaser = on;
  // The next beam must count from zero to get its full duration.
  if (!on) timerLaser = 0;
  lineRenderer->object->setActive(on);
  if (on && PrefFXEndLaser) fxEndLaser = &instantiate(PrefFXEndLaser, mapObject());
  if (!on && fxEndLaser) destroy(*fxEndLaser);
  lit(on);
}
void BarrelLaser::onDisable() {
  // Also runs when no beam is lit, so lit(false) has to bear being called without a lit(true)
  // before it.
  show(false);
  BaseAttack::onDisable();
}

// Of a player's tank: it hums, strikes at any distance, and grows with the tank's evolution.
class LaserBeamAttack1 : public BarrelLaser {
 public:
  // Level 1 adds nothing, level 6 adds 5 / 2.5 = 2.
  void onStart() override { lineRenderer->width += float(getInParents<PlayerController>()->tankInfor.evolveLevel - 1) / 2.5f; }

 protected:
  float reach() const override { return kUnlimited; }
  void lit(bool on) override { on ? audio().PlayLoop(soundFx, audio().laserLoop) : soundFx.stop(); }

 private:
  SoundSource soundFx;
};
COMPONENT(LaserBeamAttack1, BarrelLaser)

class LaserFixedDir : public BarrelLaser {};
COMPONENT(LaserFixedDir, BarrelLaser)
