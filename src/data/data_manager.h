// The player's saved state. Each value reads like a variable and lives in the settings store; nothing is kept in memory. Also the one
// path through which every reward is granted (reward_grant.cpp), energy, rating and VIP (economies.cpp), and what happens when a day, a
// week or a month is over (days.cpp).
#pragma once
#include "base/saved.h"
#include "base/singleton.h"
#include "data/gift_data.h"
#include "data/tanks.h"
#include "engine/core/event.h"
#include "sdk/game_res.h"

enum class ESlotMachineChip { CHIP_1, CHIP_2, CHIP_3 };
enum class EStats { Dame, HP, DmgNDefAlies, ReduceDmgBossMode, DmgBossMode, IdleChest, GoldWin = 7, PointWin };  // what an island adds to

enum class GuildBonus { Dame, HP, ShieldSeconds };  // what a guild's tech adds to

struct DataRankPvP {  // a band of ratings
  int rank = 0, min = 0;
};

class DataManager : public Singleton<DataManager> {
 public:
  using Time = Saved<int64_t>;  // Unix milliseconds

  // Raised before the new amount is stored: old, new, delay in seconds, whether to show it.
  inline static Event<int, int, float, bool> OnAddCoin, OnAddGem;
  inline static Event<> OnAddEnergy;

  // --- days
  inline static const Saved<int> totalDayLogin{"total_day_login", 0, travelsAs("totalDayLogin")};
  inline static const Time lastDayLogin{"last_day_login", 0, travelsAs("lastDayLogin")},
      lastWeekLogin{"last_week_login", 0, travelsAs("lastWeekLogin")}, lastMonthLogin{"last_month_login", 0, travelsAs("lastMonthLogin")};
  inline static const Saved<int> lastMonthLoginCount{"last_month_login_count", 0, travelsAs("lastMonthLoginCount")};
  inline static const Saved<bool> firstLogin{"first_login", true, travelsAs("firstLogin")};
  inline static const Time lastTimeSaveLogin{"last_save_login", 0, travelsAs("lastTimeSaveLogin")};
  static Time lastTimePostDataUserInfor();  // upload of the player record

  // --- tutorials: 0 at the start; CloseTutorial writes what each ends with
  inline static const Saved<int> TutorialUpgrade{"tutorial_upgrade", 0, travelsAs("TutorialUpgrade")},
      TutorialEvolve{"tutorial_evolve", 0, travelsAs("TutorialEvolve")},
      TutorialControl{"tutorial_control", 0, travelsAs("TutorialControl")}, TutorialSpin{"tutorial_spin", 0, travelsAs("TutorialSpin")},
      TutorialSpinSMC{"tutorial_spin_smc", 5, travels};
  inline static const Saved<bool> TutorialSkin{"tutorial_skin_tank", false, travelsAs("TutorialSkin")}, TutorialCM{"tutorial_cm", false},
      IsFirstAttackCM{"is_first_attack_cm", true};

  // --- refilled each day
  static Saved<int> CountX4WinInDay() { return {"count_x4_win_in_day", ConfigStats::cfMaxCountX4WinInDay}; }
  inline static const Saved<int> CountFreeGemInDay{"count_free_gem_in_day", 5, travelsAs("CountFreeGemInDay")},
      CountAdsSpinInDay{"count_ads_spin_in_day", 5, travelsAs("CountAdsSpinInDay")},
      CountAdsWatchTankInDay{"count_ads_watch_tank_in_day", 5, travelsAs("CountAdsWatchTankInDay")},
      CountShowFirstIapInDay{"count_show_first_iap_in_day", 0, travelsAs("CountShowFirstIapInDay")};
  inline static const Saved<bool> isDailyGiftClaim{"daily_gift_claim", false, travelsAs("isDailyGiftClaim")},
      isClaimMilitaryInDay{"daily_military_gift_claim", false, travelsAs("isClaimMilitaryInDay")};
  inline static const Saved<int> CountTurnFreeAttackCMInDay{"count_turn_attack_free_in_day", 5, travelsAs("CountTurnFreeAttackCMInDay")},
      CountAdsWatchAttackCMInDay{"count_ads_attack_cm_in_day", 3, travelsAs("CountAdsWatchAttackCMInDay")},
      CountTurnAttackByGemInDay{"count_turn_attack_by_gem_in_day", 0, travelsAs("CountTurnAttackByGemInDay")},
      CountFreeGold{"count_free_gold", 0, travelsAs("CountFreeGold")},
      spinSpecialGiftIndex{"spin_special_gift_index", 0, travelsAs("spinSpecialGiftIndex")};
  static Time lastSpinTime();

