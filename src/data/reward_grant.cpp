// The one path through which every reward is granted. It needs no screen: whoever shows something of it listens.
#include "data/data_manager.h"
#include "data/quests.h"
#include "data/rewards.h"
#include "engine/core/log.h"

// Adds in 64 bits and then clamps, so a purse near the limit stays at INT32_MAX instead of
// overflowing.
static int sum(int64_t a, int64_t b) { return int(std::clamp<int64_t>(a + b, INT32_MIN, INT32_MAX)); }

// --- counters ----------------------------------------------------------------------------------------------------------------------------
void DataManager::AddCoin(int value, float delayTime, const std::string& where, bool showAnim) {
  // Spending is a negative value: -500 adds 500 to the achievement. Gold that is taken away
  // without being spent must not come through here.
  if (value < 0) QuestManager::AddAchievementProgress(AchievementType::SPENDGOLD, -value, true);
  // Raised before the purse changes, since both arguments are worked out from the old amount. With
  // 100 gold and a value of 50 listeners get 100 and 150; after AddRes they would get 150 and 200.
  OnAddCoin(GetGold(), sum(GetGold(), value), delayTime, showAnim);
  GameRes::AddRes(RES_type::GOLD, value, where);
}
void DataManager::AddGem(int value, float delayTime, const std::string& where, bool showAnim) {
  OnAddGem(GetGem(), sum(GetGem(), value), delayTime, showAnim);
  GameRes::AddRes(RES_type::CRYSTAL, value, where);
}
void DataManager::AddTicket(int value, const std::string& where) { GameRes::AddRes(RES_type::SPINTICKET, value, where); }

// The saved key contains the enumerator's name, so renaming a chest type would leave its count
// behind under the old key.
static Saved<int> chest(RewardType type) { return {"player_chest_data_" + nameOf(type), 0}; }
int DataManager::GetChestData(RewardType type) { return chest(type); }
void DataManager::AddChestData(RewardType type, int value) { chest(type) += value; }
void DataManager::MinusChestData(RewardType type, int value) {
  if (chest(type) != 0) chest(type) -= value;
}
Saved<int> DataManager::Chip(ESlotMachineChip chip) { return {"player_chip_smc_" + nameOf(chip), 0}; }
bool DataManager::HasChipSlotMachine() {
  using C = ESlotMachineChip;
  return Chip(C::CHIP_1) > 0 || Chip(C::CHIP_2) > 0 || Chip(C::CHIP_3) > 0;
}
static bool chipOf(RewardType type, ESlotMachineChip& chip) {
  // Relies on the three CHIP_SLOTMACHINE types following one another in the same order as
  // ESlotMachineChip, which has to start at 0. chip is written even when the answer is false, so
  // use it only after true.
  int index = int(type) - int(RewardType::CHIP_SLOTMACHINE_1);
  chip = ESlotMachineChip(index);
  return index >= 0 && index < 3;
}

// --- the grant ---------------------------------------------------------------------------------------------------------------------------
static double strength(const Tank& tank) { return tank.strengthAt(tank.level()); }
// A tank that the player has already becomes gold or gems; a stronger one than his is put on. Gives what is shown in its place.
static GiftData grantTank(const GiftData& gift, const std::string& where) {
  Tank* tank = PlayerTank::GetTank(gift.rewardType);
  // Nothing is granted for an unknown tank; the gift goes back unchanged.
  if (!tank) {
    logError("no tank of the catalogue is " + nameOf(gift.rewardType));
    return gift;
  }
  GiftData shown = gift;
  if (!tank->isUnlock()) {
    // Only a first copy unlocks. The branches below pay for a duplicate: gold if the tank sells
    // for gold, otherwise gems. UnlockType::NONE pays nothing and the tank itself is shown.
    tank->UnLock();
  } else if (tank->unlockType == UnlockType::COIN) {
    shown = {RewardType::GOLD, tank->price};
    DataManager::AddCoin(tank->price, 0, where, true);
  } else if (tank->unlockType != UnlockType::NONE) {
    // Only a tank sold for gems has a price in gems of its own. For the other ways of unlocking,
    // the price of its rarity is paid.
    shown = {RewardType::GEM, tank->unlockType == UnlockType::GEM ? tank->price : PlayerTank::GetPriceTank(tank->rality)};
    DataManager::AddGem(shown.amount, 0, where, true);
  }
  // Compared at the levels both tanks have now, and for duplicates too. On a tie the current tank
  // stays on.
  if (strength(*tank) > strength(PlayerTank::GetCurrentTank())) DataManager::CurrentTank = tank->keyData;
  if (gift.rewardType == RewardType::TANK_2) DataManager::spinSpecialGiftIndex += 1;
  DataManager::OnTankGranted();
  return shown;
}

static GiftData grantDrone(const GiftData& gift, const std::string& where) {
  Drone* drone = PlayerDrone::GetDrone(gift.rewardType);
  // A drone that isn't owned yet is unlocked and shown as itself. Past this block it is a
  // duplicate and is paid at its own price, in gold or else in gems.
  if (!drone || !drone->isUnlock()) {
    if (drone) drone->UnLock();
    return gift;
  }
  bool isGold = drone->unlockType == UnlockType::COIN;
  isGold ? DataManager::AddCoin(drone->price, 0, where, true) : DataManager::AddGem(drone->price, 0, where, true);
  return {isGold ? RewardType::GOLD : RewardType::GEM, drone->price};
}
bool DataManager::isOfUse(RewardType type) {
  // The hook is optional: as long as nobody has set it, event currencies count as useless.
  if (startsWith(type, "EVENT_COLLECTION_")) return usesEventCurrency && usesEventCurrency(type);
  bool ofDrones = startsWith(type, "EVOLUTION_CARD_DRONE") || startsWith(type, "EVOLUTION_CARD_TYPE_DRONE");
  return !ofDrones && type != RewardType::CHEST_ADVENTURE && type != RewardType::NONE;
}

