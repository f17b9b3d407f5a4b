// The military ranks, by the stars of the player's islands. The rank that he holds pays him once a day.
#pragma once
#include "ui/ui_base.h"

class RecycleList;

class MilitaryRankInfo : public UIBase {
 public:
  Ref<RecycleList> allItems;

  void Show() override;
  void RefreshUI() override;

 private:
  void row(Object& cell, int index);
  void OnClickClaim();
};
