/*
 * Runs the garage screen: it pages through the tanks, shows the one at tankIndex, and sells
 * upgrades and unlocks. SelectTank changes the tank, and show writes the numbers and decides which
 * buttons stand. At most one side panel is open, held in sidePanel; open switches it and show
 * refreshes it. Purchases with gold or gems go through Price::take and then change the tank's
 * record. tankIndex is -1 while no tank is chosen, and show must not run then.
 */
#include "garage/upgrade_ui.h"

#include "battle/hud/lose_ui.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/quests.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "garage/drone_ui.h"
#include "garage/next_tank.h"
#include "garage/prices.h"
#include "garage/skins_ui.h"
#include "garage/tank_evolution.h"
#include "garage/tank_list.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/bars.h"
#include "ui/celebration.h"
#include "ui/escort.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(UpgradeUI, UIBase, before, shown, after, tankContent, escort, starImages, starLooks, tankRality, steps, tankName, level, hp,
          damage, hpNext, damageNext, price, otherUnlock, levelRow, priceIcon, upgrade, unlock, select, nextTank, backTank, elvoveBtn,
          buttonSkins, btnGotoShop, btnStarterPack, btnAll, fight, droneBtn, maxOb, notBuyOb, userText, notiUpgrade, upgradeTutorial, leap,
          leapLevel, leapGain, goal, upgradePanel, features, evolution, skins, drones, all, droneIcon, notiEvo, evolveTutorial)

static std::vector<Tank>& tanks() { return PlayerTank::all(); }
// Works by address, so the tank must be the element in tanks() itself; a copy would give a
// meaningless index.
static int indexOf(const Tank& tank) { return int(&tank - tanks().data()); }
static bool isCurrent(const Tank& tank) { return &PlayerTank::GetCurrentTank() == &tank; }

// --- prices ------------------------------------------------------------------------------------------------------------------------------
namespace {
// Whatever isn't GEM counts as gold, so callers have to rule out films and tanks that are won.
Price unlockPrice(const Tank& tank) { return {tank.unlockType == UnlockType::GEM, tank.price}; }
bool atTheTop(const Tank& tank) { return tank.level() >= formulas::GetMaxLevelUpgrade(tank.rality); }
constexpr int kLeaps = 10;  // each tenth step brings much more
// With a levelStart of 0, level 12 gives 2 and level 20 gives 0: zero means that a round of ten is
// just complete or not begun.
int stepsDone(const Tank& tank) { return (tank.level() + tank.levelStart) % kLeaps; }
}  // namespace

bool UpgradeUI::CheckCurrentTankCanUpgrade() {
  const Tank& tank = PlayerTank::GetCurrentTank();
  return !atTheTop(tank) && upgradePrice(tank, tank.level()).affordable();
}
static bool canEvolve() { return TankEvolution::canEvolve(PlayerTank::GetCurrentTank()); }
static const EnterBadge upgradeBadge(UIName::UPGRADE, [] { return canEvolve() || PlayerTank::byKey(PlayerTank::unvisited); });
// The comma expression sets garageHelps during static initialisation; the constant exists to give
// that assignment a place to run.
[[maybe_unused]] static const bool advises = (
    UILose::garageHelps = [] { return canEvolve() || UpgradeUI::CheckCurrentTankCanUpgrade(); }, true);

