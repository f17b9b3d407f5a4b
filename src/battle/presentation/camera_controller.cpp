/*
 * Carries the camera after its target, and lends it to a boss for an intro. onStep follows
 * smoothly unless there is no target or isIntro is set. IntroBoss starts a routine that makes the
 * boss the target and later glides back; endIntro returns the target, whether the routine ran out
 * or was cut short. Meanwhile battle.subState and onBossIntro tell others what goes on. LookAt
 * gives up the target, which leaves the view to its own tweens and DragAlong.
 */
#include "battle/presentation/camera_controller.h"

#include "base/vectors.h"
#include "battle/battle.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/camera.h"
#include "engine/ui/pointing.h"
#include "sdk/sdk_util.h"
#include "sound/audio_manager.h"

COMPONENT(CameraController, Singleton<CameraController>, cameraMain, orthographicSizeNormal, ipadScaleRate)

static const vec3 kLead(5.5f, 3, -10);  // from the tank to the middle of the picture

void CameraController::onCreate() {
  Singleton::onCreate();
  // It is static and would otherwise outlive the camera of the run it was set for.
  seesAll = false;
}
void CameraController::onStart() {
  if (SdkUtil::isiPad()) {
    orthographicSizeNormal *= ipadScaleRate;
    cameraMain->object->setLocalPosition(vec2(1.5f, 0));  // a narrow screen sees further ahead
  }
  cameraMain->size = orthographicSizeNormal;
}

void CameraController::onStep(float time) {
  // Asked before the return below, so that a boss who vanishes during the way back ends the intro
  // too.
  if (introduces && !boss) endIntro();  // the player went home
  if (!target || isIntro) return;
  offset = Slerp(offsetDefault, offsetTarget, 0.1f);
  vec2 goal = target->position() + vec2(offset);
  // With deadHeight 3 the view's goal stays at 2 or higher; the default of minus infinity sets no
  // floor.
  goal.y = std::max(goal.y, deadHeight - 1);
  object->setPosition(vec2(SmoothDamp(vec3(object->position(), 0), vec3(goal, 0), velocity, smoothTime, time)));
}

void CameraController::ResetPosition() {
  // First, because endIntro gives the target back and writes offsets of its own, which the lines
  // below must replace.
  if (introduces) endIntro();
  battle.subState = SubState::NONE;
  zoom.stop();
  way.stop();
  cameraMain->size = orthographicSizeNormal;
  offsetDefault = offsetTarget = offset = kLead;
  smoothTime = 0.1f;
  deadHeight = -INFINITY;
  // Speed left from the old place would make SmoothDamp drift after the jump.
  velocity = {0, 0, 0};
  isIntro = false;
  if (target) object->setPosition(target->position() + vec2(kLead));
}

// --- shaking -----------------------------------------------------------------------------------------------------------------------------
void CameraController::ShakeCamera(float duration, float strength, int vibrato, bool fadeOut) {
  // A second shake would take a displaced position for the rest position and leave the eye there.
  if (TW_Shaking.running()) return;
  Object& eye = *cameraMain->object;
  TW_Shaking = shakePosition(eye, vec2(strength), duration, vibrato, fadeOut).onGone([&eye, rest = eye.localPosition()] {
    eye.setLocalPosition(rest);
  });
}
void CameraController::shake(float duration, float strength) {
  if (CameraController* camera = IfExists()) camera->ShakeCamera(duration, strength);
}
bool CameraController::IsOutOfScreen(float x, float left, float right) {
  Camera* camera = Camera::main();
  if (!camera || seesAll) return false;
  Box view = camera->view();
  return x < view.min.x + left || x > view.max.x + right;
}

