/*
 * Takes the damage of a castle, shows it as scars and turns the castle into a ruin once its health
 * is used up, unless holds is set; Init must come first, as it sets health, side and looks.
 */
#include "battle/units/castle.h"

#include "battle/presentation/camera_controller.h"
#include "battle/units/player_death.h"
#include "engine/core/layers.h"
#include "engine/stage/particles.h"

COMPONENT(Castle, Component, look, ruin, scars, m_fxDeath, m_playerDeath)

void Castle::Init(int side, int hp) {
  teamId = side;
  object->layer = layerNumber(side == 0 ? "Player" : "Enemy");
  // At least 1, because showScars divides by it.
  curHp = m_maxHp = float(std::max(1, hp));
  isDeath = false;
  look->setActive(true);
  ruin->setActive(false);
  showScars();
}

void Castle::TakeDamage(int damage, vec2, float) {
  if (isDeath) return;
  if (!jolt.running()) jolt = punchPosition(*look, {-0.12f, 0}, 0.25f);  // a flash of something so large would dazzle
  TakeDamgeFlame(damage);
}
void Castle::TakeDamgeFlame(int damage) {
  if (isDeath) return;
  curHp -= float(damage);
  showScars();
  if (curHp <= 0 && !holds) Death();
}
void Castle::showScars() {
  // With three scars, one shows at three quarters of the health, two at half and three at a
  // quarter.
  size_t shown = size_t((1 - std::clamp(curHp / m_maxHp, 0.0f, 1.0f)) * float(scars.size() + 1));
  for (size_t i = 0; i < scars.size(); ++i)
    if (scars[i]->active() != (i < shown)) scars[i]->setActive(i < shown);
}

void Castle::Death() {
  isDeath = true;
  look->setActive(false);
  ruin->setActive(true);
  object->layer = layerNumber("Explode");  // nothing finds it any more
  m_fxDeath->play();
  m_playerDeath->OnExplosion();
  CameraController::shake(1, 0.8f);
  // Told last, so that listeners find the castle already fallen.
  onFallen();
}
