// The lucky wheel: free every 20 hours, else for a ticket, gems or a film.
#pragma once
#include "ui/ui_base.h"

class Counter;
class Label;
class PickerWheel;

class UISpin : public UIBase {
 public:
  int priceSpin = 30;  // gems
  Ref<PickerWheel> wheel;
  Ref<Counter> gems;  // the wheel lies over the top bar
  Ref<Label> ticketTxt, priceTxt, timeFree, adsSpinFree;
  Ref<Button> freeSpinButton, ticketSpinButton, goldSpinButton, adsSpinButton, faster;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override { ChangeState(); }
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
  void onFrame(float) override;

  void ChangeState();

 private:
  void spin(const char* event, int piece = -1);
  void SpinFree();
  void SpinTicket();
  void SpinGem();
  void SpinAds();
  void OnSpinEnd();
  void showCountdown();
};
