/*
 * Shows what the next evolution of a tank brings and costs, and plays the scene when it is bought.
 * Initialized sets the tank, refresh fills in the numbers, and OnClickEvolve pays with cards,
 * raises the level and starts the routine Evolution. That routine ends in showEvolved, and a tap
 * on the scene can get there sooner. The record changes before the scene begins, so cutting the
 * scene short loses nothing but the show.
 */
#include "garage/tank_evolution.h"

#include "data/data_manager.h"
#include "data/quests.h"
#include "data/records.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/celebration.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(TankEvolution, Component, back, curTank, nextTank, evoTankPreview, damage, damageNext, hp, hpNext, stars, starsNext, priceEvolve,
          priceEvolveCard, priceTankEvolveCard, needs, iconTankEvoCard, evolveBtn, evolveCompleteBtn, evolveTutorial, evoPanel, evoFx,
          evoDamage, evoHp, evoStars, flash)

static bool fullyEvolved(const Tank& tank) { return tank.evolveLevel() >= int(tank.evolveResource.size()); }
// Level 1 reads entry 0 and level 2 entry 1; max lets level 0 read entry 0 too. An empty list
// would make at throw, so fullyEvolved is asked first.
static int cardsFor(const Tank& tank) { return tank.evolveResource.at(size_t(std::max(1, int(tank.evolveLevel()))) - 1); }
static constexpr float kBright = 0.9f;  // of the flash
static int cards(RewardType type) { return GameRes::getRes(type); }
static int levelFor(const Tank& tank) {  // the first tank's first evolution comes early
  int evolve = tank.evolveLevel();
  // Apart from that exception, evolution level 1 asks for tank level 20 and level 2 for 40.
  return tank.rewardType == RewardType::TANK_1 && evolve == 1 ? 1 : evolve * 20;
}
bool TankEvolution::canEvolve(const Tank& tank) {
  // The card counts are added in 64 bits, so two large ones can't overflow.
  return tank.isUnlock() && !fullyEvolved(tank) && tank.level() >= levelFor(tank) &&
         int64_t(cards(tank.evoCardType)) + cards(RewardType::EVOLUTION_CARD_TANK) >= cardsFor(tank);
}

void TankEvolution::onCreate() {
  SidePanel::onCreate();
  evolveBtn->click.listen(*this, [this] { OnClickEvolve(); });
  evolveCompleteBtn->click.listen(*this, [this] { OnClickEvoComplete(); });
  evoPanel->get<Button>()->click.listen(*this, [this] {  // who can't wait sees it at once
    if (evolving && realTime() > since + 0.4) showEvolved();
  });
}
void TankEvolution::onDisable() { evoPanel->setActive(false); }

void TankEvolution::Initialized(Tank& shown) {
  tank = &shown;
  // A scene left standing would make OnClickEvolve refuse.
  evoPanel->setActive(false);
  refresh();
}
void TankEvolution::refresh() {
  if (!tank) return;
  int own = cards(tank->evoCardType), general = cards(RewardType::EVOLUTION_CARD_TANK);
  priceTankEvolveCard->text = std::to_string(own);
  priceEvolveCard->text = std::to_string(general);
  iconTankEvoCard->picture = ItemData::GetIcon(tank->evoCardType);
  // The card counts above hold for any tank; below this line the numbers compare with the next
  // level, which a fully evolved tank doesn't have.
  if (fullyEvolved(*tank)) return;
  int evolve = tank->evolveLevel(), star = int(tank->rality) + evolve;
  PlayerTank::dress(*curTank, *tank);
  PlayerTank::dress(*nextTank, *tank, evolve + 1);
  damage->text = std::to_string(tank->GetDamage());
  damageNext->text = "+" + std::to_string(tank->damageAt(tank->level(), evolve + 1) - tank->GetDamage());
  hp->text = std::to_string(tank->GetHp());
  hpNext->text = "+" + std::to_string(tank->hpAt(tank->level(), evolve + 1) - tank->GetHp());
  stars->text = std::to_string(star);
  starsNext->text = std::to_string(star + 1);
  std::string price = std::to_string(own + general);
  price += '/';
  priceEvolve->text = price += std::to_string(cardsFor(*tank));
  priceEvolve->color = own + general >= cardsFor(*tank) ? Color() : Color::hex(0xff7468);
  bool early = tank->level() < levelFor(*tank);
  needs->object->setActive(early);
  UIExtention::SetText(needs.get(), "noti_content_evolve", {std::to_string(levelFor(*tank))});
  evolveBtn->interactable = canEvolve(*tank);
  evolveTutorial->setActive(DataManager::TutorialEvolve == 2 && canEvolve(*tank));
}

