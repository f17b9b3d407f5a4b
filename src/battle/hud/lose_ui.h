// Closes a lost campaign level: shows what is left of the player's tank, and leads home or to the garage.
#pragma once
#include "engine/core/event.h"
#include "ui/ui_base.h"

class SkeletonView;

inline Event<int> onLostAgain;  // how often in a row

class UILose : public UIBase {
 public:
  Ref<Button> upgrade, home;
  Ref<SkeletonView> skelGraphic;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { ClickHome(); }

  void ClickHome();
  void ClickUpgrade();

 private:
  bool isActive = false;  // a tap meant for the battle must not close it
};
