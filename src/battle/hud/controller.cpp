/*
 * Turns sticks, screen buttons and keys into calls that drive, aim and fire the player's tank, and
 * teaches these controls to a beginner. In onFrame the lessons and hints run first and may move
 * the shared tutorial step; then the input is merged into one value for each axis, and drive, aim
 * and fire pass it on as far as that step permits. A pause or a disabled component ends in
 * OnStopAction, so nothing stays held. The layout is set once at the start from the configured
 * control types, which the frame code reads again.
 */
#include "battle/hud/controller.h"

#include "battle/level/battle_mode.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/base_attack.h"
#include "data/data_manager.h"
#include "engine/core/need.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/joystick.h"
#include "sdk/game_res.h"
#include "sound/audio_manager.h"

COMPONENT(Controller, Component, moveLeft, moveRight, barrelUp, barrelDown, buttonShoot, buttonSpecialSkill, reload, reloadSpecial,
          JoyBarrel, JoyMovement, CircleMoveJoystick, moveTutorial, barrelTutorial, moveButtonTutorial, barrelButtonTutorial, waitTutorial,
          attackTutorial, skipTutorial, specialTutorial, raiseHint, lowerHint)

namespace {
enum Move { variableStick, buttons, circleStick };
enum Barrel { none, stick, upAndDown };
using enum TutorialStep;

// Kept in GameManager and returned by reference, so assigning to step() changes it for everybody.
// mayDrive compares steps with <=, so their order in TutorialStep matters.
TutorialStep& step() { return GameManager::Instance()->stepTutorial; }
int moveType() { return ConfigStats::cfTypeMove; }
int barrelType() { return ConfigStats::cfTypeBarrel; }
void show(Ref<Object> object, bool shown) {
  if (object) object->setActive(shown);
}
constexpr float kGap = 14;  // between the two drive buttons
void put(Ref<Object> button, vec2 at, float size) {
  if (!button) return;
  Rect& rect = rectOf(*button);
  rect.at = at;
  rect.size = vec2(size);
}
// Both keys held together cancel out to 0.
float axis(Control less, Control more) { return float(input().held(more)) - float(input().held(less)); }
// A stick counts fully or not at all: with a rest of 0.15, 0.2 gives 1 and -0.1 gives 0.
float beyond(float value, float rest) { return value > rest ? 1 : value < -rest ? -1 : 0; }

// What the tutorial lets the player do.
bool mayDrive() { return step() <= driveHint; }
bool mayAim() { return step() == over || step() == aimHint; }
bool mayFire() { return step() == over || step() == fireHint; }
void endLesson() {  // whoever left in the middle of it has another one
  step() = over;
  DataManager::TutorialControl = 1;
}
}  // namespace

void Controller::onStart() {
  layout();
  if (skipTutorial) skipTutorial->click.listen(*this, endLesson);
}

void Controller::layout() {
  bool onButtons = moveType() == buttons;
  if (JoyMovement) show(JoyMovement->object, moveType() == variableStick);
  if (CircleMoveJoystick) show(CircleMoveJoystick->object, moveType() == circleStick);
  show(moveLeft, onButtons);
  show(moveRight, onButtons);
  show(buttonShoot, ConfigStats::cfTypeAttack != 0);
  // The circle stick drives and aims at once, so the separate barrel controls are hidden with it.
  bool own = moveType() != circleStick;
  if (JoyBarrel) show(JoyBarrel->object, own && barrelType() == stick);
  show(barrelUp, own && barrelType() == upAndDown);
  show(barrelDown, own && barrelType() == upAndDown);

  bool wide = barrelType() == upAndDown;
  vec2 left = wide ? vec2(169.95f, 261) : vec2(220, 212), right = wide ? vec2(376.46f, 261) : vec2(330, 212);
  // The size is the distance between the centres less the gap: 330 - 220 - 14 = 96 for the narrow
  // pair, about 192.5 for the wide one.
  put(moveLeft, left, right.x - left.x - kGap);
  put(moveRight, right, right.x - left.x - kGap);
  if (moveButtonTutorial) rectOf(*moveButtonTutorial).at = right;
  // Attack type 0 hides the fire button, and the barrel stick has another place then; types other
  // than 0 and 2 leave it where it was.
  if (JoyBarrel && ConfigStats::cfTypeAttack == 0) rectOf(*JoyBarrel->object).at = {-373, 0};
  if (JoyBarrel && ConfigStats::cfTypeAttack == 2) rectOf(*JoyBarrel->object).at = {-330, 209};
}

