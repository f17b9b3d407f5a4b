// Research: a line of nodes, bought one after the other, each with a military rank that it needs.
#pragma once
#include "ui/ui_base.h"

class Image;
class Label;
class RecycleList;
class TechGain;
class TechNode;
class TechRank;
class TechWay;

class UITech : public UIBase {
 public:
  Ref<TechRank> rank;
  Ref<TechWay> way;
  Ref<RecycleList> techScrollView;
  Ref<Label> tileText, descText, priceText, needs;
  Ref<Image> icon;
  Ref<TechGain> tank;
  Ref<Button> unlockButton;
  Ref<Object> done;  // the shown node is bought

  static bool hasTech();  // the next one can be bought now

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;

 private:
  void node(TechNode& cell, int index);
  void ShowTechInf(int index);
  void Upgrade();

  int shown = 0;
};
