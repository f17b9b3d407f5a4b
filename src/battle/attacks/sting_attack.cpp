// Two stings that hurt the player's tank, whatever it is that they touch: the first once an attack, the second each time that it comes in.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/base_attack.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"

// The routine started by OnShoot handles only the glow, the pause and the reset of the stings; the
// touching is checked in onStep, whether an attack runs or not. Between attacks onStep also tells
// the unit, through ready2UseSubSkills, whether somebody is near enough to attack. detectDone
// joins the two: while it is set, the flag stays as the routine left it.
class StingAttack : public BaseAttack {
 public:
  vec2 offsetDetect{0, 0};
  float detectRadius = 2;  // who comes so near makes it ready, as a sub-skill
  LayerMask LayerSting;
  Ref<Object> Sting1, Sting2;
  float stingRadius = 1;
  Ref<Object> GlowSting1, GlowSting2;

  // The unit needs at least one sub-skill, as at() throws on an empty list.
  void onStart() override { timeCD = bossBase->subSkillCf.at(0)->delay; }
  void OnShoot(int, float, bool, LayerMask) override { run(OnShootRoutine()); }
  void onStep(float) override;
  void onDisable() override;

 private:
  Routine OnShootRoutine();
  void glow(bool on);
  void Sendamage(vec2 point);

  float timeCD = 0;
  bool sting1Done = false, sting2Done = false;
  bool detectDone = false;  // an attack runs, or its pause
};
COMPONENT(StingAttack, BaseAttack, offsetDetect, detectRadius, LayerSting, Sting1, Sting2, stingRadius, GlowSting1, GlowSting2)

Routine StingAttack::OnShootRoutine() {
  glow(true);
  // A tank that the second sting is still touching counts as newly come in, and is hurt again.
  sting1Done = sting2Done = false;
  bossBase->ready2UseSubSkills = false;
  detectDone = true;
  co_await seconds(shootDelay);
  glow(false);
  co_await seconds(timeCD);
  detectDone = false;
}
void StingAttack::onStep(float) {
  if (!detectDone) bossBase->ready2UseSubSkills = firstInCircle(object->position() + offsetDetect, detectRadius, LayerSting);
  vec2 first = Sting1->position(), second = Sting2->position();
  if (Collider* touched = sting1Done ? nullptr : firstInCircle(first, stingRadius, LayerSting)) {
    // Set before the damage is tried, so the touch is used up even if the player can't be hurt
    // just then.
    sting1Done = true;
    Sendamage(touched->closestPoint(first));
  }
  Collider* touched = firstInCircle(second, stingRadius, LayerSting);
  if (touched && !sting2Done) Sendamage(touched->closestPoint(second));
  // Remembers this step's contact: staying inside hurts no more, and leaving makes the sting ready
  // again.
  sting2Done = touched;
}
void StingAttack::Sendamage(vec2 point) {
  PlayerController* player = battle.Player.get();
  if (!player || !player->CheckCanTakeDamage(object->layer)) return;
  invokeCbResult1(true, point);
  player->TakeDamage(int(dameRate * float(bossBase->damage)), {0, 0}, 0);
  if (!subFX) return;
  auto& hit = *instantiate(*subFX->object, point, 0, mapObject()).get<Particles>();
  hit.destroyWhenDone = true;
  hit.play();
}
void StingAttack::glow(bool on) {
  for (Ref<Object> light : {GlowSting1, GlowSting2})
    if (light) light->setActive(on);
}
void StingAttack::onDisable() {
  // Clears the flag and puts out both lights. If the routine is cut short, its last line never
  // runs, and a flag left set would keep onStep from looking for anybody.
  glow(detectDone = false);
  BaseAttack::onDisable();
}
