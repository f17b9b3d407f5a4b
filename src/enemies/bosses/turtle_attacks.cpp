// What the turtle does as a ball: it hops onto the player, or leaps up and throws what it has.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/base_attack.h"
#include "enemies/bosses/boss_turtle.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/camera.h"

// Whoever a thrown unit lands on is hurt, and the ground shakes. While it only rolls, nothing happens.
class BounceDamage : public Component {
 public:
  // JumpAttack::OnShoot writes it before each attack, so a touch hurts as much as the latest shot
  // says.
  int damage = 0;

  void onTouch(Collider& other) override {
    static const int ground = layerNumber("Ground"), player = layerNumber("Player");
    auto* unit = getInParents<BaseTank>();
    int layer = other.object->layer;
    // A dead unit, one that gives way, and touches with other layers are passed over before
    // anything shakes.
    if (unit->isDeath || unit->givesWay() || (layer != ground && layer != player)) return;
    CameraController::shake(0.5f, 1);
    if (layer != player) return;
    if (auto who = other.object->get<CanTakeDamage>()) who->TakeDamage(damage, {0, 0}, 0);
  }
};
COMPONENT(BounceDamage, Component, damage)

class JumpAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  bool playFXFirst = false;
  int jumCount = 3;  // hops
  Template WarningPref;
  Ref<BounceDamage> bounceDamage;
  Ease ease = Ease::OutQuad;  // of the shake before it

  // Spikes come out around the ball, the first half of them red.
  Ref<Object> PointSpawnSpike;
  // Both are placed below PointSpawnSpike, so the spikes go along with it.
  Template spikeRed, spikeBlue;
  Ease easeSpawnSpike = Ease::OutBack;
  float radius = 3;
  int PointNum = 10;
  float diff1 = 1, diff2 = 1;  // the first one's place, and how far they go round: with 1 and 1 the upper half

  void onStart() override {
    turtle = dynamic_cast<BossTurtle*>(bossBase.get());
    for (int i = 0; i < PointNum; ++i) {
      // With 10 spikes and both diffs 1 the angles run from 180/11, about 16 degrees, to about
      // 164. At radius 3 the first spike's outer place is (2.88, 0.85), and it begins halfway
      // there.
      float angle = (diff1 + float(i)) * kPi / (diff2 + float(PointNum));
      vec2 out = radius * vec2(std::cos(angle), std::sin(angle));
      Object& spike = instantiate(i < PointNum / 2 ? spikeRed : spikeBlue, PointSpawnSpike.get());
      spike.setLocalPosition(out / 2.0f);
      spike.setLocalAngle(degrees(angle) + 180);
      spikes.push_back({&spike, out});
    }
  }
  void OnShoot(int damage, float, bool, LayerMask) override {
    bounceDamage->damage = int(dameRate * float(damage));
    run(OnShootRoutine());
  }
  void onFrame(float) override {
    // A jump is broken off as soon as the boss dies, leaves the ball form or turns to attack 1.
    for (Tween* way : {&sq_Jump, &sq_Off})
      if (way->running() && !isJumping()) way->stop();
  }
  void onDisable() override {
    sq_Jump.stop();
    sq_Off.stop();
    BaseAttack::onDisable();
  }

 private:
  struct Spike {
    Ref<Object> look;
    vec2 out;
  };
  bool isBall() const { return !turtle->isDeath && turtle->GetBossForm() == BossTurtle::BossForms::Ball; }
  bool isJumping() const { return isBall() && turtle->GetCurrentAttack() != 1; }

  // Shows the warning shake first, then lets the spikes out and jumps.
  Routine OnShootRoutine() {
    if (playFXFirst && subFX) subFX->play();
    co_await seconds(firstDelay);
    if (isPlaySound) playShot();
    Object& ball = *turtle->skeletonAnimation->object;
    Tween shaking = shakeScale(ball, 0.25f, 1).ease(ease);
    co_await shaking;
    scaleTo(ball, 1, 0.5f);
    // The boss may have died or changed its form during the waits above, so this is asked again
    // before it jumps.
    if (!isBall()) co_return;
    slide(1);
    JumpToPlayer();
  }
  void slide(float share) {
    // Share 1 puts the spikes at the full radius, 0.5 back where onStart placed them: 3 and 1.5
    // with the default radius.
    for (Spike& spike : spikes) moveTo(*spike.look, spike.out * share, 1).ease(easeSpawnSpike);
  }

  void JumpToPlayer() {
    constexpr float kNear = 3, kBeyond = 20, kHeight = 8, kHop = 3.8f;
    auto player = battle.Player;
    if (!player) return slide(0.5f);
    vec2 at = player->object->position();
    // Ball at x 20, player at 2, three hops: a step is 6, and the marks lie at 2, 8 and 14. From x
    // 8 a step would be only 2, so it makes one hop over him, to 22. A player on the right gives a
    // negative step and is jumped over too.
    float step = (object->position().x - at.x) / float(jumCount);
    bool over = step < kNear;
    int hops = over ? 1 : jumCount;
    vec2 goal = BossTurtle::standing(over ? at + vec2(kBeyond, 0) : at);
    for (int i = 0; i < hops; ++i) ActiveWarning(over ? goal : BossTurtle::standing(at + vec2(step * float(i), 0)));
    sq_Jump.stop();
    // Both the delay and the duration grow with the hops: three wait 3 and take 11.4. The turtle
    // is carried from the start of the movement, not during the delay, and rest() ends that.
    sq_Jump = jumpTo(*turtle->object, goal, kHeight, hops, kHop * float(hops))
                  .ease(Ease::OutBounce)
                  .delay(float(hops))
                  .onStart([this] { turtle->carry(true); })
                  .onGone([this] { land(); });
  }
  void ActiveWarning(vec2 at) {
    if (WarningPref) marks.push_back(&instantiate(WarningPref, at - vec2(0, 2.5f), 0, mapObject()));
  }
  void land() {
    // The list is emptied before the marks are destroyed, so a second landing finds none of them
    // again. A mark may be gone already, hence the check.
    for (Ref<Object> mark : std::exchange(marks, {}))
      if (mark) destroy(*mark);
    if (turtle) hopOff();
  }
  // From the player, in whom it would be stuck.
  void hopOff() {
    constexpr float kOnHim = 7, kBeside = 10, kHeight = 3, kTakes = 0.8f;
    auto player = battle.Player;
    // Farther than 7 to either side it stays where it is. Otherwise a short hop takes it 10 to the
    // player's right, and rest() follows that hop instead.
    if (!player || !isJumping() || std::abs(object->position().x - player->object->position().x) > kOnHim) return rest();
    vec2 beside = BossTurtle::standing(player->object->position() + vec2(kBeside, 0));
    sq_Off = jumpTo(*turtle->object, beside, kHeight, 1, kTakes).onGone([this] { rest(); });
  }
  // Where both ways of landing end: the turtle is no longer carried and the spikes go halfway in.
  void rest() {
    if (!turtle) return;
    turtle->carry(false);
    slide(0.5f);
  }

  Ref<BossTurtle> turtle;
  std::vector<Spike> spikes;
  std::vector<Ref<Object>> marks;  // where it will come down
  Tween sq_Jump, sq_Off;
};
COMPONENT(JumpAttack, BaseAttack, firstDelay, playFXFirst, jumCount, WarningPref, bounceDamage, ease, PointSpawnSpike, spikeRed, spikeBlue,
          easeSpawnSpike, radius, PointNum, diff1, diff2)

