// The maze: stage after stage a boss. Any stage can be looked at; the fight is always for the one that the player has reached.
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/skeleton_view.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

// Keeps two positions apart: idxBoss is the stage being looked at, GetIdxBossMoD the one the
// player has reached. Every change of view goes through selectBoss, which redraws the whole
// screen; Show starts at the reached stage.
class UIMazeOfDeath : public UIBase {
 public:
  Ref<Button> btnBack, btnNext, btnAttack;
  Ref<SkeletonView> skeletonGraphic;
  Ref<Label> bossName, stage;
  Ref<RewardListUI> rewards;
  Ref<Object> reached;  // this is where the player stands

  void SetUp() override {
    UIBase::SetUp();
    btnBack->click.listen(*this, [this] { selectBoss(idxBoss - 1); });
    btnNext->click.listen(*this, [this] { selectBoss(idxBoss + 1); });
    btnAttack->click.listen(*this, [] {
      // Read at the click and from the reached stage, not from idxBoss, so leafing through the
      // stages doesn't change the fight.
      int boss = mazeStages().at(size_t(DataManager::GetIdxBossMoD())).bossId;
      UIManager::Instance()->HideAll();
      GameManager::Instance()->PlayMode(GameMode::MazeOfDeath, boss + 1, false);
    });
  }
  void Show() override {
    UIBase::Show();
    selectBoss(DataManager::GetIdxBossMoD());
  }

 private:
  void selectBoss(int index) {
    int last = int(mazeStages().size()) - 1;
    // The buttons simply pass idxBoss - 1 or + 1; the clamp keeps the index inside the table.
    idxBoss = std::clamp(index, 0, last);
    const DataMazeOfDeath& data = mazeStages()[size_t(idxBoss)];
    const BossData& boss = bosses().at(size_t(data.bossId));
    skeletonGraphic->become(SkeletonData::named(boss.bossSkeletonDir), boss.animName);
    UIExtention::SetText(bossName.get(), boss.name);
    UIExtention::SetText(stage.get(), "stage_x", {std::to_string(idxBoss + 1)});
    rewards->Initialized(data.rewards, false);
    int mine = DataManager::GetIdxBossMoD();
    reached->setActive(idxBoss == mine);
    // Away from his own stage the button names the one that will be fought: looking at stage 3
    // while standing at index 6, he reads 7.
    UIExtention::SetText(btnAttack->getInChildren<Label>(), idxBoss == mine ? "fight" : "maze_fight_x", {std::to_string(mine + 1)});
    btnBack->object->setActive(idxBoss > 0);
    btnNext->object->setActive(idxBoss < last);
  }
  int idxBoss = 0;
};
COMPONENT(UIMazeOfDeath, UIBase, btnBack, btnNext, btnAttack, skeletonGraphic, bossName, stage, rewards, reached)
