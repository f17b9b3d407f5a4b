// The drones: any of them flies on one side of one tank.
#pragma once
#include "garage/side_panel.h"

class CopyList;
class Image;
class Label;
class RewardCell;
class SkeletonView;
struct Drone;
struct Tank;

class DroneUI : public SidePanel {
 public:
  Ref<CopyList> allItems;
  Ref<SkeletonView> previewDrone;
  Ref<RewardCell> rank;
  Ref<Label> droneName, level, damage, damageNext, share, price, selectText;
  Ref<Image> priceIcon, upgradeFx;
  Ref<Object> maxOb;
  Ref<Button> unlockBtn, upgradeBtn, selectBtn;

  void Setup(Tank& tank, int side);  // 0 left, 1 right
  void refresh() override;
  void onCreate() override;

 private:
  void OnChangeDrone(int index);
  void showDamage(const Drone& drone);
  void OnClickSelect();
  void OnClickUpgrade();
  void OnClickUnlock();

  // Borrowed from the caller of Setup and null until then; refresh does nothing while it is null.
  Tank* tank = nullptr;
  // dirDrone is the side being fitted; doneIndex is the place in PlayerDrone::all() of the drone
  // on view, which need not be the fitted one.
  int dirDrone = 0, doneIndex = 0;
};
