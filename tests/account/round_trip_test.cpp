// A player takes his progress to another machine: whatever the game keeps of him is there, or stays behind for a reason.
#include <filesystem>
#include <fstream>
#include <regex>

#include "account/save_marks.h"
#include "account/user_record.h"
#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "battle/level/level_diff.h"
#include "data/quests.h"
#include "data/records.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"
#include "menus/map/adventure_map_ui.h"
#include "menus/offers/promo_manager.h"
#include "menus/offers/subscription.h"
#include "tests/ui/game_scene.h"

// Fills a game with progress, makes a DataUserInfor record of it, empties the settings, applies
// the record and compares what came back with what was there. fillPlain finds plain keys and file
// names by reading the sources, fillLists sets what is kept per tank, level or quest, and stays
// names the keys that may be missing. A record is applied by check first, then SynData. The other
// tests send changed clocks, odd values and unwanted files along the same way.
class AccountTest : public GameSceneTest {
 protected:
  // Copies keys and values, so that the result outlives settings().close() and can be compared
  // with a later copy.
  static std::map<std::string, Settings::Value> kept() {
    std::map<std::string, Settings::Value> all;
    for (auto& [key, value] : settings().all()) all[key] = value;
    return all;
  }
  // Turns whichever type the value holds into text. Comparisons made with it ignore the type: an
  // int 5 equals an int64_t 5, and true reads as 1.
  static std::string shown(const Settings::Value& value) {
    std::ostringstream text;
    std::visit([&](const auto& plain) { text << plain; }, value);
    return text.str();
  }
};

// What belongs to the machine, to its day, or to the account itself.
static bool stays(const std::string& key) {
  // Built once, as it is asked for each key. The whole key has to match: sound is excused here,
  // but sound_2 would not be. A name added here is no longer tested, be it a setting or a file.
  static const std::regex all(
      "cf_.*|mem_.*|adcanvas_.*|sound|music|battle_song|vibrate|last_time_get_.*|last_time_request_.*|last_time_post_.*|star_total|"
      "energy_in_game|has_reset_energy|is_first_attack_cm|key_current_list_card_tank|PlayerId|url_avata|can_syn_data|"
      "can_social_login|has_syn_event_data|status_syn_data|event_able_update_data|fanPageUrl|"
      "cache_progress_on_search|show_mem_age_child|owes_founding_guild|wander_minutes|film_attack_cm_seen|result_cm_.*|"
      "can_wait_accept_join_guild|(level_)?default_evolve_card|temp_dame_attack_guild_boss|temp_point_level_guild_claim|game_res_heart|"
      "game_res_chest_drop|key_mem_rm_.*|time_start_noads_fi|count_full_4_point|count_gift_4_point|point_last_log_vipads|"
      // files: what the server told, and who was attacked within the last two hours
      "file_cache_rank_.*|file_cache_noti_server.*|cache_event_data.*|file_cach_rank_event.*|cache_event_syn_data.*|.*guild_data\\..*|"
      "list_short_guild_data.*|guild_rank_by_.*|rank_cache_mode_commander.*|file_cache_ranking.*|file_cache_data_user.*|"
      "file_cache_user_commander.*");
  return std::regex_match(key, all);
}

