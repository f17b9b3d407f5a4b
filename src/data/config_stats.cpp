#include "data/config_stats.h"

#include "base/lower_case.h"
#include "base/remote_keys.h"
#include "engine/core/time.h"
#include "engine/core/type.h"
#include "sdk/ad_layer.h"

ENUM(Rality, D, C, B, A, S, SSS)
ENUM_LIST(GameMode, GAME_MODES)
ENUM(EFeatureUse, Quest, Beginner)
COMPONENT(ConfigStats, Singleton<ConfigStats>)

static const Saved<std::string> cfFeatureUse{"cf_use_quest", "Quest_0,Beginner_0,"};                // below 9 a feature is in use
static const Saved<std::string> cfNewGamePlay{"cf_new_gameplay", "", remote};                       // modes with waves of Tables/themes
static const Saved<std::string> cfReduceResources{"cf_reduce_resource", "evolution_win_campain,"};  // reward reductions in force
static const Saved<int> cfTimeRemoveAdsInterval{"cf_time_remove_ads_interval", 72, remote};         // hours of ad removal granted

// Nothing reads these yet. A later version finds what was announced before.
[[maybe_unused]] static const Saved<bool> announced[] = {{"cf_enable_event", true, remote},
                                                         {"cf_map_Level_ui_in_main", true, remoteAs("cf_map_level_ui_in_main")},
                                                         {"cf_map_Level_ui_in_win", true, remoteAs("cf_map_level_ui_in_win")},
                                                         {"cf_auto_mode", true, remote}};
[[maybe_unused]] static const Saved<int> freeChestsAnnounced{"cf_ads_free_chest_in_day", 5, remote};

// Stars beyond the last level are dropped, so one that makes no sense doesn't count.
static const OnRemote lastLevel{ConfigStats::MaxLevel.key, [] {
                                  constexpr int kMost = 100'000;
                                  const Saved<int>& last = ConfigStats::MaxLevel;
                                  if (last < 1 || last > kMost) last = last.initial;
                                }};

static std::string keyOf(Rality r, const char* what) { return "tank_" + nameOf(r) + what; }

// Remote configuration has lists for all ranks but the highest. These spread three quarters of what ten upgrades add over the first nine.
static constexpr const char* kHighestRates =
    "60,147,200,253,307,360,413,467,520,573,627,680,733,787,840,893,947,1000,1053,1107,1160,1213,1267,1320,1373,1427,1480,1533,1587,1640,"
    "1693,1747,1800,1853,1907";
static constexpr const char* kHighestMilestones =
    "1000,317,-843,-2480,-4603,-7203,-10280,-13843,-17883,-22400,-27403,-32883,-38840,-45283,-52203,-59600,-67483,-75843,-84680,-94003,-"
    "103803,-114080,-124843,-136083,-147800,-160003,-172683,-185840,-199483,-213603,-228200,-243283,-258843,-274880,-291403";
SavedList ConfigStats::TankStatsRateInUpLevel(Rality r) {
  static constexpr const char* kRates[] = {"25", "30", "35", "40", "45", kHighestRates};
  return {keyOf(r, "_stats_rate_in_up_level"), kRates[int(r)]};
}
SavedList ConfigStats::TankStatsRateInUpMileStone(Rality r) {
  return {keyOf(r, "_stats_rate_in_up_milestone"), r == Rality::SSS ? kHighestMilestones : "1000"};
}
std::vector<int> ConfigStats::GetTankStatsRateInUpLevel(Rality r) { return TankStatsRateInUpLevel(r).get(); }
std::vector<int> ConfigStats::GetTankStatsRateInUpMileStone(Rality r) { return TankStatsRateInUpMileStone(r).get(); }
Saved<int> ConfigStats::DefaultGoldUpgrade(Rality r) { return {keyOf(r, "_default_gold_upgrade"), 100 + 25 * int(r)}; }
Saved<int> ConfigStats::DefaultGemUpgrade(Rality r) { return {keyOf(r, "_default_gem_upgrade"), 10}; }
Saved<int> ConfigStats::GemUpgradeMilestone(Rality r) {
  static constexpr int kGems[] = {10, 10, 15, 15, 20, 25};
  return {keyOf(r, "_milestone_gem_upgrade"), kGems[int(r)]};
}

// Remote configuration sets those of the first bosses, and of all rarities but the highest.
[[maybe_unused]] static const bool remoteRates = [] {
  using C = ConfigStats;
  using remoteKeys::enter;
  for (Rality rarity : {Rality::D, Rality::C, Rality::B, Rality::A, Rality::S}) {
    std::string letter = lowerCase(nameOf(rarity));
    enter("cf_tank" + letter + "_milestone_gold_upgrade", C::GemUpgradeMilestone(rarity));  // gems, whatever its name says
    enter("cf_tank" + letter + "_default_gem_upgrade", C::DefaultGemUpgrade(rarity));
    enter("cf_tank" + letter + "_default_gold_upgrade", C::DefaultGoldUpgrade(rarity));
    enter("cf_tank_" + letter + "_rate_in_up_level", C::TankStatsRateInUpLevel(rarity));
    enter("cf_tank_" + letter + "_rate_in_up_milestone", C::TankStatsRateInUpMileStone(rarity));
  }
  for (int level = 1; level <= 30; ++level) {
    enter("cf_boss_damage_rate_" + std::to_string(level), C::BossDamageRate(level));
    enter("cf_boss_hp_rate_" + std::to_string(level), C::BossHpRate(level));
  }
  return true;
}();

void ConfigStats::onCreate() {
  Singleton::onCreate();
  dicCfFeatureUse.clear();
  std::istringstream features(cfFeatureUse.get());
  for (std::string feature; std::getline(features, feature, ',');) {
    size_t line = feature.find('_');
    char* end = nullptr;
    long value = line == feature.npos ? 0 : std::strtol(feature.c_str() + line + 1, &end, 10);
    if (!end || *end || line + 1 == feature.size()) return;  // what comes after a mistake doesn't count
    if (!dicCfFeatureUse.emplace(lowerCase(feature.substr(0, line)), int(value)).second) return;
  }
}

// The ad layer needs the server for it. What was bought is owed until it succeeds, over restarts too.
static const Saved<int> adFreeTimesOwed{"remove_ads_interval_owed", 0, travels};
static void payAdFreeTime() {
  static bool asking = false;
  if (asking || adFreeTimesOwed <= 0) return;
  asking = true;
  adLayer().removeAdsWithTimeInterval(cfTimeRemoveAdsInterval, [](bool done) {
    if (done) adFreeTimesOwed -= 1;
    auto again = [] {
      asking = false;
      payAdFreeTime();
    };
    runOnMain(again, done ? 0 : 60);
  });
}
void ConfigStats::SetRemoveAdsInterval() {
  adFreeTimesOwed += 1;
  payAdFreeTime();
}
void ConfigStats::onStart() { payAdFreeTime(); }

bool ConfigStats::CheckUseFeature(EFeatureUse feature) {
  auto found = dicCfFeatureUse.find(lowerCase(nameOf(feature)));
  return found != dicCfFeatureUse.end() && found->second < 9;
}
bool ConfigStats::CheckNewGamePlay(GameMode mode) { return cfNewGamePlay.get().find(lowerCase(nameOf(mode)) + ",") != std::string::npos; }
bool ConfigStats::CheckReduceResources(const std::string& what) { return cfReduceResources.get().find(what + ",") != std::string::npos; }
