/*
 * Fills a garage panel for one side of one tank: a preview, the numbers and the price of the drone
 * on view, and a list of tiles to pick another. Setup names the tank and side and must come first,
 * since refresh returns without a tank. A tapped tile goes through OnChangeDrone, which moves
 * doneIndex and redraws. The unlock, upgrade and select handlers work on the drone at doneIndex;
 * they change the records and don't call refresh themselves.
 */
#include "garage/drone_ui.h"

#include "data/data_manager.h"
#include "data/formulas.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "garage/prices.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"

COMPONENT(DroneUI, Component, back, allItems, previewDrone, droneName, rank, level, damage, damageNext, share, price, selectText, priceIcon,
          upgradeFx, maxOb, unlockBtn, upgradeBtn, selectBtn)

static const char* const kReason = "unlock_drone";

static std::vector<Drone>& drones() { return PlayerDrone::all(); }
static bool atTheTop(const Drone& drone) { return drone.level() >= formulas::GetMaxLevelDroneUpgrade(drone.rality); }
// An unowned drone costs its own price, in gems for UnlockType::GEM and in gold for any other
// type, so OnClickUnlock has to sort out the types that can't be bought.
static Price nextPrice(const Drone& drone) {
  if (!drone.isUnlock()) return {drone.unlockType == UnlockType::GEM, drone.price};
  return upgradePrice(drone, drone.level());
}

void DroneUI::onCreate() {
  SidePanel::onCreate();
  unlockBtn->click.listen(*this, [this] { OnClickUnlock(); });
  upgradeBtn->click.listen(*this, [this] { OnClickUpgrade(); });
  selectBtn->click.listen(*this, [this] { OnClickSelect(); });
}
void DroneUI::Setup(Tank& of, int side) {
  tank = &of;
  dirDrone = side;
  upgradeFx->object->setActive(false);
  const Drone* fitted = tank->GetDrone(side);
  // The index is a distance between pointers, so GetDrone must point into the vector of drones();
  // an empty side starts at drone 0.
  OnChangeDrone(fitted ? int(fitted - drones().data()) : 0);
}
void DroneUI::OnChangeDrone(int index) {
  doneIndex = index;
  previewDrone->data = drones()[size_t(index)].skeletonData;
  previewDrone->initialise();
  refresh();
}

void DroneUI::refresh() {
  if (!tank) return;
  const Drone& drone = drones()[size_t(doneIndex)];
  bool owned = drone.isUnlock(), top = atTheTop(drone), here = tank->GetDrone(dirDrone) == &drone;
  UIExtention::SetText(droneName.get(), drone.name);
  rank->set({}, nameOf(drone.rality), Rank(int(drone.rality)));
  UIExtention::SetText(level.get(), owned ? "Level_x" : "not_owned", {std::to_string(drone.level())});
  showDamage(drone);
  Price next = nextPrice(drone);
  price->object->parent()->setActive(!owned || !top);
  price->text = std::to_string(next.amount);
  price->color = next.affordable() ? Color() : Color::hex(0xff7468);
  const char* icon = next.gems ? "Icons/gem" : "Icons/gold";
  priceIcon->picture = Picture::named(icon);
  for (Ref<Button> button : {unlockBtn, upgradeBtn}) tellCost(*button, icon);
  // The maximum mark, unlock and upgrade exclude one another: owned at the cap, not owned, owned
  // below the cap.
  maxOb->setActive(owned && top);
  unlockBtn->object->setActive(!owned);
  upgradeBtn->object->setActive(owned && !top);
  selectBtn->object->setActive(owned);
  selectBtn->interactable = !here;
  UIExtention::SetText(selectText.get(), here ? "Selected" : "Select");
  allItems->show(int(drones().size()), [this](Object& tile, int i) {
    const Drone& each = drones()[size_t(i)];
    tile.name = each.keyData;
    tile.child("Avatar")->get<Image>()->picture = each.avatar;
    tile.child("Open")->setActive(i == doneIndex);
    tile.child("Lock")->setActive(!each.isUnlock());
    tile.child("Rank")->get<RewardCell>()->set({}, nameOf(each.rality), Rank(int(each.rality)));
    tile.child("Tick")->setActive(tank->GetDrone(dirDrone) == &each);
    Button& button = *tile.get<Button>();
    // The list is filled again at every refresh; without the clear, a tile that is used again
    // would keep its old listeners and run OnChangeDrone several times.
    button.click.clear();
    button.click.listen(*this, [this, i] { OnChangeDrone(i); });
  });
}

// What it does beside this tank, and what it could.
void DroneUI::showDamage(const Drone& drone) {
  int ofTank = tank->GetDamage(), now = drone.level(), last = formulas::GetMaxLevelDroneUpgrade(drone.rality);
  int does = drone.damageBeside(ofTank, now);
  auto percent = [&](int level) {
    // Beside a tank of 200 damage, a drone that adds 30 gives lround(100.0 * 30 / 200) = 15; max
    // keeps a tank without damage from dividing by zero.
    return std::to_string(int(std::lround(100.0 * drone.damageBeside(ofTank, level) / std::max(1, ofTank))));
  };
  damage->text = std::to_string(does);
  damageNext->text = drone.isUnlock() && now < last ? "+" + std::to_string(drone.damageBeside(ofTank, now + 1) - does) : "";
  UIExtention::SetText(share.get(), now < last ? "drone_share_grows_x" : "drone_share_x", {percent(now), percent(last)});
}

// A drone flies in one place only, and in each place only one.
void DroneUI::OnClickSelect() {
  const Drone& drone = drones()[size_t(doneIndex)];
  if (!drone.isUnlock()) return;
  // The old drone is cleared before the new one is written: if both are the same drone, the other
  // order would leave it unfitted. Writing over the position, such as "Tank_1,1", also takes the
  // drone away from wherever it flew before.
  if (const Drone* left = tank->GetDrone(dirDrone)) left->EquipPosition() = std::string(",");
  drone.EquipPosition() = tank->keyData + "," + std::to_string(dirDrone);
  audio().PlayPickItemFx();
}
void DroneUI::OnClickUpgrade() {
  const Drone& drone = drones()[size_t(doneIndex)];
  // take spends the money, so it stands last, after the checks that could still refuse.
  if (!drone.isUnlock() || atTheTop(drone) || !nextPrice(drone).take(kReason)) return;
  drone.Upgrade();
  upgradeFx->object->setActive(true);
  upgradeFx->color.a = 0.8f;
  fadeTo(*upgradeFx, 0, 0.7f);
  audio().PlaySFX(audio().upgradeTank);
  FIRhelper::logEvent("upgrade_click_upgrade_drone_" + drone.name);
}
void DroneUI::OnClickUnlock() {
  const Drone& drone = drones()[size_t(doneIndex)];
  bool forSale = drone.unlockType == UnlockType::GEM || drone.unlockType == UnlockType::COIN;
  if (drone.isUnlock() || !forSale || !nextPrice(drone).take(kReason)) return;
  drone.UnLock();
  audio().PlaySFX(audio().upgradeTank);
  FIRhelper::logEvent("upgrade_click_unlock_drone_" + drone.name);
}
