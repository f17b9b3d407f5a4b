// How the player's tank fires: the held gun, auto fire where the controls ask for it, the special skill on its button, and auto skills.
#include "battle/player/player_controller.h"
#include "battle/player/power_guns.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "data/config_stats.h"
#include "data/tanks.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/skeleton/skeleton.h"

// With cfTypeAttack 0 the tank fires whenever something stands in the box. Otherwise firing is
// left to OnHoldAttack, and this only refills the power guns while isHoldShoot is off: at 2.75 a
// second, an empty gun of power 2 takes about 0.73 seconds.
void PlayerController::FindBossAttack() {
  if (ConfigStats::cfTypeAttack == 0) {
    if (!firstInBox(object->position() + offsetAutoAttack, autoAttackBound, 0, layerAttack)) return;
    NewAttack(0);
    return firePower(false);
  }
  if (isHoldShoot) return;
  for (PowerGun* gun : powerGuns())
    if (gun) gun->recharge(kFrameTime);
}

// --- thunder and flames ------------------------------------------------------------------------------------------------------------------
std::array<PowerGun*, 2> PlayerController::powerGuns() const { return {thunder.get(), flameGun.get()}; }
// Needs damage to be set already. The flame damage is fixed here, so a later change of damage
// doesn't reach it: 100 gives int(8.5) = 8. Thunder multiplies by its dameRate at each strike
// instead.
void PlayerController::SetPowerGuns() {
  constexpr float kHeld = 0.085f, kByItself = 0.15f;
  for (PowerGun* gun : powerGuns()) {
    if (!gun) continue;
    gun->power = gun->powerAttack = 2;
    gun->dameRate = kHeld;
  }
  if (thunder && ConfigStats::cfTypeAttack == 0 && teamId < 0) thunder->dameRate = kByItself;
  if (flameGun) flameGun->damage = int(flameGun->dameRate * float(damage));
}
void PlayerController::firePower(PowerGun& gun, bool held) {
  // The two kinds of step take different arguments, so they can't be called through PowerGun.
  // Whatever isn't the thunder is taken for the flame gun, so pass only what powerGuns() gives.
  if (thunder.get() == &gun)
    thunder->step(held, object->position() + ahead(offsetAutoAttack), autoAttackBound, layerAttack, damage);
  else
    flameGun->step(held);
}
void PlayerController::firePower(bool held) {
  for (PowerGun* gun : powerGuns())
    if (gun) firePower(*gun, held);
}
void PlayerController::OnEndAttack() {
  isHoldShoot = false;
  for (PowerGun* gun : powerGuns())
    if (gun) gun->off();
}
float PlayerController::BulletReloadRate() const {
  // A power gun shows the power it has left instead of a reload time.
  for (PowerGun* gun : powerGuns())
    if (gun) return gun->share();
  return BaseTank::BulletReloadRate();
}

// --- skills ------------------------------------------------------------------------------------------------------------------------------

float PlayerController::Reload::rate() const { return delay > 0 ? std::clamp(float(secondsSince(last)) / delay, 0.0f, 1.0f) : 1; }
// 1 means ready. A skill not yet used has a delay of 0 and so is ready at once; 2 seconds into a
// delay of 8 the rate is 0.25.
float PlayerController::SpecialSKillReloadRate() const { return special.rate(); }
float PlayerController::AutoSKillReloadRate() const { return automatic.rate(); }

void PlayerController::start(SkillConfig& skill, Reload& reload, Running& clearing, int evLevel) {
  // The reload begins before animate is asked, so it runs even when no animation starts. A delay
  // of 10 at a rate of 0.8 makes 8 seconds.
  reload = {gameTime(), skill.delay * GetDelayRate()};
  if (skill.animationName.empty()) return fire(skill, evLevel, false);
  if (!animate(skill)) return;
  // Each skill passes its own Running, so that the special one and the automatic one don't share a
  // pending clearing.
  if (skill.trackIndex != 0) clearAfter(skill.trackIndex, clearing);
  // Here the shot is left to an event of the animation; firing now as well would give two.
  if (skill.isAttackByEvent) return;
  fire(skill, evLevel, false);
  idleAfter(skill.trackIndex);
}
void PlayerController::OnHoldAttack() {
  // The controls call for this outside onFrame, so its checks for death and stun must be made
  // again.
  if (isDeath || isStun || frozen()) return;
  NewAttack(0);
  firePower(true);
}
void PlayerController::SpecialSkill() {
  if (isDeath || isStun || frozen() || !hasSpecialSkill() || special.rate() < 1) return;
  // Kept in a member, because the "hit" event comes later and must find the skill that was
  // started.
  currentSpecialSkill = specialSkillConfig[0];
  start(*currentSpecialSkill, special, clearTrackSpecialRoutine, tankInfor.evolveLevel);
}
void PlayerController::OnAutoSkill() {
  constexpr int kSameBullet = 0;
  if (!autoSkill || !hasAutoSkill() || automatic.rate() < 1) return;
  // The search comes last, so it is made only when the skill is ready. The level passed is 0
  // whatever the tank's own is.
  if (firstInCircle(object->position(), autoSkillRange, layerAttack)) start(*autoSkillCf[0], automatic, clearTrackAutoRoutine, kSameBullet);
}

void PlayerController::OnEvent(const std::string& event, float left) {
  if (event == "shoot") fireByEvent(currentSkill, tankInfor.evolveLevel, true, left);
  if (event == "hit") fireByEvent(currentSpecialSkill, tankInfor.evolveLevel, true, left);
}

float PlayerController::GetDelayRate() const { return tankData ? tankData->GetRateDelaySkill() : 1; }
