// The lane battle's home: the season, the player's deck, the attacks of the day, and how he stands among the others.
#pragma once
#include "ui/ui_base.h"

class CopyList;
class DeckStrength;
class Image;
class Label;
class PopupNotiBattleLog;
class PopupRewardCM;
class RecycleList;
class SkeletonView;
class UIChooseTank;
class UIPopupHistoryCM;
class UIShopCommander;
struct DataUserInfor;

class UILoadingModeCommander : public UIBase {  // while an opponent is looked for
 public:
  float m_minTimeLoad = 0.5f;  // seconds
  Ref<Object> searching, uiPopupNotiErr;
  Ref<Image> player, other;  // the latter shows one face after another
  Ref<Button> exitLoadingBtn;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;

  std::string attackBy;  // "Free", "Ads", "Gem" or "Revenge"

 private:
  Routine search();
  Routine showFaces();
  void processAttack();
};

class UIModeCommander : public UIBase {
 public:
  Ref<UILoadingModeCommander> uiLoading;
  Ref<UIChooseTank> uiChooseTank;
  Ref<UIPopupHistoryCM> uiViewHistory;
  Ref<PopupNotiBattleLog> popupNotiBattleLog;
  Ref<PopupRewardCM> popupRewardCM;
  Ref<UIShopCommander> uIShopCommander;
  Ref<RecycleList> uiRank;
  Ref<CopyList> deck, slots;  // the latter below it, as many as fit in
  Ref<DeckStrength> strength;
  Ref<SkeletonView> champion;  // its first tank
  Ref<Button> chooseTankBtn, showRecordBtn, rewardRankBtn, freeAttackBtn, adsAttackBtn, gemAttackBtn, shopBtn;
  Ref<Object> notRank, iconTime, newRecord;
  Ref<Label> txtName, txtEloCM, txtPower, txtRankIndex, txtTime, txtCountFree, txtCountAds, txtCountGem;
  Ref<Image> imgAva, imgFrame;

  // The one way into a match; by: what pays for it. A revenge has its opponent already.
  void onClickPlay(const std::string& by);

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  std::vector<UIBase*> popups() const;
  void ask();
  void greet();
  void showTickets();
  void showDeck();
  void updateRank();
  int shownPlace = -1;            // the ranking was opened there
  const char* whyNoRanking = "";  // a text; none until the server has answered
  void rankRow(Object& cell, const DataUserInfor& player, int place);

  inline static bool asked = false;  // in this run
};
