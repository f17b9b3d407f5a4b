// The looks of a tank: its own, and those that were won.
#pragma once
#include "garage/side_panel.h"

class CopyList;
class Label;
class SkeletonView;
struct Tank;

class UISkinsSlt : public SidePanel {
 public:
  Ref<CopyList> skins;
  Ref<Button> buttonSelect;
  Ref<Label> selectText;

  void ShowUI(Tank& tank, SkeletonView& figure);  // figure: where a look is tried on
  void refresh() override;
  void onCreate() override;

 private:
  void PreviewSkin(int skin);

  Tank* tank = nullptr;
  Ref<SkeletonView> skeletonGraphic;
  int previewed = -1;
};
