/*
 * Changes the configured list while the quest menu is already open, and expects its film button to
 * appear and vanish with the matching entry.
 */
#include "data/config_stats.h"
#include "sdk/fir_helper.h"
#include "tests/ui/game_scene.h"

TEST_F(GameSceneTest, TheFreeFilmFollowsConfigurationThatComesLate) {
  UIBase& quests = screens().ShowUI(UIName::DAILY_QUEST);
  for (const char* listed : {"main,", "main,daily_quest,", ""}) {
    ConfigStats::cfShowFreeReward = listed;
    FIRhelper::CBGetconfig();
    frames(2);
    EXPECT_EQ(quests.object->child("Film")->active(), std::string(listed).ends_with("quest,")) << listed;
  }
}
