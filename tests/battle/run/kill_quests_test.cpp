// Which quests a kill advances.
#include "data/quests.h"
#include "tests/battle/run_fixture.h"

using KillQuests = RunTest;

// Quest progress is kept from one case to the next, so each is measured as a difference. The
// sapper and the urchin expect 0 for both quests, and the boss advances the quest for bosses but
// not the one for enemies.
TEST_F(KillQuests, EachKindAdvancesItsOwnAndOnce) {
  start(GameMode::ADVENTURE, 2);
  struct Case {
    const char* unit;
    int enemies, bosses;
  };
  for (const Case& c : {Case{"Enemies/Scout", 1, 0}, {"Enemies/Sapper", 0, 0}, {"Air/Urchin", 0, 0}, {"Bosses/Rhino", 0, 1}}) {
    SCOPED_TRACE(c.unit);
    auto sum = [] {
      return std::pair(QuestManager::GetDailyQuestProgress(DailyQuestType::KILLENEMY),
                       QuestManager::GetDailyQuestProgress(DailyQuestType::KILLBOSS));
    };
    auto before = sum();
    Template unit = Template::named("Units/" + std::string(c.unit));
    auto& enemy = *instantiate(unit, player().object->position() + vec2(20, 3), 0, map().object).get<BaseTank>();
    frames(2);
    // A second Death on the same unit must not count again.
    for (int twice = 0; twice < 2; ++twice) enemy.Death(true);
    EXPECT_EQ(sum(), std::pair(before.first + c.enemies, before.second + c.bosses));
  }
}
