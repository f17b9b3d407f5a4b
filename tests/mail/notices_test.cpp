/*
 * Checks which short notices reach the player and when, by setting the clock and asking for them
 * as the game does. A request needs some frames before its answer is stored; then the one that is
 * current can be taken, once. The other tests fill the store directly, or replace the table from
 * which the server writes its notices.
 */
#include "mail/notices.h"

#include <filesystem>
#include <fstream>

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "sdk/languages.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

constexpr int64_t kMidnight = 1'749'945'600'000;  // Sunday, 15 June 2025; a fleet comes on Monday

class Notices : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    clocks().utc = kMidnight + kDay + 5 * kHour;
  }
  // Taking a notice uses it up, so a second call at the same hour shows whether it would be told
  // again. An empty title means that there was none.
  std::string title() {
    notices::request();
    frames(5);
    auto notice = notices::take();
    return notice ? notice->title : "";
  }
};

TEST_F(Notices, EachIsToldOnceInThePlayersLanguageAndInItsTime) {
  clocks().utc = kMidnight + kDay + 3 * kHour;
  EXPECT_EQ(title(), "") << "the fleet comes in an hour";
  clocks().utc += kHour;
  MutilLanguage::Instance().languageCode4mutil = "vi";
  EXPECT_EQ(title(), "Cánh buồm nơi chân trời");
  clocks().utc += kHour;
  EXPECT_EQ(title(), "") << "the server still sends it";

  // The words are JSON inside a string that is itself inside JSON, hence the doubled quoting.
  notices::add({{{7, clocks().utc + 5000, R"([{"languageCode":"default","eventlanguage":"{\"title\":\"A\",\"text\":\"b\"}"}])"}}});
  ASSERT_GE(notices::current(), 0);
  // At exactly its end time a notice no longer counts.
  clocks().utc += 5000;
  EXPECT_EQ(notices::current(), -1) << "over";
  notices::add({{{7, clocks().utc + 5000, "[]"}}});
  EXPECT_EQ(notices::current(), -1) << "a known one doesn't come again";
  notices::add({{{8, clocks().utc + 5000, "[]"}, {9, clocks().utc + 5000, "nonsense"}}});
  EXPECT_FALSE(notices::take()) << "nothing to say";
}

TEST_F(Notices, TheNewestStay) {
  FileCacheNotiServer all;
  // Of the ids 0 to 200 the last 21 stay, 180 to 200, still in their order.
  for (int id = 0; id < 201; ++id) all.listNoti.push_back({id, clocks().utc + 5000, "", false});
  all.UpdateData();
  ASSERT_EQ(all.listNoti.size(), 21u);
  EXPECT_EQ(all.listNoti[0].idNoti, 180);
}

// Over a year and a half each comes, in all languages.
TEST_F(Notices, OfTheTableAllHaveTheirDay) {
  std::set<int> told;
  for (int day = 0; day < 550; ++day, clocks().utc += kDay) {
    notices::request();
    frames(5);
    for (const NotiFromServer& notice : notices::load().listNoti)
      if (!notice.notiContents.empty()) {
        EXPECT_EQ(notice.languages().size(), MutilLanguage::all().size()) << notice.idNoti;
        // The same entry comes back under other ids, and the last two digits tell which one it is.
        // The set therefore grows to the size of the table.
        told.insert(notice.idNoti % 100);
      }
  }
  EXPECT_EQ(told.size(), readAssetJson("Tables/notices").size());
}

TEST_F(Notices, OneThatIsAddedWhileTheServerRunsCountsAtOnce) {
  // The assets' folder is put back even when a check leaves the test early, and before the
  // temporary folder is deleted.
  struct Own {
    std::string before = assetFolder();
    TemporaryFolder folder;
    Own() {
      std::filesystem::copy(before + "/Tables", folder.path + "/Tables");
      setAssetFolder(folder.path);
    }
    ~Own() { setAssetFolder(before); }
  } own;
  auto write = [&](const std::string& text) { std::ofstream(own.folder.path + "/Tables/notices.json") << text; };
  write("[]");
  EXPECT_EQ(title(), "");
  // The clock stands on 16 June, so this date is today's.
  write(R"([{ "id": 50, "date": "06-16", "texts": { "default": { "title": "Rest", "text": "Tonight." } } }])");
  clocks().utc += kHour;
  EXPECT_EQ(title(), "Rest");
  // What was logged so far is thrown away, so that the error found below belongs to the next
  // table.
  takeErrors();
  // 51 has no words, 52 a date without its leading zero and 53 an event that doesn't exist. Only
  // 54 is in order, and it must still come.
  write(R"([{ "id": 51, "event": "caravan" }, { "id": 52, "date": "6-16", "texts": { "default": { "title": "Never", "text": "." } } },
            { "id": 53, "event": "wintr", "texts": { "default": { "title": "Never", "text": "." } } },
            { "id": 54, "date": "06-16", "texts": { "default": { "title": "New", "text": "Bolts." } } }])");
  clocks().utc += kHour;
  EXPECT_EQ(title(), "New") << "the others' mistakes are their own";
  EXPECT_NE(takeErrors().find("notice 52"), std::string::npos);
}