void Controller::onFrame(float time) {
  PlayerController* tank = battle.Player.get();
  if (!tank || tank->isDeath) return;
  if (battle.gameState() == GameState::PAUSE) return OnStopAction();  // whatever is held is let go
  if (battle.gameState() != GameState::PLAYING) return;
  if (battle.subState == SubState::INTROBOSS) {
    // Zero goes through the usual calls, so a tank that was moving is stopped along with its
    // sound.
    drive(*tank, 0);
    aim(*tank, 0);
    return;
  }
  // Comes before drive, aim and fire, which ask for the step it may just have changed.
  VisibleTutorial(*tank);
  teachSpecial(*tank);
  correctAim(*tank, time);
  dimLocked();
  callAhead(*tank, time);
  showDials(*tank);
  vec2 stick{0, 0};
  if (moveType() == circleStick && CircleMoveJoystick)
    stick = {beyond(CircleMoveJoystick->direction().x, 0.15f), beyond(CircleMoveJoystick->direction().y, 0.15f)};
  if (moveType() == variableStick && JoyMovement) stick.x = beyond(JoyMovement->direction().x, 0.1f);
  if (moveType() != circleStick && barrelType() == Barrel::stick && JoyBarrel) stick.y = beyond(JoyBarrel->direction().y, 0.1f);
  // Stick and keys add up: both to the right still give 1, and against each other they give 0.
  drive(*tank, std::clamp(stick.x + axis(Control::left, Control::right), -1.0f, 1.0f));
  aim(*tank, std::clamp(stick.y + axis(Control::down, Control::up), -1.0f, 1.0f));
  fire(*tank);
}

// --- each control, as far as the tutorial lets it ----------------------------------------------------------------------------------------
void Controller::drive(PlayerController& tank, float way) {
  if (!mayDrive()) way = 0;
  // Nothing is called while the direction stays the same, so the tank and the drive sound hear of
  // changes only.
  if (way == tank.horizontalMove) return;
  if (way == 0) {
    tank.StopMove();
    audio().StopMove(true);
    return;
  }
  way > 0 ? tank.MoveRight() : tank.MoveLeft();
  audio().PlayMove(true);
}
void Controller::aim(PlayerController& tank, float way) {
  if (!mayAim()) way = 0;
  way > 0 ? tank.BarrelUp() : way < 0 ? tank.BarrelDown() : tank.BarrelStop();
}
void Controller::fire(PlayerController& tank) {
  // The special skill needs a fresh press, while fire lasts as long as it is held.
  bool special = tank.hasSpecialSkill() && input().pressed(Control::special), held = input().held(Control::fire);
  if (!mayFire()) special = held = false;
  // The first shot ends the lesson, and the same press still fires below.
  if ((special || held) && step() == fireHint) {
    endLesson();
    show(attackTutorial, false);
  }
  if (special) tank.SpecialSkill();
  // isHoldShoot still has the last frame's value here, which is how letting go is noticed; the
  // next line overwrites it.
  if (!held && tank.isHoldShoot) tank.OnEndAttack();
  // With attack type 0 holding fire never reaches the gun from here.
  tank.isHoldShoot = held && ConfigStats::cfTypeAttack != 0;
  if (tank.isHoldShoot) tank.OnHoldAttack();
}

void Controller::showDials(const PlayerController& tank) {
  if (reload) reload->amount = fireDial(tank.BulletReloadRate());
  show(buttonSpecialSkill, tank.hasSpecialSkill());
  // This dial covers what is still missing: a reload rate of 0.25 shows as 0.75.
  if (reloadSpecial) reloadSpecial->amount = 1 - tank.SpecialSKillReloadRate();
}

