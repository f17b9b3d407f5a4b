// What the career collects and buys.
#include "data/formulas.h"
#include "data/quests.h"
#include "data/records.h"
#include "data/rewards.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/lists.h"
#include "events/event_data.h"
#include "events/tank_pass.h"
#include "garage/drone_ui.h"
#include "garage/prices.h"
#include "garage/tank_evolution.h"
#include "garage/upgrade_ui.h"
#include "home/main_ui.h"
#include "menus/offers/piggy_bank.h"
#include "menus/offers/promo_manager.h"
#include "menus/offers/subscription.h"
#include "menus/research/tech_ui.h"
#include "prototypes/career/career.h"
#include "ui/badges.h"
#include "ui/bars.h"
#include "ui/store.h"
#include "ui/toast.h"

// --- what lies open ----------------------------------------------------------------------------------------------------------------------
bool pays(const Button& button) {
  // A button must accept a press and be visible with all its parents, or pressing it would achieve
  // nothing.
  if (!button.interactable || !button.object->activeInTree()) return false;
  auto lit = [&](const char* mark) {
    Object* child = button.object->findChild(mark);
    return child && child->active();
  };
  // What pays is told by names in the scene: the button is called Claim or Free, or has a Glow or
  // Today mark that is switched on. Renaming these objects makes the career pass their gifts by.
  return button.object->name == "Claim" || button.object->name == "Free" || lit("Glow") || lit("Today");
}
Button* payingButton(const UIBase& screen) {
  for (Button* button : screen.object->all<Button>())
    if (pays(*button)) return button;
  return nullptr;
}

Routine Career::collect() {
  // The wheel's lesson has its own button on the main screen, which must be pressed while that
  // screen is still the active one.
  if (auto* home = screens().GetUIActive<MainUI>(UIName::MAIN); home && home->tutorialSpin->active())
    home->tutorialSpin->getInChildren<Button>()->press();
  // The pass's tasks are claimed straight from the data, without opening its screen.
  if (const EventData* pass = tankPass::event()) tankPass::claimTasks(*pass);
  std::vector<UIName> open{UIName::DAILY_GIFT,   UIName::LUCKY_SPIN, UIName::DAILY_QUEST, UIName::ROOKIE_QUEST,
                           UIName::MILITARYRANK, UIName::MAIL,       UIName::BATTLEPASS};
  if (packs) open.insert(open.end(), {UIName::VIP, UIName::GROWTH_PACK});
  for (UIName name : open) {
    // The wheel has a further condition: its button on the main screen must be showing, whatever
    // its badge says.
    bool shown = name != UIName::LUCKY_SPIN || screens().GetUIActive<MainUI>(UIName::MAIN)->btnSpin->object->active();
    if (shown && hasBadge(name)) co_await run(collectFrom(name));
  }
  if (packs) co_await run(takePacks());
  openChests();
}
// Without watching them open.
void Career::openChests() {
  using R = RewardType;
  // The count is read again after each chest, so one that a chest adds is opened too, unless its
  // kind has already been passed in this list.
  for (R chest : {R::CHEST_COMMON, R::CHEST_EPIC, R::CHEST_SPECIAL, R::CHEST_SUPPER, R::CHEST_FREE_1, R::CHEST_FREE_2, R::CHEST_FREE_3})
    for (; DataManager::GetChestData(chest) > 0; DataManager::MinusChestData(chest, 1)) {
      // The quest is moved on by hand, as the chest's contents are given directly here.
      QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::CountOpentChest);
      DataManager::ReceiveGift(false, false, "robot", {}, RewardData::GetGiftChest(chest));
    }
}
Routine Career::collectFrom(UIName name) {
  screens().ShowUI(name, kKeepTopBar, 1);
  // Forty rounds of 0.3 seconds, about 12 seconds, are the limit, so a button that goes on looking
  // payable can't hold him forever. Screen and button are looked up anew in each round, because a
  // press may close or rebuild them.
  for (int i = 0; i < 40; ++i) {
    co_await realSeconds(0.3f);
    UIBase* screen = screens().GetUIActive(name);
    if (!screen) break;
    // One step a round: press what pays; if nothing does and the screen is in front, it is done;
    // if something covers it, such as a reward, Back clears that away and the next round looks
    // again.
    if (Button* button = payingButton(*screen))
      button->press();
    else if (screens().InFront(name))
      break;
    else
      screens().Back();
  }
  co_await run(goHome());
}