// --- the screen --------------------------------------------------------------------------------------------------------------------------
void UpgradeUI::SetUp() {
  UIBase::SetUp();
  upgrade->click.listen(*this, [this] { UpgradeClick(); });
  unlock->click.listen(*this, [this] { UnLockClick(); });
  select->click.listen(*this, [this] { use(tanks()[tankIndex]); });
  nextTank->click.listen(*this, [this] { page(1); });
  backTank->click.listen(*this, [this] { page(-1); });
  btnGotoShop->click.listen(*this, [] { openShop(0); });
  btnStarterPack->click.listen(*this, [this] {
    if (auto open = offerWith(tanks()[tankIndex].rewardType)) open();
  });
  elvoveBtn->click.listen(*this, [this] {
    // The panel is opened first, so that show then finds evolution in sidePanel and has the top
    // bar show this tank's cards.
    open(evolution.get());
    evolution->Initialized(tanks()[tankIndex]);
    show();
  });
  buttonSkins->click.listen(*this, [this] {
    open(skins.get());
    skins->ShowUI(tanks()[tankIndex], *shown);
  });
  for (int side = 0; side < int(droneBtn.size()); ++side)
    droneBtn[side]->click.listen(*this, [this, side] {
      open(drones.get());
      drones->Setup(tanks()[tankIndex], side);
    });
  btnAll->click.listen(*this, [this] {
    open(all.get());
    show();
  });
  goal->get<Button>()->click.listen(*this, [this] {
    if (const Tank* next = PlayerTank::next()) SelectTank(indexOf(*next));
  });
  all->chosen = [this](int tank) { SelectTank(tank); };
  for (SidePanel* panel : sidePanels())
    panel->closed = [this] {
      open(nullptr);
      PlayerTank::dress(*shown, tanks()[tankIndex]);  // a look may only have been tried on
      show();
    };
}
std::vector<SidePanel*> UpgradeUI::sidePanels() const { return {&*evolution, &*skins, &*drones, &*all}; }
void UpgradeUI::open(SidePanel* panel) {
  TopUI* bar = UIManager::Instance()->topUI.get();
  bool cards = panel == evolution.get();
  // Compared before sidePanel changes, so the bar switches when the evolution panel comes or goes
  // and not between two other panels.
  if (bar && cards != (sidePanel == evolution.get())) bar->ShowTopGroup(cards ? 1 : 0);
  sidePanel = panel;
  for (SidePanel* each : sidePanels()) each->object->setActive(each == panel);
  upgradePanel->setActive(!panel || panel == all.get());
  features->setActive(!cards);  // their numbers stand there
  // SelectTank comes through here, so Show can turn this hint on just after it and not before.
  evolveTutorial->setActive(false);
  for (Ref<Button> arrow : {nextTank, backTank})
    if (panel) arrow->object->setActive(false);
}
void UpgradeUI::Show() {
  UIBase::Show();
  // While this is true the player can't leave the tank by the arrows, the list or the goal. The
  // tutorial moves on to 2 at once, so the next Show finds 2 and doesn't lock.
  lockUpgradeAction = DataManager::TutorialUpgrade == 1 && DataManager::GetGold() >= 100;
  if (lockUpgradeAction) DataManager::TutorialUpgrade = 2;
  upgradeTutorial->setActive(lockUpgradeAction);
  // OnSetSelectTank may have chosen a tank while the screen was hidden; -1 falls back to the
  // current one.
  SelectTank(tankIndex >= 0 ? tankIndex : indexOf(PlayerTank::GetCurrentTank()));
  const Tank& first = tanks()[0];
  bool evolves = !lockUpgradeAction && DataManager::TutorialEvolve < 2 && tankIndex == 0 && isCurrent(first) && first.evolveLevel() == 1 &&
                 TankEvolution::canEvolve(first);
  if (evolves) DataManager::TutorialEvolve = 2;
  evolveTutorial->setActive(evolves);
}
void UpgradeUI::RefreshUI() {
  if (!object->active() || tankIndex < 0) return;
  // An evolution changes the large figure too. With other panels it is left as it is, because the
  // skins panel may have a look on it that is being tried.
  if (sidePanel == evolution.get()) PlayerTank::dress(*shown, tanks()[tankIndex]);
  show();
}
bool UpgradeUI::holdsBack() const { return evolution->evoPanel->activeInTree(); }
// Pressing the panel's own button takes the same way as a tap: close, then closed, which puts the
// panel away and redraws.
void UpgradeUI::Back() { sidePanel ? sidePanel->back->press() : UIBase::Back(); }
void UpgradeUI::Hide(bool hasShowOutAnim) {
  UIBase::Hide(hasShowOutAnim);
  // The next Show starts from the current tank, and an offered fight ends with the screen.
  tankIndex = asked = -1;
}