// It leaps to the upper right of the screen, fires from there, drops, and lies stunned for a while.
class SpinAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  Ease eaMoveUp = Ease::OutQuad, eaMoveDown = Ease::InQuad;
  float moveSpeed = 5;  // of the drop
  float stunDuration = 5;
  Ref<Particles> FXStun;
  // All of them fire at once at the top of the leap, each with its own speed.
  std::vector<Ref<BaseAttack>> baseAttacks;

  void onStart() override { turtle = dynamic_cast<BossTurtle*>(bossBase.get()); }
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override {
    // A shot that comes while the last one still runs ends that one first, so two routines never
    // move the turtle at once.
    ClearState();
    skill = run(OnShootRoutine(damage, layerTarget));
    busy = true;
  }
  void onFrame(float) override {
    if (busy && (turtle->isDeath || turtle->GetBossForm() != BossTurtle::BossForms::Ball)) ClearState();
  }
  void onDisable() override {
    ClearState();
    BaseAttack::onDisable();
  }

 private:
  // Leap, fire, drop and stun follow one another; busy stays true until the stun is over, so that
  // ClearState can break in at each wait.
  Routine OnShootRoutine(int damage, LayerMask layerTarget) {
    constexpr float kHeight = 1.5f;
    co_await seconds(firstDelay);
    if (isPlaySound) playShot();
    turtle->carry(true);
    way = jumpTo(*turtle->object, RandomPos(), kHeight, 1, 1).ease(eaMoveUp);
    co_await way;
    for (Ref<BaseAttack> each : baseAttacks) each->OnShoot(damage, each->speed, false, layerTarget);
    // The landing place is found only after the leap, because RandomPos chose where the turtle is
    // now.
    vec2 ground = BossTurtle::standing(turtle->object->position());
    // Distance over moveSpeed gives the time, so a drop of 10 at speed 5 takes 2, and a higher one
    // takes longer.
    way = moveInWorld(*turtle->object, ground, glm::distance(ground, turtle->object->position()) / moveSpeed).ease(eaMoveDown);
    co_await way;
    turtle->carry(false);
    CameraController::shake(0.5f, 0.7f);
    if (subFX) subFX->play();
    FXStun->play();
    turtle->TakeStun();
    co_await seconds(stunDuration);
    FXStun->stop();
    turtle->StunDone();
    busy = false;
  }
  static vec2 RandomPos() {
    constexpr float kEdge = 2.5f;
    Box view = Camera::main()->view();
    // For a view centred at (0, 0) with its corner at (16, 9), x lies between 2.5 and 13.5 and y
    // between 2.5 and 6.5. Half the view must measure at least 5 each way, or the ranges would
    // turn round.
    vec2 least = view.centre() + vec2(kEdge), most = view.max - vec2(kEdge);
    return {playRandom().range(least.x, most.x), playRandom().range(least.y, most.y)};
  }
  void ClearState() {
    if (!busy) return;
    busy = false;
    // The routine and the movement it may be waiting for are both stopped, so neither goes on
    // moving the turtle.
    skill.stop();
    way.stop();
    FXStun->stop();
    turtle->carry(false);
  }

  Ref<BossTurtle> turtle;
  Running skill;
  Tween way;
  bool busy = false;
};
COMPONENT(SpinAttack, BaseAttack, firstDelay, eaMoveUp, eaMoveDown, moveSpeed, stunDuration, FXStun, baseAttacks)
