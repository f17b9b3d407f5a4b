#include "lane/day_attacks.h"

#include <fstream>

#include "base/cache_file.h"
#include "engine/app/robot.h"
#include "engine/core/json.h"
#include "lane/commander.h"

namespace {
struct LaneCard {
  RewardType tank{};
  int step = 0;
  bool defends = false;
};
struct LaneAttack {
  int seed = 0, steps = 0;
  bool isWon = false;
  std::vector<DataTankInfor> attacker, defender;
  std::vector<LaneCard> cards;
};
}  // namespace
RECORD(LaneCard, tank, step, defends)
RECORD(LaneAttack, seed, steps, isWon, attacker, defender, cards)

static void arm(DataUserInfor& user, const std::vector<DataTankInfor>& tanks) {
  user.tanks = tanks;
  user.userTanks = MasterHelper::JsonSerializeObject(tanks);
}
static const std::vector<LaneAttack>& dayAttacks() {
  static std::vector<LaneAttack> all;
  if (all.empty()) fromJson(all, readAssetJson("Tables/lane-attacks"), "Tables/lane-attacks.json");
  return all;
}
RecordDataMatchCM attackOfDay(int64_t day, DataUserInfor attacker, DataUserInfor defender, int64_t time) {
  const LaneAttack& fought = dayAttacks().at(size_t(day) % dayAttacks().size());
  arm(attacker, fought.attacker);
  arm(defender, fought.defender);
  RecordDataMatchCM match{.data = {},
                          .randSeed = fought.seed,
                          .timeStartGame = time,
                          .endFrame = uint32_t(fought.steps),
                          .idxUserWin = fought.isWon ? 0 : 1,
                          .Users = {attacker, defender}};
  for (const LaneCard& card : fought.cards)
    match.actions.push_back({uint8_t(card.defends), uint32_t(card.step), card.tank, card.defends ? -1 : 1});
  match.SaveByte();
  return match;
}

// "lane 12 beginner", then "keepattacks": the last twelve matches become the table. To be done again when tanks have changed much.
[[maybe_unused]] static const bool dayAttackWords = [] {
  Robot::teach("keepattacks", [](const Robot::Words&) {
    std::ofstream file("assets/Tables/lane-attacks.json");
    file << "// Attacks on the player in the lane battle, one for each day in turn. Written by the robot: tests/robot/README.md.\n";
    const char* before = "[";
    for (const RecordDataMatchCM& match : DataMG_ModeCommander::Instance()->history().record) {
      LaneAttack fought{match.randSeed, int(match.endFrame), match.idxUserWin == 0, *match.Users[0].tanks, *match.Users[1].tanks, {}};
      for (const ActionUserInGame& action : match.actions)
        fought.cards.push_back({action.tanktype, int(action.idxFrame), action.idxUser == 1});
      file << std::exchange(before, ",") << "\n  " << toJson(fought).dump();
    }
    file << "\n]\n";
  });
  return true;
}();
