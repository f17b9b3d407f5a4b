/*
 * Runs the countdown of the offer and sees that it ends in just one way. Show sets deciding, and
 * refusal, gems, a watched film and the end of the time all have to take it through StopCor before
 * they act. A revive goes to HandleSecondChance, anything else to OnGameLose.
 */
#include "battle/hud/revive_ui.h"

#include "ads/ads_helper.h"
#include "battle/battle.h"
#include "battle/level/level_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/languages.h"
#include "sdk/reports.h"
#include "ui/bars.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(UIRevive, UIBase, noThanks, revive, gemRevive, time, priceRcvTxt, ring, cdTime, priceRcv)

void UIRevive::SetUp() {
  UIBase::SetUp();
  noThanks->click.listen(*this, [this] { ClickNoThanks(); });
  revive->click.listen(*this, [this] { ClickRevive(); });
  gemRevive->click.listen(*this, [this] { ClickGemRevive(); });
}
void UIRevive::Show() {
  UIBase::Show();
  TopUI::showPlusButtons(false);
  if (UIBase* display = UIManager::Instance()->GetUIActive(UIName::GAMEPLAY)) display->object->setActive(false);  // back with a revive
  priceRcvTxt->text = std::to_string(priceRcv);
  gemRevive->interactable = DataManager::GetGem() >= priceRcv;
  ++offer;
  deciding = true;
  left = float(cdTime);
  showTime();
}
void UIRevive::Hide(bool hasShowOutAnim) {
  deciding = false;
  UIBase::Hide(hasShowOutAnim);
  TopUI::showPlusButtons(true);
}

void UIRevive::onFrame(float passed) {
  AdsHelper* ads = AdsHelper::Instance();
  // The time stands still while an advertisement is showing. Without an AdsHelper it simply runs
  // on.
  if (!deciding || (ads && ads->isShowing())) return;
  left = std::max(0.0f, left - passed);
  showTime();
  if (left == 0) ClickNoThanks();
}
void UIRevive::showTime() {
  // Rounded up, so 2.1 seconds read as 3, and 0 appears only when the time is over.
  time->text = std::to_string(int(std::ceil(left)));
  ring->amount = left / float(cdTime);
}

void UIRevive::ClickNoThanks() {
  if (!StopCor()) return;
  GameplayCtrl::Instance()->OnGameLose();
  UIManager::Instance()->SetTopUI(false);  // until the end screen, in the next frame
  Hide();
}
void UIRevive::ClickRevive() {
  if (!deciding) return;
  left = float(cdTime);  // anew, for the film may be late
  watchFilm("revive", [self = Ref<UIRevive>(this), mine = offer] {
    // The number is compared before StopCor is called. The other way round, a late film from an
    // earlier offer would use up the decision of the present one.
    if (!self || self->offer != mine || !self->StopCor()) return;
    GameplayCtrl::Instance()->HandleSecondChance(0.5f);
    std::string mode = capitalised(nameOf(battle.gameMode), StateCapText::AllLow);
    eventLog().logLevel(LevelManager::Instance()->levelIndex, mode, 0, int(LevelPassStatus::PlayAgain), 0, "ads");
    self->Hide();
  });
}
void UIRevive::ClickGemRevive() {
  // The gems are checked first, so that a player with too few leaves the offer open instead of
  // ending it with nothing.
  if (DataManager::GetGem() < priceRcv || !StopCor()) return;
  GameplayCtrl::Instance()->HandleSecondChance(1);
  DataManager::AddGem(-priceRcv, 0, "revive", true);
  Hide();
}
