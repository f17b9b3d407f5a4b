/*
 * Lets the player put together his lane deck and shows what it is worth. Init() makes a card for
 * each tank, and sort() divides the tanks between chosen and others by the saved deck; arrange()
 * then moves the cards to the slots of these two lists. A tap changes the lists first, and
 * changed() saves them if there are enough cards, while fill() saves the best deck first and has
 * sort() read it back. tell() comes last in both, since it compares with the saved deck.
 */
#include "lane/deck_ui.h"

#include "account/account.h"
#include "base/numbers.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "lane/deck.h"
#include "lane/tank_card.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

COMPONENT(DeckStrength, Component, mana, damage, health)
COMPONENT(UIChooseTank, UIBase, slotChooses, slotNotChooses, cards, strength, about, fillBtn)

static constexpr int kNone = -1;

// --- what it does ------------------------------------------------------------------------------------------------------------------------
void DeckStrength::show(const std::vector<RewardType>& types) {
  int costs = 0;
  float hurts = 0, holds = 0;
  std::vector<DataTankInfor> deck;
  for (RewardType type : types) {
    const Tank& tank = PlayerTank::ofRecord(type);
    deck.push_back({type, tank.level(), tank.evolveLevel(), true});
  }
  // The cards were marked as used above, so all of them get their common level here; the sums
  // below show the deck as it fights, not as it stands in the garage.
  fightAsOne(deck);
  for (const DataTankInfor& card : deck) {
    const Tank& tank = PlayerTank::ofRecord(card.tankType);
    costs += tank.statsCM.manaSpawn;
    hurts += float(tank.GetDamage(card.levelTank, card.evolveLevel)) * tank.statsCM.rateDamage;
    holds += float(tank.GetHp(card.levelTank, card.evolveLevel)) * tank.statsCM.rateHp;
  }
  // Whole numbers: costs of 3, 4 and 4 show as 3. An empty deck shows 0.
  mana->text = std::to_string(costs / std::max(1, int(types.size())));
  damage->text = shortNumber(int(hurts));
  health->text = shortNumber(int(holds));
}

// --- the screen --------------------------------------------------------------------------------------------------------------------------
std::vector<RewardType> UIChooseTank::deck() const {
  // Empty slots are skipped, so this can be shorter than chosen.
  std::vector<RewardType> types;
  for (int tank : chosen)
    if (tank != kNone) types.push_back(PlayerTank::all()[size_t(tank)].rewardType);
  return types;
}

void UIChooseTank::SetUp() {
  UIBase::SetUp();
  fillBtn->click.listen(*this, [this] { fill(); });
}
void UIChooseTank::Show() {
  UIBase::Show();
  Init();
}
// A deck from before the number was lowered keeps as many as fit, and the others stand first below.
void UIChooseTank::sort() {
  // The tanks are gone through in garage order, so chosen follows that order and not the one in
  // which they were tapped. Locked tanks are gathered apart to end up behind all that can be used.
  const std::vector<Tank>& tanks = PlayerTank::all();
  std::vector<int> saved = DataManager::GetCurrentListCardTank(), locked;
  chosen.clear();
  others.clear();
  for (int i = 0; i < int(tanks.size()); ++i) {
    bool uses = std::ranges::find(saved, int(tanks[size_t(i)].rewardType)) != saved.end();
    bool fits = int(chosen.size()) < ConfigStats::cfMaxChooseCardTank;
    (!tanks[size_t(i)].isUnlock() ? locked : uses && fits ? chosen : others).push_back(i);
  }
  others.insert(others.end(), locked.begin(), locked.end());
  // Fills up with empty slots, so that the size of chosen is the number of slots to show, and a
  // tap finds a free one by looking for kNone.
  chosen.resize(size_t(std::max(1, int(ConfigStats::cfMaxChooseCardTank))), kNone);
}
void UIChooseTank::Init() {
  const std::vector<Tank>& tanks = PlayerTank::all();
  sort();
  slotChooses->show(int(chosen.size()));
  // As many places as there are tanks, so there is one for each even when none is chosen.
  slotNotChooses->show(int(tanks.size()));
  cards->show(int(tanks.size()), [this, &tanks](Object& card, int i) {
    const Tank& tank = tanks[size_t(i)];
    card.name = tank.name;
    card.get<TankCardUI>()->Init({tank.rewardType, tank.level(), tank.evolveLevel()}, tank.isUnlock());
    Button& button = *card.get<Button>();
    // Init() runs at each Show(). With the old listener left, one tap would take a card out and
    // put it back at once.
    button.click.clear();
    button.click.listen(*this, [this, i] { onClickCardTank(i); });
  });
  for (const CopyList* slots : {slotChooses.get(), slotNotChooses.get()})  // else only before the next frame is drawn
    slots->get<Layout>()->arrange(slots->get<Rect>()->fullSize());
  arrange(false);
  tell();
}

