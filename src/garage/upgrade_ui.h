// The garage: pages through all tanks, shows what each can do and what its next level adds, and takes gold, gems or films for upgrades and
// new tanks. Whatever changes, everything is drawn again by show().
#pragma once
#include "base/reward_type.h"
#include "engine/core/tween.h"
#include "engine/draw/picture.h"
#include "ui/ui_base.h"

class DroneUI;
class Escort;
class Image;
class Label;
class NextTank;
class Pips;
class Rect;
class RewardCell;
class SidePanel;
class SkeletonView;
class TankEvolution;
class TankList;
class UISkinsSlt;
struct Tank;

class UpgradeUI : public UIBase {
 public:
  Ref<SkeletonView> before, shown, after;  // the tank on show between its neighbours
  Ref<Rect> tankContent;                   // holds the three; it slides
  Ref<Escort> escort;
  std::vector<Ref<Image>> starImages;
  std::vector<Picture> starLooks;  // empty, first tier, second tier
  Ref<RewardCell> tankRality;
  Ref<Pips> steps;  // to the next leap
  Ref<Label> tankName, level, hp, damage, hpNext, damageNext, price, otherUnlock;
  Ref<Image> priceIcon;
  Ref<Button> upgrade, unlock, select, nextTank, backTank, elvoveBtn, buttonSkins, btnGotoShop, btnStarterPack, btnAll, fight;
  std::vector<Ref<Button>> droneBtn;
  Ref<Object> levelRow, maxOb, notBuyOb, userText, notiUpgrade, upgradeTutorial;
  Ref<Object> leap;  // for each tenth level, which brings much more
  Ref<Label> leapLevel, leapGain;
  Ref<Object> upgradePanel, features, notiEvo, evolveTutorial;
  Ref<TankEvolution> evolution;  // each takes the place of upgradePanel
  Ref<UISkinsSlt> skins;
  Ref<DroneUI> drones;
  Ref<NextTank> goal;
  Ref<TankList> all;  // but this one, which lies over it
  std::vector<Ref<Image>> droneIcon;

  // Opens the offer that has this tank; none when there is none.
  inline static std::function<std::function<void()>(RewardType tank)> offerWith;
  // The campaign level from which on the shop has it.
  inline static std::function<int(RewardType tank)> inShopFrom;

  void OnSetSelectTank(int index);
  void OnSetSelectTank(RewardType tankType);
  void offerFight(int level, std::function<void()> begin);  // with the tank on show: a task asks for it
  static bool CheckCurrentTankCanUpgrade();

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  bool holdsBack() const override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;

 private:
  std::vector<SidePanel*> sidePanels() const;
  void open(SidePanel* panel);  // none: the upgrades
  void page(int by);
  void SelectTank(int index);
  void show();
  void showDrones(const Tank& tank);
  void showStars(const Tank& tank);
  void showOwned(const Tank& tank);
  void showPrice(const char* icon, const std::string& text, bool affordable);  // no text: there is none
  void showForSale(const Tank& tank);
  void UpgradeClick();
  void celebrate(const Tank& tank, int damageBefore, int hpBefore);
  void UnLockClick();
  static void use(const Tank& tank);
  static void bought(const Tank& tank);
  static void watchFor(Tank& tank);

  int tankIndex = -1, asked = -1;  // the second: by a task
  bool lockUpgradeAction = false;  // a lesson waits for the upgrade
  SidePanel* sidePanel = nullptr;
  Tween slide;
};
