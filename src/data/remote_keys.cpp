/*
 * Copies fetched remote values into the game's saved settings. A static at the end subscribes
 * parse during static initialisation, and each run goes through the plain keys, then those built
 * for each rarity and boss, and last those that make other code act at once. All of them pass
 * through take, which leaves a setting as it was when its value is absent or malformed. For
 * numbers, the setting's type picks the overload of store and with it the conversion.
 */
#include "data/remote_keys.h"

#include <charconv>

#include "base/lower_case.h"
#include "data/data_manager.h"
#include "engine/core/log.h"
#include "sdk/fir_helper.h"
#include "sdk/services.h"

using C = ConfigStats;

// --- what a value becomes follows from its setting ---------------------------------------------------------------------------------------
static void store(const Saved<int>& setting, int64_t value) { setting = int(value); }
static void store(const Saved<int64_t>& setting, int64_t value) { setting = int(value); }
// Only 1 means true; 0, 2 and -1 all give false.
static void store(const Saved<bool>& setting, int64_t value) { setting = int(value) == 1; }
// A fetched 1250 is stored as 1.25. A text with a decimal point never gets here, as take accepts
// whole numbers only.
static void store(const Saved<float>& setting, int64_t value) { setting = float(int(value)) / 1000; }  // comes in thousandths

// Tells whether a value arrived and was stored, not whether it differs from the one before.
template <class Setting>
static bool take(const std::string& key, const Setting& setting) {
  std::string text = remoteValues().text(key);
  // An empty text counts as no value, so a text setting can't be emptied remotely.
  if (text.empty()) return false;
  // A setting that accepts a string gets the text as it came, with no check of its contents. All
  // others are read as numbers.
  if constexpr (requires { setting = text; }) {
    setting = text;
  } else {
    int64_t value;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // from_chars stops at the first character that doesn't fit and reports no error for it, so the
    // end is compared too: 12abc and 1.5 are refused as a whole. On failure nothing has been
    // written to value, and it isn't read.
    if (error != std::errc() || end != text.data() + text.size()) {
      logWarning("the remote value of " + key + " is no number: " + text);
      return false;
    }
    store(setting, value);
  }
  return true;
}

namespace {
// The settings differ in type, so each row hides its own behind a function without arguments, and
// one array can hold them all. The setting is captured by copy because those in kKept are
// temporaries. The key is kept as a bare pointer, which suits string literals only.
struct Row {
  template <class Setting>
  Row(const char* key, const Setting& setting) : copy([=] { take(key, setting); }) {}
  std::function<void()> copy;
};
}  // namespace

static void plainKeys() {
  // Built at the first parse and used again by later ones. The remote key and the member's name
  // don't always match: cf_auto_attack goes to cfTypeAttack, cf_can_drop_item to cfCanDropChest.
  static const Row kRows[] = {{"cf_ads_free_chest", C::cfAdsFreeChest},
                              {"cf_enable_booster", C::cfEnableBooster},
                              {"cf_enable_slot_machine", C::cfEnableSlotMachine},
                              {"cf_use_purchase_level_battlepass", C::cfUsePurchaseLevelBattlePass},
                              {"cf_login_fb", C::cfLoginFb},
                              {"cf_enemy_base_dmg", C::enemyBaseDmg},
                              {"cf_max_count_x4_win_in_day", C::cfMaxCountX4WinInDay},
                              {"cf_enemy_base_hp", C::enemyBaseHp},
                              {"cf_enemy_hp_level_multiple", C::enemyHpLevelMultiple},
                              {"cf_enemy_hp_wave_multiple", C::enemyHpWaveMultiple},
                              {"cf_enemy_dmg_wave_multiple", C::ememyDmgWaveMultiple},
                              {"cf_enemy_dmg_level_multiple", C::enemyDmgLevelMultiple},
                              {"cf_default_gold_pass", C::defaultGoldPass},
                              {"cf_gold_in_milestone", C::goldInMileStone},
                              {"cf_gold_rate_in_milestone", C::goldRateInMileStone},
                              {"cf_unlimited_backward", C::cfUnlimitBackward},
                              {"cf_remove_ads_interval", C::cfRemoveAdsInterval},
                              {"cf_time_remove_ads_interval", C::cfTimeRemoveAdsInterval},
                              {"cf_gold_upgrade_in_milestone", C::goldUpgradeInMileStone},
                              {"cf_gold_upgrade_level", C::goldUpgradeLevel},
                              {"cf_type_move", C::cfTypeMove},
                              {"cf_auto_attack", C::cfTypeAttack},
                              {"cf_type_barrel", C::cfTypeBarrel},
                              {"cf_default_disable_music", C::cfDefaultDisableMusic},
                              {"cf_reset_month_gift", C::cfResetMonthGiftByTime},
                              {"cf_step_level_drop_chest_min", C::cfStepLevelDropChestMin},
                              {"cf_step_level_drop_chest_max", C::cfStepLevelDropChestMax},
                              {"cf_can_drop_item", C::cfCanDropChest},
                              {"cf_level_drop_chest", C::cfLevelDropChest},
                              {"cf_turn_watch_ads_attack_cm_in_day", C::cfTurnWatchAdsAttackCMInDay},
                              {"cf_turn_free_attack_cm_in_day", C::cfTurnFreeAttackCMInDay},
                              {"cf_time_out_social_login", C::cfTimeOutSocialLogin},
                              {"cf_max_level", C::MaxLevel},
                              {"cf_show_free_reward", C::cfShowFreeReward},
                              {"cf_ask_old", C::cfAskOld},
                              {"cf_use_energy", C::cfUseEnergy},
                              {"cf_use_online", C::cfUseOnline},
                              {"cf_use_time_online", C::cfUseTimeOnline}};
  for (const Row& row : kRows) row.copy();

  // Nothing reads these yet. A later version finds what was announced before.
  static const Row kKept[] = {{"cf_enable_event", Saved<bool>("cf_enable_event", true)},
                              {"cf_ads_free_chest_in_day", Saved<int>("cf_ads_free_chest_in_day", 5)},
                              {"cf_map_level_ui_in_main", Saved<bool>("cf_map_Level_ui_in_main", true)},
                              {"cf_map_level_ui_in_win", Saved<bool>("cf_map_Level_ui_in_win", true)},
                              {"cf_auto_mode", Saved<bool>("cf_auto_mode", true)}};
  for (const Row& row : kKept) row.copy();
}

