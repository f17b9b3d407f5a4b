/*
 * Shows short messages in two ways: toasts that slide up and fade by themselves, and one popup
 * that stays until an action closes it. Play takes a free HoldToast from listToast, or copies
 * toastPf, fills it and starts its motion; the end of the motion moves it from listToastActive
 * back to listToast. ShowPopNoti fills the single popup, keeps its two actions for the button
 * listeners and chooses the button that Back presses. Three small screens follow, with their own
 * ways of filling, closing or trying again.
 */
#include "ui/toast.h"

#include "engine/app/robot.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/state/settings.h"
#include "engine/ui/button.h"
#include "engine/ui/motion.h"
#include "server/mg_time.h"
#include "ui/loading_panel.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(HoldToast, Component, holdNoti, fade, txtContentNoti)
COMPONENT(UIToast, Component, toastPf, popupNoti, notSaved, txtContentNoti, txtBtnLeft, txtBtnRight, btnLeft, btnRight)
COMPONENT(NotificationPopup, UIBase, tileText, descText)
COMPONENT(AgeConfirmPopup, UIBase, YesButton, NoButton)
COMPONENT(UINotConnectInternet, UIBase, btnTryAgain)

void HoldToast::Move(std::function<void()> onDone) { motion = run(slide(std::move(onDone))); }
// On real time: a chest or a question that stops the battle may bring one, too.
Routine HoldToast::slide(std::function<void()> onDone) {
  holdNoti->at.y = -30;
  fade->alpha = 1;
  Tween rise = slideYTo(*holdNoti, 130, 1).realTime();
  co_await rise;
  co_await realSeconds(0.3f);
  // Not awaited: it runs beside the fade, which lasts as long. In all a toast takes 1 + 0.3 + 0.5
  // = 1.8 seconds.
  slideYTo(*holdNoti, 170, 0.5f).realTime();
  Tween vanish = fadeTo(*fade, 0, 0.5f).realTime();
  co_await vanish;
  onDone();
}

void UIToast::onCreate() {
  toastPf->object->setActive(false);
  popupNoti->setActive(false);
  btnLeft->click.listen(*this, [this] {
    // Called through a copy: the action may ask the next question, and ShowPopNoti would then
    // replace the function while it runs.
    if (Action action = onClickLeft) action();
  });
  btnRight->click.listen(*this, [this] {
    if (Action action = onClickRight) action();
  });
}

void UIToast::onStart() {
  // Taken and reset at once, so the damage is told a single time.
  auto damage = std::exchange(settings().damage, Settings::Damage::None);
  if (damage == Settings::Damage::None) return;
  auto close = [this] { HidePopupNoti(); };
  ShowPopNoti(damage == Settings::Damage::Mended ? "save_mended" : "save_lost", "", nullptr, close, "key_cancel", "ok");
}
void UIToast::onFrame(float) { notSaved->setActive(!settings().saving()); }

HoldToast& UIToast::GetToast() {
  // One that was interrupted, because its object became inactive, never reports its end.
  std::erase_if(listToastActive, [this](Ref<HoldToast> toast) {
    if (toast && !toast->moving()) listToast.push_back(toast);
    return !toast || !toast->moving();
  });
  if (listToast.empty()) listToast.push_back(instantiate(*toastPf->object, toastPf->object->parent()).get<HoldToast>());
  Ref<HoldToast> toast = listToast.front();
  listToast.erase(listToast.begin());
  listToastActive.push_back(toast);
  toast->object->toFront();
  toast->object->setActive(false);
  toast->object->setActive(true);
  return *toast;
}
void UIToast::GetNoti(const std::string& text, const std::string& value, float size, bool isKey) {
  // After one at 10.0, one at 10.5 is dropped, and one at 11.0 goes on to Play, which may still
  // drop it as a repeat.
  if (realTime() < curTime + 1) return;
  curTime = realTime();
  Play(text, value, size, isKey);
}
void UIToast::Play(const std::string& text, const std::string& value, float size, bool isKey) {
  std::string message = text + value;
  if (message == lastMessage && realTime() < lastTime + 1) return;  // it would lie over itself
  lastMessage = message;
  lastTime = realTime();
  HoldToast& toast = GetToast();
  if (isKey)
    UIExtention::SetText(toast.txtContentNoti.get(), text, value.empty() ? std::vector<std::string>() : std::vector{value},
                         StateCapText::None, size);
  else
    UIExtention::SetValue(toast.txtContentNoti.get(), text, size);
  Ref<HoldToast> shown = toast;
  toast.Move([this, shown] {
    // Leaves the active list first, so that GetToast can't put it among the free ones a second
    // time.
    std::erase(listToastActive, shown);
    listToast.push_back(shown);
  });
}

void UIToast::ShowPopNoti(const std::string& keyContent, const std::string& value, Action left, Action right, const std::string& keyLeft,
                          const std::string& keyRight) {
  UIExtention::SetText(txtContentNoti.get(), keyContent, value.empty() ? std::vector<std::string>() : std::vector{value});
  popupNoti->setActive(true);
  btnLeft->object->setActive(bool(left));
  btnRight->object->setActive(bool(right));
  // Before the moves below, after which left no longer tells whether there was an action.
  escapes = left ? btnLeft : btnRight;
  onClickLeft = std::move(left);
  onClickRight = std::move(right);
  UIExtention::SetText(txtBtnLeft.get(), keyLeft);
  UIExtention::SetText(txtBtnRight.get(), keyRight);
}
void UIToast::HidePopupNoti() { popupNoti->setActive(false); }
bool UIToast::Back() {
  if (!popupNoti->activeInTree()) return false;
  // Closing is up to the button's action; Escape counts as used even if the popup stays.
  escapes->press();
  return true;
}

// For the robot: a question whose answers only close it.
[[maybe_unused]] static const bool questionWord = [] {
  Robot::teach("question", [](const Robot::Words& words) {
    UIToast& toasts = *UIManager::Instance()->uiToast;
    auto close = [&toasts] { toasts.HidePopupNoti(); };
    toasts.ShowPopNoti(words.at(1), "", close, close);
  });
  return true;
}();

void NotificationPopup::Initialized(const std::string& title, const std::string& text, std::function<void()> onHide) {
  hideCb = std::move(onHide);
  UIExtention::SetValue(tileText.get(), title);
  UIExtention::SetValue(descText.get(), text);
}
void NotificationPopup::Hide(bool hasShowOutAnim) {
  // A copy, since the callback may call Initialized and replace hideCb. It runs before the popup
  // leaves the list of active screens.
  if (auto action = hideCb) action();
  UIBase::Hide(hasShowOutAnim);
}

void AgeConfirmPopup::Show() {
  UIBase::Show();
  for (Ref<Button> button : {YesButton, NoButton}) {
    // Show can run more than once, and each time would add another listener.
    button->click.clear();
    button->click.listen(*this, [this] { Hide(false); });
  }
}

void UINotConnectInternet::SetUp() {
  UIBase::SetUp();
  btnTryAgain->click.listen(*this, [this] {
    UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
    // The answer may come when this screen is gone, so the callback tests a Ref. The loading panel
    // goes either way, this screen only once there is a connection.
    Ref<UINotConnectInternet> self = this;
    MGTime::Instance()->RequestTimeOnline([self] {
      UIManager::Instance()->HideUI(UIName::LOADING);
      if (self && MGTime::Instance()->isConnected()) self->Hide(false);
    });
  });
}
