// Three rays that grow out of a boss. When one of them meets the player's tank, that one drives the wrong way for a while.
#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/base_attack.h"
#include "engine/physics/physics.h"

class HypnosisAttack : public BaseAttack {
 public:
  float timeCurse = 5;
  float firstDelay = 1;
  Ref<Particles> FXChanneling;
  Ref<Object> MidlePoint, TopPoint, BotPoint;  // where the rays go
  float distance = 1;                          // their full length
  float smooth = 0.1f;                         // the part of the rest that they grow each frame
  LayerMask layerHynosis;

  void OnShoot(int, float, bool, LayerMask) override { run(OnShootRoutine()); }
  void onFrame(float time) override {
    if (time == 0) return;
    if (player && ((timer += time) >= timeCurse || bossBase->isDeath)) EndHypnosis();
    if (onSkill && !bossBase->isDeath) grow();
  }
  void onDisable() override {
    BaseAttack::onDisable();
    onSkill = false;
    EndHypnosis();
  }

 private:
  Routine OnShootRoutine() {
    if (FXChanneling) FXChanneling->play();
    if (isPlaySound) playShot();
    co_await seconds(firstDelay);
    currentDistance = 0;
    onSkill = true;
  }
  void grow() {
    constexpr float kThere = 0.1f;
    if (!subFX->isPlaying()) subFX->play();
    currentDistance += (distance - currentDistance) * std::clamp(smooth, 0.0f, 1.0f);
    if (!player && (Hit(*MidlePoint) || Hit(*TopPoint) || Hit(*BotPoint))) OnHypnosis();
    if (distance - currentDistance > kThere) return;
    onSkill = false;
    subFX->stop();
  }
  bool Hit(const Object& end) const {
    vec2 from = subFX->object->position();
    return bool(castRay(from, Normalized(end.position() - from), currentDistance, layerHynosis));
  }
  void OnHypnosis() {
    player = battle.Player;
    timer = 0;
    if (player) player->TakeHypnosis();
  }
  void EndHypnosis() {
    if (player) player->EndHypnosis();
    player = {};
  }

  Ref<PlayerController> player;  // while he is hypnotised
  float timer = 0, currentDistance = 0;
  bool onSkill = false;
};
COMPONENT(HypnosisAttack, BaseAttack, timeCurse, firstDelay, FXChanneling, MidlePoint, TopPoint, BotPoint, distance, smooth, layerHynosis)
