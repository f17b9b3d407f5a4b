// One of the rankings as a list, with the player among the others and once more below it.
#pragma once
#include "engine/core/object.h"
#include "rankings/rankings.h"

class RecycleList;

class Leaderboard : public Component {
 public:
  Ref<RecycleList> rankScrollView;
  Ref<Object> user, notConnect;

  void ask(const std::vector<EClickRankType>& types);  // the server, for 4 s at most; what is known shows then
  void TruthRanking(EClickRankType type);
  void onDisable() override;

 private:
  void answered();
  EClickRankType stateRank = EClickRankType::RANK_LEVEL;
};