// Whatever costs nothing: as much as anybody could get.
Routine Career::takePacks() {
  // Offers without a gift are passed over. The others are treated as bought without going through
  // a screen.
  for (PromoPlace place : {PromoPlace::HOME, PromoPlace::GARAGE, PromoPlace::SHOP})
    for (const PromoData* promo : PromoManager::active(place))
      if (!promo->gift.empty()) PromoManager::bought(*promo);
  subscription::begin(subscription::lengths().front());
  subscription::giveToday();
  co_await run(goHome());
  if (screens().controllerUI->isOpen(UIName::SHOP)) {
    openShop(1);
    co_await realSeconds(0.3f);
    for (const char* pack : {"Gems1", "Gems2", "Gems3", "Gems4", "Gems5"})
      co_await run(take(UIName::SHOP, std::string("Money/") + pack + "/Buy"));
    screens().ShowUI(UIName::GROWTH_PACK, kKeepTopBar, 1);
    co_await run(take(UIName::GROWTH_PACK, "Frame/Buttons/Yes"));
  }
  if (MGPiggyBank::IsActivePiggyBank() && MGPiggyBank::CanBuy()) {
    screens().ShowUI(UIName::PiggyBank, kKeepTopBar, 1);
    co_await run(take(UIName::PiggyBank, "Frame/Buttons/Yes"));
  }
  const EventData* pass = tankPass::event();
  // This applies once for each pass: after unlockVip the test IsUnclockVip should keep the next
  // visit out.
  if (pass && pass->isRunning() && !pass->IsUnclockVip()) {
    constexpr float kPremium = 9.99f, kLevels = 5.97f;
    DataManager::ReceiveGift(false, false, "robot", {}, tankPass::unlockVip(*pass));
    // Adds six levels in three steps, 1 + 2 + 3, as if each pack had been taken once.
    for (int levels : {1, 2, 3}) tankPass::addLevels(*pass, levels);
    // The VIP points for both sums are added here, 15.96 in all.
    DataManager::AddPointVip(kPremium + kLevels);
  }
  co_await run(goHome());
}
// `path` is taken by value because the routine goes on after the caller's expression has ended,
// and a reference to a temporary string would then dangle.
Routine Career::take(UIName screen, std::string path) {
  co_await realSeconds(0.3f);
  UIBase* shown = screens().GetUIActive(screen);
  Object* button = shown ? shown->object->findChild(path) : nullptr;
  // A missing or hidden button is no error: the pack has nothing to give now, and the caller goes
  // on to the next.
  if (!button || !button->activeInTree()) co_return;
  button->get<Button>()->press();
  co_await realSeconds(0.3f);
  // Some presses ask for confirmation in the toast, whose right button agrees. The pause before it
  // gives the toast time to appear.
  if (screens().uiToast->btnRight->object->activeInTree()) screens().uiToast->btnRight->press();
  co_await realSeconds(0.3f);
}

// --- the garage --------------------------------------------------------------------------------------------------------------------------
// How strong a tank gets with all that the player has.
double strengthWith(const Tank& tank, Purse purse) {
  // Works on a copy of the purse, so nothing is really bought. The price comes off first if the
  // tank isn't owned, then one upgrade after another until the money or the levels run out.
  int level = tank.level(), top = formulas::GetMaxLevelUpgrade(tank.rality);
  if (!tank.isUnlock()) (tank.unlockType == UnlockType::GEM ? purse.gems : purse.gold) -= tank.price;
  // 0 marks a tank that he can't pay for, so it loses against whatever has some strength.
  if (purse.gold < 0 || purse.gems < 0) return 0;
  for (; level < top; ++level) {
    Price step = upgradePrice(tank, level);
    int& left = step.gems ? purse.gems : purse.gold;
    left -= step.amount;
    // Leaves before the level is raised, so the step that can't be paid doesn't count. An owned
    // tank with 1000 gold and steps of 400, 500 and 300 rises two levels, as the third would leave
    // -200.
    if (left < 0) break;
  }
  return tank.strengthAt(level);
}
bool forSale(const Tank& tank) { return !tank.isUnlock() && (tank.unlockType == UnlockType::COIN || tank.unlockType == UnlockType::GEM); }

