#include "battle/run/game_manager.h"

#include "ads/ads_helper.h"
#include "base/cache_file.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/data_manager.h"
#include "data/rewards.h"
#include "engine/app/robot.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_util.h"
#include "server/mg_pvp.h"
#include "server/mg_time.h"
#include "ui/ui_manager.h"

COMPONENT(GameManager, Singleton<GameManager>)

void GameManager::onCreate() {
  Singleton::onCreate();
  DataManager::modeOfRun = [] { return IfExists() ? IfExists()->gameMode : GameMode::ADVENTURE; };
  Robot::teach("battle", [](const Robot::Words& words) {  // battle SURVIVAL 1
    GameMode mode;
    if (!enumFromName(words.at(1), mode)) throw std::runtime_error("there is no mode " + words[1]);
    Instance()->PlayMode(mode, std::stoi(words.at(2)), false);
  });
}
void GameManager::onStart() {
  if (DataManager* data = DataManager::Instance()) data->Setup();
  loadMails();
}

// --- runs --------------------------------------------------------------------------------------------------------------------------------
void GameManager::PlayMode(GameMode mode, int level, bool showAd) {
  gameMode = mode;
  LevelManager::Instance()->ChooseDiffLevel(mode, ELevelDiff::EASY);
  PlayGame(level, showAd);
}
void GameManager::PlayGame(int level, bool showAd) {
  gameState = GameState::PLAYING;
  if (level <= 0) level = GameRes::GetLevel(Level_type::Normal);
  if (gameMode == GameMode::ADVENTURE) {
    useBoosters();
    MGPvP::findOpponent();
  }
  GameplayCtrl::Instance()->StartGame(level);
  if (AdsHelper* ads = AdsHelper::Instance(); ads && showAd) ads->showFull("play_level", GameRes::GetLevel(Level_type::Normal), {});
}
void GameManager::useBoosters() {
  std::erase_if(DataManager::listUseBooster, [](RewardType chosen) {
    const BaseBoosterData* booster = boosterOf(chosen);
    if (!booster || !booster->HasBooster()) return true;
    booster->Use();
    return false;
  });
}
int GameManager::CurrLevel() const { return GameRes::GetLevel(gameMode == GameMode::SURVIVAL ? Level_type::Survival : Level_type::Normal); }
void GameManager::NextLevel() { PlayGame(CurrLevel(), false); }
void GameManager::Retry() { PlayGame(LevelManager::Instance()->levelIndex, true); }

void GameManager::BackMenu(bool isShowAds) {
  gameState = GameState::MENU;
  UIManager& screens = *UIManager::Instance();
  screens.HideUI(UIName::GAMEPLAY);
  GameplayCtrl::Instance()->clearMapToNewGame();
  screens.ShowUI(UIName::MAIN, 0);
  if (AdsHelper* ads = AdsHelper::Instance(); ads && isShowAds) ads->showFull("endgame", GameRes::GetLevel(Level_type::Normal), {});
}
void GameManager::ShowRevive() {
  if (gameState != GameState::GAMEOVER) UIManager::Instance()->ShowUI(UIName::SECOND_CHANCE, 0);
}

// --- mail --------------------------------------------------------------------------------------------------------------------------------
void GameManager::loadMails() {
  constexpr int64_t kKept = 604800;  // seconds: a week
  allMails = MasterHelper::JsonDeserialize<std::vector<MailInfo>>(DataManager::cacheMail).value_or(std::vector<MailInfo>{});
  MGTime* clock = MGTime::Instance();
  int64_t now = (clock ? clock->GetCurrentUtcTime() : SdkUtil::CurrentTimeMilis()) / 1000;
  if (std::erase_if(allMails, [&](const MailInfo& mail) { return now - mail.mailCreateDate > kKept; })) SaveMailData();
}
void GameManager::SaveMailData() const { DataManager::cacheMail = MasterHelper::JsonSerializeObject(allMails); }
bool GameManager::CheckMailIsRead() const {
  return std::any_of(allMails.begin(), allMails.end(), [](const MailInfo& mail) { return !mail.isRead; });
}

// --- clock and numbers -------------------------------------------------------------------------------------------------------------------
void GameManager::CheckTimeSync() {
  constexpr int64_t kHour = 3600000;
  if (isFakeTime || loginServerTime == -1 || std::abs(loginServerTime - loginClientTime) <= kHour) return;
  isFakeTime = true;
  FIRhelper::logEvent("user_fake_time");
}
std::string GameManager::Convert(int num) {
  struct Unit {
    int size;
    const char* letter;
  };
  for (Unit unit : {Unit{1000000000, "b"}, {1000000, "m"}, {1000, "k"}}) {
    if (num < unit.size) continue;
    int rest = num % unit.size;
    std::string text = std::to_string(num / unit.size);
    if (rest >= unit.size / 10) text += "." + std::to_string(rest / (unit.size / 100));
    return text + unit.letter;
  }
  return std::to_string(num);
}
