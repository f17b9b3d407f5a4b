/*
 * Draws the state of the battle over the field and keeps it fresh in two ways. Show resets the
 * displays for a new run, and onFrame then polls kills, wave and boss clock, while pickups, boss
 * health and the boss's entrance are pushed in from outside by calls and events. Where
 * countsDamage holds, the boss bar fills with the damage done and a clock runs down to a loss;
 * elsewhere the bar empties with his health. The counters of pickups rest on one shared order:
 * gold first in collected, then the event items as the list shows them.
 */
#include "battle/hud/gameplay_ui.h"

#include "battle/level/battle_mode.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/presentation/camera_controller.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "battle/units/base_tank.h"
#include "battle/units/enemy_death.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "events/event_manager.h"
#include "sdk/country_codes.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/celebration.h"
#include "ui/just_opened.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

RECORD(RaidPanel, panel, name, avatar, frame, flag)
COMPONENT(GameplayUI, UIBase, hpBoss, infoLevel, inputObj, warning, inforUser, hpBossFill, chestIcon, timeText, healthText, txtEnemyKill,
          txtLevel, txtChest, goldDrop, rootCollection, ButtonPause, bossChestIcon, bossNames)

static bool countsDamage() { return currentMode().bossReturns; }

// Gives null when there is no screen manager or it yields no gameplay screen, and the listeners
// below then drop the event.
static GameplayUI* shown() {
  UIManager* screens = UIManager::IfExists();
  return screens ? screens->GetUIActive<GameplayUI>(UIName::GAMEPLAY) : nullptr;
}
// Registered once, when the program starts, and bound to no screen. That is why each event looks
// the display up anew instead of keeping a pointer to it.
[[maybe_unused]] static const bool hears = [] {
  onBossIntro.listenForever([](BossIntro now) {
    if (GameplayUI* display = shown()) display->introduce(now);
  });
  onSecondChance.listenForever([] {
    if (GameplayUI* display = shown()) display->ContinueGame();
  });
  return true;
}();

void GameplayUI::SetUp() {
  UIBase::SetUp();
  ButtonPause->click.listen(*this, [this] { ClickButtonPause(); });
  onEnemyDeath.listen(*this, [this](Component& unit, auto&) {
    auto* tank = as<BaseTank>(&unit);
    // Other units die without touching the bar. After the boss's death it stays half a second
    // before it goes.
    if (tank && tank->type == TypeEnemy::BOSS) later("HideHealthBar", 0.5f, [this] { ActiveHpBoss(false); });
  });
}
void GameplayUI::Show() {
  UIBase::Show();
  bool isRaid = currentMode().isRaid;
  for (RaidPanel& side : inforUser) side.panel->setActive(isRaid);
  // The panels are filled by index, the player first and the opponent second, so a list of another
  // size is left as it is.
  if (isRaid && inforUser.size() == 2) {
    inforUser[0].show(myRaidUser());
    inforUser[1].show(raid().currentUserAttack);
  }
  infoLevel->setActive(isRaid || currentMode().endless);
  // No wave has this number, so the first showWave of a run always writes its text. As it isn't
  // above 0, it also keeps that first call from changing the song.
  shownWave = -1;
  if (isRaid) showLevel();
  showCollected(isRaid);
  ActiveWarning(false);
  ActiveInput(true);
  ActiveHpBoss(false);
  // It has a name so that Hide can cancel it. Without that, a screen left within 0.3 seconds would
  // still start the battle music over whatever comes next.
  later("Music", 0.3f, [] {  // the start of a run ends the menus'
    audio().PlayBattleBg();
  });
}
// Some opponents are harder to beat than the level's number tells.
void GameplayUI::showLevel() {
  const LevelManager& levels = *LevelManager::Instance();
  UIExtention::SetText(txtLevel.get(), "campaign_level_x", {std::to_string(levels.levelIndex)});
  ELevelDiff difficulty = levels.currentLeveDiff.dataType;
  if (difficulty != ELevelDiff::EASY)
    txtLevel->text += " · " + MutilLanguage::getStringWithKey(difficulty == ELevelDiff::HARD ? "hard" : "normal");
}
void GameplayUI::Hide(bool hasShowOutAnim) {
  cancel("Music");
  audio().StopMusicBackground();  // a jingle or the menus' follows
  UIBase::Hide(hasShowOutAnim);
}
void RaidPanel::show(const RaidUser& user) {
  name->text = user.name;
  avatar->picture = AvatarData::GetAvata(user.avaId);
  frame->picture = AvatarData::GetFrame(user.frameId);
  flag->picture = FlagManager::Instance().getFlagSprite(user.country, "us");
}

