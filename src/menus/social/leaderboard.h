// One of the rankings as a list, with the player among the others and once more below it.
#pragma once
#include "engine/core/object.h"
#include "engine/draw/picture.h"
#include "rankings/rankings.h"

class RecycleList;

// A row of Prefabs/UI/LeaderboardRow. Place 0 is unknown, 101 beyond those that are ranked.
void fillRankRow(Object& row, int place, const std::string& country, const std::string& name, Picture icon, int score);

class Leaderboard : public Component {
 public:
  Ref<RecycleList> rankScrollView;
  Ref<Object> user, notConnect;
  bool isHeard = false;  // the server answered, the last time

  void ask(const std::vector<EClickRankType>& types);  // the server, for 4 s at most; what is known shows then
  void TruthRanking(EClickRankType type);
  void onDisable() override;

 private:
  void answered();
  EClickRankType stateRank = EClickRankType::RANK_LEVEL;
};
