#include "mail/notices.h"

#include "engine/core/time.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"

static const ServerAnswer some{
    "/api/tank/notiServer", [](const ServerQuestion&) {
      return std::string(
          R"({"listNoti":[{"idNoti":7,"timeEnd":1750000001000,"notiContents":"[{\"languageCode\":\"default\",\"eventlanguage\":\"{\\\"a\\\":\\\"Hello\\\"}\"}]"}]})");
    }};

class Notices : public PlayerTest {};

TEST_F(Notices, AreFetchedOnceAndEndInTime) {
  clocks().utc = 1'750'000'000'000;
  notices::request();
  frames(5);
  ASSERT_EQ(notices::current(), 0);
  std::string language = "vi";
  EXPECT_EQ(notices::load().GetCurDic(0, language)["a"], "Hello");
  EXPECT_EQ(language, "default");
  clocks().utc += 1000;
  EXPECT_EQ(notices::current(), -1);
  notices::add({{{7, clocks().utc + 5000, "[]"}}});
  EXPECT_EQ(notices::current(), -1) << "a known one doesn't come again";
}
TEST_F(Notices, TheNewestStay) {
  FileCacheNotiServer all;
  for (int id = 0; id < 201; ++id) all.listNoti.push_back({id, clocks().utc + 5000, "", false});
  all.UpdateData();
  ASSERT_EQ(all.listNoti.size(), 21u);
  EXPECT_EQ(all.listNoti[0].idNoti, 180);
}