void UpgradeUI::OnSetSelectTank(int index) {
  // Clamping keeps a wrong index inside the list, which must not be empty.
  tankIndex = std::clamp(index, 0, int(tanks().size()) - 1);
  if (object->activeInTree()) SelectTank(tankIndex);
}
void UpgradeUI::OnSetSelectTank(RewardType tankType) {
  if (const Tank* tank = PlayerTank::GetTank(tankType)) OnSetSelectTank(indexOf(*tank));
}
void UpgradeUI::offerFight(int level, std::function<void()> begin) {
  // The offer belongs to the tank on view: paging away hides the fight button and coming back
  // shows it again.
  asked = tankIndex;
  UIExtention::SetText(fight->object->child("Text")->get<Label>(), "fight_level_x", {std::to_string(level)});
  // An earlier offer's begin would otherwise start as well.
  fight->click.clear();
  fight->click.listen(*this, begin);
  show();
}
void UpgradeUI::page(int by) {
  int next = tankIndex + by;
  if (lockUpgradeAction || next < 0 || next >= int(tanks().size())) return;
  // The x of after is the step between neighbours. Paging forward starts the content at +width,
  // where the new tank just stood, and slides it to 0; paging back starts at -width.
  float width = after->rect().at.x;
  SelectTank(next);
  tankContent->at.x = width * float(by);  // from the side it came from
  tankContent->place();
  slide.stop();
  slide = slideXTo(*tankContent, 0, 0.3f);
}
void UpgradeUI::SelectTank(int index) {
  tankIndex = index;
  // Seeing the tank is what clears its new mark, whichever way it was reached.
  if (tanks()[index].keyData == PlayerTank::unvisited.get()) PlayerTank::unvisited = "";
  open(nullptr);
  leap->setActive(false);
  auto dress = [](Ref<SkeletonView> view, int i) {
    bool there = i >= 0 && i < int(tanks().size());
    view->object->setActive(there);
    if (there) PlayerTank::dress(*view, tanks()[i]);
  };
  dress(before, index - 1);
  dress(shown, index);
  dress(after, index + 1);
  greet(*shown);
  show();
  FIRhelper::logEvent("upgrade_view_tank_" + std::to_string(index));
}

// --- what it says ------------------------------------------------------------------------------------------------------------------------
static std::string wonBy(const Tank& tank) {  // a text's key; none: it is for sale
  static const std::map<UnlockType, const char*> elsewhere = {
      {UnlockType::DAILYLOGIN, "Unlock_in_daily"},        {UnlockType::SPIN, "Unlock_in_spin"},
      {UnlockType::IN_APP, "Unlock_buy_in_app"},          {UnlockType::EVENT_PVP, "Unlock_in_pvp"},
      {UnlockType::EVENT, "Unlock_in_event_battle_pass"}, {UnlockType::UNLOCK_ISLAND, "unclock_island_x"}};
  // These two go by rewardType and are asked before the table, whatever their unlockType says.
  if (tank.rewardType == RewardType::TANK_21) return "Unlock_in_starter_pack";
  if (tank.rewardType == RewardType::TANK_18) return "Unlock_in_event_noel";
  auto found = elsewhere.find(tank.unlockType);
  // COIN, GEM and WATCH_ADS aren't in the table and give an empty key, which means for sale here.
  return found == elsewhere.end() ? "" : found->second;
}

