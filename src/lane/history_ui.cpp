/*
 * Shows the player's lane matches, the attacks on him and the rewards of the season. The history
 * screen and the popup for new attacks both hand their records to show(), which turns them round
 * and has showMatch() fill a cell for each. From a cell a match can be watched, or an attacker
 * attacked in turn through revenge(), which waits for the request and then starts the match from
 * the lobby. Both screens call seeNewAttacks() before dataChanged(), so that the badges are
 * refreshed when the attacks already count as seen.
 */
#include "lane/history_ui.h"

#include "base/data_changed.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "events/event_manager.h"
#include "events/rank_rewards.h"
#include "lane/commander.h"
#include "lane/deck.h"
#include "lane/lobby_ui.h"
#include "lane/tank_card.h"
#include "sdk/country_codes.h"
#include "ui/loading_panel.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIPopupHistoryCM, UIBase, tabs, historyScrollView, none)
COMPONENT(PopupNotiBattleLog, UIBase, frame, historyScrollView)
COMPONENT(PopupRewardCM, UIBase, imgAva, imgFrame, txtName, txtRankIndex, mine, rewardScrollViewCM)

// --- matches -----------------------------------------------------------------------------------------------------------------------------
// It costs no ticket. Who was attacked lately has a shield.
static Routine revenge(DataUserInfor target) {
  using enum DataMG_ModeCommander::ERequestState;
  auto* panel = UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2);
  panel->Init();
  panel->onBack = [] { modeCommander().ResetRequestState(); };
  // Has to come before the wait, which would pass at once while the state isn't WAITING. The
  // target was taken by value, as this routine goes on after the button's call has returned.
  modeCommander().RequestAttackUser(target);
  co_await until([] { return modeCommander().requestState != WAITING; });
  UIManager::Instance()->HideUI(UIName::LOADING);
  // An error with a connection means a shield; without one nobody could be asked. An end that is
  // neither error nor success passes without a word.
  if (modeCommander().requestState == ERROR)
    UIManager::Instance()->ShowToast(modeCommander().isHeard ? "key_use_has_shield" : "no_connect");
  if (modeCommander().requestState != SUCCESS) co_return;
  // The lobby starts the match, so nothing happens if it is no longer open.
  if (auto* lobby = UIManager::Instance()->GetUIActive<UIModeCommander>(UIName::MODE_COMMANDER)) lobby->onClickPlay("Revenge");
}

static void showUser(Object& block, const DataUserInfor& user) {
  block.child("Flag")->get<Image>()->picture = FlagManager::Instance().getFlagSprite(user.country, "us");
  block.child("Name")->get<Label>()->text = user.name;
  block.child("Rating/Number")->get<Label>()->text = std::to_string(user.eloCommander);
  std::vector<DataTankInfor> deck = deckOf(user.tanks);
  block.child("Deck")->get<CopyList>()->show(int(deck.size()), [&](Object& each, int i) {
    TankCardUI& card = *each.get<TankCardUI>();
    card.Init(deck[size_t(i)]);
    card.txtLevel->object->setActive(false);  // a deck fights as one, so he never had those of the record
  });
}
// The attacker comes first in a record: the player himself, or in the battle log the other one.
static void showMatch(Object& cell, const RecordDataMatchCM& match, bool battleLog) {
  // Used as an index into Users: 0 in the history, where the player attacked, 1 in the battle log.
  // A battle log record won by user 0 is therefore a defeat for the player.
  int mine = battleLog;
  bool won = match.idxUserWin == mine;
  showUser(*cell.child("Mine"), match.Users.at(size_t(mine)));
  showUser(*cell.child("Other"), match.Users.at(size_t(1 - mine)));
  Label& result = *cell.child("Result")->get<Label>();
  UIExtention::SetText(&result, won ? "Victory" : "defeat");
  result.color = Color::hex(won ? 0x8fe06a : 0xff6a4a);
  UIExtention::SetTimeSince(cell.child("Time")->get<Label>(), match.timeStartGame);
  auto leadsTo = [&cell](const char* name, auto action) {
    Button& button = *cell.child(name)->get<Button>();
    // Cells are used again for other matches; a listener left behind would open the earlier match
    // as well.
    button.click.clear();
    button.click.listen(button, std::move(action));
    return &button;
  };
  leadsTo("Buttons/Watch", [match] { modeCommander().OnWatchRecord(match); });
  // Users[0] is the other one only in the battle log, so the history hides this button. It is set
  // either way, because a cell may have served the other list before.
  leadsTo("Buttons/Revenge", [other = match.Users[0]] { modeCommander().run(revenge(other)); })->object->setActive(battleLog);
}
static void show(RecycleList& list, std::vector<RecordDataMatchCM> matches, bool battleLog) {
  std::ranges::reverse(matches);  // the newest first
  // Counted before the move below, which leaves matches empty. The list keeps the records in fill,
  // since it may ask for cells long after this call.
  int count = int(matches.size());
  list.fill = [matches = std::move(matches), battleLog](Object& cell, int i) { showMatch(cell, matches.at(size_t(i)), battleLog); };
  list.show(count);
}

