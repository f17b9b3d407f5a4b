// The player's island among the others: what it gives, who attacked it, and what is built with the points that raids brought.
#pragma once
#include "engine/core/tween.h"
#include "ui/ui_base.h"

class BuildSequence;
class Diorama;
class Image;
class IslandObject;
class Label;
class Object;
class Rect;
struct Building;

// A sea with islands behind a screen, while that is shown.
class IslandStage {
 public:
  ~IslandStage() { close(); }
  void open();
  void close();
  Diorama& eye() const;
  Object& hold() const;
  explicit operator bool() const { return bool(stage); }

 private:
  Ref<Object> stage;
};

inline constexpr float kIslandsApart = 25;

class UIViewIsland : public UIBase {
 public:
  Ref<Button> btnBack, btnNext, btnPlay, btnInforIsland, btnIdleChest, btnBuild;
  Ref<Label> txtNameIsland, txtStarValue, txtPointIsland, txtTimeIdleChest;
  std::vector<Ref<Image>> imgShield;
  Ref<Image> imgDecorChest;
  Ref<Object> panels, inforIsland, holdIslandStats, rowStatsPf;
  Ref<BuildSequence> build;
  Ref<Rect> houseSign;  // over the house in progress

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  bool holdsBack() const override { return IsBuild; }
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
  void onDisable() override;
  void onFrame(float) override;

  void SetupToBuild();  // with all points that wait

 private:
  void SpawnViewIsland(int id);
  void ChangeView(int id, bool glide);
  IslandObject* islandShown(int id) const;
  IslandObject& spawn(int id, int userIsland, int userProgress);
  void InitIslandStats();
  void ActiveInforIsland(bool isActive);
  void EndBuild(const Building& building);
  void showUnseenChest();
  void nextIsland(int id);

  IslandStage stage;
  std::vector<Ref<IslandObject>> listViewIsland;
  int curId = 0;
  bool IsBuild = false;
  Tween moving;
};
