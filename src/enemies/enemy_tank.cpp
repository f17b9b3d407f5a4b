/*
 * Gives an enemy its wave, damage and a health of at least 1, and answers its first death with a
 * report, a sound and an explosion.
 */
#include "enemies/enemy_tank.h"

#include "battle/units/enemy_death.h"
#include "battle/units/player_death.h"
#include "sound/audio_manager.h"

void EnemyTank::InitializedStarts(int hp, int dmg, EWaveType wave) {
  waveType = wave;
  maxHealth = currentHealth = std::max(1, hp);
  damage = dmg;
}
void EnemyTank::Death(bool destroyOndeath) {
  if (isDeath) return;
  BaseTank::Death(destroyOndeath);
  reportDeath(*this);
  audio().PlayDeadFx(false);
  if (tankDeath) tankDeath->OnExplosion();
}
