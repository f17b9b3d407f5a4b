// What the player sees over a battle: both sides of the raid, level and kills, a boss's health and the time left for it, what was picked
// up, the pause button, a warning, and the controls.
#pragma once
#include "base/reward_type.h"
#include "engine/core/tween.h"
#include "engine/draw/picture.h"
#include "ui/ui_base.h"

class Image;
class Label;
struct RaidUser;

struct RaidPanel {
  Ref<Object> panel;
  Ref<Label> name;
  Ref<Image> avatar, frame, flag;

  void show(const RaidUser& user);
};

class GameplayUI : public UIBase {
 public:
  Ref<Object> hpBoss, infoLevel, inputObj, warning;
  std::vector<RaidPanel> inforUser;  // the player, the opponent
  Ref<Image> hpBossFill, chestIcon;
  Ref<Label> timeText, healthText, txtEnemyKill, txtLevel, txtChest, goldDrop;
  Ref<Button> ButtonPause;
  std::vector<Picture> bossChestIcon;  // the lowest first

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void onFrame(float time) override;
  void Back() override { ClickButtonPause(); }

  void SetTextCollection(RewardType type, int value);  // picked up in this run
  vec2 goldPlace() const;                              // of its counter, in the world
  void UpdateHpBoss(bool isLerp, int currentHealth, int maxHealth);
  void ActiveHpBoss(bool isActive);
  void UpdateBossChest();
  void ActiveWarning(bool isActive);
  void ActiveInput(bool isActive);
  void ContinueGame() { object->setActive(true); }
  void ClickButtonPause();

 private:
  void showBossHealth(int health, int maxHealth);
  void showLevel();
  void showWave(int wave);  // survival has no level
  int gold = 0, shownWave = -1;
  Tween tw_Health;
};
