/*
 * Readies the player's saved state at start and carries the chosen boosters from one launch to the
 * next. They are reward types in listUseBooster but comma-joined names in the store: onStart
 * rebuilds the list, and a change to it lasts only if SaveListUseBooster follows. Avatar and frame
 * numbers are bounded on reading, with the stored ones left alone.
 */
#include "data/data_manager.h"

#include "base/cloud_save.h"
#include "data/records.h"
#include "engine/core/log.h"

COMPONENT(DataManager, Singleton<DataManager>)
ENUM(EStats, Dame, HP, DmgNDefAlies, ReduceDmgBossMode, DmgBossMode, IdleChest, GoldWin, PointWin)
ENUM(ESlotMachineChip, CHIP_1, CHIP_2, CHIP_3)

static const Saved<std::string> chosenBoosters{"list_use_booster", "", travelsAs("listUseBoosterData")};

void DataManager::Setup() {
  parseEnergyConfig();
  SetupEnergy();
}

void DataManager::onStart() {
  cloudSave::writeFiles();
  PlayerTank::UpdateTankData();
  PlayerTank::ReturnLostLevels();
  TechData::SetTechIndex();
  // Emptied first, as another start would otherwise append the same names again.
  listUseBooster.clear();
  std::istringstream names(chosenBoosters.get());
  for (std::string name; std::getline(names, name, ',');) {
    RewardType type;
    if (enumFromName(name, type))
      listUseBooster.push_back(type);
    else
      logWarning("no booster: " + name);
  }
}
void DataManager::SaveListUseBooster() {
  std::string names;
  for (RewardType type : listUseBooster) names += (names.empty() ? "" : ",") + nameOf(type);
  chosenBoosters = names;
}

void DataManager::CloseTutorial() {
  TutorialUpgrade = 2;
  TutorialEvolve = 4;
  TutorialControl = 1;
  TutorialSpin = 3;
  TutorialSpinSMC = 1;
  TutorialCM = true;
  IsFirstAttackCM = true;
}

// With 10 avatars a stored 12 reads as 9. The table needs at least one entry.
int DataManager::AvatarID() { return std::clamp(avatarId.get(), 0, int(AvatarData::avatars().size()) - 1); }
int DataManager::FrameId() { return std::clamp(frameId.get(), 0, int(AvatarData::frames().size()) - 1); }
