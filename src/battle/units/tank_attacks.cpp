// How a unit fires: it picks a skill, plays its animation, and shoots when that starts or at its event "shoot".
#include "base/lower_case.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "data/tanks.h"
#include "engine/core/time.h"
#include "engine/skeleton/skeleton.h"

// Needed before the first attack: a skill with isAttackByEvent fires only when the listener set
// here hears its event.
void BaseTank::AttackInitialized() {
  indexAttack = turnAttack = 0;
  skeletonAnimation->initialise();
  hearSkeleton();
}
void BaseTank::hearSkeleton() {
  skeletonAnimation->events.listen(*this, [this](std::string event, float left) { OnEvent(lowerCase(event), left); });
}
// Lets the attacks of all four lists report to OnCBProjectile. The lambda holds a Ref and checks
// it, because a shot can outlive the unit that fired it.
void BaseTank::InitCBAttack() {
  for (const Skills* list : {&skillCf, &subSkillCf, &specialSkillConfig, &autoSkillCf})
    for (auto& skill : *list)
      skill->attackType->InitCB([unit = Ref<BaseTank>(this)](bool struck, vec2 at) {
        if (unit) unit->OnCBProjectile(struck, at);
      });
}

void BaseTank::NewAttack(int evLevel) {
  // An empty skillCf ends it even when a sub skill is ready, since indexAttack is used on skillCf
  // below.
  if (secondsSince(lastTimeAttack) < delayAttack || skillCf.empty()) return;
  // A sub skill takes the whole turn: chooseNext moves indexAttack on all the same, so the main
  // skill that was due is skipped.
  currentSkill = ready2UseSubSkills && !subSkillCf.empty() ? subSkillCf[0] : skillCf[indexAttack];
  isNearSkill = skillCf[indexAttack]->attackType->isNearSkill;
  lastTimeAttack = gameTime();
  ++turnAttack;
  // A delay of 2 with a rate of 0.5 makes the next attack wait 1 second.
  delayAttack = currentSkill->delay * GetDelayRate();
  if (indexAttack == 0) OnTankShoot();
  if (currentSkill->animationName.empty()) {
    fire(*currentSkill, evLevel, true);
    GunRecoil();
  } else {
    begin(*currentSkill, evLevel);  // when it is refused, the reload and the turn are spent all the same
  }
  chooseNext();
}
void BaseTank::begin(SkillConfig& skill, int evLevel) {
  TrackEntry* entry = animate(skill);
  if (!entry) return;
  bool hasSequel = skill.require == RequireAttack::SEQUEN;
  // Idle plays on track 0 only, so another track has to be emptied or its last animation would
  // stay there. With a sequel, midAndEnd does this later.
  if (skill.trackIndex != 0 && !hasSequel) clearAfter(skill.trackIndex, clearTrackRoutine);
  if (skill.isAttackByEvent) return;
  fire(skill, evLevel, true);
  if (hasSequel) {
    // An OnIdle left from an earlier attack would break into the middle and end animations.
    cancel("OnIdle");
    run(midAndEnd(currentSkill, entry->end - entry->time));
  } else {
    idleAfter(skill.trackIndex);
  }
}
void BaseTank::chooseNext() {
  int count = int(skillCf.size());
  // In order, three skills go 0, 1, 2 and back to 0. NewAttack has turned away an empty list, so
  // count isn't 0 here.
  indexAttack = isRandom ? anySkill(indexAttack, 0, count, countRandomDuplicate) : (indexAttack + 1) % count;
}