constexpr int kEvolveFrom = 4, kDronesFrom = 6;  // campaign levels: a new player has neither cards nor gems
void UpgradeUI::show() {
  const Tank& tank = tanks()[tankIndex];
  bool owned = tank.isUnlock();
  backTank->object->setActive(!lockUpgradeAction && !sidePanel && tankIndex > 0);
  nextTank->object->setActive(!lockUpgradeAction && !sidePanel && tankIndex + 1 < int(tanks().size()));
  UIExtention::SetText(tankName.get(), tank.name);
  damage->text = std::to_string(tank.GetDamage());
  hp->text = std::to_string(tank.GetHp());
  tankRality->set({}, nameOf(tank.rality), Rank(int(tank.rality)));
  showStars(tank);
  upgrade->object->setActive(owned && !atTheTop(tank));
  maxOb->setActive(owned && atTheTop(tank));
  levelRow->setActive(owned);
  // The ways to get a tank are hidden first, so that showForSale just turns on what applies and
  // nothing remains from the last tank.
  unlock->object->setActive(false);
  btnGotoShop->object->setActive(false);
  btnStarterPack->object->setActive(false);
  notBuyOb->setActive(false);
  UIExtention::SetValue(otherUnlock.get(), "");
  owned ? showOwned(tank) : showForSale(tank);
  bool mayEvolve = GameRes::GetLevel(Level_type::Normal) >= kEvolveFrom || TankEvolution::canEvolve(tank);
  elvoveBtn->object->setActive(owned && mayEvolve && tank.evolveLevel() < int(tank.evolveResource.size()));
  buttonSkins->object->setActive(tank.keyData == "Tank_1" && tank.evolveLevel() >= 2 && GameRes::getRes(RewardType::SKIN_TANK_1_0) > 0);
  btnAll->object->setActive(!lockUpgradeAction);
  btnAll->object->child("Plate/Badge")->setActive(PlayerTank::byKey(PlayerTank::unvisited));
  const Tank* next = lockUpgradeAction || sidePanel ? nullptr : PlayerTank::next();
  goal->object->setActive(next && next != &tank);
  if (next) goal->show(*next, wonBy(*next));
  showDrones(tank);
  // On the tank with the offered fight, this button takes the place of both the select button and
  // the text for the tank in use.
  fight->object->setActive(tankIndex == asked);
  select->object->setActive(owned && !isCurrent(tank) && tankIndex != asked);
  userText->setActive(isCurrent(tank) && tankIndex != asked);
  notiUpgrade->setActive(isCurrent(tank) && CheckCurrentTankCanUpgrade());
  notiEvo->setActive(TankEvolution::canEvolve(tank));
  if (sidePanel) sidePanel->refresh();
  if (TopUI* bar = UIManager::Instance()->topUI.get(); bar && sidePanel == evolution.get()) bar->ShowTankCards(tankIndex);
}
void UpgradeUI::showDrones(const Tank& tank) {
  escort->show(tank);
  bool mayHave = GameRes::GetLevel(Level_type::Normal) >= kDronesFrom || std::ranges::any_of(PlayerDrone::all(), &Drone::isUnlock);
  for (int side = 0; side < int(droneBtn.size()); ++side) {
    droneBtn[side]->object->setActive(tank.isUnlock() && mayHave);
    const Drone* fitted = tank.GetDrone(side);
    droneIcon[side]->picture = fitted ? fitted->avatar : Picture::named("Icons/plus");
  }
}
void UpgradeUI::showStars(const Tank& tank) {
  constexpr int kRow = 5;
  // With 7 stars second is 2: images 0 and 1 take look 2, images 2 to 4 look 1. With 3 stars
  // second is 0, images 0 to 2 take look 1 and the rest look 0.
  int stars = int(tank.rality) + tank.evolveLevel(), second = std::clamp(stars - kRow, 0, kRow);
  for (int i = 0; i < int(starImages.size()); ++i) {
    starImages[i]->picture = starLooks.at(i >= stars ? 0 : i < second ? 2 : 1);
    bool reachable = !ConfigStats::isClaimTankStar() || i < int(tank.rality) + int(tank.evolveResource.size());
    starImages[i]->object->setActive(reachable);
  }
}
void UpgradeUI::showOwned(const Tank& tank) {
  int now = tank.level();
  level->text = std::to_string(now) + "/" + std::to_string(formulas::GetMaxLevelUpgrade(tank.rality));
  bool top = atTheTop(tank);
  int done = stepsDone(tank);
  // After a tenth step done is 0, but while the leap message stands the row stays full at 10; the
  // RefreshUI that follows it empties the row.
  steps->show(top || (done == 0 && leap->active()) ? kLeaps : done);
  Price next = upgradePrice(tank, tank.level());
  showPrice(next.gems ? "Icons/gem" : "Icons/gold", top ? "" : std::to_string(next.amount), next.affordable());
  auto gain = [&](Label& label, int more) {
    label.text = top ? "" : "+" + std::to_string(more);
    label.color = Color::hex(done == kLeaps - 1 ? 0xffd65a : 0x8fe06a);
  };
  gain(*damageNext, tank.damageAt(now + 1, tank.evolveLevel()) - tank.GetDamage());
  gain(*hpNext, tank.hpAt(now + 1, tank.evolveLevel()) - tank.GetHp());
}
void UpgradeUI::showPrice(const char* icon, const std::string& text, bool affordable) {
  // An empty text hides the whole price, as for a tank at the top or one that can't be bought
  // here.
  priceIcon->object->parent()->setActive(!text.empty());
  priceIcon->picture = Picture::named(icon);
  price->text = text;
  price->color = affordable ? Color() : Color::hex(0xff7468);
  for (Ref<Button> button : {upgrade, unlock}) tellCost(*button, icon);
}
void UpgradeUI::showForSale(const Tank& tank) {
  damageNext->text.clear();
  hpNext->text.clear();
  std::string key = wonBy(tank);
  if (key.empty()) {
    unlock->object->setActive(true);
    bool films = tank.unlockType == UnlockType::WATCH_ADS;
    unlock->spent = films && (DataManager::CountAdsWatchTankInDay < 1 || !hasFilmsToday());
    if (films) return showPrice("Icons/film", std::to_string(tank.NumberOfAdsView()) + "/" + std::to_string(tank.price), true);
    Price asked = unlockPrice(tank);
    return showPrice(asked.gems ? "Icons/gem" : "Icons/gold", std::to_string(asked.amount), asked.affordable());
  }
  showPrice("Icons/gold", "", true);
  UIExtention::SetText(otherUnlock.get(), key, {std::to_string(tank.island() + 1)});  // the first is his from the start
  bool shop = tank.unlockType == UnlockType::IN_APP && tank.rewardType != RewardType::TANK_21;
  // from is 0 unless the tank is sold in the shop and inShopFrom is set. With from at 8 and the
  // player at level 5 the text names 8 and the shop button stays away.
  if (int from = shop && inShopFrom ? inShopFrom(tank.rewardType) : 0; from > GameRes::GetLevel(Level_type::Normal)) {
    UIExtention::SetText(otherUnlock.get(), "unlock_in_shop_from_x", {std::to_string(from)});
    shop = false;
  }
  bool offer = !shop && offerWith && offerWith(tank.rewardType);
  btnGotoShop->object->setActive(shop);
  btnStarterPack->object->setActive(offer);
  notBuyOb->setActive(!shop && !offer);
}