// Enemies on slopes come behind the buttons: those fade there.
static bool anyEnemyIn(const Box& area) {
  const LevelData* map = LevelManager::Instance()->currentMap.get();
  return map && std::any_of(map->ListEnemy.begin(), map->ListEnemy.end(), [&](Ref<BaseTank> enemy) {
           if (!enemy || enemy->isDeath) return false;
           // The body's corners are brought from the world to the canvas, because the area is
           // measured there.
           Box body = need<Collider>(*enemy).box();
           return area.overlaps({worldToCanvas(body.min), worldToCanvas(body.max)});
         });
}
static bool hidesSomebody(const Object& control) {
  constexpr float kMiddle = 0.6f;  // those on level ground only touch the buttons
  return anyEnemyIn(Box::around(control.position(), control.get<Rect>()->size * kMiddle));
}
void Controller::dimLocked() {
  auto dim = [](Object* control, bool free, const Ref<Object>& pointsThere = {}) {
    constexpr float kLocked = 0.3f, kHiding = 0.35f, kShare = 0.15f;
    Group* group = control && control->active() ? control->get<Group>() : nullptr;
    bool wanted = pointsThere && pointsThere->active();
    // Moves 15% of the remaining way each frame: from 1 towards 0.3 it goes to 0.895, then to
    // about 0.806. A locked control goes to 0.3; a free one that a hint points at goes to 1, even
    // with an enemy behind it.
    if (group) group->alpha += ((free ? !wanted && hidesSomebody(*control) ? kHiding : 1 : kLocked) - group->alpha) * kShare;
  };
  for (Ref<Object> each : {moveLeft, moveRight}) dim(each.get(), mayDrive());
  dim(barrelUp.get(), mayAim(), raiseHint);
  dim(barrelDown.get(), mayAim(), lowerHint);
  for (Ref<Object> each : {buttonShoot, buttonSpecialSkill}) dim(each.get(), mayFire());
}

// Between two waves nothing comes until the player drives on, and a fortress never does: then the way ahead pulses, and at last the finger
// shows it.
void Controller::callAhead(const PlayerController& tank, float time) {
  constexpr float kBeat = 0.7f, kGrows = 0.14f, kAlone = 3;
  const LevelData* map = LevelManager::Instance()->currentMap.get();
  const SpawnEnemyCtl* waves = map ? map->spawnEnemy.get() : nullptr;
  // Needs a list with entries of which none is on screen, so an empty list doesn't count as being
  // alone.
  bool nobody = map && !map->ListEnemy.empty() && !anyEnemyIn(Box::around({0, 0}, canvasSize()));
  alone = nobody ? alone + time : 0;
  // Driving right silences the call at once, and during the lessons it stays away.
  bool calls = waves && (waves->waitsForPlayer() || alone > kAlone) && step() == over && tank.horizontalMove <= 0;
  // hideHints reads this count to decide when the finger appears.
  stands = calls ? stands + time : 0;
  Object* icon = moveRight ? moveRight->child("Icon") : nullptr;
  // One beat takes 0.7 seconds and swings the icon between 0.86 and 1.14.
  if (icon) icon->setScale(calls ? 1 + kGrows * float(std::sin(gameTime() / kBeat * 2 * kPi)) : 1);
}

// Runs on each paused frame and on disabling. Sticks and sound are dealt with before the check for
// a player, so they come to rest even without one.
void Controller::OnStopAction() {
  for (Ref<Joystick> stick : {JoyBarrel, JoyMovement, CircleMoveJoystick})
    if (stick) stick->rest();
  audio().StopMove(true);
  if (!battle.Player) return;
  battle.Player->StopMove();
  battle.Player->BarrelStop();
  battle.Player->OnEndAttack();
}
void Controller::onDisable() {
  // Must be zero before hideHints, which would otherwise leave the driving finger on screen.
  stands = 0;
  hideHints();
  for (Ref<Object> hint : {specialTutorial, raiseHint, lowerHint}) show(hint, false);
  OnStopAction();
  // A lesson broken off goes back to over, and VisibleTutorial starts it again as long as
  // TutorialControl is 0. The boss intro leaves the step alone.
  if (GameManager* game = GameManager::IfExists(); game && battle.subState != SubState::INTROBOSS) game->stepTutorial = over;
}

