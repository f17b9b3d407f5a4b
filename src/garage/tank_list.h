// All tanks at a glance: which of them the player has, and which one he uses. A tap shows one.
#pragma once
#include "garage/side_panel.h"

class CopyList;

class TankList : public SidePanel {
 public:
  Ref<CopyList> cards;
  std::function<void(int tank)> chosen;

  void refresh() override;
};
