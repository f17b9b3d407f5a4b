// A jet of flames that grows out of a unit, and burns whoever of the other side stands in it.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"

// OnShoot picks the side to burn and starts a routine that plays the opening effects, waits, and
// then sets the open flag. From then on onStep does the work: it lengthens the jet, looks for one
// collider in its box and burns that at intervals. StopFire closes the jet on death, when the
// duration is over or when the component is disabled, and resets the growth for the next shot.
// FXFlame needs at least one entry, since the box starts there.
class FlameAttack : public BaseAttack {
 public:
  std::vector<Ref<Particles>> FXFlame;  // the jet begins at the first one
  float duration = 0;
  float tick = 0.1f;        // between two burns
  float speedFlame = 1.5f;  // the part of the rest that it grows each second
  vec2 offset{0, 0};        // from where it begins to its middle, once it has grown
  float distanceX = 0, distanceY = 0;

  void OnShoot(int shotDamage, float, bool, LayerMask layerTarget) override {
    static const LayerMask player = layerMask({"Player"}), enemy = layerMask({"Enemy"});
    // Narrows the mask to a single layer, so ground or other layers in layerTarget cannot be what
    // the box finds first.
    layerFlameTarget = layerTarget.has(layerNumber("Player")) ? player : enemy;
    run(OnShootRoutine(shotDamage));
  }
  void onStep(float time) override {
    if (!open) return;
    auto player = battle.Player;
    if ((bossBase && bossBase->isDeath) || (player && player->isDeath) || currentDuration >= duration) return StopFire();
    currentDuration += time;
    // Grows by a share of what is missing, fast at first and then slower: at 1.5 and steps of 0.02
    // s that is 3% of the rest per step, about 78% of full size after a second. The cap at 1 keeps
    // a long step from overshooting.
    grown += (1 - grown) * std::min(speedFlame * time, 1.0f);
    vec2 middle = FXFlame[0]->object->position() + offset * grown;
    Collider* struck = firstInBox(middle, vec2(distanceX, distanceY) * grown, object->parent()->angle(), layerFlameTarget);
    // The order matters: the timer is asked only while something is struck.
    if (!struck || !ticks.due(time, tick)) return;
    auto* who = struck->object->getInParents<CanTakeDamage>();
    if (!who || !who->CheckCanTakeDamage(object->layer)) return;
    invokeCbResult1(true, struck->closestPoint(object->position()));
    who->TakeDamgeFlame(int(dameRate * float(damage)));
  }
  void onDisable() override {
    StopFire();
    BaseAttack::onDisable();
  }

 private:
  Routine OnShootRoutine(int shotDamage) {
    PlayFX();
    co_await seconds(shootDelay);
    damage = shotDamage;
    currentDuration = 0;
    open = true;
    if (isPlaySound) playShot();
    for (Ref<Particles> flame : FXFlame) flame->play();
  }
  void PlayFX() {
    // The start effects are built on the first shot and played again on later ones.
    if (FXStartFlame.empty() && !fireFx.empty())
      for (Ref<Particles> flame : FXFlame) {
        Object& start = *new Object("FXStartFlame");
        start.setParent(flame->object, false);
        FXStartFlame.push_back(&start.add<Particles>());
        FXStartFlame.back()->effect = looksRandom().pick(fireFx);
      }
    for (Ref<Particles> start : FXStartFlame) start->play();
  }
  void StopFire() {
    open = false;
    grown = 0;
    for (Ref<Particles> flame : FXFlame)
      if (flame) flame->stop();
  }

  LayerMask layerFlameTarget;
  std::vector<Ref<Particles>> FXStartFlame;
  TickTimer ticks;
  int damage = 0;
  float currentDuration = 0, grown = 0;
  bool open = false;
};
COMPONENT(FlameAttack, BaseAttack, FXFlame, duration, tick, speedFlame, offset, distanceX, distanceY)
