// The best players of the world, in four rankings.
#include "engine/ui/button.h"
#include "menus/social/leaderboard.h"
#include "ui/ui_base.h"

class RankPopup : public UIBase {
 public:
  Ref<Tabs> listButtons;  // in the order of EClickRankType
  Ref<Leaderboard> board;

  void SetUp() override {
    UIBase::SetUp();
    listButtons->changed.listen(*this, [this](int tab) { board->TruthRanking(EClickRankType(tab)); });
  }
  void Show() override {
    UIBase::Show();
    listButtons->select(0);
    // Has to come before the check below, as it sets notConnect, which is active while no other
    // player is known for this ranking.
    board->TruthRanking(EClickRankType::RANK_LEVEL);
    // The first showing asks the server in any case, a later one only if the level ranking is
    // still empty.
    if (std::exchange(isLoadRank, true) && !board->notConnect->active()) return;
    using enum EClickRankType;
    board->ask({RANK_LEVEL, RANK_POWER, RANK_SURVIVAL, RANK_BOSSMODE});
  }

 private:
  bool isLoadRank = false;
};
COMPONENT(RankPopup, UIBase, listButtons, board)
