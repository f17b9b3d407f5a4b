// Two cards slide in: the player, and whoever is found. Then the battle begins behind them.
#pragma once
#include "battle/hud/gameplay_ui.h"
#include "engine/core/routine.h"

class SkeletonView;
class Rect;
struct DataUser;

struct InforUserOnSearching {
  RaidPanel user;
  Ref<SkeletonView> tankPreview;
  Ref<Label> tankName;
  Ref<Rect> rectTransform;

  void Init(const DataUser& data);
};

class UISearchUser : public UIBase {
 public:
  InforUserOnSearching player, enemy;
  Ref<Image> imgBg;
  Ref<Label> txtSearching;
  Ref<Rect> recVs;
  float timeMove = 0.5f, timeWait = 1.3f;  // seconds: a card's way, and how long both are shown

  void Show() override;
  void Back() override {}  // there is a battle to come

 private:
  Routine search();
  Routine writeText();
  void startBattle();
  Running searching, writing;
};
