/*
 * Picks one freshly unlocked mode from the unlock table, shows a popup about it and leads to its
 * screen when the player confirms. waits() and tell() both ask news(), so the question and the
 * popup agree on the entry. tell() raises shownLevels::told before the popup appears, and news()
 * passes over everything up to that level afterwards.
 */
#include "home/mode_popups.h"

#include "battle/run/game_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/game_res.h"
#include "sound/audio_manager.h"
#include "ui/celebration.h"
#include "ui/just_opened.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(FeatureUnlockUI, UIBase, confirm, iconImg, tileText, descText)

static UIName screenOf(UnlockFeature feature) {
  switch (feature) {
    case UnlockFeature::BossMode:
      return UIName::BossMap;
    case UnlockFeature::MazeOfDeath:
      return UIName::MazeOfDeath;
    default:  // the lane battle too: its button there asks for an account first
      return UIName::MODE_SLT;
  }
}
// Only what opened just now: whoever comes with an old save knows the rest.
static const UnlockObject* news() {
  // At campaign level 10 an unlock at 8, 9 or 10 counts as news, while one at 7 fails the test 7 >
  // 10 - 3.
  constexpr int kJustNow = 3;
  int level = GameRes::GetLevel(Level_type::Normal);
  for (const UnlockObject& unlock : unlockObjects())
    if (unlock.hasNotice() && unlock.unlockLevel > shownLevels::told && unlock.unlockLevel <= level &&
        unlock.unlockLevel > level - kJustNow && UIManager::IsBuilt(screenOf(unlock.unlockType)))
      return &unlock;
  return nullptr;
}
bool FeatureUnlockUI::waits() { return news(); }
void FeatureUnlockUI::tell() {
  const UnlockObject* unlock = news();
  if (!unlock) return;
  shownLevels::told = unlock->unlockLevel;
  UIManager::Instance()->ShowUI<FeatureUnlockUI>(UIName::FEATUREUNLOCK, kKeepTopBar, 2)->Initialized(*unlock, {});
}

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
  for (Object* mode : object->child("Frame/Modes")->children()) mode->setActive(mode->name == nameOf(unlocked.unlockType));
  sparkle("Effects/confetti", *object, {0, 300});
  audio().PlayReceiveRewardFx();
}
void FeatureUnlockUI::OnClickConfirm() {
  if (unlockObject) {
    // Opened over a battle, the popup brings the menu back first and only then opens the mode's
    // screen.
    if (battle.gameState() != GameState::MENU) GameManager::Instance()->BackMenu(true);
    UIManager::Instance()->Open(screenOf(unlockObject->unlockType), 0);
  }
  // Calls a copy, so the action may replace confirmCb while it runs. tell() passes an empty one,
  // which is skipped.
  if (auto action = confirmCb) action();
  Hide();
}
