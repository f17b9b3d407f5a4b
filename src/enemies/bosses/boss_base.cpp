/*
 * Takes a boss from its arrival through driving, aiming and attacking to its end. onStart prepares
 * it and plans the intro; onFrame keeps the AI back until spawnCD has run down far enough, then
 * lets it choose moves and attacks. These reach the body by way of shared fields: horizontalMove,
 * which onStep turns into force, and the barrel's target, which ChangeAngle approaches a little
 * each frame. Damage is raised by research before it counts, and a defeat leads either to another
 * turn with new stats or to the final blasts.
 */
#include "enemies/bosses/boss_base.h"

#include "battle/battle.h"
#include "battle/hud/gameplay_ui.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/spectacle.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/enemy_death.h"
#include "battle/units/player_death.h"
#include "data/records.h"
#include "engine/core/pace.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/line.h"
#include "engine/stage/particles.h"
#include "sound/audio_manager.h"
#include "ui/ui_manager.h"

COMPONENT(BossBase, BaseTank, hideSlots, introDuration, introFx, detectRadius, OtherLrs)

// None for a small boss: its bar is above it.
static GameplayUI* displayOf(const BossBase& boss) {
  UIManager* screens = boss.type == TypeEnemy::BOSS ? UIManager::IfExists() : nullptr;
  return screens ? screens->GetUIActive<GameplayUI>(UIName::GAMEPLAY) : nullptr;
}

// --- its coming --------------------------------------------------------------------------------------------------------------------------
void BossBase::InitializedStarts(int hp, int dmg, EWaveType wave) {
  EnemyTank::InitializedStarts(hp, dmg, wave);
  playerController = battle.Player;
  research = TechData::share(TypeTech::BossDame);
  if (GameplayUI* hud = displayOf(*this)) hud->UpdateHpBoss(false, currentHealth, maxHealth);
}
void BossBase::onStart() {
  constexpr float kSeen = 3.25f;  // when the camera has arrived
  Initialized();
  later("OnIntro", kSeen, [this] { OnIntro(); });
}
void BossBase::Initialized() {
  BaseTank::Initialized();
  playerController = battle.Player;
  // With an intro of 2 seconds this starts at 6.5. stillComing holds the AI back until 4 is left,
  // so it may move after 2.5 seconds, but it doesn't attack before the whole count is used up.
  spawnCD = introDuration + 4.5f;
  for (const std::string& slot : hideSlots) skeletonAnimation->emptySlot(slot);
  InitCBAttack();
  InitAI();
}
void BossBase::InitAI() { ai = std::make_unique<AiBossBase>(*this); }
void BossBase::OnIntro() {
  if (introDuration <= 0 || isDeath) return;
  playAnimation("Intro", false, 1, 0);
  audio().PlaySFX(introFx);
  idleAfter(0);
}

bool BossBase::stillComing(float time) {
  if (spawnCD <= 0.5f) return false;  // the rest runs while the player is in reach
  spawnCD -= time;
  return spawnCD > introDuration + 2;
}
void BossBase::onFrame(float time) {
  if (isDeath) return;
  Balance();
  ChangeAngle(time);
  bool waits = type != TypeEnemy::BOSS && battle.subState == SubState::INTROBOSS;  // while a big one is shown
  if (waits) StopMove();
  MotorMovement();
  PlayFXDirt();
  // While it waits, stillComing isn't even asked, so spawnCD stands still too. Wheels, dirt and
  // barrel are dealt with above and go on in either case.
  if (waits || stillComing(time)) return;
  comeBack();
  ai->Update(time);
}
bool BossBase::comeBack() {
  constexpr float kLeftBehind = 20, kFell = 55;
  if (!playerController || battle.gameState() != GameState::PLAYING) return false;
  vec2 away = object->position() - playerController->object->position();
  // It is fetched back when it is 20 units or more to the left of the player, or 55 or more below;
  // there is no limit to the right.
  if (away.x > -kLeftBehind && away.y > -kFell) return false;
  object->setPosition(LevelManager::Instance()->GetSpawnPoint());
  object->setAngle(0);
  // Otherwise it would arrive with the speed of its fall.
  for (Body* part : object->all<Body>()) part->setVelocity({0, 0});
  return true;
}
void BossBase::onStep(float) {
  if (!isDeath) RbMovement();
}

