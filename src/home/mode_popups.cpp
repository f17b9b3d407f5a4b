#include "home/mode_popups.h"

#include "battle/run/game_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(FeatureUnlockUI, UIBase, confirm, iconImg, tileText, descText)

void FeatureUnlockUI::SetUp() {
  UIBase::SetUp();
  confirm->click.listen(*this, [this] { OnClickConfirm(); });
}
void FeatureUnlockUI::Initialized(const UnlockObject& unlocked, std::function<void()> onConfirm) {
  unlockObject = &unlocked;
  confirmCb = std::move(onConfirm);
  iconImg->picture = unlocked.icon;
  UIExtention::SetText(tileText.get(), unlocked.tile);
  UIExtention::SetText(descText.get(), unlocked.description);
}
void FeatureUnlockUI::OnClickConfirm() {
  if (unlockObject) {
    GameManager::Instance()->BackMenu(true);
    UIManager::Instance()->Open(unlockObject->unlockType == UnlockFeature::BossMode ? UIName::BossMap : UIName::MODE_SLT, 0);
  }
  if (auto action = confirmCb) action();
  Hide();
}