bool GameplayUI::isFight() const { return battle.gameState() == GameState::PLAYING; }
void GameplayUI::onFrame(float time) {
  GameplayCtrl& play = *GameplayCtrl::Instance();
  bool endless = currentMode().endless;
  txtEnemyKill->text = std::to_string(battle.enemyKill) + (endless ? "" : "/" + std::to_string(battle.enemyCount));
  // This runs in each frame, but showWave returns at once while the number is the same.
  if (endless) showWave(LevelManager::Instance()->GetWaveCount() + 1);
  // The clock runs only while the bar is up and the battle is being played. Show hides the bar and
  // introduce brings it back, so the boss's entrance costs no time.
  if (!countsDamage() || !hpBoss->active() || battle.gameState() != GameState::PLAYING) return;
  float& left = LevelManager::Instance()->timePlayBoss;
  // Stopping at exactly 0 is what makes the comparison with 0 below reliable.
  left = std::max(0.0f, left - time);
  char text[8];
  // Minutes are cut to two digits so that the text fits its eight bytes. Fractions are dropped: 90
  // seconds give 01:30, and 59.9 give 00:59.
  std::snprintf(text, sizeof text, "%02d:%02d", int(left) / 60 % 100, int(left) % 60);
  timeText->text = text;
  // The time stays at 0, so this is reached again in the next frame unless the state has left
  // PLAYING.
  if (left == 0) play.OnGameLose();
}

void GameplayUI::showWave(int wave) {
  constexpr int kWavesEachSong = 3;
  int before = std::exchange(shownWave, wave);
  if (before == wave) return;
  UIExtention::SetText(txtLevel.get(), "Wave_x", {std::to_string(wave)});
  // The song changes at waves 4, 7, 10 and so on, after three waves each. Wave 1 would fit the
  // remainder too, but before is still -1 then.
  if (before > 0 && wave % kWavesEachSong == 1) audio().ChangeBattleBg();
}

// --- what is picked up -------------------------------------------------------------------------------------------------------------------
void GameplayUI::showCollected(bool isRaid) {
  // Gold must stay at index 0, for counterOf takes that place for the label of its own and all
  // later ones for items of the list.
  collected.assign(1, {RewardType::GOLD, 0});
  goldDrop->text = "x0";
  goldDrop->object->parent()->setActive(isRaid);
  bool known = homeLeadsTo.contains(UIName::EVENT);  // a beginner would take it for scrap
  Gifts ofEvents = isRaid && known ? EventManager::eachInBattle(0, 0) : Gifts{};
  collected.insert(collected.end(), ofEvents.begin(), ofEvents.end());
  // Item i of the list belongs to collected[i + 1], because gold stands before it.
  rootCollection->show(int(ofEvents.size()), [&](Object& counter, int i) {
    counter.child("Icon")->get<Image>()->picture = ofEvents[size_t(i)].Icon();
    counter.child("Number")->get<Label>()->text = "x0";
  });
}
// Finds the object that holds both icon and number of a type. Null means that this run doesn't
// count the type, which is also how counts answers.
Object* GameplayUI::counterOf(RewardType type) const {
  for (size_t i = 0; i < collected.size(); ++i)
    if (collected[i].rewardType == type) return i == 0 ? goldDrop->object->parent() : &rootCollection->item(int(i) - 1);
  return nullptr;
}
void GameplayUI::SetTextCollection(RewardType type, int value) {
  Object* counter = counterOf(type);
  if (!counter) return;
  addGift(collected, {type, value});
  // The number shown is the total kept in collected, not the value that has just come in.
  for (const GiftData& each : collected)
    if (each.rewardType == type) counter->child("Number")->get<Label>()->text = "x" + std::to_string(each.amount);
  // A short pulse, up to 1.15 and back to 1. The second half holds a Ref of its own, since it
  // starts only when the first has ended.
  scaleTo(*counter, 1.15f, 0.06f).onEnd([shown = Ref<Object>(counter)] { scaleTo(*shown, 1, 0.12f); });
  if (type != RewardType::GOLD) return audio().PlayPickItemFx();
  sparkle("Effects/coin", *counter->child("Icon"), {}, 0.7f);
  audio().PlayCoinFx();
}
// Call it only after Show: until showCollected has put the gold in, collected is empty and even
// the fallback finds no counter.
vec2 GameplayUI::counterPlace(RewardType type) const {
  Object* counter = counterOf(type);
  if (!counter) counter = counterOf(RewardType::GOLD);  // its event began while the battle was loading
  return canvasToWorld(counter->child("Number")->get<Label>()->rect().middle());
}

