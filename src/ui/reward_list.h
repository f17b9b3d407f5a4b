// Shows rewards as a row of cells: nearly everything that the game gives is drawn by it.
#pragma once
#include "data/gift_data.h"
#include "engine/core/object.h"

class CopyList;

class RewardListUI : public Component {
 public:
  Ref<CopyList> cells;  // its example has a RewardCell, and may have a Name; unless told, the list on the same object

  // isTween: they pop in one after the other. isTaken: without sums, for given gold has grown since.
  void Initialized(const Gifts& gifts, bool isTween, bool isTaken = false);
  void onCreate() override;
};