// --- what the player does ----------------------------------------------------------------------------------------------------------------
// Quick taps send one after the other.
static void rise(Label& number, int gain) {
  constexpr float kRises = 0.8f;
  jump(*number.object);
  // The flying number is a copy of the label, so the label itself can change meanwhile; the copy
  // is destroyed when its fade is over.
  Object& made = instantiate(*number.object, number.object->parent());
  made.setScale(1.4f);
  auto& text = *made.get<Label>();
  text.text = "+" + std::to_string(gain);
  text.color = Color::hex(0x8fe06a);
  text.rect().at += vec2(128, -10);
  slideYTo(text.rect(), text.rect().at.y + 62, kRises).ease(Ease::OutCubic).realTime();
  fadeTo(text, 0, 0.3f).delay(kRises - 0.3f).realTime().onGone([&made] { destroy(made); });
}
void UpgradeUI::celebrate(const Tank& tank, int damageBefore, int hpBefore) {
  constexpr float kShown = 1.8f;
  jump(*level->object);
  rise(*damage, tank.GetDamage() - damageBefore);
  rise(*hp, tank.GetHp() - hpBefore);
  Object& figure = *shown->object;
  stopTweens(figure);
  figure.setScale(vec2(1.07f, 0.9f));
  scaleTo(figure, 1, 0.4f).ease(Ease::OutElastic).realTime();
  int done = stepsDone(tank);
  bool leaps = done == 0;
  // Marks count from 0: 3 steps done jumps mark 2, and a completed ten jumps mark 9.
  jump(steps->mark(leaps ? kLeaps - 1 : done - 1));
  sparkle(leaps ? "Effects/upgrade-big" : "Effects/upgrade", figure);
  if (!leaps) return;
  audio().PlayReceiveRewardFx();
  greet(*shown);
  UIExtention::SetText(leapLevel.get(), "Level_x", {std::to_string(tank.level())});
  // From 200 to 230 damage is 100 * 30 / 200 = 15, with fractions cut off; max guards against a
  // damage of 0.
  leapGain->text = "+" + std::to_string(100 * (tank.GetDamage() - damageBefore) / std::max(1, damageBefore)) + "%";
  leap->setActive(false);  // it appears anew
  leap->setActive(true);
  // A timer left from an earlier leap would hide this one too soon.
  cancel("Leap");
  later("Leap", kShown, [this] {
    leap->setActive(false);
    RefreshUI();
  });
}