// --- a view of its own -------------------------------------------------------------------------------------------------------------------
void CameraController::LookAt(vec2 place, float size, float duration) {
  // With a target, onStep would pull against the tweens.
  target = {};
  glide = 0;
  zoom.stop();
  way.stop();
  // The child may stand off from its carrier: with 1.5 to the right, a place at x = 10 puts the
  // carrier at 8.5 and the camera itself at 10.
  place -= vec2(cameraMain->object->localPosition());
  if (duration <= 0) {
    cameraMain->size = size;
    return object->setPosition(place);
  }
  zoom = count(*this, cameraMain->size, size, duration, [this](float now) { cameraMain->size = now; }).ease(Ease::InOutQuad);
  way = moveInWorld(*object, place, duration).ease(Ease::InOutQuad);
}
void CameraController::DragAlong(float left, float right) {
  constexpr float kGlides = 0.9f, kStill = 0.001f;  // of each frame's way, in the next one
  const Pointer* finger = input().pointer();
  if (way.running()) return;
  if (finger && finger->held && !pointerOnUi()) {
    float now = cameraMain->toWorld(finger->at).x;
    if (finger->pressed) held = now;
    // The view moves so that the held point comes back under the finger: held at 12 and now at 10,
    // it goes 2 to the right.
    glide = held - now;
  } else {
    // After letting go, a glide of 1 falls below kStill in 66 frames.
    glide *= kGlides;
  }
  if (std::abs(glide) < kStill) return;
  float half = cameraMain->view().size().x / 2, x = cameraMain->object->position().x, middle = (left + right) / 2;
  // A stretch narrower than the view pins it to the middle: from 0 to 10 with half 8, both limits
  // are 5.
  float first = std::min(left + half, middle), last = std::max(right - half, middle);
  object->setPosition(object->position() + vec2(std::clamp(x + glide, first, last) - x, 0));
}

// --- a boss comes ------------------------------------------------------------------------------------------------------------------------
void CameraController::IntroBoss(Object& newBoss, float size, float duration, float introDuration) {
  boss = &newBoss;
  battle.subState = SubState::INTROBOSS;
  // Only the first call remembers the target; one made during an intro could find the boss there
  // and store him instead.
  if (!std::exchange(introduces, true)) followed = target;
  audio().PlaySFX(audio().BossWarning);
  audio().PlayBossBg();
  introRoutine.stop();
  introRoutine = run(intro(size * ipadScaleRate, duration, introDuration));
  onBossIntro(BossIntro::warns);
}
// Whoever knows the boss already needn't watch all that it does.
static bool tapped() {
  const Pointer* finger = input().pointer();
  return input().pressed(Control::fire) || (finger && finger->pressed && !pointerOnUi());
}
Routine CameraController::intro(float size, float duration, float introDuration) {
  vec2 from = object->position();
  co_await seconds(1.5f);

  auto zoomTo = [this](float goal, float time) {
    zoom.stop();
    zoom = count(*this, cameraMain->size, goal, time, [this](float now) { cameraMain->size = now; });
  };
  zoomTo(size, duration / 2);
  // The zoom waits for half the time and takes the other half, so it ends as duration does.
  zoom.delay(duration / 2);
  onBossIntro(BossIntro::shows);
  offsetDefault = offsetTarget = {0, 2, 0};
  // Slower following makes onStep glide to the boss: a duration of 2.1 gives 1 instead of 0.1.
  smoothTime = duration / 2.1f;
  // He may have gone during the first wait.
  if (boss) target = boss;
  co_await seconds(duration + 0.25f);
  smoothTime = 0.1f;
  double seen = gameTime() + introDuration + 0.75f;
  co_await until([seen] { return gameTime() >= seen || tapped(); });

  // Stops the following in onStep, so that the tween alone moves the object.
  isIntro = true;  // and back to where it was
  way = moveInWorld(*object, from, duration);
  zoomTo(orthographicSizeNormal, duration);
  battle.subState = SubState::NONE;
  co_await seconds(duration);
  endIntro();
}
// Also when it is cut short: nothing of it may stay.
void CameraController::endIntro() {
  introduces = false;
  introRoutine.stop();
  way.stop();
  battle.subState = SubState::NONE;
  offsetTarget = offset;
  offsetDefault = kLead;
  smoothTime = 0.1f;
  velocity = {0, 0, 0};
  isIntro = false;
  // A target that was set anew meanwhile is kept; only an empty one or the boss is replaced.
  if (!target || target == boss) target = followed;  // a revive has brought another tank
  // Raised last, when target and state are restored for whoever listens.
  onBossIntro(boss ? BossIntro::over : BossIntro::gone);
}
