// The screens. A new one is a line here: its name, the next number, and its template below Prefabs/UI/Screen/. Names and numbers are kept
// for ever. Those without a template stand in the game's scene, or aren't used any more.
#pragma once

// clang-format off
#define SCREENS(screen)                                      \
  screen(MAIN, 0, "MainUI")                                  \
  screen(GAMEPLAY, 1, "")                                    \
  screen(WIN, 2, "WinUI")                                    \
  screen(LOSE, 3, "LoseUI")                                  \
  screen(SECOND_CHANCE, 4, "SecondChanceUI")                 \
  screen(MODE_SLT, 5, "ModeSltUI")                           \
  screen(UPGRADE, 6, "UpgradeUI")                            \
  screen(PAUSE, 7, "PauseUI")                                \
  screen(SETTING, 8, "SettingUI")                            \
  screen(SHOP, 9, "")                                        \
  screen(LUCKY_SPIN, 10, "SpinUI")                           \
  screen(DAILY_GIFT, 11, "UIDailyGift")                      \
  screen(DAILY_QUEST, 12, "QuestUI")                         \
  screen(LEADERBOARD, 13, "RankPopup")                       \
  screen(BOSSMODE, 14, "EndBossFight")                       \
  screen(GIFTPOPUP, 15, "UIGiftPopup")                       \
  screen(ENDSURVIVAl, 16, "UIEndSurvival")                   \
  screen(NOTIFICATION, 17, "Notification")                   \
  screen(FEATUREUNLOCK, 18, "FeatureUnlock")                 \
  screen(GIFTSUBPOPUP, 20, "UISubGiftPopup")                 \
  screen(EVENT, 21, "EventUI")                               \
  screen(SLOTMACHINE, 22, "UISlotMachine")                   \
  screen(PROFILE, 23, "ProfileUI")                           \
  screen(CHEST_OPEN_UI, 24, "ChestOpenUI")                   \
  screen(INPUT_NAME, 25, "InputName")                        \
  screen(BUY_BOOSTER_POPUP, 26, "BuyBoosterPopup")           \
  screen(ADVENTURE_MAP_UI, 27, "AdventureMapUI")             \
  screen(LOADING, 28, "PopupLoading")                        \
  screen(MAIL, 29, "MailUI")                                 \
  screen(MILITARYRANK, 30, "Rank Info")                      \
  screen(TRADEITEM, 31, "TradeItemPopup")                    \
  screen(INGAME_GIFT, 32, "UIInGameGift")                    \
  screen(GAMEPLAY_COMMANDER, 33, "GameplayUICommander")      \
  screen(MODE_COMMANDER, 34, "UIModeCommander")              \
  screen(END_COMMANDER, 35, "UIEndModeCommander")            \
  screen(LOGIN, 36, "LoginUI")                               \
  screen(VIP, 37, "UIVip")                                   \
  screen(TECH, 38, "TechUI")                                 \
  screen(NOTISYNDATA, 39, "UINotiSynData")                   \
  screen(NOTILOGINFALSE, 40, "UINotiNotLoginSuccess")        \
  screen(BATTLEPASS, 41, "BattlePassUI")                     \
  screen(GUILD, 42, "UIGuild")                               \
  screen(GUILDINFOR, 43, "UIGuildInfor")                     \
  screen(USERINFOR, 44, "UIUserInfor")                       \
  screen(GAMEPLAY_BOSSGUILD, 45, "")                         \
  screen(END_BOSSGUILD, 46, "UIEndBossGuild")                \
  screen(ROOKIE_QUEST, 47, "UIBeginnerQuest")                \
  screen(GROWTH_PACK, 48, "UIGrowthPack")                    \
  screen(PiggyBank, 49, "UIPiggyBank")                       \
  screen(OpenPiggyBank, 50, "")                              \
  screen(NotConnectInternet, 51, "UINotConnect")             \
  screen(GetMoreEnergy, 52, "UIGetMoreEnergy")               \
  screen(MazeOfDeath, 53, "UIMazeOfDeath")                   \
  screen(EndMazeOfDeath, 54, "UIEndMazeOfDeath")             \
  screen(ViewIsland, 55, "UIViewIsland")                     \
  screen(SearchUser, 56, "UISearchUser")                     \
  screen(BossMap, 57, "BossModeUI")                          \
  screen(RankingPP, 58, "UIRankingPvP")                      \
  screen(AttackHistory, 59, "UIAttackHistory")               \
  screen(ChangeScene, 60, "UIChangeScene")                   \
  screen(IslandEnd, 61, "UIIslandEnd")                       \
  screen(ShowTextVictory2Lose, 62, "UIShowTextVictory2Lose") \
  screen(IdleChest, 63, "UiIdleChest")                       \
  screen(BuildIsland, 64, "")                                \

// clang-format on

#define SCREEN_NUMBER(name, number, asset) name = number,
// Turns the SCREENS list into the names by which the program asks for its screens. The same list
// also feeds the registration of the names as text and the table behind screenAsset, so one new
// line there reaches all three, and names, numbers and templates can't drift apart. The numbers
// have a gap, as 18 is followed by 20, so they are neither an index nor a count; after 64 the next
// one is 65. None is -10, apart from the numbers in the list, and has no template. An entry takes
// no comma, since the macros that expand it add their own.
enum class UIName { None = -10, SCREENS(SCREEN_NUMBER) };
#undef SCREEN_NUMBER

// Gives the bare name, without the folder: MAIL gives "MailUI", from which LoadUI makes
// "Prefabs/UI/Screen/MailUI". The result is null for an empty template, for None and for a number
// that isn't in the list, so test it before making a std::string of it. Null doesn't mean that the
// screen can't be shown: it may stand in the scene, which is why IsBuilt goes on to look in
// cacheScreen, and LoadUI looks there first and throws only when both fail. The text is a literal
// from the list, so it stays valid for the whole run and nobody has to free it.
const char* screenAsset(UIName name);  // the template; none for a screen that has none
