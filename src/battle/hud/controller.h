// The battle's controls: steers the player's tank by keys, buttons on the screen or joysticks, shows how far gun and special skill have
// reloaded, and teaches a new player one control after another. Meanwhile the others are dim and do nothing.
#pragma once
#include "engine/core/object.h"

class BaseTank;
class Button;
class Image;
class Joystick;
class PlayerController;

class Controller : public Component {
 public:
  Ref<Object> moveLeft, moveRight, barrelUp, barrelDown, buttonShoot, buttonSpecialSkill;
  Ref<Image> reload, reloadSpecial;
  Ref<Joystick> JoyBarrel, JoyMovement, CircleMoveJoystick;
  Ref<Object> moveTutorial, barrelTutorial;              // for the joystick
  Ref<Object> moveButtonTutorial, barrelButtonTutorial;  // for the buttons
  Ref<Object> waitTutorial;                              // until the first enemy is near
  Ref<Object> attackTutorial;
  Ref<Button> skipTutorial;
  Ref<Object> specialTutorial;       // in a later battle
  Ref<Object> raiseHint, lowerHint;  // in any

  void onStart() override;
  void onFrame(float) override;
  void onDisable() override;
  void onAppPause(bool) override { OnStopAction(); }

  void OnStopAction();

  // How full the fire dial is: a half circle that closes and opens again with every shot.
  static float fireDial(float reloaded) { return std::abs(reloaded - 0.5f); }

 private:
  void layout();
  void dimLocked();
  void callAhead(const PlayerController& tank, float time);
  void showDials(const PlayerController& tank);
  void drive(PlayerController& tank, float way);
  void aim(PlayerController& tank, float way);
  void fire(PlayerController& tank);
  void VisibleTutorial(PlayerController& tank);
  void teachDriving(PlayerController& tank, Object& hint, bool done);
  void teachAiming(PlayerController& tank, Object& hint, bool done);
  void teachSpecial(const PlayerController& tank);
  Ref<Object> toDrive() const;  // the hint
  void hideHints();
  void correctAim(const PlayerController& tank, float time);
  Ref<BaseTank> missed;  // the enemy close ahead
  int missedHealth = 0;
  float alone = 0;           // seconds that all enemies have been out of sight
  float stands = 0;          // seconds that he has waited, though nothing comes until he drives on
  float missing = 0;         // seconds of fire that didn't hurt him
  double specialTaught = 0;  // when its hint goes
};
