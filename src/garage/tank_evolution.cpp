#include "garage/tank_evolution.h"

#include "data/data_manager.h"
#include "data/quests.h"
#include "data/records.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(TankEvolution, Component, back, curTank, nextTank, evoTankPreview, damage, damageNext, hp, hpNext, stars, starsNext, priceEvolve,
          priceEvolveCard, priceTankEvolveCard, needs, iconTankEvoCard, evolveBtn, evolveCompleteBtn, evoPanel, evoFx)

static const char* const kReason = "evolve_tank";

static bool atTheTop(const Tank& tank) { return tank.evolveLevel() >= int(tank.evolveResource.size()); }
static int cardsFor(const Tank& tank) { return tank.evolveResource.at(size_t(std::max(1, int(tank.evolveLevel()))) - 1); }
static int cards(RewardType type) { return GameRes::getRes(type); }
static int levelFor(const Tank& tank) {  // the first tank's first evolution comes early
  int evolve = tank.evolveLevel();
  return tank.rewardType == RewardType::TANK_1 && evolve == 1 ? 1 : evolve * 20;
}
bool TankEvolution::canEvolve(const Tank& tank) {
  return tank.isUnlock() && !atTheTop(tank) && tank.level() >= levelFor(tank) &&
         int64_t(cards(tank.evoCardType)) + cards(RewardType::EVOLUTION_CARD_TANK) >= cardsFor(tank);
}

void TankEvolution::onCreate() {
  SidePanel::onCreate();
  evolveBtn->click.listen(*this, [this] { OnClickEvolve(); });
  evolveCompleteBtn->click.listen(*this, [this] { OnClickEvoComplete(); });
}
void TankEvolution::onDisable() { evoPanel->setActive(false); }

void TankEvolution::Initialized(Tank& shown) {
  tank = &shown;
  evoPanel->setActive(false);
  refresh();
}
void TankEvolution::refresh() {
  if (!tank) return;
  int own = cards(tank->evoCardType), general = cards(RewardType::EVOLUTION_CARD_TANK);
  priceTankEvolveCard->text = std::to_string(own);
  priceEvolveCard->text = std::to_string(general);
  iconTankEvoCard->picture = ItemData::GetIcon(tank->evoCardType);
  if (atTheTop(*tank)) return;
  int evolve = tank->evolveLevel(), star = int(tank->rality) + evolve;
  PlayerTank::dress(*curTank, *tank);
  PlayerTank::dress(*nextTank, *tank, evolve + 1);
  damage->text = std::to_string(tank->GetDamage());
  damageNext->text = "+" + std::to_string(tank->stats.tankDmg);
  hp->text = std::to_string(tank->GetHp());
  hpNext->text = "+" + std::to_string(tank->stats.tankHp);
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
}

// Own cards go first.
void TankEvolution::OnClickEvolve() {
  if (!tank || !canEvolve(*tank) || evoPanel->active()) return;
  int need = cardsFor(*tank), own = std::min(need, cards(tank->evoCardType)), before = tank->evolveLevel();
  GameRes::AddRes(tank->evoCardType, -own, kReason);
  if (need > own) GameRes::AddRes(RewardType::EVOLUTION_CARD_TANK, own - need, kReason);
  if (TopUI* bar = UIManager::Instance()->topUI.get()) {
    bar->evoTankCard->set(cards(tank->evoCardType));
    bar->evoCard->set(cards(RewardType::EVOLUTION_CARD_TANK));
  }
  tank->evolveLevel() = before + 1;
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::CountEvoTank, 1, true);
  DataManager::TutorialEvolve = 4;
  FIRhelper::logEvent("evolve_tank_success");
  evoPanel->setActive(true);
  run(Evolution(before));
}
Routine TankEvolution::Evolution(int before) {
  constexpr float kOld = 0.8f;
  evolveCompleteBtn->object->setActive(false);
  evoFx->setActive(false);
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlaySFX(audio->evolveTank);
  Object& figure = *evoTankPreview->object;
  stopTweens(figure);
  figure.setScale(1);
  PlayerTank::dress(*evoTankPreview, *tank, before);
  scaleTo(figure, 0.8f, kOld).ease(Ease::InQuad);
  co_await seconds(kOld);
  PlayerTank::dress(*evoTankPreview, *tank, before + 1);
  if (evoTankPreview->hasAnimation("Emotion")) {
    evoTankPreview->play("Emotion");
    evoTankPreview->play("Idle", true, 1, 0, true);
  }
  evoFx->setActive(true);
  scaleTo(figure, 1.15f, 0.45f).ease(Ease::OutBack);
  evolveCompleteBtn->object->setActive(true);
}
void TankEvolution::OnClickEvoComplete() {
  evoPanel->setActive(false);
  if (atTheTop(*tank)) close();
  UIManager::Instance()->RefreshUI();
}
