// A small tank that a boss sends: grows while it comes out, charges, and blows itself up. It leaves gold, but no wave counts it.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/units/player_death.h"
#include "enemies/ground/single_enemy.h"
#include "engine/core/time.h"
#include "sound/audio_manager.h"

class TankSuicide : public SingleEnemy {
 public:
  bool CheckCanTakeDamage(int layer) const override { return BaseTank::CheckCanTakeDamage(layer); }  // from the first moment on
  void TakeDamage(int damage, vec2 direc, float push) override { BaseTank::TakeDamage(damage, direc, push); }
  void TakeDamgeFlame(int damage) override { BaseTank::TakeDamgeFlame(damage); }
  bool worthAShot() const override { return false; }

  void onStart() override {
    SingleEnemy::onStart();
    object->setScale(kBorn);
  }
  void onStep(float time) override {
    if (!isDeath && !isStun && spawnCD > 0) object->setScale(std::min(1.0f, object->scale().x * (1 + time)));
    SingleEnemy::onStep(time);
  }
  void Death(bool destroyOndeath) override {
    if (isDeath) return;
    if (LevelData* map = LevelManager::Instance()->currentMap.get(); map && destroyOndeath) map->RemoveToList(*this, type);
    BaseTank::Death(destroyOndeath);
    DropItem();
    audio().PlayDeadFx(false);
    if (tankDeath) tankDeath->OnExplosion();
  }

 private:
  static constexpr float kBorn = 0.5f;  // of its size
};
COMPONENT(TankSuicide, SingleEnemy)