// Each value that a feature keeps under a plain key, at something other than its default, and each of its files. These are returned.
static std::set<std::string> fillPlain() {
  std::set<std::string> names;
  static const std::map<std::string, std::string> texts = {
      {"CurrentTank", "Tank_3"},     {"boss_active", "2,5,"}, {"list_use_booster", "ITEM_HP"},
      {"list_mail_delete", ",4,5,"}, {"cache_mail", "[]"},    {"key_current_list_card_tank", "66,2,"}};
  // The first finds a declaration up to its semicolon, with the type as its second group; const
  // Time leaves that group empty and counts as int64_t. No parentheses fit, except those of
  // travelsAs and remoteAs, so functions aren't taken for declarations. The second takes key and
  // default out of each braced pair, the third a quoted file name: a.xyz fits, a.json doesn't.
  static const std::regex declared(R"re((Saved<(\w+(?:::\w+)?)>|const Time)\s[^;()]*(?:(?:travels|remote)As\("[^"]*"\)[^;()]*)*;)re"),
      entry(R"re(\{"(\w+)",\s*([^{}]*)\})re"), file(R"re("(\w+\.(?!json|png)[a-z]{3,8})")re");
  // The path is relative, so the tests have to run from the folder that holds src; elsewhere the
  // iterator throws.
  for (const auto& each : std::filesystem::recursive_directory_iterator("src")) {
    std::string path = each.path().string();
    if (!each.is_regular_file() || path.ends_with("saved.h") || path.find("config_stats") != path.npos ||
        std::regex_search(path, std::regex("^src/(engine|sdk|server|prototypes)/")))
      continue;
    std::ifstream in(path);
    std::string source{std::istreambuf_iterator<char>(in), {}};
    for (std::sregex_iterator one(source.begin(), source.end(), declared), end; one != end; ++one) {
      std::string all = one->str(), type = (*one)[2].matched ? (*one)[2].str() : "int64_t";
      for (std::sregex_iterator it(all.begin(), all.end(), entry); it != end; ++it) {
        std::string key = (*it)[1], initial = (*it)[2];
        if (initial.find(", remote") != initial.npos) continue;  // no player's
        // A value equal to the default would prove nothing. So an int gets 2, or 1 when its
        // default is 2, and a bool the opposite of its default. The texts above go before the
        // declared type, and a type without a branch here gets no value.
        if (auto text = texts.find(key); text != texts.end())
          saved::write(key, text->second);
        else if (type == "int")
          saved::write(key, std::atoi(initial.c_str()) == 2 ? 1 : 2);
        else if (type == "bool")
          saved::write(key, !initial.starts_with("true"));
        else if (type == "int64_t")
          saved::write(key, int64_t(1'798'000'000'000));
        else if (type == "std::string")
          saved::write(key, std::string("text"));
      }
    }
    for (std::sregex_iterator it(source.begin(), source.end(), file), end; it != end; ++it) names.insert((*it)[1]);
  }
  for (const std::string& name : names) files::write(name, S_BinaryU::wrap("{}"));
  return names;
}
// Sets what is kept under keys made of a name or a number, mostly through the game's own
// accessors, so that the keys are built as the game builds them.
static void fillLists() {
  for (Tank& tank : PlayerTank::all()) {
    tank.UnLock();
    tank.level() = 7;
    tank.evolveLevel() = 2;
    tank.skinSelected() = 0;
    tank.AddViews();
  }
  for (Drone& drone : PlayerDrone::all()) {
    drone.UnLock();
    drone.level() = 3;
    drone.EquipPosition() = PlayerTank::all()[0].keyData + ",0";
  }
  for (auto& [name, type] : enumNames(typeid(RewardType)))
    if (RewardType(type) != RewardType::NONE) DataManager::SetResource(RewardType(type), 11, "test");
  GameRes::SetLevel(Level_type::Normal, 40);
  // Gives 1 to 3 and never 0: level 1 gets 2, level 2 gets 3, level 3 gets 1. Neighbours differ,
  // so values that were mixed up on the way would show.
  for (int level = 1; level < 40; ++level) LevelDiffGroup::passed(GameMode::ADVENTURE, level) = 1 + level % 3;
  for (int chapter = 0; chapter < 125; ++chapter) AdventureMapUI::ChapterChestClaim(chapter) = chapter % 3 + 1;
  DataManager::Vip = 4;
  for (int level = 0; level <= 4; ++level) DataManager::VipReached(level) = true, DataManager::VipFirstRewardTaken(level) = true;
  for (const TechDataInfo& node : TechData::allDataInfos()) node.isActive() = true;
  TechData::SetTechIndex();
  for (int slot : {1, 2}) DataManager::KillsOfBossInDay(slot) = slot;
  using Q = QuestManager;
  for (auto& [name, kind] : enumNames(typeid(DailyQuestType)))
    Q::AddDailyQuestProgress(DailyQuestType(kind), 5, false), Q::dailyClaim(DailyQuestType(kind)) = 1;
  for (auto& [name, kind] : enumNames(typeid(WeeklyQuestType)))
    Q::AddWeeklyQuestProgress(WeeklyQuestType(kind), 6, false), Q::weeklyClaim(WeeklyQuestType(kind)) = 1;
  for (const AchievementDataGroup& group : Q::tables().achievementDataGroup) {
    Q::AddAchievementProgress(group.questType, 7, false);
    Q::achievementClaim(group.questType, 0) = 1;
  }
  for (auto& [name, kind] : enumNames(typeid(EBeginnerQuestType))) Q::SetBeginnerQuestProgress(EBeginnerQuestType(kind), 8, false);
  // front needs each day to have at least one quest.
  for (const DataGroupBeginnerQuest& day : Q::tables().dataBeginnerQuest) day.dataQuest.front().Claim();
  for (int i = 0; i < 4; ++i) Q::dailyMilestoneClaim(i + 1) = 1, Q::weeklyMilestoneClaim(i + 1) = 1;
  for (size_t i = 0; i < Q::tables().beginnerQuestMilestoneGift.size(); ++i) Q::beginnerMilestoneClaim(int(i)) = 1;
  for (int day = 0; day < 28; ++day) Q::monthlyClaim(day) = 1;
  for (const PromoData& promo : PromoManager::allPromoData()) PromoManager::everBought(promo.type) = true;
  // A 0 has to travel as well: the test looks for the key itself, so one that was dropped because
  // of its value counts as lost.
  for (int i = 1; i <= 15; ++i) saved::write("boss_reward_data_claim_" + std::to_string(i), 0);
  for (int i = 1; i <= 10; ++i) saved::write("growth_data_claim" + std::to_string(i), 0);
  for (const char* pack : {"gem_1", "gem_5", "chests"}) saved::write(std::string("first_buy_") + pack, 0);
  saved::write("event_all_collection_0_42", 25);  // of an event that this machine may not know yet
}

