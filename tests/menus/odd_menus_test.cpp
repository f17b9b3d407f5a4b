// A player who wanders through all menus, rich or poor, on a day that may end at any time, and fights whatever he can: he always gets home,
// no menu hangs over a battle, and no save however damaged stops him.
#include "battle/battle.h"
#include "data/tanks.h"
#include "menus/offers/promo_manager.h"
#include "tests/battle/odd_player.h"

namespace {
// The list serves twice: the wanderer opens menus from it, and none of them may be shown during a
// battle. A menu that is missing here is neither tried nor checked.
constexpr UIName kMenus[] = {
    UIName::SLOTMACHINE, UIName::VIP,          UIName::PiggyBank,        UIName::EVENT,        UIName::GROWTH_PACK,
    UIName::BATTLEPASS,  UIName::DAILY_GIFT,   UIName::DAILY_QUEST,      UIName::ROOKIE_QUEST, UIName::MODE_SLT,
    UIName::UPGRADE,     UIName::SHOP,         UIName::LUCKY_SPIN,       UIName::PROFILE,      UIName::LEADERBOARD,
    UIName::MAIL,        UIName::TECH,         UIName::BossMap,          UIName::MazeOfDeath,  UIName::ViewIsland,
    UIName::SETTING,     UIName::MILITARYRANK, UIName::ADVENTURE_MAP_UI, UIName::GUILD,        UIName::MODE_COMMANDER};

// Adds the menus to the odd player's ways: every act goes through live(), which also looks for
// anything left hanging over a battle.
class OddMenus : public OddPlayer {
 protected:
  // Runs n frames of 17 milliseconds each. The checks come after the last frame, not after each
  // one, so a menu has until then to close when a battle begins.
  void live(int n, std::function<void()> first = {}) override {
    for (; n > 0; --n) {
      clocks().utc += 17;
      input().beginFrame();
      // The act is taken out as it is used, so it happens in the first frame only. It comes after
      // beginFrame, so that its touches belong to that frame.
      if (auto act = std::exchange(first, {})) act();
      frames(1);
    }
    // A failed ASSERT leaves only this function. Callers have to ask for a fatal failure
    // themselves if they want to stop.
    if (battle.gameState() != GameState::PLAYING) return;
    for (UIName menu : kMenus) ASSERT_FALSE(shown(menu)) << nameOf(menu) << " over a battle";
    ASSERT_FALSE(shown(UIName::MAIN));
    ASSERT_FALSE(screens().rootOb.at(2)->findChild("OfferPopup"));
  }
  void doAnything() {
    // The upper end is left out, so the roll is 0 to 99 and each step below is a share in a
    // hundred. What the first branches don't use falls through to tapping: that is 25 in a hundred
    // during a battle, 68 at home and 80 in any other menu.
    int roll = dice.range(0, 100);
    // Most fingers are lifted before each act, but not all, so that some touches last across
    // several acts and overlap with others.
    for (int finger = 0; finger < 3; ++finger)
      if (dice.chance(0.8f)) input().liftPointer(finger);
    if (battle.gameState() == GameState::PLAYING) {
      if (roll < 40) return defeatEnemies();
      if (roll < 55 && battle.Player && !battle.Player->isDeath) return battle.Player->UpdateHealth(battle.Player->maxHealth + 1, 0, 0);
    } else if (roll < 12 && atHome()) {
      return UIManager::Instance()->Open(kMenus[dice.range(0, int(std::size(kMenus)))], 0);
    }
    if (roll < 80) return tapAnything();
    if (roll < 84) return letGo();
    // Each time this turns the key over, so it stays held until a later roll lets it go.
    if (roll < 91) return input().hold(Control::back, Input::robot, !input().held(Control::back));
    if (roll < 94) return void(StandIn::test = ServerTest(dice.range(0, 5)));
    if (roll < 96) return turnClock();
    if (roll < 98) return DataManager::AddGem(dice.range(0, 500), 0, "test", true);
    // The one is added because range leaves out its upper end; without it KingPack would never
    // come.
    if (roll < 99) return void(PromoManager::ActivePromo(PromoType(dice.range(0, int(PromoType::KingPack) + 1))));
    adTest = AdTest(dice.range(0, int(AdTest::count)));
  }
};
}  // namespace

