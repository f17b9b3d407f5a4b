// A curtain of two panels that closes over everything, lets the caller change screens behind it, and opens again:
//   UIChangeScene::cover([] { ... });
#pragma once
#include "engine/core/tween.h"
#include "ui/ui_base.h"

class Rect;

class UIChangeScene : public UIBase {
 public:
  float durationAction = 0.4f, durationWait = 0.3f;
  Ref<Rect> imgLeft, imgRight;
  Ease easeClose = Ease::InQuad, easeOpent = Ease::OutQuad;  // of the opening and of the closing movement

  std::function<void()> onWait;  // runs while all is covered; kept for the next time

  static void cover(std::function<void()> change);
  void Show() override;

 private:
  Routine cycle();
  Running moving;
};
