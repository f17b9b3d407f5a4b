// Tunable numbers and switches that more than one part of the game reads, or that others know by these names. Each is read from the
// settings store whenever it is used, so that a value from remote configuration counts from the next read on and in later launches too.
// What a single feature reads stands in its own file.
#pragma once
#include "base/saved.h"
#include "base/singleton.h"

enum class Rality { D, C, B, A, S, SSS };
#define GAME_MODES ADVENTURE, SURVIVAL, BOSSFIGHT, COMMANDER, BOSSGUILD, MazeOfDeath
enum class GameMode { GAME_MODES };
enum class EFeatureUse { Quest, Beginner };

class ConfigStats : public Singleton<ConfigStats> {
 public:
  inline static const Saved<int> MaxLevel{"cf_max_level", 1000, remote};                     // last campaign level
  inline static const Saved<bool> cfUnlimitBackward{"cf_unlimited_backward", true, remote};  // the tank may drive back without limit
  // A needed sign-in shows the login screen; else the games account signs in at once.
  inline static const Saved<bool> cfLoginFb{"cf_login_fb", false, remote};
  // ×4 rewards of an end screen a day.
  inline static const Saved<int> cfMaxCountX4WinInDay{"max_count_x4_win_in_day", 5, remoteAs("cf_max_count_x4_win_in_day")};
  inline static const Saved<int> cfTypeAttack{"cf_type_attack", 1, remoteAs("cf_auto_attack")};  // attack control scheme
  inline static const Saved<bool> cfEnableBooster{"cf_enable_booster", true, remote};  // boosters offered before a level and in the shop
  inline static const Saved<bool> cfEnableSlotMachine{"cf_enable_slot_machine", false, remote};  // slot machine shown in the main menu
  inline static const Saved<int> cfTypeMove{"cf_type_move", 1, remote};                          // movement control scheme
  inline static const Saved<int> cfTypeBarrel{"cf_type_barrel", 2, remote};                      // barrel aiming scheme
  inline static const Saved<int> cfAdsFreeChest{"cf_ads_free_chest", 40, remote};  // rewarded ads needed for the free top chest
  // Who grants ad-free time: 1 the starter pack, 2 the other offers.
  inline static const Saved<int> cfRemoveAdsInterval{"cf_remove_ads_interval", 1, remote};
  // When true, the music switch defaults to off until the player sets it.
  inline static const Saved<bool> cfDefaultDisableMusic{"cf_default_disable_music", false, remote};
  // The monthly gift follows a cycle of 28 days.
  inline static const Saved<bool> cfResetMonthGiftByTime{"cf_reset_month_gift", false, remote};
  // Milliseconds between two manual cloud saves.
  inline static const Saved<int64_t> cfTimeSpanSaveLogin{"cf_time_span_save_login", 60000};
  inline static const Saved<int> cfBonusGoldCM{"cf_bonus_gold_cm", 20};  // gold of a commander win
  // Commander attacks a day for an ad.
  inline static const Saved<int> cfTurnWatchAdsAttackCMInDay{"cf_turn_watch_ads_attack_cm_in_day", 3, remote};
  inline static const Saved<int> cfTurnFreeAttackCMInDay{"cf_turn_free_attack_cm_in_day", 5, remote};  // free commander attacks a day
  // Milliseconds between uploads of the player record.
  inline static const Saved<int64_t> cfTimeSpanPostDataUser{"cf_time_span_post_user_infor", 180000};
  inline static const Saved<int> cfTimeOutSocialLogin{"cf_time_out_social_login", 10, remote};  // social sign-in request time-out
  // The tank pass offers buying levels.
  inline static const Saved<bool> cfUsePurchaseLevelBattlePass{"cf_use_purchase_level_battlepass", false, remote};
  inline static const Saved<int> cfMaxTurnAttackBossGuildInDay{"cf_max_turn_attack_boss_guild_in_day", 2};  // daily guild-boss attacks
  inline static const Saved<int> cfPointErnBattlePass{"cf_point_earn_battle_pass", 40, remote};  // tank-pass points of a campaign win
  // Screens with a free reward for an ad: lower-case names, each with a comma.
  inline static const Saved<std::string> cfShowFreeReward{"cf_show_free_reward", "", remote};
  inline static const Saved<bool> cfUseOnline{"cf_use_online", false, remote};           // the game requires a connection
  inline static const Saved<bool> cfUseTimeOnline{"cf_use_time_online", false, remote};  // the server clock is used
  inline static const Saved<bool> cfUseEnergy{"cf_use_energy", false, remote};           // runs cost energy
  // Milliseconds between refreshes of the event list.
  inline static const Saved<int64_t> cfTimespanUpdateEvent{"cf_time_span_update_event", 3600000, remote};
  inline static const Saved<int> cfAskOld{"cf_ask_old", 0, remote};  // 1 shows the age question at start
  inline static const Saved<std::string> tankDataConfig{"cf_tank_data_v1", "", remoteAs("cf_tank_data_v1.0")};  // remote tank data
  inline static const Saved<std::string> promoData{"cf_data_promo", "", remote};         // timed-offer configuration read at start
  inline static const Saved<int> cfMaxChooseCardTank{"cf_key_max_choose_card_tank", 5};  // tanks in the commander card list
  inline static const Saved<int> cfMinChooseCardTank{"cf_key_min_choose_card_tank", 1};
  inline static const Saved<int> claimTankStar{"is_claim_tank_star", 1, remote};  // 0 hides star slots out of reach
  static bool isClaimTankStar() { return claimTankStar == 0; }

  // By rarity. The stat rates are lists of per mille values.
  static std::vector<int> GetTankStatsRateInUpLevel(Rality r);
  static std::vector<int> GetTankStatsRateInUpMileStone(Rality r);
  static Saved<int> DefaultGoldUpgrade(Rality r);
  static Saved<int> DefaultGemUpgrade(Rality r);
  static Saved<int> GemUpgradeMilestone(Rality r);
  static SavedList TankStatsRateInUpLevel(Rality r);
  static SavedList TankStatsRateInUpMileStone(Rality r);

  // By campaign level.
  static Saved<float> BossHpRate(int level) { return {"boss_hp_rate_" + std::to_string(level), 1.0f}; }
  static Saved<float> BossDamageRate(int level) { return {"boss_damge_rate_" + std::to_string(level), 1.0f}; }

  static bool CheckUseFeature(EFeatureUse feature);
  static bool CheckNewGamePlay(GameMode mode);
  static bool CheckReduceResources(const std::string& what);

  static void SetRemoveAdsInterval();  // grants time without ads; an offer was bought

  void onCreate() override;
  void onStart() override;

 private:
  inline static std::map<std::string, int> dicCfFeatureUse;
};
