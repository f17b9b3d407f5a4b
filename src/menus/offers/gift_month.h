// A gift for each of 28 days, as a page of the events' hub. A film doubles one, and so does a VIP level for some weeks.
#pragma once
#include "engine/core/object.h"

class Button;
class CopyList;
class Label;

class UIGiftMonth : public Component {
 public:
  Ref<CopyList> holdGift;
  Ref<Button> btnClaimGift, btnClaimGiftByAds;
  Ref<Label> timeTxt;

  static bool waits();  // something can be claimed

  void setupUI();
  void onStart() override;

 private:
  static void ClaimGift(int day, bool doubled);
  int giftId = 0;  // the day that the buttons are for
};