TEST_F(AccountTest, WhateverIsKeptTravelsOrStaysForAReason) {
  std::set<std::string> names = fillPlain();
  // Guards the search itself: if the patterns no longer found anything in the sources, there would
  // be nothing to lose and the test would pass.
  ASSERT_GT(names.size(), 15u);
  fillLists();
  DataUserInfor record = DataUserInfor::withSave();
  // Taken after the record was made, so it includes whatever making it wrote into the settings.
  auto before = kept();
  ASSERT_GT(before.size(), 600u);
  std::string sent = MasterHelper::JsonSerializeObject(record);

  // From here on it is the other machine: the settings are closed and the files removed, so what
  // is found afterwards came with the text in sent.
  settings().close();
  for (const std::string& name : names) files::remove(name);
  DataManager::TutorialControl = 1;
  record = *MasterHelper::JsonDeserialize<DataUserInfor>(sent);
  ASSERT_TRUE(record.check());
  ASSERT_TRUE(record.whole());
  record.SynData();
  auto after = kept();
  for (auto& [key, value] : before) {
    if (stays(key)) continue;
    auto found = after.find(key);
    EXPECT_TRUE(found != after.end()) << key << " stayed behind; it was " << shown(value);
    if (found != after.end()) {
      EXPECT_EQ(shown(found->second), shown(value)) << key;
    }
  }
  for (const std::string& name : names) {
    EXPECT_TRUE(files::exists(name) || stays(name)) << name << " stayed behind";
    files::remove(name);
  }
  // The settings may agree while the game reads them differently, so two values from fillLists are
  // asked for through the game itself.
  EXPECT_EQ(DataManager::GetGold(), 11);
  EXPECT_EQ(PlayerTank::all()[5].level(), 7);
}

TEST_F(AccountTest, WhatTheFirstWeekStillOwesComesAlongAfterIt) {
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::KillEnemy, 500);
  // Day 9 is past the first week. The progress was made before it, and has to come along although
  // its days are over.
  QuestManager::setDayIndexbeginnerQuest(9);
  DataUserInfor record = DataUserInfor::withSave();
  settings().close();
  ASSERT_TRUE(record.check());
  record.SynData();
  EXPECT_EQ(QuestManager::GetBeginnerQuestProgress(EBeginnerQuestType::KillEnemy), 500);
}

