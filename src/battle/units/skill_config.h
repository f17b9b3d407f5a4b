// A skill of a unit: an attack, the animation that goes with it, and how long the next one has to wait. Units share the records they hold.
#pragma once
#include "engine/core/ref.h"

class BaseAttack;

enum class RequireAttack { NONE, SEQUEN };

struct SkillConfig {
  std::string animationName;  // none: it fires at once
  float delay = 0;            // seconds until the unit's next attack
  Ref<BaseAttack> attackType;
  RequireAttack require = RequireAttack::NONE;  // SEQUEN: a middle and an end animation follow
  std::string animationNameMid, animationNameEnd;
  float midAnimDuration = 0;
  int trackIndex = 0;
  bool isAttackByEvent = true;  // the animation's event "shoot" fires it; else its start does
  bool autoCalculateFireDir = false;
  float mixDuration = 0, timeScale = 1;
};
using Skills = std::vector<std::shared_ptr<SkillConfig>>;
