// Offers a second chance when the player's tank is lost: for gems at full health, for a film at half. It can't wait long; without an answer
// the run is lost.
#pragma once
#include "ui/ui_base.h"

class Image;
class Label;

class UIRevive : public UIBase {
 public:
  Ref<Button> noThanks, revive, gemRevive;
  Ref<Label> time, priceRcvTxt;
  Ref<Image> ring;
  int cdTime = 3;  // seconds to decide
  int priceRcv = 8;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { ClickNoThanks(); }
  void onFrame(float passed) override;

  void ClickNoThanks();
  void ClickRevive();
  void ClickGemRevive();

 private:
  // Whoever gets true here decides, and nobody after him: a revive is never followed by a loss.
  bool StopCor() { return std::exchange(deciding, false); }
  void showTime();

  bool deciding = false;
  float left = 0;
  int offer = 0;  // counts them, so that a film that reports late finds its own over
};
