/*
 * Sets a tank up, drives it, and takes it through damage, healing, stun and death. A tank with an
 * m_aiCharacter is driven wholly from onStep; without one, onFrame handles motor, barrel and
 * attacks, while onStep moves the body. Blows are filtered in two places: TakeDamage and
 * TakeDamgeFlame refuse them by spawnCD and take off the defence, then UpdateHealth refuses the
 * loss itself under a shield, a healing lock or game over. A boss intro reaches the tank both as
 * an event and as battle.subState.
 */
#include "battle/player/player_controller.h"

#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/player/ai_character.h"
#include "battle/player/anim_state.h"
#include "battle/player/helper_skills.h"
#include "battle/player/power_guns.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/player_death.h"
#include "data/records.h"
#include "engine/core/template.h"
#include "engine/physics/body.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/line.h"
#include "engine/stage/particles.h"
#include "sound/audio_manager.h"

COMPONENT(PlayerController, BaseTank, autoAttackBound, offsetAutoAttack, layerAttack, m_boundDetect, m_offsetPivot, inGameHideSlot,
          offsetUp, autoSkillRange, autoSkill, FXStun, OtherLrs, thunder, flameGun, helperSkills)

Template PlayerController::prefab(const Tank& tank, int evolve) {
  // Evolve level 2 or more takes the "_v2" template, but only where one exists; otherwise the
  // plain one serves every level.
  std::string evolved = tank.prefabTankDir + "_v2";
  return Template::named(evolve >= 2 && Template::exists(evolved) ? evolved : tank.prefabTankDir);
}

void PlayerController::Initialized() {
  spawnCD = 0;
  dicMove = 1;
  // The stats come before setUp, because SetPowerGuns works out the flame damage from damage.
  InitStats();
  setUp();
  onBossIntro.listen(*this, [this](BossIntro now) {
    if (now == BossIntro::warns) FreezeMove();
    if (now == BossIntro::over || now == BossIntro::gone) UnFreezeMove();
  });
}
void PlayerController::setUp() {
  isLockHealthBar = false;
  BaseTank::Initialized();
  SetPowerGuns();
  // A leftover INTROBOSS would make TakeDamage refuse every blow and keep onFrame in its
  // standstill branch.
  battle.subState = SubState::NONE;
  PlayerTank::dress(*skeletonAnimation, *tankData, tankInfor.evolveLevel);
  skeletonAnimation->initialise();
  hearSkeleton();
  for (const std::string& slot : inGameHideSlot) skeletonAnimation->emptySlot(slot);
  OnIdle();
  RootBarrel->setLocalPosition(aimAtRest());
  aimGun();
}
void PlayerController::InitStats() {
  tankData = &PlayerTank::GetCurrentTank();
  tankInfor = {tankData->rewardType, tankData->level(), tankData->evolveLevel()};
  audio().ChangeAudioMove(tankData->AudioMove);
  damage = tankData->GetDamage();
  // At least 1, even where the data give 0 or less.
  maxHealth = std::max(1, tankData->GetHp());
  defence = TechData::share(TypeTech::Defence);
}

void PlayerController::onFrame(float time) {
  if (m_aiCharacter) return;  // in steps: a battle that is played again must be the same
  if (time <= 0 || isDeath || isStun || battle.gameState() != GameState::PLAYING) return;
  // The fight waits, but motor and dust are still updated after the stop, so that they don't stay
  // as they were while driving.
  if (battle.subState == SubState::INTROBOSS) {
    StopMove();
    BarrelStop();
    MotorMovement();
    PlayFXDirt();
    return;
  }
  MotorMovement();
  Balance();
  PlayFXDirt();
  ChangeAngleBarrel();
  FindBossAttack();
  OnAutoSkill();
  OnSlow();
}
void PlayerController::onStep(float time) {
  if (isDeath || isStun) return;
  if (m_aiCharacter) {
    // Only a driven tank counts spawnCD down; with 2 its driver does nothing for two seconds.
    if (spawnCD > 0) spawnCD -= time;
    if (spawnCD <= 0) m_aiCharacter->ActionAIFixupdate();
    return;
  }
  GameState state = battle.gameState();
  // onFrame returns outside PLAYING, so the motor has to be updated here.
  if (state == GameState::GAMEOVER) {  // it rolls on when all is done
    horizontalMove = 1;
    MotorMovement();
  }
  // Driving back takes nothing off: only time with horizontalMove at 1 is added.
  if (horizontalMove == 1) distanceMove += time;
  if (state != GameState::PLAYING && state != GameState::GAMEOVER) return;
  onPlayerStep(*this);
  RbMovement();
}
void PlayerController::MotorMovement() {
  BaseTank::MotorMovement();
  // Copied after the base call, so that the further tracks show the same offset as the main one.
  for (Ref<Line> track : OtherLrs) track->textureOffset.x = lr->textureOffset.x;
}