// --- driving and aiming ------------------------------------------------------------------------------------------------------------------
void BossBase::MotorMovement() {
  turnWheels(moterSpeed * -horizontalMove * pace());
  for (Ref<Line> track : OtherLrs) track->textureOffset.x = lr->textureOffset.x;
}
void BossBase::RbMovement() {
  float drive = horizontalMove * moveSpeed;
  rb->addForce({drive * pace(), 0});
  rb->addTorque(torque * drive * kStepTime * pace());
  holdGround(drive != 0);
}
// Sets the speed outright instead of pushing; the vertical part is kept, so that it goes on
// falling as before.
void BossBase::walk(float speed) { rb->setVelocity({horizontalMove * speed * kStepTime, rb->velocity().y}); }
void BossBase::OnCBProjectile(bool struck, vec2 at) {
  BaseTank::OnCBProjectile(struck, at);
  // There is no AI until Initialized has made one.
  if (ai) ai->OnCbProjectile(struck, at);
}

void BossBase::aimAtPlayer() {
  if (!playerController) return;
  vec2 player = playerController->object->position();
  // At a distance of 10 it aims 0.1 higher, at 20 it is 2.0; nearer than 10 it soon turns
  // negative, as at 5 with -0.85.
  float higher = (object->position().x - player.x - 10) * 1.9f / 10 + 0.1f;  // shots fall on the way
  SetTargetBarrel(player + vec2(0, playerController->offsetUp + higher));
}
void BossBase::SetTargetBarrel(vec2 point) {
  currentTarget = point;
  // Only the direction is settled here: -1 lowers the barrel, 1 raises it, and ChangeAngle sets 0
  // when it is done.
  directMoveTaget = point.y < aimedHeight(point.x) ? -1 : 1;
}
// Where the line of the barrel is at x.
float BossBase::aimedHeight(float x) const {
  vec2 root = RootBarrel->position(), fire = FirePoint->position();
  if (std::abs(fire.y - root.y) <= 0.0001f) return root.y;
  // The line from root to muzzle, drawn on to x: with the root at (0, 2) and the muzzle at (-2,
  // 3), it is at 7 where x is -10.
  return root.y + (fire.y - root.y) * (x - root.x) / (fire.x - root.x);
}
void BossBase::ChangeAngle(float time) {
  if (directMoveTaget == 0) return;
  // In spite of their names, minAngle and maxAngle are heights here, measured from GunPoint, and
  // the root of the barrel slides between them.
  float middle = GunPoint->localPosition().y, wanted = RootBarrel->localPosition().y + multiplyAngle * float(directMoveTaget) * time;
  float y = std::clamp(wanted, middle + minAngle, middle + maxAngle);
  RootBarrel->setLocalPosition(vec2(RootBarrel->localPosition().x, y));
  aimGun();
  float off = aimedHeight(currentTarget.x) - currentTarget.y;
  // It ends at a limit, where clamping changed y, or once the line has reached or passed the
  // target in the direction it was moving. Without the first test it would push against the limit
  // for good.
  if (y != wanted || float(directMoveTaget) * off >= 0) directMoveTaget = 0;
}

void BossBase::attackWithAny(int first, int end) {
  if (gameTime() - lastTimeAttack < delayAttack || skillCf.empty()) return;
  // first and end matter only to the random choice; in order it goes through the whole list, so
  // with three skills 2 is followed by 0.
  indexAttack = isRandom ? anySkill(indexAttack, first, end, countRandomDuplicate) : (indexAttack + 1) % int(skillCf.size());
  currentSkill = skillCf.at(indexAttack);
  // The AI reads this to come closer, or not to back off.
  isNearSkill = currentSkill->attackType->isNearSkill;
  lastTimeAttack = gameTime();
  ++turnAttack;
  // The pause belongs to the skill that starts now and holds off the next one.
  delayAttack = currentSkill->delay;
  if (indexAttack == 0) OnTankShoot();
  if (currentSkill->animationName.empty()) return fire(*currentSkill, 0, true);
  // When the animation can't play, the turn is used up all the same: clock, count and delay are
  // set already.
  if (!playAnimation(currentSkill->animationName, false, currentSkill->timeScale, 0)) return;
  skeletonAnimation->current(0)->mix = currentSkill->mixDuration;
  if (currentSkill->isAttackByEvent) return;
  fire(*currentSkill, 0, true);
  idleAfter(0);
}

