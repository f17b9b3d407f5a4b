// The tank pass on the home screen: how far the player is, and the tank at its end.
#pragma once
#include "engine/core/object.h"

class Button;
class Image;
class Label;
class SkeletonView;

class BattlePassButton : public Component {
 public:
  Ref<Label> txtLvTask, txtFillCollection;
  Ref<Image> background, fillCollection;
  Ref<SkeletonView> previewGraphic;
  Ref<Object> ojNotBattlePass, progress;

  void UpdateUIBattlePass();
  void onFrame(float) override;
};