// Who wins can save for a better tank, if a few more wins will do; who barely wins or has lost, only when it is near, and not for long. It
// may be a little weaker than his own would be for the same gold: it goes further.
bool Career::saves() const {
  constexpr int kHealthy = 40;
  // `tries` still holds the earlier battles on this level when he shops, so after two defeats he
  // stops saving and spends what he has.
  if (tries > 1) return false;
  // `battle` is the last one fought. With 40 % health left he looks seven wins ahead, otherwise
  // three; a lost battle, or none yet, leaves 0 health and so three.
  int wins = battle.health >= kHealthy ? 7 : 3;
  auto& tanks = PlayerTank::all();
  return std::any_of(tanks.begin(), tanks.end(), [this, wins](const Tank& tank) {
    // The larger of the two forecasts counts. With 2000 gold, 3000 won yesterday and seven wins at
    // 500 each, it is 2000 + max(4500, 3500) = 6500: he saves for a tank at 6000, but not for one
    // at 7000.
    int soon = DataManager::GetGold() + std::max(yesterday * 3 / 2, wins * formulas::GetGoldPassLevel(level(), ELevelDiff::NORMAL));
    // A tank that he can already pay for is no reason to save, as spend() can buy it at once. The
    // new tank is judged with its bare price, so with nothing left for upgrades, against his own
    // with half that price and all his gems.
    return forSale(tank) && tank.unlockType == UnlockType::COIN && tank.price > DataManager::GetGold() && tank.price <= soon &&
           strengthWith(tank, {tank.price, 0}) > strengthWith(PlayerTank::GetCurrentTank(), {tank.price / 2, DataManager::GetGem()});
  });
}
Routine Career::spend() {
  const auto& tanks = PlayerTank::all();
  int best = 0;
  double most = 0;
  const Tank& used = PlayerTank::GetCurrentTank();
  // Applies to a month's player. While he saves, another tank is considered if it is at least as
  // strong at its present level as the one in use.
  bool asItIs = days && saves();  // no gold is left for another tank's upgrades
  for (int i = 0; i < int(tanks.size()); ++i)
    if ((tanks[i].isUnlock() || forSale(tanks[i])) && (!asItIs || tanks[i].strengthAt(tanks[i].level()) >= used.strengthAt(used.level())))
      if (double strength = strengthWith(tanks[i], {}); strength > most) most = strength, best = i;
  // The tank is chosen before the screen opens, from the real purse: `{}` makes a Purse with all
  // the gold and gems at hand.
  auto* garage = screens().ShowUI<UpgradeUI>(UIName::UPGRADE, 0);
  co_await realSeconds(0.3f);
  garage->OnSetSelectTank(best);
  if (forSale(tanks[best])) garage->unlock->press();
  if (garage->select->object->active()) garage->select->press();
  // One tank may evolve several times in a row. The animation must reach its closing button before
  // the next round, or the presses would meet a screen that is still busy.
  while (TankEvolution::canEvolve(tanks[best])) {
    garage->elvoveBtn->press();
    garage->evolution->evolveBtn->press();
    co_await until([garage] { return garage->evolution->evolveCompleteBtn->object->activeInTree(); });
    co_await realSeconds(1);
    garage->evolution->evolveCompleteBtn->press();
  }
  // While he saves, one upgrade still goes through if none was made today, and then the flag stops
  // the loop. saves() is asked again each time, since less gold may change the answer.
  while ((!saves() || !upgradedToday) && UpgradeUI::CheckCurrentTankCanUpgrade()) {
    garage->upgrade->press();
    upgradedToday = true;
    co_await realSeconds(0.1f);
  }
  co_await run(goHome());
}

