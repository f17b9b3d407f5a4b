// A panel that gives the same reward for each film. Remote configuration, which may come late, says on which screens it stands.
#include "base/lower_case.h"
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/reward_popups.h"
#include "ui/ui_name.h"

class FreeReward : public Component {
 public:
  Ref<Object> panel;  // below this object, which is never hidden itself: it would not wake again
  UIName showWhere = UIName::None;
  std::string logWhere = "main_ui";
  GiftData rewardItem;

  void onStart() override {
    panel->child("Icon")->get<Image>()->picture = rewardItem.Icon();
    panel->child("Amount")->get<Label>()->text = "+" + std::to_string(rewardItem.amount);
    panel->child("Watch")->get<Button>()->click.listen(*this, [this] {
      watchFilm(logWhere.c_str(), [gift = rewardItem] {
        QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::WatchAdsGem);
        QuestManager::AddDailyQuestProgress(DailyQuestType::WATCH3ADS);
        DataManager::ReceiveGift(true, false, NameCtrl::FreeReward, {}, {gift});
      });
    });
  }
  void onEnable() override {
    std::string screens = "," + ConfigStats::cfShowFreeReward.get();
    panel->setActive(screens.find("," + lowerCase(nameOf(showWhere)) + ",") != screens.npos);
  }
};
COMPONENT(FreeReward, Component, panel, showWhere, logWhere, rewardItem)
