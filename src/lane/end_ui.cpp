/*
 * Settles the last lane match and shows what came of it. Show() asks settleLast(), which passes a
 * result on to settleMatch() only while isNew is set; there rating, streaks and points change, and
 * the outcome goes to show() for the labels. The buttons then leave through leave(), or hide the
 * screen and play curRecord again.
 */
#include "lane/end_ui.h"

#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/name_ctrl.h"
#include "engine/ui/button.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "lane/commander.h"
#include "lane/deck.h"
#include "lane/match.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIEndModeCommander, UIBase, txtTitle, notiLose, txtEloCM, txtResultValue, txtStreak, txtBonusValue, ribbon, rays, holdBonus,
          fxWin, proud, wreck, homeBtn, upgradeBtn, watchBtn, nextBtn)

LaneOutcome settleMatch(bool isWin, int eloEnemy) {
  LaneOutcome outcome{isWin, DataManager::eloRankCommander};
  // One streak grows and the other ends: after three wins, a defeat makes the losing streak 1 and
  // the winning streak 0.
  const Saved<int>&streak = isWin ? DataManager::winStreakCM : DataManager::loseStreakCM,
        &ended = isWin ? DataManager::loseStreakCM : DataManager::winStreakCM;
  ended = 0;
  streak += 1;
  outcome.streak = streak;
  outcome.eloChange =
      isWin ? DataManager::GetAddEloCM(outcome.eloBefore, eloEnemy) : -DataManager::GetMinusEloCM(outcome.eloBefore, eloEnemy);
  // The rating stops at 0, but eloChange keeps the full amount: 10 points and a loss of 25 save 0
  // and still report -25.
  DataManager::eloRankCommander = std::max(0, outcome.eloBefore + outcome.eloChange);
  if (isWin) {
    outcome.bonus = ConfigStats::cfBonusGoldCM;
    EventManager::AddProgressOneTask(ETaskName::WIN_PvsP, 1);
    GameRes::AddRes(RewardType::POINT_PVP, outcome.bonus, NameCtrl::ItemPvP);
  }
  FIRhelper::logEvent(nameOf(GameMode::COMMANDER) + (isWin ? "_win" : "_lose"));
  return outcome;
}

std::optional<LaneOutcome> settleLast() {
  const DataMG_ModeCommander::Result& result = DataMG_ModeCommander::Instance()->result;
  if (!result.isNew) return std::nullopt;
  // Cleared before the match is settled, so that another call finds nothing to count.
  result.isNew = false;
  return settleMatch(result.isWin, result.eloEnemy);
}

const char* lessonOf(const std::vector<DataTankInfor>& own, const std::vector<DataTankInfor>& others) {
  constexpr double kClearly = 1.7;  // more than the server's opponents ever are: they keep up with him
  if (strengthOf(others) > kClearly * strengthOf(own)) return "strengthen";
  // One missing kind is enough for this lesson; the last one is for a deck that has all three.
  for (LaneKind kind : {LaneKind::sturdy, LaneKind::longGun, LaneKind::hunter})
    if (std::ranges::none_of(own, [kind](auto& tank) { return PlayerTank::ofRecord(tank.tankType).statsCM.kind == kind; }))
      return "lane_lesson_kinds";
  return "lane_lesson_answer";
}

void UIEndModeCommander::SetUp() {
  UIBase::SetUp();
  homeBtn->click.listen(*this, [this] { leave(UIName::MAIN); });
  nextBtn->click.listen(*this, [this] { leave(UIName::MODE_COMMANDER); });
  upgradeBtn->click.listen(*this, [this] {
    char event[48];
    std::snprintf(event, sizeof event, "level_%03d_click_upgrade_in_lose", LevelManager::Instance()->levelIndex);
    FIRhelper::logEvent(event);
    leave(UIName::UPGRADE);
  });
  watchBtn->click.listen(*this, [this] {
    DataMG_ModeCommander& manager = *DataMG_ModeCommander::Instance();
    Hide();
    manager.OnWatchRecord(manager.curRecord);
  });
}
// Going back is the same as the home button, with all that leave() does.
void UIEndModeCommander::Back() { homeBtn->press(); }
void UIEndModeCommander::leave(UIName to) {
  Hide();
  GameManager::Instance()->BackMenu(false);
  // BackMenu() already leads home, so only the other screens have to be opened on top.
  if (to != UIName::MAIN) UIManager::Instance()->Open(to, 0);
  audio().PlayGameplayBg(0);
}

void UIEndModeCommander::Show() {
  UIBase::Show();
  UIManager::Instance()->HideUI(UIName::GAMEPLAY_COMMANDER);
  TopUI::showPlusButtons(false);  // there is no way back here from the shop
  // A match that has already counted leaves the labels as they are and changes no rating.
  if (auto outcome = settleLast()) show(*outcome);
}
static const char* reason(bool isWin) {
  // Null if the current map is no lane battle; a defeat then gets the general advice. With no time
  // left the match was decided by who held out better, and that text goes before the others.
  auto* match = dynamic_cast<LevelDataModeCommander*>(LevelManager::Instance()->currentMap.get());
  if (match && match->timeInGame <= 0) return isWin ? "lane_held_longer" : "lane_held_shorter";
  if (isWin) return "key_title_des_endcm_win";
  // Side 0 is taken as the player's own and side 1 as his opponent's. Only cards that fight are
  // compared, for tanks left at home had no part in the defeat.
  return match ? lessonOf(deckOf(match->sides[0].user.tanks), deckOf(match->sides[1].user.tanks)) : "strengthen";
}
void UIEndModeCommander::show(const LaneOutcome& outcome) {
  bool isWin = outcome.isWin;
  Color tone = Color::hex(isWin ? 0x7aff47 : 0xff6a72);
  UIExtention::SetText(txtTitle.get(), isWin ? "Victory" : "defeat");
  UIExtention::SetText(notiLose.get(), reason(isWin));
  UIExtention::SetText(txtStreak.get(), isWin ? "win_streak_x" : "lose_streak_x", {std::to_string(outcome.streak)});
  ribbon->color = isWin ? Color() : Color::hex(0xd0708a);
  rays->color = Color::hex(isWin ? 0xffd98a : 0x8088a0, isWin ? 0.22f : 0.1f);
  txtStreak->color = txtResultValue->color = tone;
  // A loss brings its own minus sign with the number.
  txtResultValue->text = (isWin ? "+" : "") + std::to_string(outcome.eloChange);
  txtBonusValue->text = "+" + std::to_string(outcome.bonus);
  holdBonus->setActive(isWin);
  fxWin->setActive(isWin);
  proud->setActive(isWin);
  wreck->object->setActive(!isWin);
  if (!isWin) {
    PlayerTank::dress(*wreck, PlayerTank::GetCurrentTank());
    wreck->play("Die");
  }
  // A count still running from an earlier outcome would write over the new start value.
  stopTweens(*txtEloCM);
  txtEloCM->text = std::to_string(outcome.eloBefore);
  // Counts to the saved rating and not to eloBefore plus eloChange, which would fall below 0 where
  // the saved one stops.
  countTo(*txtEloCM, outcome.eloBefore, DataManager::eloRankCommander, 1).delay(0.4f);
  audio().PlayEndUI(isWin);
}
void UIEndModeCommander::Hide(bool hasShowOutAnim) {
  audio().StopSoundFx();
  // Show() took these buttons away. Since leave() and the watch button both come through here,
  // they are back on either way out.
  TopUI::showPlusButtons(true);
  UIBase::Hide(hasShowOutAnim);
}
