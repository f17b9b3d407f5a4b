// What the player sees over a battle: both sides of the raid, level and kills, a boss's health and the time left for it, what was picked
// up, the pause button, a warning, and the controls.
#pragma once
#include "data/gift_data.h"
#include "engine/core/tween.h"
#include "ui/ui_base.h"

class CopyList;
class Image;
class Label;
enum class BossIntro;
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
  std::vector<Ref<Label>> bossNames;  // in the warning, and on his bar
  Ref<Button> ButtonPause;
  std::vector<Picture> bossChestIcon;  // the lowest first
  Ref<CopyList> rootCollection;        // below the gold: what timed events let fall

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void onFrame(float time) override;
  void Back() override { ClickButtonPause(); }
  bool isFight() const override;

  void SetTextCollection(RewardType type, int value);  // picked up in this run
  bool counts(RewardType type) const { return counterOf(type) != nullptr; }
  vec2 counterPlace(RewardType type) const;  // in the world
  void UpdateHpBoss(bool isLerp, int currentHealth, int maxHealth);
  void introduce(BossIntro now);
  void ActiveHpBoss(bool isActive);
  void UpdateBossChest();
  void ActiveWarning(bool isActive);
  void ActiveInput(bool isActive);
  void ContinueGame() { object->setActive(true); }
  void ClickButtonPause();

 private:
  void nameBoss();
  void showBossHealth(int health, int maxHealth);
  void showLevel();
  void showWave(int wave);  // survival has no level
  void showCollected(bool isRaid);
  Object* counterOf(RewardType type) const;
  Gifts collected;  // the gold first, then what events drop
  int shownWave = -1;
  Tween tw_Health;
};
