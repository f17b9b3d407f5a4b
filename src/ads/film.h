// The short film that stands in for a rewarded ad. It runs on real time; closing it early earns nothing.
#pragma once
#include "engine/core/object.h"

class Button;
class Image;
class Label;

class FilmCtr : public Component {
 public:
  float length = 3;  // seconds
  Ref<Image> progress;
  Ref<Label> left;
  Ref<Button> close;
  std::function<void(bool watched)> onEnd;

  void onCreate() override;
  void onFrame(float) override;

 private:
  void end(bool watched);
  double began = 0;
};