void UIChooseTank::onClickCardTank(int tank) {
  if (!PlayerTank::all()[size_t(tank)].isUnlock()) return;
  // A card taken out leaves a gap, and the next one fills the first gap; the rest stay where they
  // are. From 2, 5, 7 a tap on 5 leaves 2, kNone, 7 and puts 5 first below; a tap on 3 then makes
  // it 2, 3, 7.
  auto slot = std::ranges::find(chosen, tank), free = std::ranges::find(chosen, kNone);
  if (slot != chosen.end()) {
    *slot = kNone;
    others.insert(others.begin(), tank);
  } else if (free != chosen.end()) {
    *free = tank;
    std::erase(others, tank);
  } else {
    shakeScale(*slotChooses->object, 0.03f, 0.3f).realTime();  // full
    return;
  }
  changed();
}
void UIChooseTank::changed() {
  arrange(true);
  // Too small a deck is only shown: the saved one stays as it was until there are enough cards
  // again, and Hide() keeps the player here meanwhile.
  if (int(deck().size()) >= ConfigStats::cfMinChooseCardTank) {
    std::vector<int> types;
    for (RewardType type : deck()) types.push_back(int(type));
    DataManager::SetCurrentListCardTank(types);
    isOther = true;
  }
  tell();
}
void UIChooseTank::fill() {
  std::vector<int> types;
  for (RewardType type : bestDeck()) types.push_back(int(type));
  DataManager::SetCurrentListCardTank(types);
  isOther = true;
  sort();
  arrange(true);
  tell();
}
void UIChooseTank::tell() {
  std::vector<RewardType> now = deck(), best = bestDeck();
  strength->show(now);
  // Looks at the saved deck, while the strength above is that of the cards on show; the two differ
  // as long as too few are chosen.
  bool isWeak = strongerStaysOut();
  UIExtention::SetText(about.get(), isWeak ? "lane_stronger_waits" : "lane_deck_about");
  auto kinds = [](const std::vector<RewardType>& deck) {
    std::set<LaneKind> all;
    for (RewardType type : deck) all.insert(PlayerTank::ofRecord(type).statsCM.kind);
    all.erase(LaneKind::none);
    return all.size();
  };
  // Offers the best deck if it is clearly stronger, has more cards or covers more kinds.
  fillBtn->object->setActive(isWeak || now.size() < best.size() || kinds(now) < kinds(best));
}

void UIChooseTank::arrange(bool animated) {
  for (size_t i = 0; i < chosen.size(); ++i)
    if (chosen[i] != kNone) put(chosen[i], slotChooses->item(int(i)), animated);
  for (size_t i = 0; i < others.size(); ++i) put(others[i], slotNotChooses->item(int(i)), animated);
}
void UIChooseTank::put(int tank, Object& slot, bool animated) {
  Rect& card = *cards->item(tank).get<Rect>();
  // A slide still running would go on moving the card; stopped, it leaves the card where it is
  // now, and the new slide starts from there.
  stopTweens(card);
  vec2 from = card.at;
  card.goTo(slot.get<Rect>()->middle());
  if (!animated) return;
  // goTo() has already put the card at its goal. This keeps the goal and sets the card back: from
  // x 100 to 300, it stands at 100 again and slides to 300.
  vec2 to = std::exchange(card.at, from);
  slideTo(card, to, 0.3f).ease(Ease::OutCirc).realTime();
}

void UIChooseTank::Hide(bool hasShowOutAnim) {
  int least = ConfigStats::cfMinChooseCardTank;
  // Only a visible screen insists on enough cards; one that isn't shown can be hidden with any
  // deck.
  if (object->activeInTree() && int(deck().size()) < least)
    return UIManager::Instance()->uiToast->GetNoti("key_need_least_card_to_fight", std::to_string(least));
  UIBase::Hide(hasShowOutAnim);
  if (std::exchange(isOther, false) && DataManager::IsLogin())
    account::postDataUser(false);  // opponents are as strong as the deck it knows
  onChanged();
}