// --- the boss ----------------------------------------------------------------------------------------------------------------------------
void GameplayUI::showBossHealth(int health, int maxHealth) {
  // With 30 of 100 health left, a mode that counts damage shows 70/100 and a bar at 0.7; the
  // others show 30 and 0.3. The division below uses at least 1, so a maximum of 0 does no harm.
  int shown = countsDamage() ? maxHealth - health : health;
  healthText->text = std::to_string(shown) + "/" + std::to_string(maxHealth);
  hpBossFill->amount = float(shown) / float(std::max(1, maxHealth));
}
void GameplayUI::UpdateHpBoss(bool isLerp, int currentHealth, int maxHealth) {
  // An older count would go on writing to the bar and overwrite the new value.
  tw_Health.stop();
  if (!isLerp) return showBossHealth(currentHealth, maxHealth);
  // The start is read back from the bar as a share of health, so a hit during a count goes on from
  // what is visible. In damage mode the share is turned round: a bar at 0.25 with a maximum of 200
  // starts from 150 health.
  float part = countsDamage() ? 1 - hpBossFill->amount : hpBossFill->amount;  // from what it shows now
  tw_Health = count(*this, float(int(part * float(maxHealth))), float(currentHealth), 0.5f, [this, maxHealth](float now) {
                showBossHealth(int(now), maxHealth);
              }).delay(0.1f);
}
void GameplayUI::ActiveHpBoss(bool isActive) {
  hpBoss->setActive(isActive);
  // Clock, chest and numbers belong to the timed fight alone. In the others the boss's name, the
  // last of bossNames, is shown instead, so that list must not be empty.
  bool timed = isActive && countsDamage();
  for (Object* part : {timeText->object, chestIcon->object, healthText->object}) part->setActive(timed);
  bossNames.back()->object->setActive(!timed);
  UpdateBossChest();
}
void GameplayUI::UpdateBossChest() {
  int chests = LevelManager::Instance()->chestAmount;
  txtChest->text = std::to_string(chests);
  // Each picture stands for four chests: 0 to 3 take the first, 4 to 7 the second. The clamp keeps
  // the last one for any higher number, so with three pictures 12 chests still show the third.
  if (!bossChestIcon.empty()) chestIcon->picture = bossChestIcon[std::clamp(chests / 4, 0, int(bossChestIcon.size()) - 1)];
  if (chests > 0) scaleTo(*chestIcon->object, 1.25f, 0.15f).onEnd([icon = Ref<Object>(chestIcon->object)] { scaleTo(*icon, 1, 0.15f); });
}
// While he is announced the controls are away; they return with over, which brings up his bar, and
// with gone, which hides it. Any other step takes the warning down but leaves the bar as it was
// and the controls hidden.
void GameplayUI::introduce(BossIntro now) {
  bool over = now == BossIntro::over || now == BossIntro::gone;
  if (now == BossIntro::warns) nameBoss();
  ActiveWarning(now == BossIntro::warns);
  if (over) ActiveHpBoss(now == BossIntro::over);
  ActiveInput(over);
}
void GameplayUI::nameBoss() {
  // Entries of the list may be null and are passed over. If several enemies are bosses, the last
  // one's name remains.
  for (Ref<BaseTank> enemy : LevelManager::Instance()->currentMap->ListEnemy)
    if (const BossData* boss = enemy ? bossOf(*enemy->object) : nullptr)
      for (Ref<Label> name : bossNames) UIExtention::SetText(name.get(), boss->name);
}
void GameplayUI::ActiveWarning(bool isActive) { warning->setActive(isActive); }
void GameplayUI::ActiveInput(bool isActive) { inputObj->setActive(isActive); }

void GameplayUI::ClickButtonPause() {
  if (battle.gameState() != GameState::PLAYING) return;  // between death and revive it is paused already
  GameManager::Instance()->pauseScreen.hold();
  UIManager::Instance()->ShowUI(UIName::PAUSE, kHideTopBar);
  FIRhelper::logEvent("click_pause");
}
