// Closes a lost campaign level: shows what is left of the player's tank, how far it came and what would help, and leads into the same
// battle once more, home, or to the garage.
#pragma once
#include "battle/hud/gameplay_ui.h"
#include "engine/core/event.h"

class SkeletonView;

inline Event<int> onLostAgain;  // how often in a row

class UILose : public UIBase {
 public:
  Ref<Button> upgrade, home, again, other;
  Ref<SkeletonView> skelGraphic;
  RaidPanel opponent;
  Ref<Label> taunt, beaten, advice;
  Ref<Image> progress, adviceSign;
  Ref<Object> canUpgrade;
  inline static std::function<bool()> garageHelps;  // there is something that he can afford

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { ClickHome(); }

  void ClickHome();
  void ClickUpgrade();
  void ClickRetry();

 private:
  void showBattle();
  void showAdvice(int lost);
  void leave(std::function<void()> to);
  bool isActive = false;  // a tap meant for the battle must not close it
};
