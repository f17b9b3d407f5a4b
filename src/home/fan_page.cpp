// Leads to the game's page on a social network.
#include "base/saved.h"
#include "data/quests.h"
#include "engine/outside/device.h"
#include "engine/ui/button.h"

// A tap counts towards the achievement first and then opens the address. Without an address the
// object switches itself off whenever it is enabled.
class FanPage : public Component {
 public:
  void onCreate() override {
    get<Button>()->click.listen(*this, [] {
      QuestManager::AddAchievementProgress(AchievementType::FOLLOWFANPAGE);
      device::openAddress(QuestManager::fanPageUrl);
    });
  }
  void onEnable() override {
    if (QuestManager::fanPageUrl.get().empty()) object->setActive(false);
  }
};
COMPONENT(FanPage, Component)