// --- health ------------------------------------------------------------------------------------------------------------------------------
void BossBase::ResetHealthBar() {
  BaseTank::ResetHealthBar();
  if (type == TypeEnemy::BOSS && healthBar) healthBar->setActive(false);  // the display shows it
}
void BossBase::UpdateHealth(int damage, float t1, float t2) {
  // A share of 0.25 makes 125 of 100. It is reckoned in double and capped, so that it still fits
  // an int.
  damage = int(std::min(damage * (1.0 + double(research)), 2e9));
  int& sum = LevelManager::Instance()->damageBossMode;
  // Has to come before the base call takes the health away: only what is left counts, so 125
  // against a health of 30 adds 30. The sum is made in 64 bits and stays at the largest int.
  if (!isDeath) sum = int(std::min<int64_t>(INT32_MAX, int64_t(sum) + std::clamp(damage, 0, currentHealth)));
  BaseTank::UpdateHealth(damage, t1, t2);
}
void BossBase::HealthBar(int damage, float duration) {
  if (GameplayUI* hud = displayOf(*this)) hud->UpdateHpBoss(true, currentHealth, maxHealth);
  BaseTank::HealthBar(damage, duration);
}

void BossBase::Death(bool destroyOndeath) {
  if (isDeath) return;
  audio().PlaySFX(audio().bossExplosion);
  currentMode().bossReturns ? nextTurn() : lastDeath(destroyOndeath);
}
void BossBase::nextTurn() {
  ++turn;
  ++LevelManager::Instance()->chestAmount;
  if (GameplayUI* hud = displayOf(*this)) hud->UpdateBossChest();
  playEffect("Effects/explosion-big", get<Collider>()->box().centre());
  playEffect("Effects/boss-loot", get<Collider>()->box().centre());
  // turn has been raised already: when it goes from 0 to 1, the stats of boss 2 are fetched.
  TankStats stats = currentMode().boss(turn + 1);
  SpawnEnemyCtl::SetBossStatsDiff(LevelManager::Instance()->levelIndex, stats);
  InitializedStarts(stats.tankHp, stats.tankDmg, EWaveType::Main);
  ResetHealthBar();
}
// Time holds its breath while blasts run over him; then he flies apart, with all that he had on him.
static Routine burst(Ref<BossBase> boss) {
  constexpr int kBlasts = 11;
  // Eleven blasts 0.12 apart take 1.32 seconds, and the body shakes for just as long.
  constexpr float kApart = 0.12f, kSlow = 1.8f, kSeen = 2.8f;
  // Its attacks are switched off first, as the object stays while the blasts run.
  for (const Skills* list : {&boss->skillCf, &boss->subSkillCf, &boss->specialSkillConfig, &boss->autoSkillCf})
    for (auto& skill : *list)
      if (skill->attackType) skill->attackType->setEnabled(false);
  if (boss->skeletonAnimation) boss->skeletonAnimation->timeScale = 0;
  slowDown(kSlow);
  seenUntil = gameTime() + kSeen;
  Box size = boss->get<Collider>()->box();
  Ref<Object> body = boss->MainBody;
  if (body) shakePosition(*body, {0.3f, 0.15f}, kApart * kBlasts, 8, false);
  for (int i = 0; i < kBlasts; ++i) {
    // Shares of the box: on one that is 10 wide, a blast lands up to 4 to either side of the
    // centre.
    vec2 aside{looksRandom().range(-0.4f, 0.4f), looksRandom().range(-0.3f, 0.4f)};
    playEffect("Effects/explosion", size.centre() + aside * size.size());
    if (body) flash(*body);
    audio().PlayDeadFx(false);
    co_await seconds(kApart);
  }
  for (Ref<Object> part : {body, boss->TrackMain})
    if (part) part->setActive(false);
  playEffect("Effects/explosion-big", size.centre());
  playEffect("Effects/boss-loot", size.centre());
  if (boss->tankDeath) boss->tankDeath->OnExplosion();
}
void BossBase::lastDeath(bool destroyOndeath) {
  bool small = type != TypeEnemy::BOSS;
  Ref<Object> body = MainBody, track = TrackMain;
  // With both fields empty, the base call can't reach these parts. They are put back before burst
  // starts, which shakes and flashes the body and hides both at the end.
  if (!small) MainBody = TrackMain = {};  // a big one isn't gone at once
  BaseTank::Death(destroyOndeath);
  MainBody = body;
  TrackMain = track;
  reportDeath(*this);
  if (!small)
    run(burst(this));
  else if (tankDeath)
    tankDeath->OnExplosion();
}

// Keeps a bar level, above a body that tilts.
class BalanceHealthBar : public Component {
 public:
  Ref<Object> mainBodyFollow;
  // Only the length is kept, not the direction: a bar that starts 3 aside and 4 above will hang 5
  // straight above.
  void onStart() override { dis = glm::distance(object->position(), mainBodyFollow->position()); }
  void onFrame(float) override {
    object->setPosition(mainBodyFollow->position() + vec2(0, dis));
    object->setAngle(0);
  }

 private:
  float dis = 0;
};
COMPONENT(BalanceHealthBar, Component, mainBodyFollow)
