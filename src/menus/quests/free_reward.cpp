// A button that gives the same reward for each film. Remote configuration says on which screens it stands.
#include "base/lower_case.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/fir_helper.h"
#include "ui/ui_name.h"
#include "ui/watch_film.h"

// Shows or hides its object by a configured list of screens, both on enabling and when the
// configuration arrives. Enabling also works out the reward at the player's level and writes its
// amount on the button. A tap starts the film, and its callback moves the quests on and grants the
// gifts.
class FreeReward : public Component {
 public:
  UIName showWhere = UIName::None;
  std::string logWhere = "main_ui";
  GiftData rewardItem;

  void onCreate() override {
    FIRhelper::CBGetconfig.listen(*this, [this] { showIfListed(); });  // it may come late
  }
  void onEnable() override {
    showIfListed();
    now = formulas::goldOfLevel({rewardItem});
    object->child("Amount")->get<Label>()->text = "+" + std::to_string(now[0].amount);
  }
  void onStart() override {
    object->child("Icon")->get<Image>()->picture = rewardItem.Icon();
    object->child("Watch")->get<Button>()->click.listen(*this, [this] {
      // The gifts are copied at the tap, so the film pays what the button showed even if now is
      // worked out again meanwhile.
      watchFilm(logWhere.c_str(), [gifts = now] {
        QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::WatchAdsGem);
        QuestManager::AddDailyQuestProgress(DailyQuestType::WATCH3ADS);
        DataManager::ReceiveGift(true, false, NameCtrl::FreeReward, {}, gifts);
      });
    });
  }

 private:
  void showIfListed() {
    std::string screens = "," + ConfigStats::cfShowFreeReward.get();
    object->setActive(screens.find("," + lowerCase(nameOf(showWhere)) + ",") != screens.npos);
  }
  Gifts now;  // at the player's level
};
COMPONENT(FreeReward, Component, showWhere, logWhere, rewardItem)
