// The three skills that boosters buy: a repair, a shield that nothing gets through, and an air strike. It stands below the player's tank;
// whoever spends the booster presses the skill.
#pragma once
#include "engine/core/object.h"
#include "engine/core/template.h"

class Particles;

enum class SkillHelp { RepairKit, Shield, AirStrike, ShockWave };

class HelperSkills : public Component {
 public:
  Ref<Object> repairKit, shield;  // shown meanwhile
  Ref<Particles> fxHealer, FXShield;
  float cdRepairKit = 20, cdShield = 20, cdAirStrike = 20;
  int healPercent = 50;
  float shieldDur = 3;
  Template planeBomber;

  bool isShieldActive = false;

  void PressSkill(SkillHelp skill);
  float GetTimeRemain(SkillHelp skill) const;  // its reload, from 0; 1 and above: it is over

  void onCreate() override;

 private:
  void Repair();
  void ActiveShield();
  void AirStrike();
  double used[3] = {-1e9, -1e9, -1e9};  // when; long ago
};