// --- the first battle --------------------------------------------------------------------------------------------------------------------
Ref<Object> Controller::toDrive() const { return moveType() != circleStick ? moveButtonTutorial : moveTutorial; }
void Controller::hideHints() {
  constexpr float kLost = 7;  // whoever stands so long doesn't know that he has to drive on
  // Runs each frame outside the lessons. The exception is the finger for the current way of
  // driving, shown after 7 seconds of the count kept by callAhead.
  for (Ref<Object> hint : {moveTutorial, barrelTutorial, moveButtonTutorial, barrelButtonTutorial, waitTutorial, attackTutorial})
    show(hint, stands > kLost && hint == toDrive());
  if (skipTutorial) skipTutorial->object->setActive(false);
}
void Controller::VisibleTutorial(PlayerController& tank) {
  if (!currentMode().isRaid) return;
  // endLesson stores 1 in TutorialControl, which keeps this from starting over.
  if (DataManager::TutorialControl == 0 && step() == over) step() = start;
  if (step() == over) return hideHints();
  if (skipTutorial) skipTutorial->object->setActive(true);
  float x = tank.object->position().x, aimHeight = tank.RootBarrel->localPosition().y, gun = tank.GunPoint->localPosition().y;
  bool onButtons = moveType() != circleStick;
  // With the separate controls, x beyond 1.65 counts just at a speed above 3, and beyond 2.5 at
  // any speed; with the circle stick 1.45 is enough.
  bool driving = onButtons ? (x > 1.65f && tank.velocity().x > 3) || x > 2.5f : x > 1.45f;
  teachDriving(tank, *toDrive(), driving);
  teachAiming(tank, *(onButtons ? barrelButtonTutorial : barrelTutorial), aimHeight > gun + 1.75f);
  show(waitTutorial, step() == aimed);
  if (step() != fireHint) return;
  // Without a fire button there is nothing to point at, so the lesson ends right here.
  if (ConfigStats::cfTypeAttack != 0)
    show(attackTutorial, true);
  else
    endLesson();
}
// Takes at most one step per call: first it shows the finger, and on a later frame it takes it
// away once the tank has driven. The hints are dereferenced by the caller, so they must be
// assigned for the control types in use.
void Controller::teachDriving(PlayerController& tank, Object& hint, bool done) {
  if (step() == start) {
    hint.setActive(true);
    step() = driveHint;
  } else if (step() == driveHint && done) {
    hint.setActive(false);
    // The tank is stopped here so that it doesn't roll on into the aiming lesson.
    tank.StopMove();
    step() = driven;
  }
}
void Controller::teachAiming(PlayerController& tank, Object& hint, bool done) {
  bool onScreen = barrelType() != Barrel::none || moveType() == circleStick;  // else nothing there aims, and the lesson couldn't end
  if (step() == driven && !onScreen) {
    // Skips aimHint altogether, so no finger is shown.
    step() = aimed;
  } else if (step() == driven) {
    hint.setActive(true);
    step() = aimHint;
  } else if (step() == aimHint && done) {
    hint.setActive(false);
    tank.BarrelStop();
    moveTo(*tank.RootBarrel, tank.aimAtRest(), 0.8f);  // the first shots are to hit
    step() = aimed;
  }
}

