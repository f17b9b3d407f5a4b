/*
 * Two popups that share nothing but their base: one checks and stores the player's name, the other
 * tells why signing in failed and offers another try. The second trades places with the loading
 * panel, which is hidden when this popup shows or is disabled, and shown after a new try.
 */
#include "ui/small_popups.h"

#include "engine/core/utf8.h"
#include "engine/outside/device.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "sdk/game_res.h"
#include "ui/loading_panel.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(InputNameUI, UIBase, confirmButton, inputField, warningText)
COMPONENT(UINotLoginSuccess, UIBase, btnTryAgain, txtNoti, txtBtnLogin, txtCancel)

// --- the name ----------------------------------------------------------------------------------------------------------------------------
void InputNameUI::SetUp() {
  UIBase::SetUp();
  inputField->set(GameRes::PlayerName());
  confirmButton->click.listen(*this, [this] { Confirm(); });
}
void InputNameUI::Initialized(std::function<void()> onHide, const std::string& warningKey) {
  hideCb = std::move(onHide);
  UIExtention::SetText(warningText.get(), warningKey);
}
void InputNameUI::Confirm() {
  constexpr int kShortest = 4;
  // Trimmed first, so blanks at the ends don't count: Bob with a blank on either side has three
  // letters and is refused, Anna passes.
  std::string name(trimmed(inputField->text));
  if (letterCount(name) < kShortest) return UIExtention::SetText(warningText.get(), "Warning_input_name");
  GameRes::SetPlayerName(name);
  Hide();
}
void InputNameUI::Hide(bool hasShowOutAnim) {
  // A copy, as the callback may call Initialized() and replace hideCb while it runs.
  if (auto action = hideCb) action();
  UIBase::Hide(hasShowOutAnim);
}

// --- signing in failed -------------------------------------------------------------------------------------------------------------------
void UINotLoginSuccess::SetUp() {
  UIBase::SetUp();
  btnTryAgain->click.listen(*this, [this] {
    if (auto action = onTryAgain) action();
    UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  });
}
void UINotLoginSuccess::Show() {
  UIBase::Show();
  UIManager::Instance()->HideUI(UIName::LOADING);
  UIExtention::SetText(txtCancel.get(), "key_cancel");
  // A missing network goes before stateNoti: without one, even stateNoti 1 gives no_connect.
  const char* message = !device::networkReachable() ? "no_connect"
                        : stateNoti == 0            ? "key_noti_login_again"
                        : stateNoti == 1            ? "key_noti_syn_false"
                                                    : nullptr;
  // With any other stateNoti both texts stay as they were.
  if (!message) return;
  UIExtention::SetText(txtNoti.get(), message);
  UIExtention::SetText(txtBtnLogin.get(), "key_try_again");
}
void UINotLoginSuccess::onDisable() {
  if (UIManager* screens = UIManager::IfExists()) screens->HideUI(UIName::LOADING);
  UIBase::onDisable();
}