void UpgradeUI::UpgradeClick() {
  Tank& tank = tanks()[tankIndex];
  if (!tank.isUnlock() || atTheTop(tank)) return;
  Price cost = upgradePrice(tank, tank.level());
  // The last check, since it spends; after it nothing may refuse the step.
  if (!cost.take("upgrade_tank")) return;
  int damageBefore = tank.GetDamage(), hpBefore = tank.GetHp();
  tank.Upgrade();
  // Levels are counted through the day that equals the number of beginner quest entries: with 7
  // entries, day 7 still counts and day 8 doesn't.
  if (DataManager::totalDayLogin <= int(QuestManager::tables().dataBeginnerQuest.size())) QuestManager::CountTankLevels();
  DataManager::TutorialUpgrade = 2;
  upgradeTutorial->setActive(false);
  lockUpgradeAction = false;
  celebrate(tank, damageBefore, hpBefore);
  audio().PlaySFX(audio().upgradeTank);
  FIRhelper::logEvent("upgrade_click_upgrade_tank_" + std::to_string(tankIndex));
  QuestManager::AddDailyQuestProgress(DailyQuestType::UPGRADE);
}

void UpgradeUI::UnLockClick() {
  Tank& tank = tanks()[tankIndex];
  if (tank.isUnlock()) return;
  if (tank.unlockType == UnlockType::WATCH_ADS) return watchFor(tank);
  // Without this check unlockPrice would ask gold for a tank that has to be won.
  if (tank.unlockType != UnlockType::COIN && tank.unlockType != UnlockType::GEM) return;
  if (!unlockPrice(tank).take("unlock_tank")) return;
  bought(tank);
}
void UpgradeUI::bought(const Tank& tank) {
  tank.UnLock();
  FIRhelper::logEvent("upgrade_click_unlock_tank_" + std::to_string(indexOf(tank)));
  // In a fight the tank is still unlocked, but the current one isn't exchanged.
  if (!UIManager::Instance()->inFight()) use(tank);  // his film may have been late
  DataManager::showGifts({}, false, {{tank.rewardType, 1}});
}
void UpgradeUI::watchFor(Tank& tank) {
  if (DataManager::CountAdsWatchTankInDay < 1) return UIManager::Instance()->ShowToast("no_more_films");
  // The callback keeps a reference into the list of tanks, so that list must not be rebuilt or
  // grow while the film runs.
  watchFilm("spin", [&tank] {
    // The tank may have come some other way meanwhile; then neither the day's count nor the views
    // change.
    if (tank.isUnlock()) return;
    // Counted when the callback runs, so a film that is merely asked for costs nothing.
    DataManager::CountAdsWatchTankInDay -= 1;
    tank.AddViews();
    if (tank.CheckAdsView()) bought(tank);
  });
}
void UpgradeUI::use(const Tank& tank) {
  DataManager::CurrentTank = tank.keyData;
  audio().PlayPickItemFx();
}