// --- health ------------------------------------------------------------------------------------------------------------------------------
int PlayerController::withDefence(int damage) const { return damage - int(float(damage) * defence); }
bool PlayerController::hearsBlows() const {
  return teamId != 1 && !isDeath && spawnCD <= 0 && battle.subState != SubState::INTROBOSS &&
         !(helperSkills && helperSkills->isShieldActive);
}
// The sound is decided before the base call, while this blow can't yet have set isDeath. The part
// kept off is rounded down: with defence 0.25 a blow of 50 loses int(12.5) = 12 and 38 go on.
void PlayerController::TakeDamage(int damage, vec2 direc, float push) {
  if (spawnCD > 0 || battle.subState == SubState::INTROBOSS) return;
  if (hearsBlows()) audio().PlayPlayerHit();
  BaseTank::TakeDamage(withDefence(damage), direc, push);
}
void PlayerController::TakeDamgeFlame(int damage) {
  if (spawnCD <= 0) BaseTank::TakeDamgeFlame(withDefence(damage));
}
void PlayerController::UpdateHealth(int damage, float t1, float t2) {
  // This holds for every kind of damage that ends here, whichever method it came through.
  if (isLockHealthBar || (helperSkills && helperSkills->isShieldActive) || battle.gameState() == GameState::GAMEOVER) return;
  BaseTank::UpdateHealth(damage, t1, t2);
}
void PlayerController::OnHealing(int healPercent) {
  constexpr float kRises = 0.75f;  // nothing hurts meanwhile
  if (isDeath) return;
  int heal = int(float(healPercent) / 100 * float(maxHealth));
  // Never above maxHealth: at 180 of 200, a kit of 25 percent is worth 50 but adds only 20.
  currentHealth += std::min(heal, maxHealth - currentHealth);
  HealthBar(-heal, kRises);
  ShrinkBar(1);
  isLockHealthBar = true;
  // A second kit within the 0.75 seconds starts the lock anew; the first timer, left running,
  // would open it too early.
  cancel("Unlock");
  later("Unlock", kRises, [this] { isLockHealthBar = false; });
}
void PlayerController::Death(bool) {
  // A second call must do nothing, or onPlayerDeath would be raised twice for one tank.
  if (isDeath) return;
  OnEndAttack();
  bool onLane = teamId >= 0;
  BaseTank::Death(onLane);  // else the wreck stays until a new tank takes its place
  audio().PlayDeadFx(teamId != 1);
  audio().StopMove(true);
  if (FXStun) FXStun->stop();
  if (tankDeath) tankDeath->OnExplosion();
  if (onLane) return;
  // Set before onPlayerDeath, so that listeners find the camera's floor in place. Tanks on the
  // lane have returned by now and never touch it.
  if (CameraController* camera = CameraController::IfExists()) camera->deadHeight = object->position().y;
  onPlayerDeath();
}

// --- what can befall it ------------------------------------------------------------------------------------------------------------------
void PlayerController::TakeStun() {
  if (FXStun) FXStun->play();
  // From here on onFrame and onStep return at once, so the stop, the motor, the dust and the zero
  // velocity must all be applied now.
  isStun = true;
  StopMove();
  MotorMovement();
  PlayFXDirt();
  rb->setVelocity({0, 0});
}
void PlayerController::StopStun() {
  isStun = false;
  if (FXStun) FXStun->stop();
}
void PlayerController::TakeHypnosis() {
  BaseTank::TakeHypnosis();
  if (FXStun) FXStun->play();
}
void PlayerController::EndHypnosis() {
  BaseTank::EndHypnosis();
  if (FXStun) FXStun->stop();
}
void PlayerController::GunRecoil() {
  KnockBack(Gun.get(), ahead(Normalized({-multiplier, 1})), knockBack);
  // A skeleton with its own animation control shows the shot by its state; for the others the
  // barrel is slid instead. The knock back is common to both.
  if (auto state = skeletonAnimation->get<SpineAnimCtl>())
    state->animState = AnimState::SHOOT;
  else
    slideBarrel();
}
