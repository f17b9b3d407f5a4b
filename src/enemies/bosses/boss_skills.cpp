// Three skills that events of a boss's animations start: a breath of fire, a fan of spikes, and an eye that looks for the player and burns.
// It stands below the skeleton, so that it listens after the boss has dressed that. Damages are hundredths of the boss's own.
#include "battle/battle.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/skeleton.h"
#include "sound/audio_manager.h"

class BossSkills : public Component {
 public:
  // "OnFire"
  std::vector<Ref<Particles>> FXFlame;  // the fire comes out of the first one
  float duration = 0, tick = 0.1f;
  int damagePerTick = 1;
  float distance = 0;  // of the flames, once they have grown
  int facing = 1;      // 1: to the left
  LayerMask layerFlameTarget;
  Sound fireFx;

  // "LaunchSpike"
  Ref<Object> LauchPoint, MidlePoint;  // they fly from the one towards the other
  int spikeNum = 3, spikeDamage = 25;
  float timeBtwSpike = 0.2f, speedBullet = 10;
  Template prefSpike;
  LayerMask layerSpikeTarget;
  Sound spikeFx;

  // "Patrol"
  Ref<BaseAttack> laser;

  void onStart() override {
    unit = getInParents<BaseTank>();
    skeleton = getInParents<Skeleton>();
    skeleton->events.listen(*this, [this](const std::string& event, float) {
      if (event == "OnFire") OnFire();
      if (event == "LaunchSpike") LaunchSpike();
      if (event == "Patrol") Patrol();
    });
  }
  void onFrame(float time) override {
    if (unit->isDeath) return onDisable();
    if (open && time > 0) burn(time);
  }
  void onDisable() override {
    cancel("DelayFlame");
    stopRoutines();
    StopFire();
  }

  void OnFire() {
    PlayAnim("Attack_3");
    later("DelayFlame", kWindUp, [this] { DelayFlame(); });
  }
  void LaunchSpike() {
    PlayAnim("Attack_2");
    run(DelaySpike());
  }
  void Patrol() { laser->OnShoot(int(share(2 * damagePerTick)), 0, false, layerSpikeTarget); }

 private:
  static constexpr float kWindUp = 1;

  float share(int hundredths) const { return float(unit->damage * hundredths) / 100; }
  void PlayAnim(const std::string& name) {
    skeleton->play(name);
    later("OnIdle", skeleton->length(name), [this] { unit->OnIdle(); });
  }

  void DelayFlame() {
    open = true;
    currentDuration = currentDistance = 0;
    audio().PlaySFX(fireFx);
    for (Ref<Particles> flame : FXFlame) flame->play();
  }
  void burn(float time) {
    constexpr float kGrows = 1.5f;  // the part of the rest, each second
    currentDistance += (distance - currentDistance) * std::min(time * kGrows, 1.0f);
    if ((currentDuration += time) > duration) return StopFire();
    RayHit hit = castRay(FXFlame[0]->object->position(), {-facing, 0}, currentDistance, layerFlameTarget);
    auto* who = hit && ticks.due(time, tick) ? hit.collider->object->getInParents<CanTakeDamage>() : nullptr;
    if (who) who->TakeDamgeFlame(int(share(damagePerTick)));
  }
  void StopFire() {
    open = false;
    for (Ref<Particles> flame : FXFlame)
      if (flame) flame->stop();
  }
  // Each next one aims a little farther.
  Routine DelaySpike() {
    constexpr float kFarther = 0.25f;
    co_await seconds(kWindUp);
    for (int i = 0; i < spikeNum; ++i) {
      vec2 from = LauchPoint->position(), way = MidlePoint->position() - vec2(kFarther * float(i), 0) - from;
      audio().PlaySFX(spikeFx);
      instantiate(prefSpike, from, 0, mapObject())
          .get<Projectile>()
          ->Init(way, int(share(spikeDamage)), speedBullet, layerSpikeTarget, 0, {});
      co_await seconds(timeBtwSpike);
    }
  }

  Ref<BaseTank> unit;
  Ref<Skeleton> skeleton;
  TickTimer ticks;
  float currentDuration = 0, currentDistance = 0;
  bool open = false;
};
COMPONENT(BossSkills, Component, FXFlame, duration, tick, damagePerTick, distance, facing, layerFlameTarget, fireFx, LauchPoint, MidlePoint,
          spikeNum, spikeDamage, timeBtwSpike, speedBullet, prefSpike, layerSpikeTarget, spikeFx, laser)