Gifts DataManager::TanksOfIslands(int complete) {
  // Only collects the tanks, unlocking none. Islands below the given number are included, so a
  // tank missed earlier turns up again until it is owned.
  Gifts tanks;
  for (const Tank& tank : PlayerTank::all())
    if (tank.unlockType == UnlockType::UNLOCK_ISLAND && tank.island() <= complete && !tank.isUnlock())
      tanks.push_back({tank.rewardType, 1});
  return tanks;
}

// Changes the gift in place, so that afterwards it says what the player really got: the member
// drawn from a group, or the payment for a duplicate.
static void grant(GiftData& gift, const std::string& where, bool isUpdateUI) {
  using R = RewardType;
  // Must come before the type is looked at. Only the type is taken from the draw; the amount stays
  // that of the gift.
  if (auto drawn = RewardData::GetLoopGiftDataRandom(gift.rewardType)) gift.rewardType = drawn->rewardType;  // it stood for any of a group
  R type = gift.rewardType;
  ESlotMachineChip chip;
  if (chipOf(type, chip)) {
    DataManager::Chip(chip) += gift.amount;
  } else if (type == R::GOLD) {
    // Without isUpdateUI the amount is booked directly and OnAddCoin isn't raised, so a listener
    // isn't told of the change.
    isUpdateUI ? DataManager::AddCoin(gift.amount, 0, where, true) : void(GameRes::AddRes(R::GOLD, gift.amount, where));
  } else if (type == R::GEM) {
    isUpdateUI ? DataManager::AddGem(gift.amount, 0, where, true) : void(GameRes::AddRes(RES_type::CRYSTAL, gift.amount, where));
  } else if (type == R::SpinTicket) {
    DataManager::AddTicket(gift.amount, where);
  } else if (startsWith(type, "CHEST_")) {
    DataManager::AddChestData(type, gift.amount);
  } else if (startsWith(type, "TANK_")) {
    gift = grantTank(gift, where);
  } else if (startsWith(type, "DRONE_")) {
    gift = grantDrone(gift, where);
  } else if (startsWith(type, "EVENT_COLLECTION_") && DataManager::addEventCurrency) {
    DataManager::addEventCurrency(type, gift.amount);
  } else if (type == R::EVOLUTION_CARD_TANK) {
    // Read before AddRes, for the event needs the old count and the new one.
    int before = GameRes::getRes(type);
    DataManager::OnAddEvoCard(before, sum(before, gift.amount));
    GameRes::AddRes(type, gift.amount, where);
  } else if (type != R::POINT_VIP) {  // those are added by their own operation
    GameRes::AddRes(type, gift.amount, where);
  }
}

// The second of a tank or a drone is a duplicate, which has its own price.
static Gifts oneByOne(const Gifts& gifts) {
  constexpr int kMost = 10;
  Gifts all;
  for (const GiftData& gift : gifts) {
    // Three of a tank become three gifts of one, so grant can unlock with the first and pay for
    // the other two. An amount of 0 still gives one, and 50 gives ten.
    if (startsWith(gift.rewardType, "TANK_") || startsWith(gift.rewardType, "DRONE_"))
      all.insert(all.end(), size_t(std::clamp(gift.amount, 1, kMost)), {gift.rewardType, 1});
    else
      all.push_back(gift);
  }
  return all;
}
void DataManager::ReceiveGift2(bool isShowPopup, bool isShowX2, const std::string& where, Callback hidePopupCb, bool isUpdateUI,
                               Gifts gifts) {
  gifts = oneByOne(gifts);
  // Everything is granted before anything is shown, so a popup that is closed early costs the
  // player nothing.
  for (GiftData& gift : gifts) grant(gift, where, isUpdateUI);
  // Without a popup the callback isn't called. With one wanted but no showGifts set, it is called
  // at once, so whoever waits for the closing still goes on.
  if (!isShowPopup) return;
  if (showGifts)
    showGifts(std::move(hidePopupCb), isShowX2, gifts);
  else if (hidePopupCb)
    hidePopupCb();
}

// Has to look where grant and SetResource store each type. Chips and chests have their own saved
// counters, the rest is in GameRes.
int DataManager::GetResourceAmount(RewardType type) {
  using R = RewardType;
  ESlotMachineChip chip;
  if (type == R::GOLD) return GetGold();
  if (type == R::GEM) return GetGem();
  if (chipOf(type, chip)) return Chip(chip);
  if (startsWith(type, "CHEST_") && type != R::CHEST_DROP) return GetChestData(type);
  return GameRes::getRes(type);
}
void DataManager::SetResource(RewardType type, int newAmount, const std::string& where) {
  using R = RewardType;
  // Most stores are changed by a difference: from 30 to 50 is +20. Negating in 64 bits keeps even
  // INT32_MIN from overflowing.
  int change = sum(newAmount, -int64_t(GetResourceAmount(type)));
  if (change == 0) return;
  ESlotMachineChip chip;
  if (type == R::GOLD)
    GameRes::AddRes(RES_type::GOLD, change, where);  // a smaller purse isn't gold that was spent
  else if (type == R::GEM)
    AddGem(change, 0, where, true);
  else if (type == R::SpinTicket)
    AddTicket(change, where);
  else if (chipOf(type, chip))
    Chip(chip) = newAmount;
  else if (startsWith(type, "CHEST_") && type != R::CHEST_DROP)
    AddChestData(type, change);
  else
    GameRes::AddRes(type, change, where);
}