void UIPopupHistoryCM::SetUp() {
  UIBase::SetUp();
  tabs->changed.listen(*this, [this](int tab) { list(tab == 1); });
}
void UIPopupHistoryCM::Show() {
  UIBase::Show();
  // Asking also marks the attacks as seen, so the answer has to be kept: it decides which tab
  // opens first.
  bool isNew = !modeCommander().seeNewAttacks().empty();
  dataChanged();  // the badges that led here
  tabs->select(isNew);
  list(isNew);
  // What is saved shows at once, and the answer may come when the screen is gone or the other tab
  // is open. The reason is then still noted for later, but the list is filled again only if the
  // attacks are on show.
  modeCommander().requestBattleLog([self = Ref<UIPopupHistoryCM>(this)](bool isHeard) {
    if (!self) return;
    self->whyNoAttacks = isHeard ? "no_attacks" : "no_connect";
    if (self->object->active() && self->tabs->selected == 1) self->list(true);
  });
}
void UIPopupHistoryCM::list(bool battleLog) {
  auto matches = (battleLog ? modeCommander().battleLog() : modeCommander().history()).record;
  const char* why = battleLog ? whyNoAttacks : "lane_no_matches";
  // Has to be asked before the matches are moved into the list. With an empty reason the note
  // stays hidden, so an empty list claims nothing before there is an answer.
  none->setActive(matches.empty() && *why);
  show(*historyScrollView, std::move(matches), battleLog);
  UIExtention::SetText(none->getInChildren<Label>(), why);
}

void PopupNotiBattleLog::Show() {
  UIBase::Show();
  constexpr float kRow = 236, kAround = 146;
  constexpr size_t kShown = 3;
  auto attacks = modeCommander().seeNewAttacks();
  // Grows with the attacks up to three rows: one makes 146 + 236 = 382, three or more make 854,
  // and the rest is reached by scrolling.
  frame->size.y = kAround + kRow * float(std::min(attacks.size(), kShown));
  show(*historyScrollView, std::move(attacks), true);
  dataChanged();  // the badges that led here
}

// --- the season's rewards ----------------------------------------------------------------------------------------------------------------
void PopupRewardCM::Show() {
  UIBase::Show();
  const EventData* season = EventManager::GetEventData(EEventName::EVENT_COMMANDER);
  // Without a season the list is filled with nothing, which also clears rewards shown before.
  rewardScrollViewCM->Initialized(season ? season->EventRankGifts : std::vector<EventRankGift>());
}
void PopupRewardCM::updateInfor(const std::string& ranking) {
  txtName->text = GameRes::PlayerName();
  imgAva->picture = AvatarData::GetAvata(DataManager::AvatarID());
  imgFrame->picture = AvatarData::GetFrame(DataManager::FrameId());
  txtRankIndex->text = ranking;
  int place = 0;
  // Only the place is wanted here, not the list. The text in ranking is just shown; the reward
  // follows this place.
  modeCommander().ranked(place);
  const EventData* season = EventManager::GetEventData(EEventName::EVENT_COMMANDER);
  const EventRankGift* tier = season && place > 0 ? season->GetRankGift(place) : nullptr;
  // No season, no ranking or a place without a tier shows an empty row instead of the gifts from
  // last time.
  mine->Initialized(tier ? giftsOf(tier->gifts) : Gifts(), true);
}
