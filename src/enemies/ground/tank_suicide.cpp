// A small tank that a boss sends: grows while it comes out, charges, and blows itself up. It leaves gold, but no quest counts it.
#include "enemies/ground/single_enemy.h"

class TankSuicide : public SingleEnemy {
 public:
  bool CheckCanTakeDamage(int layer) const override { return BaseTank::CheckCanTakeDamage(layer); }  // from the first moment on
  void TakeDamage(int damage, vec2 direc, float push) override { BaseTank::TakeDamage(damage, direc, push); }
  void TakeDamgeFlame(int damage) override { BaseTank::TakeDamgeFlame(damage); }
  bool worthAShot() const override { return false; }
  KillQuest killQuest() const override { return KillQuest::None; }

  void onStart() override {
    SingleEnemy::onStart();
    object->setScale(kBorn);
  }
  void onStep(float time) override {
    if (!isDeath && !isStun && spawnCD > 0) object->setScale(std::min(1.0f, object->scale().x * (1 + time)));
    SingleEnemy::onStep(time);
  }

 private:
  static constexpr float kBorn = 0.5f;  // of its size
};
COMPONENT(TankSuicide, SingleEnemy)
