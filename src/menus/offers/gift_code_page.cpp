// Where gift codes are typed: a page of the events' hub.
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "menus/offers/gift_codes.h"
#include "ui/loading_panel.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

// Sends the typed code to giftCodes::redeem and turns its outcome into a message. One request runs
// at a time, which isLoading guards.
class UIGiftCode : public Component {
 public:
  Ref<Button> confirmBtn;
  Ref<InputField> inputField;
  Ref<Label> warningText;

  void onStart() override {
    confirmBtn->click.listen(*this, [this] { onClickConfirm(); });
  }
  void onEnable() override {
    inputField->set("");
    UIExtention::SetText(warningText.get(), "key_noti_input_giftcode");
  }

 private:
  void onClickConfirm() {
    if (isLoading) return UIManager::Instance()->ShowToast("please_wait");
    // Set before redeem, which can answer at once for a short or used code; set afterwards, it
    // would stay true.
    isLoading = true;
    UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Initialized(8);
    giftCodes::redeem(inputField->text, [self = Ref<UIGiftCode>(this)](giftCodes::Outcome outcome) {
      // The panel closes before self is tested, so it goes even if the page no longer exists when
      // the answer comes.
      UIManager::Instance()->HideUI(UIName::LOADING);
      if (!self) return;
      using enum giftCodes::Outcome;
      self->isLoading = false;
      // Without a connection the code stays in the field for another try.
      if (outcome != noConnection) self->inputField->set("");
      UIExtention::SetText(self->warningText.get(), outcome == granted        ? "key_noti_input_giftcode"
                                                    : outcome == noConnection ? "no_connect"
                                                                              : "key_noti_not_giftcode");
    });
  }
  bool isLoading = false;
};
COMPONENT(UIGiftCode, Component, confirmBtn, inputField, warningText)
