#include "ui/ui_name.h"

#include <map>

#include "engine/core/type.h"

ENUM(UIName, None, MAIN, GAMEPLAY, WIN, LOSE, SECOND_CHANCE, MODE_SLT, UPGRADE, PAUSE, SETTING, SHOP, LUCKY_SPIN, DAILY_GIFT, DAILY_QUEST,
     LEADERBOARD, BOSSMODE, GIFTPOPUP, ENDSURVIVAl, NOTIFICATION, FEATUREUNLOCK, GIFTSUBPOPUP, EVENT, SLOTMACHINE, PROFILE,
     CHEST_OPEN_UI, INPUT_NAME, BUY_BOOSTER_POPUP, ADVENTURE_MAP_UI, LOADING, MAIL, MILITARYRANK, TRADEITEM, INGAME_GIFT,
     GAMEPLAY_COMMANDER, MODE_COMMANDER, END_COMMANDER, LOGIN, VIP, TECH, NOTISYNDATA, NOTILOGINFALSE, BATTLEPASS, GUILD, GUILDINFOR,
     USERINFOR, GAMEPLAY_BOSSGUILD, END_BOSSGUILD, ROOKIE_QUEST, GROWTH_PACK, PiggyBank, OpenPiggyBank, NotConnectInternet,
     GetMoreEnergy, MazeOfDeath, EndMazeOfDeath, ViewIsland, SearchUser, BossMap, RankingPP, AttackHistory, ChangeScene, IslandEnd,
     ShowTextVictory2Lose, IdleChest, BuildIsland)

const char* screenAsset(UIName name) {
  static const std::map<UIName, const char*> assets = {
      {UIName::MAIN, "MainUI"}, {UIName::WIN, "WinUI"}, {UIName::LOSE, "LoseUI"}, {UIName::SECOND_CHANCE, "SecondChanceUI"},
      {UIName::MODE_SLT, "ModeSltUI"}, {UIName::UPGRADE, "UpgradeUI"}, {UIName::PAUSE, "PauseUI"}, {UIName::SETTING, "SettingUI"},
      {UIName::LUCKY_SPIN, "SpinUI"}, {UIName::DAILY_GIFT, "UIDailyGift"}, {UIName::DAILY_QUEST, "QuestUI"},
      {UIName::LEADERBOARD, "RankPopup"}, {UIName::BOSSMODE, "EndBossFight"}, {UIName::GIFTPOPUP, "UIGiftPopup"},
      {UIName::ENDSURVIVAl, "UIEndSurvival"}, {UIName::NOTIFICATION, "Notification"}, {UIName::FEATUREUNLOCK, "FeatureUnlock"},
      {UIName::GIFTSUBPOPUP, "UISubGiftPopup"}, {UIName::EVENT, "EventUI"}, {UIName::SLOTMACHINE, "UISlotMachine"},
      {UIName::PROFILE, "ProfileUI"}, {UIName::CHEST_OPEN_UI, "ChestOpenUI"}, {UIName::INPUT_NAME, "InputName"},
      {UIName::BUY_BOOSTER_POPUP, "BuyBoosterPopup"}, {UIName::ADVENTURE_MAP_UI, "AdventureMapUI"}, {UIName::LOADING, "PopupLoading"},
      {UIName::MAIL, "MailUI"}, {UIName::MILITARYRANK, "Rank Info"}, {UIName::TRADEITEM, "TradeItemPopup"},
      {UIName::INGAME_GIFT, "UIInGameGift"}, {UIName::GAMEPLAY_COMMANDER, "GameplayUICommander"},
      {UIName::MODE_COMMANDER, "UIModeCommander"}, {UIName::END_COMMANDER, "UIEndModeCommander"}, {UIName::LOGIN, "LoginUI"},
      {UIName::VIP, "UIVip"}, {UIName::TECH, "TechUI"}, {UIName::NOTISYNDATA, "UINotiSynData"},
      {UIName::NOTILOGINFALSE, "UINotiNotLoginSuccess"}, {UIName::BATTLEPASS, "BattlePassUI"}, {UIName::GUILD, "UIGuild"},
      {UIName::GUILDINFOR, "UIGuildInfor"}, {UIName::USERINFOR, "UIUserInfor"}, {UIName::END_BOSSGUILD, "UIEndBossGuild"},
      {UIName::ROOKIE_QUEST, "UIBeginnerQuest"}, {UIName::GROWTH_PACK, "UIGrowthPack"}, {UIName::PiggyBank, "UIPiggyBank"},
      {UIName::NotConnectInternet, "UINotConnect"}, {UIName::GetMoreEnergy, "UIGetMoreEnergy"}, {UIName::MazeOfDeath, "UIMazeOfDeath"},
      {UIName::EndMazeOfDeath, "UIEndMazeOfDeath"}, {UIName::ViewIsland, "UIViewIsland"}, {UIName::SearchUser, "UISearchUser"},
      {UIName::BossMap, "BossModeUI"}, {UIName::RankingPP, "UIRankingPvP"}, {UIName::AttackHistory, "UIAttackHistory"},
      {UIName::ChangeScene, "UIChangeScene"}, {UIName::IslandEnd, "UIIslandEnd"},
      {UIName::ShowTextVictory2Lose, "UIShowTextVictory2Lose"}, {UIName::IdleChest, "UiIdleChest"},
      {UIName::BuildIsland, "UiBuildIsland"}};
  auto found = assets.find(name);
  return found == assets.end() ? nullptr : found->second;
}
