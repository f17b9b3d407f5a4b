/*
 * Runs the attack turns of a shooter: NewAttack takes the skill at indexAttack, starts its
 * animation, fires at once or leaves the shot to the skeleton's "shoot" event, and then chooses
 * the next index. AttackInitialized has to come first, since it sets the listener that skills
 * fired by event rely on. Both ways share currentSkill, which the listener reads when the event
 * arrives.
 */
#include "battle/units/gunner.h"

#include "base/lower_case.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/core/time.h"
#include "engine/skeleton/skeleton.h"

COMPONENT(Gunner, Component, skeletonAnimation, skillCf, isRandom, damage, speedBullet, layerTarget)

void Gunner::AttackInitialized() {
  indexAttack = turnAttack = 0;
  if (!skeletonAnimation) return;
  skeletonAnimation->initialise();
  skeletonAnimation->events.listen(*this, [this](const std::string& event, float left) {
    if (lowerCase(event) != "shoot" || !currentSkill) return;
    fire(*currentSkill);
    idleIn(left);
  });
}
void Gunner::fire(SkillConfig& skill) { skill.attackType->OnShoot(damage, speedBullet, skill.autoCalculateFireDir, layerTarget); }
void Gunner::idleIn(float seconds) {
  cancel("OnIdle");
  later("OnIdle", seconds, [this] { OnIdle(); });
}

void Gunner::NewAttack() {
  if (secondsSince(lastTimeAttack) < delayAttack || skillCf.empty()) return;
  currentSkill = skillCf[indexAttack];
  SkillConfig& skill = *currentSkill;
  // A SEQUEN skill is passed over without touching the delay, so the next call can already try
  // another.
  if (skill.require == RequireAttack::NONE) {
    lastTimeAttack = gameTime();
    ++turnAttack;
    delayAttack = skill.delay;
    if (skill.animationName.empty()) {
      fire(skill);
    } else if (TrackEntry* entry = PlayAnimation(skill.animationName, false)) {
      entry->mix = skill.mixDuration;
      if (!skill.isAttackByEvent) {
        // The shot leaves now and Idle waits for the rest: with end at 1.2 and time at 0, 1.2
        // seconds.
        idleIn(entry->end - entry->time);
        fire(skill);
      }
    }
  }
  int count = int(skillCf.size());
  indexAttack = isRandom ? anySkill(indexAttack, 0, count, countRandomDuplicate) : (indexAttack + 1) % count;
}
TrackEntry* Gunner::PlayAnimation(const std::string& name, bool loop) {
  if (!skeletonAnimation) return nullptr;
  TrackEntry* current = skeletonAnimation->current();
  if (current && current->name == name && current->timeScale == 1) return nullptr;
  return skeletonAnimation->play(name, loop);
}
float Gunner::BulletReloadRate() const {
  return delayAttack > 0 ? std::clamp(float(secondsSince(lastTimeAttack)) / delayAttack, 0.0f, 1.0f) : 1;
}
