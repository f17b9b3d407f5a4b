// The splash bar. It fills on a fixed curve over its time, starts loading the game scene early, and hands over as soon as that is done.
#pragma once
#include "engine/core/routine.h"

class Image;
class Label;
struct SceneLoad;

class SplashLoadingCtr : public Component {
 public:
  Ref<Image> imgFill;
  Ref<Label> txtFill;

  void showLoading(float time);  // 2 to 10 seconds
  void onFrame(float time) override;

 private:
  static Routine load(Ref<SplashLoadingCtr> splash);
  void finish();
  void showPercent(int percent);
  void sayItFailed();

  float toTimeWait = 0, timeRun = 0, kTime = 1;
  bool isLoadNext = false, isFinishSplash = true;
  std::shared_ptr<SceneLoad> asyncLoadNext;
};
