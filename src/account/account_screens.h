/*
 * Two panels, one for signing in and one for choosing between two progresses; each overrides SetUp
 * and Show, and keeps its actions private behind its buttons.
 */
#pragma once
#include "ui/ui_base.h"

class Label;

class UILogin : public UIBase {
 public:
  Ref<Button> btnLoginFB, btnLoginGoogle, btnLoginGameCenter;
  Ref<Object> lockFB, lockGG, lockGameCenter;  // signed in already

  void SetUp() override;
  void Show() override;

 private:
  void signInBySocialNetwork();
};

class UINotiSynData : public UIBase {
 public:
  Ref<Button> btnConfirm, btnCancel;
  Ref<Label> txtNoti;
  Ref<Object> mine, theirs;  // what each has

  void SetUp() override;
  void Show() override;

 private:
  static void takeTheirs();
};