TEST_F(OddMenus, TheWandererAlwaysGetsHome) {
  DataManager::GoogleId = std::string("ada");
  ConfigStats::cfMinChooseCardTank = 0;  // or he would have to choose a card before he can leave
  for (int day = 0; day < 25; ++day) {
    SCOPED_TRACE(day);
    GameRes::SetLevel(Level_type::Normal, dice.range(1, 40));
    GameRes::SetLevel(Level_type::Common, dice.range(1, 40));
    DataManager::AddCoin(dice.range(0, 20'000), 0, "test", false);
    for (int i = 0; i < 120; ++i) {
      // In 40 of 100 cases only 1 to 3 frames pass, so that the next act falls into the middle of
      // an opening or closing. Otherwise it is 1 to 59.
      int length = dice.chance(0.4f) ? dice.range(1, 4) : dice.range(1, 60);
      live(length, [this] { doAnything(); });
      // live() returns after a failed check, and without this line the wandering would go on from
      // a broken state.
      ASSERT_FALSE(HasFatalFailure()) << whatIsShown();
    }
    // However the day went, he has to find the way back before the next one begins with other
    // levels.
    ASSERT_NO_FATAL_FAILURE(goHome());
  }
}

// Each number that a menu or a battle reads, at its worst.
TEST_F(OddMenus, NoNumberInASaveStopsThePlayer) {
  std::vector<std::string> keys = {"progress_piggybank",
                                   "current_id_piggybank",
                                   "player_chip_smc_CHIP_1",
                                   "player_chip_smc_CHIP_2",
                                   "tutorial_spin_smc",
                                   "key_first_create_cache_gift_code",
                                   "game_res_spinticket_slotmachine",
                                   "total_day_login",
                                   "last_month_login_count",
                                   "count_x4_win_in_day",
                                   "count_free_gem_in_day",
                                   "count_ads_spin_in_day",
                                   "count_free_gold",
                                   "spin_special_gift_index",
                                   "avatar_id",
                                   "frame_id",
                                   "vip_idx",
                                   "point_vip",
                                   "survival_high_score",
                                   "bossmode_high_score",
                                   "exp_boss_mode",
                                   "key_step_level_drop_chest",
                                   "boss_1_kill_in_day",
                                   "boss_2_kill_in_day",
                                   "idx_boss_maze_of_death",
                                   "spin_landing",
                                   "count_ads_free_chest",
                                   "chapter_chest_claim_key_0",
                                   "game_res_gold",
                                   "game_res_crystal",
                                   "game_res_evolution_card_tank",
                                   "game_res_evolution_card_tank_1",
                                   "game_res_spinticket",
                                   "game_res_item_hp",
                                   "game_res_lv_normal",
                                   "game_res_lv_survival",
                                   "game_res_lv_bossfight",
                                   "game_res_lv_bossmod",
                                   "player_chest_data_CHEST_EPIC",
                                   "level_count_earn_shield",
                                   "count_level_has_boss",
                                   "cache_progress_on_search",
                                   "island_id",
                                   "tutorial_spin",
                                   "tutorial_upgrade",
                                   "tutorial_evolve",
                                   "day_index_beginner_quest",
                                   "beginner_quest_milestones",
                                   "daily_milestone",
                                   "weekly_milestone",
                                   "progress_piggybank",
                                   "current_id_piggybank",
                                   "is_active_growth_pack",
                                   "tutorial_spin_smc",
                                   "player_chip_smc_CHIP_1"};
  // Tanks and drones have keys of their own, made from their data key, so new ones are covered
  // without a change here.
  for (const Tank& tank : PlayerTank::all())
    for (const char* what : {"_Level", "_Evolve_Level", "_Skin_Selected", "_count_ads_views", "_Unlock"})
      keys.push_back(tank.keyData + what);
  for (const Drone& drone : PlayerDrone::all())
    for (const char* what : {"_Level", "_Unlock"}) keys.push_back(drone.keyData + what);
  // Times are kept apart because they are stored as text and hold 64 bits.
  std::vector<std::string> times = {"last_day_login",
                                    "last_week_login",
                                    "last_month_login",
                                    "last_spin_time",
                                    "last_time_active_vip",
                                    "timespan_bonus_monthly_gifth",
                                    "last_time_receive_idlechest"};
  // Each offer stores its time under its name, and these keys are made the same way.
  for (const PromoData& promo : PromoManager::allPromoData()) times.push_back(nameOf(promo.type) + "_time");
  // Both ends of the range, a number below zero, nothing at all, and an amount that is possible
  // but far too large for an index or a level.
  for (int worst : {INT32_MAX, INT32_MIN, -1, 0, 1'000'000}) {
    SCOPED_TRACE(worst);
    // The old scene goes before the settings change, so that nothing in it writes its own values
    // over the bad ones.
    world().clear();
    settings().close();
    DataManager::TutorialControl = 1;
    for (const std::string& key : keys) settings().set(key, worst);
    // The two extremes are widened to those of 64 bits, since a time can go that far. The others
    // stay as they are: -1 is stored as "-1".
    for (const std::string& key : times)
      settings().set(key, std::to_string(worst == INT32_MAX ? INT64_MAX : worst == INT32_MIN ? INT64_MIN : worst));
    // The scene is loaded after the values are set, so they are also what the game starts from.
    // The wait ends after 600 frames even if the loading doesn't.
    auto loading = loadScene("Scenes/Game");
    for (int i = 0; i < 600 && !loading->done; ++i) frames(1);
    addFilms();
    frames(60);
    for (UIName menu : kMenus) {
      SCOPED_TRACE(nameOf(menu));
      screens().ShowUI(menu, 0);
      frames(40);
      // Even rounds tap and odd ones let go, so each menu gets 15 taps, each with its release and
      // three frames to act on it.
      for (int i = 0; i < 30; ++i) live(3, [&] { i % 2 ? letGo() : tapAnything(); });
      // A menu may show nonsense for such numbers, but he must be able to leave it before the next
      // one opens.
      ASSERT_NO_FATAL_FAILURE(goHome());
    }
  }
}
