/*
 * Closes runs of survival, boss fight and maze with their result, pay and ways onward. For the
 * first two, payRun credits the pay and RunResult shows it, while their subclasses add the scores
 * and decide where next leads. A film can pay the gold once more, guarded by a flag that each
 * showing makes anew. The maze has a screen of its own, which SetReward fills for a win or a loss.
 * All of them start their jingle through sounds and end it through quiet.
 */
#include "battle/hud/trial_ends.h"

#include "base/numbers.h"
#include "battle/battle.h"
#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "events/tank_pass.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/celebration.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(RunResult, UIBase, firstText, secondText, bestText, coinTxt, gemTxt, x2CoinTxt, x4CountText, gemRow, txtBonusGold, txtBonusGem,
          record, holdItem, x2Coin, next, home, upgrade)
COMPONENT(UIEndBossFight, RunResult)
COMPONENT(UIEndSurvival, RunResult)
COMPONENT(UIEndMazeOfDeath, UIBase, caption, about, listReward, tank, boss, next, home, upgrade)

static void sounds(UIBase& end, bool won = true) {
  TopUI::showPlusButtons(false);  // there is no way back here from the shop
  // A jingle still waiting from an earlier showing would play as well.
  end.cancel("Jingle");
  end.later("Jingle", 0.4f, [won] { audio().PlayEndUI(won); });
}
// The counterpart of sounds, called from each Hide here: it gives the plus buttons back and lets
// the menus' music follow the jingle.
static void quiet() {
  TopUI::showPlusButtons(true);
  audio().StopSoundFx();
  audio().PlayGameplayBg(0);
}
static void logClick(const char* what) {
  char event[48];
  std::snprintf(event, sizeof event, "level_%03d_click_%s_in_win", LevelManager::Instance()->levelIndex, what);
  FIRhelper::logEvent(event);
}
void clickUpgrade(UIBase& end) {
  GameManager::Instance()->BackMenu(true);
  UIManager::Instance()->Open(UIName::UPGRADE, 0);
  logClick("upgrade");
  end.Hide();
}

// --- survival and boss fight -------------------------------------------------------------------------------------------------------------
RunPay payRun(int gold, int gems, const char* reason) {
  // The bonus of the pass is worked out from the plain amounts, before anything is added. With 100
  // gold and a bonus of 20, pay.gold becomes 120, which is both credited and returned. The events'
  // gifts stay empty here.
  RunPay pay{gold, gems, tankPass::GetBonusGift({{RewardType::GOLD, gold}, {RewardType::GEM, gems}}), {}};
  // Whatever isn't gold is added to the gems, so the bonus may hold only these two types.
  for (const GiftData& more : pay.ofPass) (more.rewardType == RewardType::GOLD ? pay.gold : pay.gems) += more.amount;
  DataManager::AddCoin(pay.gold, 0, reason, true);
  DataManager::AddGem(pay.gems, 0, reason, true);
  return pay;
}

void RunResult::SetUp() {
  UIBase::SetUp();
  // Holds an action back until isActive is set, 0.75 seconds after Show, so that a tap meant for
  // the battle does nothing. A press doesn't clear the flag.
  auto once = [this](Ref<Button> button, std::function<void()> action) {
    button->click.listen(*this, [this, action] {
      if (isActive) action();
    });
  };
  once(home, [this] {
    GameManager::Instance()->BackMenu(true);
    Hide();
  });
  once(next, [this] { ClickNext(); });
  once(upgrade, [this] { clickUpgrade(*this); });
  // This one doesn't wait for isActive; a second payment is prevented by extraTaken instead.
  x2Coin->click.listen(*this, [this] { ClickX2Coin(); });
}
void RunResult::ClickX2Coin() {
  bool counts = countsFilms();
  if (counts && DataManager::CountX4WinInDay() <= 0) return UIManager::Instance()->ShowToast("no_more_films");
  // All that the payment needs is copied now, since the film may end when this screen is gone or
  // already shows another run. The gold is paid even then.
  watchFilm("win_ui", [self = Ref<RunResult>(this), taken = extraTaken, gold = currentCoin, where = reason(), counts] {
    // The first report takes the flag, so another film or a repeated report for the same run pays
    // nothing.
    if (std::exchange(*taken, true)) return;
    // The day's count goes down only here, so a film that never reports back costs none of it.
    if (counts) DataManager::CountX4WinInDay() -= 1;
    DataManager::AddCoin(gold, 0.5f, where, true);
    tellInFight({{RewardType::GOLD, gold}});
    // Each Show makes a new flag, and so the pointer tells the runs apart. A late film has paid by
    // now, but must not switch off the offer of a newer run.
    if (!self || self->extraTaken != taken) return;
    self->showOffer(false);
    flyToTopBar(*self->x2Coin->object->child("Gold"), RewardType::GOLD);
  });
  logClick("x2");
}
void RunResult::showOffer(bool available) {
  x2Coin->interactable = available;
  x4CountText->text.clear();
  if (countsFilms())
    x4CountText->text = std::to_string(DataManager::CountX4WinInDay()) + "/" + std::to_string(ConfigStats::cfMaxCountX4WinInDay);
}
void RunResult::Show() {
  UIBase::Show();
  sounds(*this);
  extraTaken = std::make_shared<bool>(false);
  // Where films are counted, both the daily maximum and what is left of it must be above 0;
  // elsewhere the offer is always open.
  showOffer(!countsFilms() || (ConfigStats::cfMaxCountX4WinInDay > 0 && DataManager::CountX4WinInDay() > 0));
  isActive = false;
  cancel("Active");
  later("Active", 0.75f, [this] {
    isActive = true;
    int level = GameRes::GetLevel(counter());
    if (SDKManager* sdk = SDKManager::Instance(); sdk && sdk->isShowRate(level)) sdk->showRate();
  });
}
void RunResult::SetCoinEarn(const RunPay& pay) {
  // The pass's bonus is already in this sum, so a film pays that again too.
  currentCoin = pay.gold;
  // Expects payRun to have credited the pay. The bar is set back by that amount: with 620 gold
  // owned and 120 just earned, it shows 500.
  if (TopUI* bar = UIManager::Instance()->topUI.get())
    bar->UpdateAllText2(DataManager::GetGold() - pay.gold, DataManager::GetGem() - pay.gems);
  countEarned(*coinTxt, pay.gold, RewardType::GOLD, 0.9f);
  countEarned(*gemTxt, pay.gems, RewardType::GEM, 1.2f);
  gemRow->setActive(pay.gems > 0);
  x2CoinTxt->text = "+" + std::to_string(pay.gold);  // once more
  x2Coin->object->setActive(pay.gold > 0);
  // A mark appears only if the pass gave something of that type. The type is copied into the inner
  // lambda by name, because a structured binding can't be captured plainly before C++20.
  for (auto [mark, type] : {std::pair(txtBonusGold, RewardType::GOLD), {txtBonusGem, RewardType::GEM}})
    mark->setActive(std::any_of(pay.ofPass.begin(), pay.ofPass.end(), [type = type](auto& gift) { return gift.rewardType == type; }));
  holdItem->show(int(pay.ofEvents.size()), [&](Object& item, int i) {
    item.child("Icon")->get<Image>()->picture = pay.ofEvents[size_t(i)].Icon();
    item.child("Number")->get<Label>()->text = "+" + std::to_string(pay.ofEvents[size_t(i)].amount);
    item.child("Name")->get<Label>()->text = pay.ofEvents[size_t(i)].Name();
  });
}
void RunResult::showScores(const std::string& first, int score, int best) {
  firstText->text = first;
  bestText->text = shortNumber(best);
  // With >= the mark appears even if the best score has already been raised to this one. Equalling
  // an old record counts too, but a score of 0 doesn't.
  record->setActive(score > 0 && score >= best);
  countEarned(*secondText, score, RewardType::NONE, 0.5f, shortNumber);
}
void RunResult::Hide(bool hasShowOutAnim) {
  quiet();
  UIBase::Hide(hasShowOutAnim);
}

