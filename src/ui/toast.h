// Short messages: sliding toasts, and a popup with two buttons.
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "ui/ui_base.h"

class Button;
class Group;
class Label;
class Rect;

class HoldToast : public Component {
 public:
  Ref<Rect> holdNoti;
  Ref<Group> fade;
  Ref<Label> txtContentNoti;

  void Move(std::function<void()> onDone);
  bool moving() const { return bool(motion); }

 private:
  Routine slide(std::function<void()> onDone);
  Running motion;
};

class UIToast : public Component {
 public:
  Ref<HoldToast> toastPf;           // copied for each that shows
  Ref<Object> popupNoti, notSaved;  // the latter shows as long as nothing can be saved
  Ref<Label> txtContentNoti, txtBtnLeft, txtBtnRight;
  Ref<Button> btnLeft, btnRight;

  // value fills the text's "{0}". Without isKey the text shows as it stands.
  void Play(const std::string& text, const std::string& value = "", float size = 1, bool isKey = true);
  void GetNoti(const std::string& text, const std::string& value = "", float size = 1, bool isKey = true);  // at most one a second

  // The popup stays until somebody calls HidePopupNoti: its actions do. A button without an action doesn't show.
  using Action = std::function<void()>;
  void ShowPopNoti(const std::string& keyContent, const std::string& value, Action onClickLeft, Action onClickRight,
                   const std::string& keyLeft = "key_cancel", const std::string& keyRight = "key_confirm");
  void HidePopupNoti();
  Ref<Button> escapes;  // answers when Escape is pressed: the left button or the only one, unless told after ShowPopNoti
  bool Back();          // Escape; false when no popup is open

  void onCreate() override;
  void onStart() override;
  void onFrame(float) override;

 private:
  HoldToast& GetToast();
  double curTime = 0, lastTime = 0;  // of the last GetNoti, and of the last one at all
  std::string lastMessage;
  std::vector<Ref<HoldToast>> listToast, listToastActive;
  Action onClickLeft, onClickRight;
};

class NotificationPopup : public UIBase {
 public:
  Ref<Label> tileText, descText;

  void Initialized(const std::string& title, const std::string& text, std::function<void()> onHide = {});
  void Hide(bool hasShowOutAnim = false) override;

 private:
  std::function<void()> hideCb;  // kept: each hide runs it
};

// Asked once, at the first start, when remote configuration wants it. Either answer only closes it.
class AgeConfirmPopup : public UIBase {
 public:
  Ref<Button> YesButton, NoButton;

  void Show() override;
};

class UINotConnectInternet : public UIBase {
 public:
  Ref<Button> btnTryAgain;

  void SetUp() override;
  void onDisable() override {}  // shows nothing else again
};
