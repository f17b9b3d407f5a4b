// What stays while screens come and go: the resources on top, and the tabs at the bottom. UIManager shows and hides them.
#pragma once
#include "data/records.h"
#include "ui/ui_base.h"

class Button;
class Counter;
class Image;
class Label;
class Rect;

struct TopUIGroup {
  std::vector<Ref<Object>> groupItem;
};

class TopUI : public UIBase {
 public:
  Ref<Counter> coin, gem, evoCard, evoTankCard, guildTech, energy;
  std::vector<TopUIGroup> uiGroup;  // 0 ordinary, 1 evolution, 2 guild, 3 commander

  void SetUp() override;
  void onEnable() override { UpdateAllText(); }  // a count that had begun ended when the bar was hidden
  void onStep(float) override;

  void ShowTopGroup(int index);
  void UpdateAllText();
  void UpdateAllText2(int gold, int gems);  // amounts from before a change, to be counted up from
  void OffPlusGoldGem(bool isActive);
  static void showPlusButtons(bool shown);                 // the same, where there is a bar
  void ShowTankCards(int tank);                            // the evolution cards of the tank on view
  static std::string ConvertMoneyToString(int64_t money);  // 1M from a million on

 private:
  static void countUp(Counter& counter, int from, int to, float delay, bool showAnim);
  static bool HasTopUI();  // something lies over all that must not be left
  void openShop(int tab);
};

struct DataUIController {  // a tab
  UIName uiName = UIName::None;
  std::string logFirebase;                      // an event; may be empty
  int topIdx = 0, fromLevel = 0;                // of the campaign
  UnlockFeature feature = UnlockFeature::None;  // or when this one opens
  Ref<Button> btn;
  Ref<Rect> image;
  Ref<Object> objChoose, noti;

  int from() const { return std::max(fromLevel, unlockLevel(feature)); }
};

class UIController : public UIBase {
 public:
  float startPoint = 0, endPoint = 30, scaleUp = 1.2f;  // of the icons
  std::vector<DataUIController> data;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void Hide(bool hasShowOutAnim = false) override;
  bool leadsTo(UIName name) const;
  bool isOpen(UIName name) const;  // a tab that the player may use by now
  void select(UIName name);        // moves to that screen's tab; nothing when it has none

 private:
  void showTabs();
  void Animation(DataUIController& tab);
  void OnClickTab(DataUIController& tab);
  int current = -1;
};
