/*
 * Reads two lists of numbers, joins them row by row into boss strengths, and on the deed "Read"
 * hands them to useBossStats and logs them. A file that can't be opened, a line that is no number
 * or lists of different length end the reading with a warning, and the rows from before stay. Two
 * further components take part in none of this.
 */
#include "prototypes/workshop/boss_stats.h"

#include <charconv>
#include <fstream>
#include <optional>

#include "engine/core/log.h"
#include "events/event_data.h"

COMPONENT(Test_Read_WriteTxt, Component)

static std::optional<std::vector<int>> numbersIn(const char* file) {
  std::ifstream in(file);
  if (!in) {
    logWarning(std::string(file) + " can't be read");
    return {};
  }
  std::vector<int> numbers;
  for (std::string line; std::getline(in, line);) {
    while (!line.empty() && std::isspace(uint8_t(line.back()))) line.pop_back();
    int number = 0;
    // Parsing stops at the first character that doesn't fit, so the end must be the line's end:
    // "12a" is refused, and so is an empty line.
    auto [end, error] = std::from_chars(line.data(), line.data() + line.size(), number);
    if (error != std::errc() || end != line.data() + line.size()) {
      logWarning(std::string(file) + ", line " + std::to_string(numbers.size() + 1) + ": \"" + line + "\" is no number");
      return {};
    }
    numbers.push_back(number);
  }
  return numbers;
}

bool Test_Read_WriteTxt::ReadFromTheFile() {
  constexpr int kLevelsEach = 4;
  auto damage = numbersIn("DataBossDamage.txt"), health = numbersIn("DataBossHealth.txt");
  if (!damage || !health) return false;
  if (damage->size() != health->size()) {
    logWarning("DataBossDamage.txt and DataBossHealth.txt differ in length");
    return false;
  }
  std::vector<BossStatData> rows;
  for (size_t i = 0; i < damage->size(); ++i) {
    // The third row, i = 2, becomes "Level 12 Boss 3".
    std::string boss = std::to_string(i + 1), level = std::to_string(kLevelsEach * (i + 1));
    rows.push_back({"Level " + level + " Boss " + boss, (*damage)[i], (*health)[i]});
  }
  bossStatsDatas = std::move(rows);
  return true;
}

std::vector<Deed> Test_Read_WriteTxt::deeds() {
  return {{"Read", [this] {
             if (!ReadFromTheFile()) return;
             useBossStats(bossStatsDatas);
             for (const BossStatData& row : bossStatsDatas)
               logInfo(row.Level + ": health " + std::to_string(row.heath) + ", damage " + std::to_string(row.damage));
           }}};
}

// Places for event data that a scene brings along.
class Cheat_SetupEventData : public Component {};
COMPONENT(Cheat_SetupEventData, Component)

class Cheat_SetupEventRanking : public Component {
 public:
  EventRank eventRank;
};
COMPONENT(Cheat_SetupEventRanking, Component, eventRank)