// --- what a month has time for -----------------------------------------------------------------------------------------------------------
static int nextUpgrade() {  // in gold, of the tank in use
  // The yardstick for other purchases: drones and research are weighed against this price while
  // the tank can still grow.
  const Tank& tank = PlayerTank::GetCurrentTank();
  return formulas::GetTankUpgradeGold(tank.level(), tank.rality);
}
static bool tankIsFinished() {
  const Tank& tank = PlayerTank::GetCurrentTank();
  return tank.level() >= formulas::GetMaxLevelUpgrade(tank.rality);
}
// What a drone adds to each thousand of its tank's damage, with all that this buys.
static int worthOf(const Drone& drone, Purse purse) {
  // Counts like strengthWith(), but has no answer for a drone that is too dear. The caller must
  // rule those out first, as upgradeDrones() does.
  int level = drone.level();
  if (!drone.isUnlock()) (drone.unlockType == UnlockType::GEM ? purse.gems : purse.gold) -= drone.price;
  for (; level < formulas::GetMaxLevelDroneUpgrade(drone.rality); ++level) {
    Price step = upgradePrice(drone, level);
    int& left = step.gems ? purse.gems : purse.gold;
    left -= step.amount;
    if (left < 0) break;
  }
  return drone.damageBeside(1000, level);
}
// The best one he can get for each side, and then upgrades: dear ones when the tank has no use for the gold.
Routine Career::upgradeDrones() {
  const auto& tanks = PlayerTank::all();
  auto better = [](const Tank& tank) {
    return forSale(tank) && tank.unlockType == UnlockType::GEM && tank.GetDamage() > PlayerTank::GetCurrentTank().GetDamage();
  };
  // If a stronger tank is for sale for gems, they are held back for it when choosing drones.
  bool savesGems = std::any_of(tanks.begin(), tanks.end(), better);
  auto* garage = screens().ShowUI<UpgradeUI>(UIName::UPGRADE, 0);
  co_await realSeconds(0.3f);
  for (int side : {0, 1}) {
    const Tank& tank = PlayerTank::GetCurrentTank();
    auto& all = PlayerDrone::all();
    int best = -1;
    // The gold is set here and the gems come from Purse's default, so they are all he has. Until
    // the tank is at its top level a quarter of the gold is the limit: 8000 allows 2000.
    Purse purse{DataManager::GetGold() / (tankIsFinished() ? 1 : 4)};
    for (int i = 0; i < int(all.size()); ++i) {
      const Drone& drone = all[size_t(i)];
      bool gems = drone.unlockType == UnlockType::GEM, forSale = gems || drone.unlockType == UnlockType::COIN;
      // A gem drone that isn't the dearest may take half of the gems while he saves: with 300
      // gems, one for up to 150.
      bool waits = savesGems &&
                   std::ranges::any_of(all, [&](const Drone& one) { return one.unlockType == UnlockType::GEM && one.price > drone.price; });
      bool affordable = forSale && drone.price <= (gems ? purse.gems / (waits ? 2 : 1) : purse.gold);
      // A drone on the other side of this same tank is left there, or the second side would strip
      // the first.
      bool taken = drone.GetOwner() == &tank && tank.GetDrone(side) != &drone;
      // Owned drones compete with those he can buy. On equal worth the earlier one in the list
      // stays.
      if ((drone.isUnlock() || affordable) && !taken && (best < 0 || worthOf(drone, purse) > worthOf(all[size_t(best)], purse))) best = i;
    }
    if (best < 0) continue;
    garage->droneBtn.at(size_t(side))->press();
    co_await realSeconds(0.2f);
    DroneUI& drones = *garage->drones;
    drones.allItems->item(best).get<Button>()->press();
    // A drone that he owns shows no unlock button, and one already in place may not be selectable,
    // so both presses depend on the button's state.
    if (drones.unlockBtn->object->active()) drones.unlockBtn->press();
    co_await realSeconds(0.2f);
    if (drones.selectBtn->interactable) drones.selectBtn->press();
    co_await realSeconds(0.2f);
    const Drone& drone = all[size_t(best)];
    for (int i = 0; i < 60 && drones.upgradeBtn->object->active(); ++i) {
      Price step = upgradePrice(drone, drone.level());
      // Gem steps need just the gems. A gold step must also cost no more than three tank upgrades
      // while the tank can grow: with the next one at 500, he stops at a step above 1500.
      if (!step.affordable() || (!step.gems && !tankIsFinished() && step.amount > 3 * nextUpgrade())) break;
      drones.upgradeBtn->press();
      co_await realSeconds(0.1f);
    }
    drones.back->press();
    co_await realSeconds(0.2f);
  }
  co_await run(goHome());
}
Routine Career::research() {
  // Asked before the screen opens, so that a visit without anything to research costs no time.
  if (!UITech::hasTech()) co_return;
  auto* screen = screens().ShowUI<UITech>(UIName::TECH, kKeepTopBar, 1);
  while (UITech::hasTech()) {
    co_await realSeconds(0.3f);
    // The next research is the one after the last active index. Each press must move that index
    // on, as the loop reads it afresh.
    const TechDataInfo& next = TechData::allDataInfos().at(size_t(TechData::lastActiveTechIndex + 1));
    // Research may cost up to four tank upgrades, so 2400 when the next is 600. With a finished
    // tank the price no longer matters.
    if (!tankIsFinished() && next.price > 4 * nextUpgrade()) break;
    screen->unlockButton->press();
  }
  co_await run(goHome());
}
