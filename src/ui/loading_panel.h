// The one waiting overlay, which features show while a reply is on its way. A new call takes back what an earlier one said of its end.
#pragma once
#include "ui/ui_base.h"

class Label;

class LoadingPanel : public UIBase {
 public:
  Ref<Label> loadingText;
  Ref<Object> wheel;  // turns

  void Initialized(float seconds) { start(seconds); }  // hides by itself
  void Init() { start(0); }                            // until somebody hides it
  void OnHide() { Hide(false); }

  std::function<void()> onBack;  // Escape; without it there is no way past the panel

  void Back() override;
  void onEnable() override;
  void onDisable() override;
  void onFrame(float) override;

 private:
  void start(float seconds);
  double began = 0, ends = 0;  // real time; 0: open
};