// Own cards go first.
void TankEvolution::OnClickEvolve() {
  if (!tank || !canEvolve(*tank) || evoPanel->active()) return;
  // With 10 needed and 3 of the tank's own, 3 own cards go and then 7 general ones, passed as 3 -
  // 10 = -7.
  int need = cardsFor(*tank), own = std::min(need, cards(tank->evoCardType)), before = tank->evolveLevel();
  constexpr const char* kReason = "evolve_tank";
  GameRes::AddRes(tank->evoCardType, -own, kReason);
  if (need > own) GameRes::AddRes(RewardType::EVOLUTION_CARD_TANK, own - need, kReason);
  if (TopUI* bar = UIManager::Instance()->topUI.get()) {
    bar->evoTankCard->set(cards(tank->evoCardType));
    bar->evoCard->set(cards(RewardType::EVOLUTION_CARD_TANK));
  }
  // Both are read before the level rises, because showEvolved counts up from them.
  damageBefore = tank->GetDamage();
  hpBefore = tank->GetHp();
  tank->evolveLevel() = before + 1;
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::CountEvoTank, 1, true);
  DataManager::TutorialEvolve = 4;
  FIRhelper::logEvent("evolve_tank_success");
  evoPanel->setActive(true);
  since = realTime();
  evolving = run(Evolution(before));
}
// Light gathers around the old one, it shakes, and out of a flash comes the new one.
Routine TankEvolution::Evolution(int before) {
  constexpr float kOld = 1.2f;
  evolveCompleteBtn->object->setActive(false);
  evoFx->setActive(false);
  audio().PlaySFX(audio().evolveTank);
  Object& figure = *evoTankPreview->object;
  stopTweens(figure);
  figure.setScale(1);
  // The tank already has its new level here, so the old look has to be asked for by the level
  // passed in.
  PlayerTank::dress(*evoTankPreview, *tank, before);
  flash->color.a = 0;
  scaleTo(figure, 0.8f, kOld).ease(Ease::InQuad);
  shakePosition(figure, {14, 9}, kOld, 26, false);
  sparkle("Effects/evolve-gather", figure);
  // The flash starts at 0.95 seconds and is at its brightest at 1.2, when the routine goes on to
  // showEvolved.
  fadeTo(*flash, kBright, 0.25f).delay(kOld - 0.25f);
  co_await seconds(kOld);
  showEvolved();
}
void TankEvolution::showEvolved() {
  // After an early tap the routine is still waiting; stopped here, it can't call showEvolved a
  // second time.
  evolving.stop();
  Object& figure = *evoTankPreview->object;
  // The shrinking and shaking, and a flash not yet begun, would otherwise go on against the new
  // movements.
  stopTweens(figure);
  stopTweens(*flash);
  flash->color.a = kBright;
  fadeTo(*flash, 0, 0.5f);
  PlayerTank::dress(*evoTankPreview, *tank);
  greet(*evoTankPreview);
  figure.setLocalPosition(rectOf(figure).placed);  // wherever the shaking left it
  figure.setScale(0.8f);
  scaleTo(figure, 1.15f, 0.45f).ease(Ease::OutBack);
  sparkle("Effects/upgrade-big", figure, {0, 0}, 1.4f);
  sparkle("Effects/confetti", *evoPanel, {0, 120}, 1.2f);
  evoFx->setActive(true);
  countTo(*evoDamage, damageBefore, tank->GetDamage(), 0.8f).delay(0.3f).onEnd([this] { jump(*evoDamage->object); });
  countTo(*evoHp, hpBefore, tank->GetHp(), 0.8f).delay(0.3f).onEnd([this] { jump(*evoHp->object); });
  // The counting waits 0.3 seconds; until then the labels have to show the old numbers.
  evoDamage->text = std::to_string(damageBefore);
  evoHp->text = std::to_string(hpBefore);
  evoStars->text = std::to_string(int(tank->rality) + tank->evolveLevel());
  evolveCompleteBtn->object->setActive(true);
}
void TankEvolution::OnClickEvoComplete() {
  evoPanel->setActive(false);
  // With no evolution left the panel has nothing to offer, so it goes back to the garage through
  // closed.
  if (fullyEvolved(*tank)) close();
}
