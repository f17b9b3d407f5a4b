// After a won raid: the player chooses a house of the opponent, missiles hit it, and with the scrap he sees his own island grow.
#pragma once
#include "battle/hud/gameplay_ui.h"
#include "engine/core/routine.h"
#include "island/view_ui.h"

class ComponentFill;

class UIIslandEnd : public UIBase {
 public:
  RaidPanel opponent;
  Ref<Object> txtDesOnAttackEnemy, holdScrap, tut1, holdUIBrokeShield, idleChest, idleLock, aim;
  Ref<Label> txtScrap;
  Ref<BuildSequence> build;

  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void onDisable() override;
  void onFrame(float) override;
  void Back() override;

  static void open();
  static void goOn();
  static void buildAtOnce();
  void StartAction3();  // the win screen goes on: his own island

 private:
  void showIslandEnemy();
  void moveAim();
  Routine Action2(Ref<ComponentFill> house);
  void GetHouseScrap(int points);
  void ShowUIWin();
  void showMyIsland();
  Routine finish();
  void End();
  float shieldRadius() const;

  IslandStage stage;
  Ref<IslandObject> islandEnemy;
  Ref<ComponentFill> aimed;
  bool choosing = false, leaving = false;
  double chosen = 0;  // when
  int scrap = 0;
};
