// Boosters in battle: a button for each kind that the player has, with how many are left and the reload of its skill.
#include "battle/battle.h"
#include "battle/level/battle_mode.h"
#include "battle/player/helper_skills.h"
#include "battle/player/player_controller.h"
#include "battle/run/boosters_along.h"
#include "data/gift_data.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/game_res.h"
#include "ui/ui_manager.h"

class BoosterButtonUI : public Component {
 public:
  RewardType boosterType = RewardType::ITEM_HP;
  Ref<Button> boosterButton;
  Ref<Image> icon, fillBar;
  Ref<Label> txtAmount;

  void onStart() override {
    icon->picture = ItemData::GetIcon(boosterType);
    boosterButton->click.listen(*this, [this] { OnClickBooster(); });
  }
  void onFrame(float) override {
    int left = count();
    boosterButton->object->setActive(left > 0 && currentMode().isRaid);
    if (!boosterButton->object->active()) return;
    txtAmount->text = std::to_string(left);
    HelperSkills* skills = helpers();
    // The dial fills as the reload runs down: 0.25 remaining shows 0.75. It is empty while there
    // is no living tank.
    fillBar->amount = skills ? std::clamp(1 - skills->GetTimeRemain(skill()), 0.0f, 1.0f) : 0;
  }

 private:
  static HelperSkills* helpers() {
    // Looked up on each call, because a revive replaces the player and a kept pointer would go
    // stale.
    auto player = battle.Player;
    return player && !player->isDeath ? player->object->getInChildren<HelperSkills>() : nullptr;
  }
  SkillHelp skill() const {
    return boosterType == RewardType::ITEM_SHIELD ? SkillHelp::Shield
           : boosterType == RewardType::ITEM_HP   ? SkillHelp::RepairKit
                                                  : SkillHelp::AirStrike;
  }
  // What was taken along and what is in stock count as one number: 1 along and 2 in stock show 3.
  int count() const { return boostersAlong::count(boosterType) + GameRes::getRes(boosterType); }
  // Uses the player unchecked: call it after helpers() has found one, as OnClickBooster does.
  bool isWasted() const { return boosterType == RewardType::ITEM_HP && battle.Player->currentHealth >= battle.Player->maxHealth; }

  void OnClickBooster() {
    HelperSkills* skills = helpers();
    if (!skills || count() <= 0 || battle.gameState() != GameState::PLAYING) return;
    if (isWasted()) return UIManager::Instance()->ShowToast("health_is_full");
    // Those taken along go first; the stock pays just when use() reports that none was left there.
    if (!boostersAlong::use(boosterType)) GameRes::AddRes(boosterType, -1, "use_item");
    skills->PressSkill(skill());
  }
};
COMPONENT(BoosterButtonUI, Component, boosterType, boosterButton, icon, fillBar, txtAmount)
