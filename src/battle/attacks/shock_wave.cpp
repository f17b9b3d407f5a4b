// A blow that runs through the ground. All that it will reach glows red first; then a ring grows out to there, hurts whoever is inside and
// throws him away. Light tanks fly, on whatever side they are.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"

// Runs one blow as a small state machine. OnShoot fixes the damage, the targets and the centre and
// enters warns; onFrame then moves on through grows and fades back to rests. Each change goes
// through enter, which restarts the phase clock and switches the three lines, so a new phase has
// to be entered that way and not by setting the field. The damage falls in a single strike when
// the ring has reached its full radius, not as it passes. While it rests, ward may start a blow
// without any skill.
class ShockWave : public BaseAttack {
 public:
  float firstDelay = 1;  // of the glow
  float shockWaveRadius = 10, shockWaveDuration = 0.35f;
  Ease easeWave = Ease::InCubic;
  float push = 200;
  float wards = 0;            // whoever comes nearer than that sets it off
  Ref<Line> glow, rim, wave;  // a disc and two rings; the ground covers them halfway

  void OnShoot(int shotDamage, float, bool, LayerMask targets) override {
    damage = int(dameRate * float(shotDamage));
    layerTarget = unitsAmong(targets);
    // The centre is taken once, when the blow is fired, and neither the marks nor the strike
    // follow the unit afterwards. With no ground found below, the unit's own position serves.
    RayHit ground = groundBelow(object->position());
    centre = ground ? ground.point : object->position();
    enter(Phase::warns);
  }
  void onFrame(float time) override;
  void onDisable() override {
    enter(Phase::rests);
    BaseAttack::onDisable();
  }

 private:
  enum class Phase { rests, warns, grows, fades };

  void enter(Phase next) {
    phase = next;
    passed = 0;
    // Glow and rim show the danger until the strike, while the ring outlives them by the fading
    // phase.
    for (Ref<Line> mark : {glow, rim}) mark->setEnabled(next == Phase::warns || next == Phase::grows);
    wave->setEnabled(next == Phase::grows || next == Phase::fades);
  }
  void ward(float time);
  void strike();
  static void circle(Line& line, vec2 centre, float radius);

  Phase phase = Phase::rests;
  float passed = 0, sinceWarded = 0;
  vec2 centre{0, 0};
  LayerMask layerTarget;
  int damage = 0;
};
COMPONENT(ShockWave, BaseAttack, firstDelay, shockWaveRadius, shockWaveDuration, easeWave, push, wards, glow, rim, wave)

void ShockWave::onFrame(float time) {
  constexpr float kFades = 0.2f, kPulse = 9, kFaint = 0.2f, kBeats = 0.08f;
  if (phase == Phase::rests) return ward(time);
  // A unit that dies during the warning or the growth takes its blow along: the marks go out and
  // nobody is struck.
  if (bossBase->isDeath) return enter(Phase::rests);
  passed += time;
  if (phase == Phase::fades) {
    wave->color.a = wave->endColor.a = std::max(0.0f, 1 - passed / kFades);
    if (passed >= kFades) enter(Phase::rests);
    return;
  }
  bossBase->StopMove();
  if (phase == Phase::warns) {
    float seen = std::min(1.0f, 4 * passed);
    // A line as wide as the radius, drawn at half the radius, fills the whole disc: for radius 10
    // it runs at 5 and covers 0 to 10.
    glow->width = shockWaveRadius;
    circle(*glow, centre, shockWaveRadius / 2);
    circle(*rim, centre, shockWaveRadius);
    // Once fully seen, after a quarter of a second, the glow beats between 0.12 and 0.28 opacity.
    glow->color.a = glow->endColor.a = seen * (kFaint + kBeats * std::sin(kPulse * passed));
    rim->color.a = rim->endColor.a = seen;
    if (passed < firstDelay || !bossBase->givesWay()) return;  // one that still falls strikes when it has come down
    // This sets passed back to 0, so the growth below begins in this same frame with a share of 0.
    enter(Phase::grows);
    wave->color.a = wave->endColor.a = 1;
    playShot();
  }
  float share = std::min(1.0f, passed / shockWaveDuration);
  // Half the line's width is taken off so that the outer edge, not the middle of the line, ends at
  // shockWaveRadius. The lower bound keeps the radius from going negative in the first frames.
  circle(*wave, centre, std::max(0.1f, shockWaveRadius * eased(easeWave, share) - wave->width / 2));
  if (share < 1) return;
  strike();
  enter(Phase::fades);
}

void ShockWave::ward(float time) {
  constexpr float kApart = 5;
  // Called only in the resting phase, so the time of a running blow doesn't count: five seconds of
  // rest must pass before each blow that is set off here, the first included.
  sinceWarded += time;
  if (wards <= 0 || sinceWarded < kApart || bossBase->isDeath || bossBase->spawnCD > 0 || !battle.Player) return;
  if (glm::distance(battle.Player->object->position(), object->position()) > wards) return;
  sinceWarded = 0;
  OnShoot(bossBase->damage, 0, false, bossBase->layerTarget);
}

void ShockWave::strike() {
  CameraController::shake(0.3f, 0.5f);
  for (Target target : targetsAmong(overlapCircle(centre, shockWaveRadius, layerTarget), object->layer)) {
    vec2 at = target.where->object->position();
    auto* tank = dynamic_cast<BaseTank*>(target.who);
    // True if the tank's dicMove points away from the centre; the push then changes its sign. With
    // the centre at 10, a tank at 12 and dicMove 1, 2 * 1 > 0 gives -push.
    bool behind = tank && (at.x - centre.x) * float(tank->dicMove) > 0;
    invokeCbResult1(true, target.where->closestPoint(centre));
    target.who->TakeDamage(damage, at - centre, behind ? -push : push);
  }
  throwLight(centre, shockWaveRadius);
}

void ShockWave::circle(Line& line, vec2 centre, float radius) {
  constexpr int kCorners = 72;
  line.points.clear();
  for (int i = 0; i < kCorners; ++i) {
    // The corners lie 5 degrees apart; the last is at 355, and the first isn't repeated.
    float angle = 2 * kPi * float(i) / kCorners;
    line.points.push_back(centre + radius * vec2(std::cos(angle), std::sin(angle)));
  }
}
