// Popups that show what was just received and offer a second helping for a film. The grant opens the first one for every feature.
#pragma once
#include "data/gift_data.h"
#include "ui/ui_base.h"

class Label;
class RewardListUI;
class ShareButton;
class SkeletonView;

class UIGiftPopup : public UIBase {
 public:
  Ref<Button> x2Button;
  Ref<Label> nameItem, dayText;  // the latter where a subscription's gift shows
  Ref<RewardListUI> rewardList;
  Ref<SkeletonView> skeletonGraphic;  // of a single tank
  Ref<Object> handWatchAds;
  Ref<ShareButton> share;  // of the tank

  void ShowGift(std::function<void()> hideCb, bool isShowX2, const Gifts& gifts);
  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;

 private:
  void OnX2Click();
  bool showTank(const Gifts& gifts);

  Gifts curGiftData;
  std::shared_ptr<bool> doubled;  // of this showing
  std::function<void()> hideCb;
};

// A chest picked up in a battle, which waits meanwhile. Its plain gifts are the player's even if the game ends before they are claimed.
class UIInGameGift : public UIBase {
 public:
  Ref<Button> claimButton, adsClaimButton;
  Ref<RewardListUI> listDefGift, listAdsGift;

  void Initialized(const Gifts& plain, const Gifts& richer, std::function<void()> onHide);
  static void GrantUnclaimed();  // at the next start
  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;

 private:
  void claim(const Gifts& gifts, const char* where);
  Gifts defGiftData, adsGiftData;
  std::shared_ptr<bool> taken;
  std::function<void()> cbHide;
};
