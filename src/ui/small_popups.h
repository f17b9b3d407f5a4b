// Asks for the player's name; and tells that signing in failed.
#pragma once
#include "ui/ui_base.h"

class InputField;
class Label;

class InputNameUI : public UIBase {
 public:
  Ref<Button> confirmButton;
  Ref<InputField> inputField;
  Ref<Label> warningText;

  void Initialized(std::function<void()> onHide, const std::string& warningKey);
  void Confirm();
  void SetUp() override;
  void Hide(bool hasShowOutAnim = false) override;

 private:
  std::function<void()> hideCb;  // kept: each hide runs it
};

class UINotLoginSuccess : public UIBase {
 public:
  Ref<Button> btnTryAgain;
  Ref<Label> txtNoti, txtBtnLogin, txtCancel;
  std::function<void()> onTryAgain;
  int stateNoti = 0;  // 0: signing in failed, 1: synchronising did, from then on

  void SetUp() override;
  void Show() override;
  void onDisable() override;
};