TEST_F(AccountTest, KnowsWhenItWasPlayedThoughNothingWasSentThen) {
  DataManager::AddCoin(4720, 0, "test", false);
  frames(1);
  int64_t evening = clocks().utc;
  clocks().utc += kDay;
  // Adds a mark a day after the coins. It must not count as playing, so the time stays that of the
  // coins.
  saveMarks::add();
  EXPECT_EQ(saveMarks::lastPlayed(DataUserInfor::withSave()), evening);
}

TEST_F(AccountTest, KnowsThatTheDaysGiftIsntPlaying) {
  subscription::begin(subscription::lengths().at(0));
  DataManager::AddCoin(4720, 0, "test", false);
  frames(1);
  int64_t evening = clocks().utc;
  clocks().utc += kDay;
  int gold = DataManager::GetGold();
  subscription::giveToday();
  frames(1);
  // Without this, the test would also pass if no gift had been given.
  EXPECT_GT(DataManager::GetGold(), gold);
  EXPECT_EQ(saveMarks::lastPlayed(DataUserInfor::withSave()), evening);
}

// Whatever a server sends: the game starts with it, and all screens open.
TEST_F(AccountTest, NoRecordBreaksTheGame) {
  DataUserInfor record = DataUserInfor::withSave();
  record.userId = "other";
  const Json sent = parseJson(record.userPlayerPrefs);
  for (const char* odd : {"null", "-1", "2147483647", "-9000000000000000000", "1e300", R"("x,")", "[]",
                          R"([-1, 2147483647, 1e300, "1,x", null])", R"(["2147483647,-5,"])", "{}", "true"}) {
    SCOPED_TRACE(odd);
    Json prefs = sent;
    // others holds keys of its own, so it stays an object and its entries are replaced one by one.
    for (auto& [name, value] : prefs.items())
      if (name != "others") value = parseJson(odd);
    for (auto& [key, value] : settings().all())
      if (cloudSave::carries(key)) prefs["others"][key] = parseJson(odd);
    record.userPlayerPrefs = prefs.dump();
    ASSERT_TRUE(record.check());
    record.SynData();
    auto loading = loadScene("Scenes/Game");
    for (int i = 0; i < 600 && !loading->done && !loading->failed; ++i) frames(1);
    ASSERT_TRUE(loading->done);
    for (auto& [name, value] : enumNames(typeid(UIName)))
      if (screenAsset(UIName(value)) && UIManager::IsBuilt(UIName(value))) {
        SCOPED_TRACE(name);
        EXPECT_NO_THROW(screens().ShowUI(UIName(value)));
        frames(2);
        screens().HideUI(UIName(value));
      }
    EXPECT_NO_THROW(DataUserInfor::withSave());
  }
}
TEST_F(AccountTest, OnlyFilesThatAFeatureEnteredAreWrittenOrSent) {
  files::remove("gift_code_cache.xyz");
  // One name that a feature entered and one that none did. The first is written at the next start,
  // the second isn't written at all.
  cloudSave::apply(parseJson(R"({"others": {"event_collection_1.sh": "evil", "gift_code_cache.xyz": "{}"}})"));
  EXPECT_FALSE(files::exists("gift_code_cache.xyz")) << "before the settings are saved, a kill would leave him another player's";
  loadScene("Scenes/Game");  // the next start
  frames(300);
  EXPECT_TRUE(files::exists("gift_code_cache.xyz"));
  EXPECT_FALSE(files::exists("event_collection_1.sh"));
  // The byte 0xff can't occur in UTF-8, so this content can't go into the record as plain text;
  // making the record has to cope with it.
  files::write("gift_code_cache.xyz", S_BinaryU::wrap("\xff"));  // a failing disk
  EXPECT_NO_THROW(DataUserInfor::withSave());
}
