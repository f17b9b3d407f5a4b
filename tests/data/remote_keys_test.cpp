/*
 * Hands invented remote values to remoteKeys::take and checks which settings and ConfigStats
 * values come out, including malformed and out-of-range ones. Further tests cover the callback run
 * when a remote setting changes, and ad-free hours that stay owed while the ad layer refuses them.
 */
#include "base/remote_keys.h"

#include "player_fixture.h"
#include "sdk/ad_layer.h"

class RemoteKeys : public PlayerTest {
 protected:
  using Values = std::map<std::string, std::string>;
  static void take(const Values& values) {
    // A key that is not in the map is answered with an empty text, which has to count as absent.
    remoteKeys::take([&](const std::string& key) { return values.contains(key) ? values.at(key) : ""; });
  }
};

TEST_F(RemoteKeys, GoIntoTheirSettings) {
  using C = ConfigStats;
  take({{"cf_enable_booster", "2"},
        {"cf_enemy_hp_wave_multiple", "150"},
        {"cf_enemy_base_hp", "much"},
        {"cf_ads_free_chest", "4294967297"},
        {"cf_gold_in_milestone", "30,40"},
        {"cf_auto_attack", "0"},
        {"cf_can_drop_item", "1"},
        {"cf_tankd_default_gold_upgrade", "150"},
        {"cf_tanks_milestone_gold_upgrade", "33"},
        {"cf_tanksss_default_gold_upgrade", "1"},
        {"cf_tank_a_rate_in_up_level", "50,60"},
        {"cf_boss_hp_rate_1", "1200"},
        {"cf_boss_damage_rate_31", "9000"},
        {"cf_tank_data_v1.0", "["},
        {"cf_map_level_ui_in_win", "0"},
        {"cf_max_level", "500"}});
  EXPECT_FALSE(C::cfEnableBooster) << "only 1 is on";
  // The remote number is in thousandths: 150 / 1000 = 0.15.
  EXPECT_FLOAT_EQ(saved::read("enemy_hp_wave_multiple", 1.0f), 0.15f);
  EXPECT_EQ(saved::read("enemy_base_hp", 1000), 1000) << "no number: the setting stays, and the keys after it count";
  // 4294967297 is 2^32 + 1, of which the low 32 bits leave 1.
  EXPECT_EQ(C::cfAdsFreeChest, 1);
  EXPECT_EQ(saved::read("gold_in_milestone", std::string()), "30,40");
  EXPECT_EQ(C::cfTypeAttack, 0);
  EXPECT_TRUE(saved::read("cf_can_drop_item", false));
  EXPECT_EQ(C::DefaultGoldUpgrade(Rality::D), 150);
  EXPECT_EQ(C::GemUpgradeMilestone(Rality::S), 33);
  // The 1 sent for SSS is not taken over; the value stays at 225.
  EXPECT_EQ(C::DefaultGoldUpgrade(Rality::SSS), 225);
  EXPECT_EQ(C::GetTankStatsRateInUpLevel(Rality::A), (std::vector<int>{50, 60}));
  EXPECT_FLOAT_EQ(C::BossHpRate(1), 1.2f);
  // 9000 would give a rate of 9, but 31 is not accepted and its rate stays 1.
  EXPECT_FLOAT_EQ(C::BossDamageRate(31), 1);
  // The saved key has a capital L that the remote key lacks, so the two spellings must be kept
  // apart.
  EXPECT_FALSE(saved::read("cf_map_Level_ui_in_win", true));
  EXPECT_EQ(C::MaxLevel, 500);
  take({});
  EXPECT_EQ(C::MaxLevel, 500) << "an absent key resets nothing";
  take({{"cf_max_level", "0"}});
  EXPECT_EQ(C::MaxLevel, 1000) << "no campaign is without levels";
}

static const Saved<int64_t> pace{"pace_of_test", 5, remoteAs("cf_pace_of_test")};
static int told = 0;
// Statics of one file are built in the order they are written, so pace has to stand above this
// line, which reads its key.
static const OnRemote onPace{pace.key, [] { ++told; }};
TEST_F(RemoteKeys, TellWhoKeepsSomethingOfThem) {
  for (int i = 0; i < 2; ++i) take({{"cf_pace_of_test", "60000"}, {"cf_energy_use_in_mode", "8,9"}});
  EXPECT_EQ(pace, 60000);
  EXPECT_EQ(told, 1) << "only when it changed";
  EXPECT_EQ(DataManager::GetEnergyUse(GameMode::SURVIVAL), 9);
}

TEST_F(RemoteKeys, AdFreeTimeIsOwedUntilItIsGranted) {
  struct Ads : AdLayer {
    bool works = false;
    int granted = 0;
    void removeAdsWithTimeInterval(int hours, std::function<void(bool)> done) override {
      if (works) granted += hours;
      done(works);
    }
  } ads;
  setAdLayer(&ads);
  ConfigStats::SetRemoveAdsInterval();
  ConfigStats::SetRemoveAdsInterval();
  frames(2);
  // Both calls above are still owed here, 72 hours each; the following frames are long enough for
  // another try.
  ads.works = true;
  frames(61 * 60);
  EXPECT_EQ(ads.granted, 2 * 72);
  frames(61 * 60);
  EXPECT_EQ(ads.granted, 2 * 72);
  // The layer is a local object, so it must be detached before it goes out of scope.
  setAdLayer(nullptr);
}
