// For bosses, against whoever hugs them: while somebody is in reach of the claws, the boss is told to use them. A slash that found nobody
// stays ready until somebody comes.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"

// Splits a slash between a routine and the frame loop. onFrame looks for bodies in the circle and,
// outside the cooldown, reports through ready2UseSubSkills whether there are some. OnShoot then
// starts the cooldown and leaves onSlash raised, and the next frame that finds somebody spends it
// on the claws, the reports and the damage.
class ClawSlashAttack : public BaseAttack {
 public:
  Template FXSlash;  // the flying claws; removes itself
  Preset<Effect> hitFX;
  vec2 offsetDetect{0, 0};
  float detectRadius = 1;
  LayerMask LayerSlash;
  vec2 offsetFX{0, 0}, areaFX{0, 0};  // where the claws come from

  // The cooldown is the delay of the boss's first sub skill, or none when it has no sub skills.
  void onStart() override { timeCD = bossBase->subSkillCf.empty() ? 0 : bossBase->subSkillCf[0]->delay; }
  void OnShoot(int, float, bool, LayerMask) override { run(OnShootRoutine()); }
  void onFrame(float) override {
    if (bossBase->isDeath) return;
    std::vector<Collider*> found = overlapCircle(object->position() + offsetDetect, detectRadius, LayerSlash);
    // During the cooldown the flag is left as the routine set it, false, even with somebody in
    // reach.
    if (!detectDone) bossBase->ready2UseSubSkills = !found.empty();
    // The order matters: an empty circle returns before the exchange, so the slash isn't used up.
    if (found.empty() || !std::exchange(onSlash, false)) return;
    PlayFXClaw(found[0]->object->position());
    for (const Target& target : targetsAmong(found, object->layer)) {
      invokeCbResult1(true, target.where->closestPoint(object->position()));
      Sendamage(target.where->closestPoint(target.where->object->position()));
    }
  }
  void onDisable() override {
    BaseAttack::onDisable();
    // Drops a waiting slash and a running cooldown, so neither carries over to when it is enabled
    // again.
    detectDone = onSlash = false;
  }

 private:
  Routine OnShootRoutine() {
    detectDone = onSlash = true;
    bossBase->ready2UseSubSkills = false;
    co_await seconds(timeCD);
    detectDone = false;
  }
  void Sendamage(vec2 point) {
    // The damage goes to the battle's player and is taken from the boss; the point only places the
    // effect.
    if (PlayerController* player = battle.Player.get()) player->TakeDamage(int(dameRate * float(bossBase->damage)), {0, 0}, 0);
    if (hitFX) playEffect(hitFX.path(), point);
  }
  void PlayFXClaw(vec2 target) {
    constexpr float kFlies = 0.1f;
    // Halved to spread around the middle: a size of 4 by 2 gives -2 to 2 and -1 to 1.
    auto around = [](vec2 size) { return vec2(looksRandom().range(-size.x, size.x), looksRandom().range(-size.y, size.y)) * 0.5f; };
    Object& claws = instantiate(FXSlash, object->position() + offsetFX + around(areaFX), 0, mapObject());
    moveInWorld(claws, target - vec2(0, looksRandom().range(1.0f, 3.0f)), kFlies).ease(Ease::Flash);
  }

  float timeCD = 0;
  bool detectDone = false, onSlash = false;
};
COMPONENT(ClawSlashAttack, BaseAttack, FXSlash, hitFX, offsetDetect, detectRadius, LayerSlash, offsetFX, areaFX)
