// The tank pass on the home screen: how far the player is, and the tank at its end.
#pragma once
#include "engine/core/object.h"

class Image;
class PassProgress;
class SkeletonView;

class BattlePassButton : public Component {
 public:
  Ref<PassProgress> progress;
  Ref<Image> background;
  Ref<SkeletonView> previewGraphic;
  Ref<Object> ojNotBattlePass;

  void UpdateUIBattlePass();
  void onFrame(float) override;
};
