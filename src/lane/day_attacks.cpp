/*
 * Has a second process of the game fight one lane match and brings its record back. begin()
 * empties the folder, writes the two players and a short script into it and starts the process;
 * isFought() tells whether that has ended, and ends it after kLongest; take() waits, reads the
 * record and removes the folder. Once a process has started, begin() refuses another match until
 * take() has run.
 */
#include "lane/day_attacks.h"

#include <filesystem>

#include "base/cache_file.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/state/files.h"

static const std::string kFolder = "lane-attack";
static constexpr double kLongest = 30;  // seconds; it takes about one
// The name brings its own slash; an empty one gives the folder itself, as removeFolder() needs it.
static std::string pathOf(const std::string& name) { return files::folder() + "/" + kFolder + name; }
static void removeFolder() {
  std::error_code error;
  std::filesystem::remove_all(pathOf(""), error);
}

bool DayAttack::begin(const DataUserInfor& attacker, const DataUserInfor& defender) {
  if (game.empty() || isBegun) return false;
  // Else a record left from an earlier match could be taken for this one's when the process fails.
  removeFolder();
  RecordDataMatchCM match{.data = {}, .Users = {attacker, defender}};
  match.SaveByte();
  constexpr const char* kPlay = "until screen MAIN 60\nset tutorial_control 1\nlane 1 given\nuntil lane over 999\n";
  if (!S_BinaryU::SaveClassData(match, kFolder + "/" + kPlayers) || !files::write(kFolder + "/play.txt", kPlay)) return false;
  began = realTime();
  uint32_t seed = uint32_t(std::hash<std::string>()(attacker.userId + defender.userId)) + uint32_t(clocks().utc / kDay);
  return isBegun =
             process.start(game, {"--robot", pathOf("/play.txt"), "--data", pathOf(""), "--seed", std::to_string(std::max(1u, seed))});
}
bool DayAttack::isFought() {
  if (process.running() && realTime() - began > kLongest) process.end();
  return !process.running();
}
std::optional<RecordDataMatchCM> DayAttack::take(int64_t time) {
  process.wait(kLongest);
  isBegun = false;
  auto fought = S_BinaryU::LoadClassData<FileCacheRecordDataMatchCM>(kFolder + "/file_cache_record_match_cm.rrsqw");
  removeFolder();
  if (!fought || !fought->check() || fought->record.empty()) {
    logWarning("the attack of the day couldn't be fought");
    return std::nullopt;
  }
  RecordDataMatchCM match = fought->record.back();
  match.timeStartGame = time;
  match.SaveByte();
  return match;
}