// --- who keeps missing -------------------------------------------------------------------------------------------------------------------
static bool isObstacle(const BaseTank& tank) {
  auto* enemy = dynamic_cast<const BaseEnemy*>(&tank);
  return enemy && enemy->WaveType() == EWaveType::Obs;
}
// Obstacles may hang anywhere: nobody has to hit them.
static BaseTank* closeAhead(const PlayerController& tank) {
  constexpr float kClose = 9, kInReach = 16;
  const LevelData* map = LevelManager::Instance()->currentMap.get();
  BaseTank* nearest = nullptr;
  // The limit shrinks to each nearer enemy found, so the last one kept is the nearest.
  float x = tank.object->position().x, most = map && map->ListPlane.empty() ? kInReach : kClose;  // aircraft may be what he aims at
  for (Ref<BaseTank> enemy : map ? map->ListEnemy : std::vector<Ref<BaseTank>>()) {
    // -1 drops whoever is gone, can't be hurt or is an obstacle; enemies behind the tank come out
    // negative as well.
    float away = enemy && enemy->CheckCanTakeDamage(0) && !isObstacle(*enemy) ? enemy->object->position().x - x : -1;
    if (away > 0 && away < most) most = away, nearest = enemy.get();
  }
  return nearest;
}
// 1: shots pass below him, -1: above.
static int tooLow(const PlayerController& tank, const BaseTank& enemy) {
  if (tank.skillCf.empty()) return 0;
  const BaseAttack& gun = *tank.skillCf[0]->attackType;
  // A gun without a speed keeps the bare direction, instead of a zero vector that would end the
  // check below.
  vec2 from = tank.FirePoint->position(), way = tank.GetDirectionAttack(0) * (gun.speed > 0 ? gun.speed : 1);
  Box target = need<Collider>(enemy).box();
  // Shots that don't go ahead never reach him, and the division below needs a positive value.
  if (way.x <= 0) return 0;
  // Flight time to his middle, then the height there: from (0, 1) at (10, 2) with a fall of 8, a
  // target 5 away is reached after 0.5 s at 1 + 1 - 1 = 1. If his box starts at 1.5, that is too
  // low and the result is 1.
  float flies = (target.centre().x - from.x) / way.x, height = from.y + way.y * flies - gun.fall() * flies * flies / 2;
  return height < target.min.y ? 1 : height > target.max.y ? -1 : 0;
}
// Shots fly over somebody close by, or between his legs: the finger shows once more where the gun belongs.
void Controller::correctAim(const PlayerController& tank, float time) {
  constexpr float kMisses = 3;
  BaseTank* enemy = closeAhead(tank);
  int health = enemy ? enemy->currentHealth : 0;
  // Another target or a change in his health, as after a hit, starts the count again; it grows
  // just while fire is held.
  if (enemy != missed.get() || health != missedHealth) missing = 0;
  missed = enemy;
  missedHealth = health;
  if (enemy && tank.isHoldShoot) missing += time;
  bool otherLesson = step() != over || (specialTutorial && specialTutorial->active());
  // The fingers belong to the up and down buttons, so other ways of aiming get no such hint.
  bool teaches = enemy && missing > kMisses && !otherLesson && barrelUp && barrelUp->active();
  int off = teaches ? tooLow(tank, *enemy) : 0;
  // Both are set each frame, so a finger goes away as soon as the shots would hit.
  show(raiseHint, off > 0);
  show(lowerHint, off < 0);
}

// The special skill has its turn in the second battle, once somebody is there to be hit.
static const Saved<bool> specialKnown{"tutorial_special", false, travels};
void Controller::teachSpecial(const PlayerController& tank) {
  constexpr int kFrom = 2, kKnown = 6;  // campaign levels
  constexpr double kShown = 6;
  int level = GameRes::GetLevel(Level_type::Normal);
  // Campaign levels 2 to 5 qualify, once the basic lesson is over.
  if (!specialTutorial || specialKnown || level < kFrom || level >= kKnown || step() != over) return;
  bool ready = tank.hasSpecialSkill() && tank.SpecialSKillReloadRate() >= 1;
  if (specialTutorial->active()) {
    // The hint stays while the skill is ready and its 6 seconds last. Using the skill or running
    // out of time closes it, and it is then saved as known.
    if (ready && gameTime() < specialTaught) return;
    specialTutorial->setActive(false);
    specialKnown = true;
  } else if (ready && anyEnemyIn(Box::around({0, 0}, canvasSize()))) {
    specialTutorial->setActive(true);
    specialTaught = gameTime() + kShown;
  }
}
