// The names of the screens. Numbers are kept for ever.
#pragma once

// clang-format off
enum class UIName {
  None = -10, MAIN = 0, GAMEPLAY = 1, WIN = 2, LOSE = 3, SECOND_CHANCE = 4, MODE_SLT = 5, UPGRADE = 6, PAUSE = 7, SETTING = 8, SHOP = 9,
  LUCKY_SPIN = 10, DAILY_GIFT = 11, DAILY_QUEST = 12, LEADERBOARD = 13, BOSSMODE = 14, GIFTPOPUP = 15, ENDSURVIVAl = 16,
  NOTIFICATION = 17, FEATUREUNLOCK = 18, GIFTSUBPOPUP = 20, EVENT = 21, SLOTMACHINE = 22, PROFILE = 23, CHEST_OPEN_UI = 24,
  INPUT_NAME = 25, BUY_BOOSTER_POPUP = 26, ADVENTURE_MAP_UI = 27, LOADING = 28, MAIL = 29, MILITARYRANK = 30, TRADEITEM = 31,
  INGAME_GIFT = 32, GAMEPLAY_COMMANDER = 33, MODE_COMMANDER = 34, END_COMMANDER = 35, LOGIN = 36, VIP = 37, TECH = 38, NOTISYNDATA = 39,
  NOTILOGINFALSE = 40, BATTLEPASS = 41, GUILD = 42, GUILDINFOR = 43, USERINFOR = 44, GAMEPLAY_BOSSGUILD = 45, END_BOSSGUILD = 46,
  ROOKIE_QUEST = 47, GROWTH_PACK = 48, PiggyBank = 49, OpenPiggyBank = 50, NotConnectInternet = 51, GetMoreEnergy = 52,
  MazeOfDeath = 53, EndMazeOfDeath = 54, ViewIsland = 55, SearchUser = 56, BossMap = 57, RankingPP = 58, AttackHistory = 59,
  ChangeScene = 60, IslandEnd = 61, ShowTextVictory2Lose = 62, IdleChest = 63, BuildIsland = 64
};
// clang-format on

const char* screenAsset(UIName name);  // below Prefabs/UI/Screen/; none for those that stand in the scene
