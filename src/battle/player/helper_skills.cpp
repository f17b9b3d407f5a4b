/*
 * Carries out the helper skills and times how long they show. PressSkill notes the time and starts
 * the effect; named timers end it again. GetTimeRemain turns the noted time into the state of the
 * reload, but PressSkill doesn't look at it, so the caller has to ask first.
 */
#include "battle/player/helper_skills.h"

#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "engine/core/need.h"
#include "engine/core/time.h"
#include "engine/skeleton/clip_player.h"
#include "engine/stage/camera.h"
#include "engine/stage/particles.h"

ENUM(SkillHelp, RepairKit, Shield, AirStrike, ShockWave)
COMPONENT(HelperSkills, Component, repairKit, shield, fxHealer, FXShield, cdRepairKit, cdShield, cdAirStrike, healPercent, shieldDur,
          planeBomber)

static void show(Ref<Object> look, Ref<Particles> effect, bool shown) {
  if (look) look->setActive(false);  // its clip begins anew with each press
  if (look) look->setActive(shown);
  if (effect) shown ? effect->play() : effect->stop();
}
void HelperSkills::onCreate() {
  for (Ref<Object> look : {repairKit, shield}) show(look, {}, false);
}
void HelperSkills::PressSkill(SkillHelp skill) {
  // ShockWave has no effect here and no place in used, whose last index is 2, so it must leave
  // before the time is noted.
  if (skill == SkillHelp::ShockWave) return;
  used[int(skill)] = gameTime();
  if (skill == SkillHelp::RepairKit) Repair();
  if (skill == SkillHelp::Shield) ActiveShield();
  if (skill == SkillHelp::AirStrike) AirStrike();
}
float HelperSkills::GetTimeRemain(SkillHelp skill) const {
  if (skill == SkillHelp::ShockWave) return 0;
  float reload = std::array{cdRepairKit, cdShield, cdAirStrike}[int(skill)];
  // Five seconds after a press, a reload of 20 gives 0.25. The starting value of -1e9 puts a skill
  // that was not yet pressed far above 1, so it is ready from the beginning.
  return float(gameTime() - used[int(skill)]) / reload;
}

void HelperSkills::Repair() {
  constexpr float kShown = 3;
  show(repairKit, fxHealer, true);
  if (auto player = battle.Player) player->OnHealing(healPercent);
  // A second press within the three seconds must drop the first timer, or that one would hide the
  // new kit too early.
  cancel("DeActiveRepairKit");
  later("DeActiveRepairKit", kShown, [this] { show(repairKit, fxHealer, false); });
}
void HelperSkills::ActiveShield() {
  isShieldActive = true;
  show(shield, FXShield, true);
  float lasts = shieldDur + DataManager::guildBonus(shieldDur, GuildBonus::ShieldSeconds);
  cancel("ShieldGoes");
  // The closing clip starts its own length before the end, so both finish together: a shield of 4
  // seconds with a clip of 0.5 starts it at 3.5. The timer of an earlier press is cancelled first,
  // or the clip would play in the middle of the renewed shield.
  if (auto clips = shield->get<ClipPlayer>()) later("ShieldGoes", lasts - clips->length("Goes"), [clips] { clips->play("Goes"); });
  cancel("DeActiveShield");
  later("DeActiveShield", lasts, [this] {
    // The flag falls in the same callback that hides the picture, so protection and look end
    // together.
    isShieldActive = false;
    show(shield, FXShield, false);
  });
}
// From beyond the upper left corner it flies over the battlefield, with the tank's own strength.
void HelperSkills::AirStrike() {
  constexpr vec2 kBefore{10, 4.5f};
  Box view = Camera::main()->view();
  // The plane starts 10 left of the view's edge and 4.5 below its top. With the left edge at -8
  // and the top at 5 that is (-18, 0.5).
  Object& plane = instantiate(planeBomber, vec2(view.min.x, view.max.y) - kBefore, 0, mapObject());
  auto player = battle.Player;
  need<BaseEnemy>(plane).InitializedStarts(1, player ? player->damage : 1, EWaveType::Sub);
}

// For the robot: "help Shield", as the booster buttons do.
[[maybe_unused]] static const bool helperWords = [] {
  Robot::teach("help", [](const Robot::Words& words) {
    SkillHelp skill;
    if (!enumFromName(words.at(1), skill)) throw std::runtime_error("there is no skill " + words[1]);
    // This goes straight to the skill: no booster is spent and the reload isn't checked.
    battle.Player->getInChildren<HelperSkills>()->PressSkill(skill);
  });
  return true;
}();
