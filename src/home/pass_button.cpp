/*
 * Draws the home button for the tank pass from tankPass::event(): progress and look while there is
 * one, otherwise a disabled button with the reason. Each frame also lets EventManager update its
 * events.
 */
#include "home/pass_button.h"

#include "data/tanks.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "events/pass_progress.h"
#include "events/tank_pass.h"
#include "ui/text_mutil.h"

COMPONENT(BattlePassButton, Component, progress, background, previewGraphic, ojNotBattlePass)

// An event may end while the game is left at home.
void BattlePassButton::onFrame(float) { EventManager::UpdateEvent(); }
void BattlePassButton::UpdateUIBattlePass() {
  const EventData* pass = tankPass::event();
  get<Button>()->interactable = pass;
  ojNotBattlePass->setActive(!pass);
  UIExtention::SetText(ojNotBattlePass->get<Label>(), whyNoEvent());
  progress->object->setActive(pass);
  // The pass, its preview and a known tank are all needed; if one is missing, TANK_19 at evolution
  // 1 fills the picture.
  bool named = pass && pass->eventPreview && PlayerTank::GetTank(pass->eventPreview->tankPreview);
  PlayerTank::dress(*previewGraphic, *PlayerTank::GetTank(named ? pass->eventPreview->tankPreview : RewardType::TANK_19),
                    named ? pass->eventPreview->levelEvo : 1);
  if (!pass) return;
  background->picture = pass->look();
  progress->show(*pass);
}