// The highest rarity has no remote keys.
static void keysByRarity() {
  for (Rality rarity : {Rality::D, Rality::C, Rality::B, Rality::A, Rality::S}) {
    // Rarity D gives the letter d, hence cf_tankd_default_gem_upgrade. The two rate keys have one
    // more underscore, as in cf_tank_d_rate_in_up_level, so the prefixes can't be merged.
    std::string letter = lowerCase(nameOf(rarity));
    take("cf_tank" + letter + "_milestone_gold_upgrade", C::GemUpgradeMilestone(rarity));  // gems, whatever its name says
    take("cf_tank" + letter + "_default_gem_upgrade", C::DefaultGemUpgrade(rarity));
    take("cf_tank" + letter + "_default_gold_upgrade", C::DefaultGoldUpgrade(rarity));
    take("cf_tank_" + letter + "_rate_in_up_level", C::TankStatsRateInUpLevel(rarity));
    take("cf_tank_" + letter + "_rate_in_up_milestone", C::TankStatsRateInUpMileStone(rarity));
  }
}
static void keysByBoss() {
  // Counts from 1 and includes 30. A boss level above that gets no remote rates unless this bound
  // is raised.
  for (int level = 1; level <= 30; ++level) {
    take("cf_boss_damage_rate_" + std::to_string(level), C::BossDamageRate(level));
    take("cf_boss_hp_rate_" + std::to_string(level), C::BossHpRate(level));
  }
}

static void keysThatOthersWaitFor() {
  // take stands first so that the value is saved even when there is no DataManager yet; then only
  // the update of the tanks is left out.
  if (take("cf_tank_data_v1.0", C::tankDataConfig) && DataManager::IfExists()) PlayerTank::UpdateTankData();
  if (take("cf_data_promo", C::promoData)) remoteKeys::onPromoData();
  bool energy = take("cf_energy_increate_per_time", C::cfEnergyIncreatePerTime);
  // The |= takes this key even if the first one arrived, where || would skip it. One parse then
  // serves both, after both are stored.
  energy |= take("cf_energy_use_in_mode", C::cfEnergyUseInMode);
  if (energy) DataManager::parseEnergyConfig();
  // Remembered before the store, because take also returns true for an unchanged value. Without
  // the comparison every fetch that brings this key would raise the event.
  int64_t before = C::cfTimespanUpdateEvent;
  if (take("cf_time_span_update_event", C::cfTimespanUpdateEvent) && C::cfTimespanUpdateEvent != before)
    remoteKeys::onTimespanUpdateEvent();
}

// The keys that set other code to work come last, so that whatever they call finds the other
// settings already up to date.
void remoteKeys::parse() {
  plainKeys();
  keysByRarity();
  keysByBoss();
  keysThatOthersWaitFor();
}

// From the very start: the values may arrive while the splash still shows.
[[maybe_unused]] static const bool listening = (FIRhelper::OnParseGameKeys.listenForever(remoteKeys::parse), true);
