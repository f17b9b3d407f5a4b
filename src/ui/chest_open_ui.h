// A chest opens, and shows what was in it: one after the other, then all together. It was granted before, so leaving early loses nothing.
#pragma once
#include "data/gift_data.h"
#include "ui/ui_base.h"

class Image;
class Label;
class Rect;
class RewardListUI;

struct ChestLook {
  RewardType chest = RewardType::NONE;
  Color wood, metal;
};

class ChestOpenUI : public UIBase {
 public:
  Ref<Rect> chestLid;
  Ref<Object> chestSkeleton, chestAnim, rays;  // the chest, what comes out of it, and the light behind that
  Ref<Image> chestGift;
  Ref<Label> nameItemText, itemAmount;
  Ref<RewardListUI> rewardListUI;
  Ref<Button> continueBtn;
  std::vector<Ref<Image>> wood, metal;  // the chest's parts, coloured by its kind
  std::vector<ChestLook> looks;         // the first for all that aren't named

  std::function<void()> OnComplete;  // once, when the screen goes

  void OpenGift(const Gifts& gifts, RewardType chest = RewardType::NONE);
  void OnNextGift();

  void SetUp() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { OnNextGift(); }

 private:
  void dress(RewardType chest);
  void block(float seconds);
  void OnOpenEvent();
  void ShowAllGift();

  Gifts allReward;
  Gifts tanks;  // they come last, each with its own moment
  size_t idx = 0;
  bool isComplete = false;
};
