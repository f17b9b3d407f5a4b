// The best players of the world: by campaign level, power, survived waves and damage to bosses. The server tells them once a day at most;
// what it told is kept.
#pragma once
#include <functional>
#include <string>
#include <vector>

enum class EClickRankType { RANK_LEVEL, RANK_POWER, RANK_SURVIVAL, RANK_BOSSMODE };

struct Infor {  // a player; names and order as they are sent
  std::string userId, name, country;
  int power = 0, level = 0, highscore_survival = 0, highscoreBoss = 0;

  bool check();
};
struct PlayerDataRank {
  int top_global = 0, top_country = 0, status = 0;
  std::vector<Infor> data;  // the best first

  bool check();
};

namespace rankings {
PlayerDataRank known(EClickRankType type);  // an empty one when none ever came
void request(EClickRankType type, std::function<void(bool isHeard)> callBack = {});
}  // namespace rankings