  // --- profile
  inline static const Saved<std::string> FacebookId{"key_fb_id", ""}, GoogleId{"key_google_id", ""}, GameCenterId{"key_gamecenter_id", ""},
      UrlAvata{"url_avata", ""};
  inline static const Saved<int> avatarId{"avatar_id", 0}, frameId{"frame_id", 0};
  static int AvatarID();  // within the packaged ones
  static int FrameId();
  inline static const Saved<std::string> CurrentTank{"CurrentTank", "Tank_1", travelsAs("CurrentTank")},
      currentListCardTankPlayer{"key_current_list_card_tank", ""};
  inline static const Saved<bool> CanSynData{"can_syn_data", false}, CanSocialLogin{"can_social_login", false},
      HasSynEventData{"has_syn_event_data", true};
  inline static const Saved<int> StatusSynData{"status_syn_data", 0};
  inline static const Saved<std::string> cacheMail{"cache_mail", "", travelsAs("cacheMail")},
      listMailDelete{"list_mail_delete", ",", travelsAs("listMailDelete")};
  static bool IsLogin() { return !FacebookId.get().empty() || !GoogleId.get().empty() || !GameCenterId.get().empty(); }

  // --- VIP, rating, energy, modes
  inline static const Saved<int> Vip{"vip_idx", 0, travelsAs("vip")}, PointVip{"point_vip", 0, travelsAs("vipPoint")},
      eloRankCommander{"key_elo_rank_commander", 1000}, winStreakCM{"key_win_streak_cm", 0, travelsAs("winStreakCM")},
      loseStreakCM{"key_lose_streak_cm", 0, travelsAs("loseStreakCM")};
  inline static const Time TimeSpanBonusMonthlyGift{"timespan_bonus_monthly_gifth", 0, travelsAs("TimeSpanBonusMonthlyGift")},
      LastTimeActiveVip{"last_time_active_vip", 0, travelsAs("LastTimeActiveVip")},
      LastTimeSetEnergy{"last_time_set_energy", 0, travelsAs("LastTimeSetEnergy")};
  inline static const Saved<float> EnergyInGame{"energy_in_game", 100};
  inline static const Saved<bool> HasResetEnergy{"has_reset_energy", false};
  inline static const Saved<int> SurvivalHighScore{"survival_high_score", 0, travelsAs("SurvivalHighScore")},
      BossModeHighScore{"bossmode_high_score", 0, travelsAs("BossModeHighScore")},
      ExpBossMode{"exp_boss_mode", 0, travelsAs("ExpBossMode")},
      stepLevelDropChest{"key_step_level_drop_chest", 3, travelsAs("stepLevelDropChest")},
      isFirstCreateCache{"key_first_create_cache_gift_code", 0, travels};
  inline static const Saved<bool> isFirstBuyFlashSell{"is_first_buy_flash_sell", true, travelsAs("isFirstBuyFlashSell")};

  inline static const Saved<int> IslandId{"island_id", 0, travels};  // that he builds

  // --- boosters chosen for the next run
  inline static std::vector<RewardType> listUseBooster;
  static void SaveListUseBooster();

  void Setup();  // once, when the game scene starts
  void onStart() override;
  static void CloseTutorial();
  // The run's mode, as the battle tells it.
  inline static std::function<GameMode()> modeOfRun;
  static GameMode mode() { return modeOfRun ? modeOfRun() : GameMode::ADVENTURE; }

