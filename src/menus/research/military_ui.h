// The military ranks, by the stars of the player's islands. The rank that he holds pays him once a day.
#pragma once
#include "ui/ui_base.h"

class MilitaryRow;
class RecycleList;

class MilitaryRankInfo : public UIBase {
 public:
  Ref<RecycleList> allItems;

  void Show() override;
  void RefreshUI() override;

 private:
  void row(MilitaryRow& cell, int index);
  void OnClickClaim();
};
