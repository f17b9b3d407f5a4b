// Blades on the player's tank. They lie in wait: the tank uses them as soon as somebody is near, and all who are then within their circle
// are struck once.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/physics/collider.h"

class ScythesAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  vec2 offsetDetect{0, 0};
  float detectRadius = 2;  // who comes so near makes them ready
  LayerMask LayerScythes;
  Ref<Object> Scythes;
  float scythesRadius = 1;
  Ref<PlayerController> player;  // the one above, unless told
  Ref<Object> GlowScythes;
  std::vector<Template> VFXSlashs;  // by evolution level, from 1; they go by themselves
  Template Slash;

  void Init(int dicMove, int layer, LayerMask layerTarget) override {
    BaseAttack::Init(dicMove, layer, layerTarget);
    LayerScythes = unitsAmong(layerTarget);
  }
  void onStart() override;
  void ChangeSlashFx() {
    if (!VFXSlashs.empty() && evLevel >= 0) Slash = VFXSlashs[std::min(size_t(evLevel), VFXSlashs.size() - 1)];
  }
  void OnShoot(int, float, bool, LayerMask) override {
    ChangeSlashFx();
    run(OnShootRoutine());
  }
  void onStep(float) override;
  void onDisable() override;

 private:
  Routine OnShootRoutine();
  void ActiveGlow();

  int damage = 0;
  float timeCD = 0;
  bool scythesDone = false;  // since the circle was last empty
  bool detectDone = false;   // an attack runs, or its pause
};
COMPONENT(ScythesAttack, BaseAttack, firstDelay, offsetDetect, detectRadius, LayerScythes, Scythes, scythesRadius, player, GlowScythes,
          VFXSlashs, Slash)

void ScythesAttack::onStart() {
  if (!player) player = getInParents<PlayerController>();
  damage = int(dameRate * float(player->damage));
  timeCD = player->subSkillCf.at(0)->delay;
}
Routine ScythesAttack::OnShootRoutine() {
  scythesDone = player->ready2UseSubSkills = false;
  detectDone = true;
  co_await seconds(firstDelay);
  PlaySoundFirst();
  ActiveGlow();
  co_await seconds(shootDelay);
  if (GlowScythes) GlowScythes->setActive(false);
  co_await seconds(timeCD);
  detectDone = false;
}
void ScythesAttack::ActiveGlow() {
  if (!GlowScythes) return;
  GlowScythes->setActive(true);
  if (Slash) instantiate(Slash, GlowScythes->position(), 0, mapObject());
}

void ScythesAttack::onStep(float) {
  if (!detectDone) {
    auto near = overlapCircle(object->position() + player->ahead(offsetDetect), detectRadius, LayerScythes, 4);
    player->ready2UseSubSkills = !targetsAmong(near, object->layer).empty();
    return;
  }
  auto struck = overlapCircle(Scythes->position(), scythesRadius, LayerScythes);
  if (!struck.empty() && !scythesDone)
    for (Target target : targetsAmong(struck, object->layer)) {
      invokeCbResult1(true, target.where->closestPoint(object->position()));
      target.who->TakeDamage(damage, {0, 0}, 0);
    }
  scythesDone = !struck.empty();
}
void ScythesAttack::onDisable() {
  detectDone = false;
  if (GlowScythes) GlowScythes->setActive(false);
  BaseAttack::onDisable();
}