void BaseTank::fire(SkillConfig& skill, int evLevel, bool withDirection) {
  // The level is set before the shot, so that it applies to this one already.
  skill.attackType->ChangeLvBullet(evLevel);
  skill.attackType->OnShoot(damage, speedBullet, withDirection && skill.autoCalculateFireDir, layerTarget);
}
TrackEntry* BaseTank::animate(const SkillConfig& skill) {
  if (!playAnimation(skill.animationName, false, skill.timeScale, skill.trackIndex)) return nullptr;
  TrackEntry* entry = skeletonAnimation->current(skill.trackIndex);
  entry->mix = skill.mixDuration;
  return entry;
}
void BaseTank::clearAfter(int track, Running& clearing) {
  TrackEntry* entry = skeletonAnimation->current(track);
  // An earlier clearing would otherwise empty the track under the animation that has just begun.
  clearing.stop();
  // Animation time becomes real time: 1.5 left at a timeScale of 0.5 takes 3 seconds. The floor of
  // 0.01 prevents a division by 0.
  if (entry) clearing = run(ClearTrackIfEnd(track, (entry->end - entry->time) / std::max(0.01f, entry->timeScale)));
}
void BaseTank::idleAfter(int track) {
  cancel("OnIdle");
  TrackEntry* entry = skeletonAnimation->current(track);
  later("OnIdle", entry ? entry->end - entry->time : 0, [this] { OnIdle(); });
}
void BaseTank::fireByEvent(const std::shared_ptr<SkillConfig>& skill, int evLevel, bool thenIdle, float left) {
  if (!skill || skill->animationName.empty()) return;  // a skill without an animation has fired already: this is only its recoil
  fire(*skill, evLevel, true);
  // Also without thenIdle: a skill with a sequel mustn't be cut short by an older OnIdle.
  cancel("OnIdle");
  if (thenIdle) later("OnIdle", left, [this] { OnIdle(); });
}
void BaseTank::OnEvent(const std::string& event, float left) {
  int evLevel = PlayerTank::GetCurrentTank().evolveLevel();
  if (event == "shoot") fireByEvent(currentSkill, evLevel, currentSkill && currentSkill->require == RequireAttack::NONE, left);
}

// --- animations --------------------------------------------------------------------------------------------------------------------------
void BaseTank::OnIdle() { playAnimation("Idle", true, 1, 0); }

bool BaseTank::playAnimation(const std::string& name, bool loop, float timeScale, int track) {
  if (!skeletonAnimation) return false;
  if (name.empty()) {
    skeletonAnimation->clearTrack(track);
    return false;
  }
  TrackEntry* current = skeletonAnimation->current(track);
  // Refuses the same animation at the same speed while it runs, or whenever a loop is asked for;
  // one that has run out may start again. In begin, this false means that nothing is fired.
  if (current && current->name == name && current->timeScale == timeScale && (loop || current->time < current->end)) return false;
  return skeletonAnimation->play(name, loop, timeScale, track) != nullptr;
}
Routine BaseTank::ClearTrackIfEnd(int track, float left) {
  constexpr float kMix = 0.25f;
  co_await seconds(left);
  // Blends to an empty animation for a quarter of a second before the track is cleared, so the
  // pose doesn't snap back.
  skeletonAnimation->playEmpty(track, kMix);
  co_await seconds(kMix);
  skeletonAnimation->clearTrack(track);
}
// Takes the shared_ptr by value: the record has to last through the waits, while currentSkill may
// change to another skill.
Routine BaseTank::midAndEnd(std::shared_ptr<SkillConfig> skill, float left) {
  co_await seconds(left);
  playAnimation(skill->animationNameMid, true, 1, 0);
  co_await seconds(skill->midAnimDuration);
  playAnimation(skill->animationNameEnd, true, 1, 0);
  if (skill->trackIndex != 0) clearAfter(skill->trackIndex, clearTrackRoutine);
  co_await seconds(skeletonAnimation->length(skill->animationNameEnd));
  OnIdle();
}

// --- for those who steer it --------------------------------------------------------------------------------------------------------------
bool BaseTank::IsAttack() const {
  // Only the first sub skill counts as an attack here; main skills give false.
  if (subSkillCf.empty() || !currentSkill) return false;
  TrackEntry* entry = skeletonAnimation->current(currentSkill->trackIndex);
  return entry && entry->name == subSkillCf[0]->animationName;
}
vec2 BaseTank::GetDirectionAttack(int index) const {
  if (skillCf.empty()) return {0, 0};
  const BaseAttack& attack = *skillCf[index]->attackType;
  // Points from the origin to the muzzle and isn't normalised. An index outside skillCf isn't
  // caught, only an empty list.
  return attack.gunPoint->position() - attack.shootOrigin->position();
}
Object* BaseTank::GetTargetBarrel(int index) const {
  if (skillCf.empty() || !skillCf[index]->attackType->hasTargetBarrel) return nullptr;
  return skillCf[index]->attackType->target_Barrel.get();
}
float BaseTank::BulletReloadRate() const {
  return delayAttack > 0 ? std::clamp(float(secondsSince(lastTimeAttack)) / delayAttack, 0.0f, 1.0f) : 1;
}
