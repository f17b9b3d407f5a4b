// What there is to play besides the raid of the home screen's big button.
#include "account/account.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "ui/badges.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

// The functions ending in From() give the campaign level a mode needs. Click handlers and lock
// markers both compare with them, so a locked mode refuses its tap exactly while its marker shows.
class ModeUI : public UIBase {
 public:
  Ref<Button> ButtonAdventure, ButtonSurvival, ButtonBossFight, ButtonCommander, ButtonMazeOfDeath;
  Ref<Label> level;
  Ref<Object> lockBoss, lockSurvival, lockModeCommander, lockMaze;
  Ref<Object> tutorialCommander, hint;  // the others darken, and a hand points at the lane battle, once

  void UpdateUI();

  void SetUp() override;
  void Show() override;
  void RefreshUI() override { UpdateUI(); }

 private:
  void ClickButtonSurvival();
  void OnClickBtnModeCommander();
  void TutorialCommander(bool points);
};

COMPONENT(ModeUI, UIBase, ButtonAdventure, ButtonSurvival, ButtonBossFight, ButtonCommander, ButtonMazeOfDeath, level, lockBoss,
          lockSurvival, lockModeCommander, lockMaze, tutorialCommander, hint)

static int bossesFrom() { return unlockLevel(UnlockFeature::BossMode); }
// Once the feature has opened the need drops to 0, so the mode stays open even for a campaign
// level below the unlock level. The maze follows the same rule.
static int survivalFrom() { return hasOpened(UnlockFeature::Survival) ? 0 : unlockLevel(UnlockFeature::Survival); }
static int commanderFrom() { return unlockLevel(UnlockFeature::Commander); }
static int mazeFrom() { return hasOpened(UnlockFeature::MazeOfDeath) ? 0 : unlockLevel(UnlockFeature::MazeOfDeath); }

static const EnterBadge modeBadge(UIName::MODE_SLT, [] { return hasBadge(UIName::BossMap) || hasBadge(UIName::ADVENTURE_MAP_UI); });

void ModeUI::SetUp() {
  UIBase::SetUp();
  // The needed level is asked for at each tap and not once in SetUp(), because it can change while
  // the screen exists.
  auto leadsTo = [this](Button& button, UIName screen, int (*from)()) {
    button.click.listen(*this, [this, screen, from] {
      if (campaignLevel() < from()) return;
      TutorialCommander(false);
      UIManager::Instance()->Open(screen, 0);
    });
  };
  leadsTo(*ButtonAdventure, UIName::ADVENTURE_MAP_UI, [] { return 0; });
  leadsTo(*ButtonBossFight, UIName::BossMap, bossesFrom);
  leadsTo(*ButtonMazeOfDeath, UIName::MazeOfDeath, mazeFrom);
  ButtonSurvival->click.listen(*this, [this] { ClickButtonSurvival(); });
  ButtonCommander->click.listen(*this, [this] { OnClickBtnModeCommander(); });
}
void ModeUI::Show() {
  UIBase::Show();
  UpdateUI();
  bool isNew = campaignLevel() >= commanderFrom() && !DataManager::TutorialCM;
  // Set as the hint appears, not when the player follows it, so leaving the screen uses the hint
  // up as well.
  if (isNew) DataManager::TutorialCM = true;
  TutorialCommander(isNew);
}
void ModeUI::TutorialCommander(bool points) {
  for (Ref<Object> part : {tutorialCommander, hint}) part->setActive(points);
}

void ModeUI::UpdateUI() {
  // The campaign level may run past the last one: with a maximum of 100, a record of 101 still
  // reads 100.
  UIExtention::SetText(level.get(), "campaign_level_x", {std::to_string(std::clamp(campaignLevel(), 0, ConfigStats::MaxLevel.get()))});
  auto lock = [](Object& marker, int from) {
    // For a mode that needs level 8 the marker shows at 7 and goes at 8, the level at which the
    // click handlers let the player through.
    marker.setActive(campaignLevel() < from);
    UIExtention::SetText(marker.getInChildren<Label>(), "campaign_level_x", {std::to_string(from)});
  };
  lock(*lockBoss, bossesFrom());
  lock(*lockSurvival, survivalFrom());
  lock(*lockModeCommander, commanderFrom());
  lock(*lockMaze, mazeFrom());
  ButtonAdventure->object->child("Badge")->setActive(hasBadge(UIName::ADVENTURE_MAP_UI));
  ButtonBossFight->object->child("Badge")->setActive(hasBadge(UIName::BossMap));
  // Survival isn't in this list because it starts a run instead of opening a screen.
  for (auto& [button, screen] :
       {std::pair{ButtonAdventure, UIName::ADVENTURE_MAP_UI}, {ButtonBossFight, UIName::BossMap}, {ButtonMazeOfDeath, UIName::MazeOfDeath}})
    button->object->setActive(UIManager::IsBuilt(screen));
}

void ModeUI::ClickButtonSurvival() {
  if (campaignLevel() < survivalFrom()) return;
  // Payment comes after the level check and before any screen is closed, so a refusal leaves
  // everything as it was.
  if (!GameManager::PayForRun(GameMode::SURVIVAL)) return;
  UIManager::Instance()->HideAll();  // two fingers may have opened more than this
  GameManager::Instance()->PlayMode(GameMode::SURVIVAL, GameRes::GetLevel(Level_type::Survival), true);
  Hide();
}

// The others know him by his account.
void ModeUI::OnClickBtnModeCommander() {
  if (campaignLevel() < commanderFrom()) return;
  TutorialCommander(false);
  // The tap ends with the sign-in; nothing here opens the lane battle afterwards.
  if (!DataManager::IsLogin()) return account::signIn();
  UIManager::Instance()->Open(UIName::MODE_COMMANDER, 3);
  Hide();
}
