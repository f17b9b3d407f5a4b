/*
 * Lets the player choose how hard a campaign level is and starts it. ShowLevel stores the level
 * and the tank to lend, then goes through onClickLevelDiff, which redraws the difficulty buttons
 * and the rewards from saved progress. OnClickFight reads that stored choice, so ShowLevel has to
 * run before a fight can start. Progress is read afresh through passed at each step rather than
 * kept.
 */
#include "menus/map/level_slt_popup.h"

#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/boosters.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(LevelSltPopup, Component, title, goldText, gemText, cardText, energyText, GroupBtnDiff, rewards, cardRow, done, energy,
          boosterCtrl, fight, close)

static int passed(int level) { return LevelManager::Instance()->levelDiffCtrl.GetDataGroup(GameMode::ADVENTURE).DiffPassedLevel(level); }

void LevelSltPopup::onStart() {
  for (size_t i = 0; i < GroupBtnDiff.size(); ++i)
    GroupBtnDiff[i]->click.listen(*this, [this, i] { onClickLevelDiff(ELevelDiff(int(ELevelDiff::EASY) + int(i))); });
  fight->click.listen(*this, [this] { OnClickFight(); });
  close->click.listen(*this, [this] { object->setActive(false); });
}
void LevelSltPopup::ShowLevel(int level, const Tank* with) {
  thisLevel = level;
  // Overwritten even with null, so a tank lent for an earlier level is not carried over. The
  // pointer is not owned and must stay valid until the fight starts.
  lent = with;
  object->setActive(true);
  energy->setActive(ConfigStats::cfUseEnergy);
  energyText->text = "-" + std::to_string(DataManager::GetEnergyUse(GameMode::ADVENTURE));
  boosterCtrl->object->setActive(ConfigStats::cfEnableBooster);
  boosterCtrl->SetUpBooster();
  UIExtention::SetText(title.get(), "campaign_level_x", {std::to_string(level)});
  // Proposes the step after the best one passed; once HARD is passed the clamp keeps it at HARD.
  onClickLevelDiff(ELevelDiff(std::clamp(passed(level) + 1, int(ELevelDiff::EASY), int(ELevelDiff::HARD))));
}

void LevelSltPopup::onClickLevelDiff(ELevelDiff chosen) {
  int best = passed(thisLevel);
  diff = chosen;
  for (size_t i = 0; i < GroupBtnDiff.size(); ++i) {
    // With best 1, buttons 0 and 1 are open, and the star test below fills just button 0.
    bool open = int(i) <= best, on = int(diff) == int(ELevelDiff::EASY) + int(i);
    Object& button = *GroupBtnDiff[i]->object;
    GroupBtnDiff[i]->interactable = open;
    button.child("Lock")->setActive(!open);
    button.get<Image>()->picture = Picture::named(on ? "UI/button-orange" : "UI/button-grey");
    button.child("Star")->get<Image>()->picture = Picture::named(int(i) < best ? "Icons/star" : "Icons/star-empty");
  }
  bool before = best >= int(diff);
  int cards = formulas::GetEvolveCardLevel(thisLevel);
  rewards->setActive(!before);
  done->setActive(before);
  goldText->text = std::to_string(formulas::GetGoldPassLevel(thisLevel, diff));
  gemText->text = std::to_string(formulas::GetGemPassLevel(thisLevel));
  cardText->text = std::to_string(cards);
  cardRow->setActive(cards > 0);
}

void LevelSltPopup::OnClickFight() {
  UIManager& screens = *UIManager::Instance();
  if (!GameManager::CanPlayNextLevel(thisLevel)) return screens.ShowToast("reach_max_lv");
  if (passed(thisLevel) < int(diff) - 1) return;
  // Paying comes after the other checks, so a refused start costs nothing.
  if (!GameManager::PayForRun(GameMode::ADVENTURE)) return;
  GameManager& game = *GameManager::Instance();
  battle.gameMode = GameMode::ADVENTURE;
  LevelManager::Instance()->ChooseDiffLevel(GameMode::ADVENTURE, diff);
  object->setActive(false);
  if (lent) PlayerTank::lend(*lent);
  screens.HideAll();
  game.PlayGame(thisLevel, false);
}