void UIEndBossFight::Show() {
  constexpr float kFight = 90;
  RunResult::Show();
  const LevelManager& levels = *LevelManager::Instance();
  // timePlayBoss holds what is left, so 35.5 seconds left of 90 give 54 and the text 00:54. kFight
  // has to agree with the time that the fight starts with; if more is left, the result stays at 0.
  int lasted = std::max(0, int(kFight - levels.timePlayBoss));
  char time[16];
  std::snprintf(time, sizeof time, "%02d:%02d", lasted / 60, lasted % 60);
  showScores(time, levels.damageBossMode, DataManager::BossModeHighScore);
}
void UIEndBossFight::ClickNext() {
  GameManager::Instance()->BackMenu(true);
  UIManager::Instance()->Open(UIName::BossMap, 0);
  Hide();
}

void UIEndSurvival::Show() {
  RunResult::Show();
  // Here the waves are only the first line; the score that is compared with the record is the
  // number of kills.
  showScores(std::to_string(LevelManager::Instance()->GetWaveCount()), battle.enemyKill, DataManager::SurvivalHighScore);
}
// Once, the way on leads home, where the wheel is shown.
void UIEndSurvival::ClickNext() {
  if (hasOpened(UnlockFeature::Wheel) && DataManager::TutorialSpin == 0) {
    // Stored before the press, so that the next run's button leads on to another battle.
    DataManager::TutorialSpin = 1;
    return home->press();
  }
  Hide();
  GameManager::Instance()->NextLevel();
}

// --- the maze ----------------------------------------------------------------------------------------------------------------------------
void UIEndMazeOfDeath::SetUp() {
  UIBase::SetUp();
  upgrade->click.listen(*this, [this] { clickUpgrade(*this); });
  home->click.listen(*this, [this] { Back(); });
  next->click.listen(*this, [this] {
    GameManager::Instance()->BackMenu(false);
    UIManager::Instance()->Open(UIName::MazeOfDeath, 0);
    Hide();
  });
}
void UIEndMazeOfDeath::SetReward(bool won, const DataMazeOfDeath& stage) {
  sounds(*this, won);
  object->child("Gloom")->setActive(!won);
  object->child("Title")->get<Image>()->color = Color::hex(won ? 0xffffff : 0xd0708a);
  UIExtention::SetText(caption.get(), won ? "maze_won" : "maze_lost");
  // Compared by address, so the caller must pass the element of mazeStages itself; a copy would
  // never count as the last.
  bool last = &stage == &mazeStages().back();
  UIExtention::SetText(about.get(), !won ? "maze_lost_text" : last ? "maze_done_text" : "maze_won_text");
  listReward->object->setActive(won);
  rectOf(*about->object).at.y = won ? -50 : -170;  // in the middle, when it is alone
  tank->setActive(won);
  boss->object->setActive(!won);
  // The boss is looked up only after a loss. There at throws if the stage's bossId lies outside
  // the list.
  if (won) return listReward->Initialized(stage.rewards, true);
  const BossData& winner = bosses().at(size_t(stage.bossId));
  boss->become(SkeletonData::named(winner.bossSkeletonDir), winner.animName);
}
void UIEndMazeOfDeath::Hide(bool hasShowOutAnim) {
  quiet();
  UIBase::Hide(hasShowOutAnim);
}
void UIEndMazeOfDeath::Back() {
  GameManager::Instance()->BackMenu(true);
  Hide();
}
