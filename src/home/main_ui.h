// The home screen: the player's tank on its stage, the way into the next battle, and a button for each feature. It lies under every screen
// that is opened from it.
#pragma once
#include "data/records.h"
#include "ui/ui_base.h"

class BattlePassButton;
class BoosterCtrlUI;
class Image;
class Label;
class Rect;
class SkeletonView;

struct Opening {  // what the home screen has from a campaign level on
  int level = 1;
  UnlockFeature feature = UnlockFeature::None;  // or when this one opens
  std::vector<Ref<Object>> buttons;

  int from() const { return std::max(level, unlockLevel(feature)); }
};

class MainUI : public UIBase {
 public:
  Ref<Rect> backdrop;
  Ref<SkeletonView> tank;
  Ref<Label> tankName, tankLevel, playerName, power, levelText, vipText, countFreeGem, energyText;
  Ref<Image> avatar, frame, rank, militaryIcon;
  Ref<Button> btnPlay, btnFreeGem, btnTank;
  Ref<Button> btnSpin, btnRookieQuest, btnSlotMachine, btnMore;
  Ref<Object> others;  // what is used least, behind the last of these
  Ref<BattlePassButton> btnBattlePass;
  Ref<BoosterCtrlUI> boosterCtrlUI;
  Ref<Object> tutorialSpin;  // points at the wheel; most other buttons rest meanwhile
  int gemReward = 5;         // for one film
  std::vector<Opening> opens;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void onLateFrame(float) override;
  void Back() override;

  void OnNameChange();
  static bool CheckNoti();  // for the badge of the home tab

 private:
  void askServer(float wait);
  void sendProgress(float wait);
  void showTank();
  void showFreeGems();
  void OnClickPlay();
  void OnClickGetGem();
  void showWheel();
  void openButtons();
  void hideClosed();
  void showMore();
  void tellUnlocked();
  void tellNotice();
  void showFirstDays();
  static void TutorialSkinTank();
  static void takeTanksOfIslands();
  int shownLevel = 0;                        // of the campaign
  std::tuple<const Tank*, int, int> worn{};  // tank, evolution and skin
};
