// The battle's eye: follows the player's tank with a lead, shakes on hits, and shows a boss before the fight. The object that carries it
// moves; the camera itself is a child, which only shakes.
#pragma once
#include "base/singleton.h"
#include "engine/core/event.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"

class Camera;

// A boss is shown before the fight: the display warns of it, and the player's tank stands still until it is over, or the boss is gone.
enum class BossIntro { warns, shows, over, gone };
inline Event<BossIntro> onBossIntro;

class CameraController : public Singleton<CameraController> {
 public:
  Ref<Camera> cameraMain;
  float orthographicSizeNormal = 9.5f, ipadScaleRate = 1;

  Ref<Object> target;
  float deadHeight = -INFINITY;        // where that one died: the view doesn't sink with a wreck
  inline static bool seesAll = false;  // this run is shown as a whole, so nothing is out of sight

  void ResetPosition();  // at once to where a run begins, or goes on after a revive
  void IntroBoss(Object& boss, float size, float duration, float introDuration);
  void LookAt(vec2 place, float size, float duration);  // a place of its own; until the next run it follows nobody
  void DragAlong(float left, float right);              // each frame: a finger moves the view, but no farther than this
  void ShakeCamera(float duration = 0.25f, float strength = 0.5f, int vibrato = 10, bool fadeOut = true);

  static void shake(float duration, float strength);            // when there is a camera
  static bool IsOutOfScreen(float x, float left, float right);  // beyond the screen's edges, moved by these

  void onCreate() override;
  void onStart() override;
  void onStep(float time) override;

 private:
  Routine intro(float size, float duration, float introDuration);
  void endIntro();

  vec3 offsetDefault{5.5f, 3, -10}, offsetTarget{5.5f, 3, -10}, offset{5.5f, 3, -10}, velocity{0, 0, 0};
  float smoothTime = 0.1f;
  bool isIntro = false, introduces = false;
  Ref<Object> boss, followed;  // whom it introduces, and who was its target before
  Running introRoutine;
  Tween zoom, way, TW_Shaking;
  float held = 0, glide = 0;  // where in the world the finger took the view, and how far that moved it in the last frame
};