  // --- the grant (reward_grant.cpp)
  using Callback = std::function<void()>;
  static void ReceiveGift(bool isShowPopup, bool isShowX2, const std::string& where, Callback hidePopupCb, Gifts gifts) {
    ReceiveGift2(isShowPopup, isShowX2, where, std::move(hidePopupCb), true, std::move(gifts));
  }
  static void ReceiveGift2(bool isShowPopup, bool isShowX2, const std::string& where, Callback hidePopupCb, bool isUpdateUI, Gifts gifts);
  static Gifts TanksOfIslands(int complete);  // that come with so many islands, but for those that the player has
  static void AddCoin(int value, float delayTime, const std::string& where, bool showAnim);
  static void AddGem(int value, float delayTime, const std::string& where, bool showAnim);
  static void AddTicket(int value, const std::string& where);
  static void SetResource(RewardType type, int newAmount, const std::string& where);
  static int GetResourceAmount(RewardType type);
  static int GetGold() { return GameRes::getRes(RES_type::GOLD); }
  static int GetGem() { return GameRes::getRes(RES_type::CRYSTAL); }
  static int GetChestData(RewardType chest);
  static void AddChestData(RewardType chest, int value);
  static void MinusChestData(RewardType chest, int value);
  static Saved<int> Chip(ESlotMachineChip chip);
  static bool HasChipSlotMachine();
  // Set by the screens; the grant works without them.
  inline static std::function<void(Callback hidden, bool isShowX2, const Gifts& gifts)> showGifts;
  inline static Event<int, int> OnAddEvoCard;  // before the cards are stored
  inline static Event<> OnTankGranted;
  // Set by the timed events: their currencies count there, while one runs that uses them.
  inline static std::function<void(RewardType currency, int amount)> addEventCurrency;
  inline static std::function<bool(RewardType currency)> usesEventCurrency;
  static bool isOfUse(RewardType type);  // the player has something of it

  // --- energy, rating, VIP (economies.cpp)
  static void parseEnergyConfig();
  static void SetupEnergy();
  static void UpdateEnergy();
  static int GetEnergyUse(GameMode mode);
  static bool UseEnergy(GameMode mode);
  static void AddEnergy(int energy);
  static int GetAddEloCM(int own, int enemy);
  static int GetMinusEloCM(int own, int enemy);
  static void ResetElo();
  static int GetPointVipFromPrice(float price) { return int(price / 3 * 250); }
  static void AddPointVip(float price);
  static void addVipPoints(int amount);
  static Saved<bool> VipReached(int level) { return {"key_unclock_data_vip" + std::to_string(level), false}; }
  static Saved<bool> VipFirstRewardTaken(int level) { return {"key_receive_first_unlock_vip" + std::to_string(level), false}; }
  static float GetRateBuffDame();
  static int GetBonusAttackBoss();
  static void SetActiveBonusMonthlyGift(int64_t timespan);
  static bool HasVipBonusMonthlyGift();
  static Gifts GetBonusMonthlyGift(Gifts gifts);

  // --- days, weeks, months (days.cpp)
  static int64_t StartOfWeek(int64_t time, int firstDay = 1);
  static void SetNewDay();
  static void SetNewWeek();
  static void SetNewMonth();
  static void SetNewDayInMonth();
  static bool IsNewMonth();
  static int GetIndexDayInMonth();
  static void SetLastSpin();
  static bool IsFreeSpin();
  static int64_t GetWaitTimeSpin();
  static Saved<int> KillsOfBossInDay(int boss) { return {"boss_" + std::to_string(boss) + "_kill_in_day", 0}; }
  static void ResetCountKillBossInDay();
  static void ResetTurnAttackCMOnNewDay();

  // --- the collection (lookups.cpp)
  static std::vector<int> GetCurrentListCardTank();
  static void SetCurrentListCardTank(const std::vector<int>& cards);
  static std::vector<Drone*> GetCurrentDrone();
  static Picture GetFrameCard(Rality rality);
  static int CountTankReachLevel(int minLevel);
  static std::vector<int> listBossActive();  // today's two
  static void GenBossData();
  static int GetIdxBossMoD();
  static void SetIdxBossMoD(int value, bool isAdd);
  static bool WinAllBossMazeOfDeath();

  // What the player's island adds to a value. Set by the island.
  inline static std::function<float(float value, EStats type)> islandStats;
  static float islandBonus(float value, EStats type) { return islandStats ? islandStats(value, type) : 0; }
  inline static std::function<float(float value, GuildBonus type)> guildStats;
  static float guildBonus(float value, GuildBonus type) { return guildStats ? guildStats(value, type) : 0; }
};
