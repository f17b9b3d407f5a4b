/*
 * Runs the lobby of the lane battle and the search for an opponent that leads from it into a
 * match. The lobby draws what is known at once, then asks the server and redraws as answers
 * arrive, asking again on a timer. An attack button goes through onClickPlay, which checks the
 * season, starts the request and opens the loading screen; that screen waits on the shared
 * requestState and, on success, starts the match and takes the payment. A search that fails or is
 * left costs nothing.
 */
#include "lane/lobby_ui.h"

#include "account/account.h"
#include "base/numbers.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "data/server_clock.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "lane/commander.h"
#include "lane/deck.h"
#include "lane/deck_ui.h"
#include "lane/end_ui.h"
#include "lane/history_ui.h"
#include "lane/shop_ui.h"
#include "lane/tank_card.h"
#include "sdk/fir_helper.h"
#include "ui/bars.h"
#include "ui/loading_panel.h"
#include "ui/medal.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(UILoadingModeCommander, UIBase, m_minTimeLoad, searching, uiPopupNotiErr, player, other, exitLoadingBtn)
COMPONENT(UIModeCommander, UIBase, uiLoading, uiChooseTank, uiViewHistory, popupNotiBattleLog, popupRewardCM, uIShopCommander, uiRank, deck,
          slots, strength, champion, chooseTankBtn, showRecordBtn, rewardRankBtn, freeAttackBtn, adsAttackBtn, gemAttackBtn, shopBtn,
          notRank, iconTime, newRecord, txtName, txtEloCM, txtPower, txtRankIndex, txtTime, txtCountFree, txtCountAds, txtCountGem, imgAva,
          imgFrame)

static const EventData* season() { return EventManager::GetEventData(EEventName::EVENT_COMMANDER); }

static const Saved<bool> filmSeen{"film_attack_cm_seen", false};  // it pays for the next match that is found

static int gemsForAttack() {  // twice as many each time
  // The price goes 10, 20, 40 and so on. The clamp keeps the shift from being negative and the
  // result within an int: at most 10 << 20 = 10485760.
  constexpr int kFirst = 10, kMost = 20;
  return kFirst << std::clamp(int(DataManager::CountTurnAttackByGemInDay), 0, kMost);
}

// --- looking for an opponent -------------------------------------------------------------------------------------------------------------
void UILoadingModeCommander::SetUp() {
  UIBase::SetUp();
  exitLoadingBtn->click.listen(*this, [this] { Hide(); });
}
void UILoadingModeCommander::Show() {
  UIBase::Show();
  object->toFront();  // a revenge begins in the history
  searching->setActive(true);
  uiPopupNotiErr->setActive(false);
  player->picture = AvatarData::GetAvata(DataManager::AvatarID());
  // Both routines run side by side: search decides what happens, showFaces only changes the
  // picture meanwhile.
  run(search());
  run(showFaces());
}
// A match that has begun keeps its opponent.
void UILoadingModeCommander::Hide(bool hasShowOutAnim) {
  // Taken before the base class hides the screen, to know whether a search was on view. The lobby
  // calls Hide on a closed screen too, and that must not reset a request.
  bool waits = object->activeInTree() && modeCommander().requestState != DataMG_ModeCommander::ERequestState::SUCCESS;
  UIBase::Hide(hasShowOutAnim);
  if (waits) modeCommander().ResetRequestState();
}
Routine UILoadingModeCommander::search() {
  using enum DataMG_ModeCommander::ERequestState;
  // Keeps the search on view for a moment even if the answer is there already.
  co_await realSeconds(m_minTimeLoad);
  co_await until([] { return modeCommander().requestState != WAITING; });
  if (modeCommander().requestState != SUCCESS) {
    searching->setActive(false);
    uiPopupNotiErr->setActive(true);
    // isHeard tells a server that answered without an opponent from one that wasn't reached.
    UIExtention::SetText(uiPopupNotiErr->getInChildren<Label>(), modeCommander().isHeard ? "lane_nobody" : "no_connect");
    co_return;
  }
  modeCommander().PlayMatch();  // hides this too
  // Payment comes last, after the failing path has returned.
  processAttack();
}
Routine UILoadingModeCommander::showFaces() {
  // Starts at a random face and wraps round the list; the loop has no end of its own and goes on
  // until the routine is stopped.
  for (int face = looksRandom().range(0, int(AvatarData::avatars().size()));; ++face) {
    other->picture = AvatarData::avatars()[size_t(face) % AvatarData::avatars().size()];
    co_await realSeconds(0.12f);
  }
}
// A revenge matches none of these names and so takes nothing here.
void UILoadingModeCommander::processAttack() {
  if (attackBy == "Free") DataManager::CountTurnFreeAttackCMInDay -= 1;
  if (attackBy == "Ads") DataManager::CountAdsWatchAttackCMInDay -= 1, filmSeen = false;
  if (attackBy != "Gem") return;
  // The price depends on the count, so the gems go before the count is raised: at a count of 1
  // this takes 20, and the next attack costs 40.
  DataManager::AddGem(-gemsForAttack(), 0, "attack_cm_by_gem", true);
  DataManager::CountTurnAttackByGemInDay += 1;
}

// --- the lobby ---------------------------------------------------------------------------------------------------------------------------
std::vector<UIBase*> UIModeCommander::popups() const {
  // A popup that isn't in this list is neither lifted over the bars by Show, nor closed along with
  // the lobby, nor does it hold back the notice in greet.
  return {&*uiLoading, &*uiChooseTank, &*uiViewHistory, &*popupNotiBattleLog, &*popupRewardCM, &*uIShopCommander};
}
void UIModeCommander::SetUp() {
  UIBase::SetUp();
  auto opens = [this](Ref<Button> button, UIBase& popup) { button->click.listen(*this, [&popup] { popup.Show(); }); };
  opens(chooseTankBtn, *uiChooseTank);
  opens(showRecordBtn, *uiViewHistory);
  opens(shopBtn, *uIShopCommander);
  uiChooseTank->onChanged.listen(*this, [this] { showDeck(); });
  rewardRankBtn->click.listen(*this, [this] {
    if (!season()) return UIManager::Instance()->ShowToast("key_event_cm_not_open");
    popupRewardCM->Show();
    // The popup gets the rank as the lobby has written it, "--" included, so updateRank must have
    // run before.
    popupRewardCM->updateInfor(txtRankIndex->text);
  });
  freeAttackBtn->click.listen(*this, [this] {
    if (DataManager::CountTurnFreeAttackCMInDay > 0) onClickPlay("Free");
  });
  adsAttackBtn->click.listen(*this, [this] {
    if (DataManager::CountAdsWatchAttackCMInDay <= 0) return;
    // A film whose search found nobody still pays: filmSeen is cleared in processAttack, not here.
    if (filmSeen) return onClickPlay("Ads");
    FIRhelper::logEvent("attackcm_ads_click");
    // The film may end after the lobby was closed or destroyed. It is noted as seen first, so that
    // it isn't lost, and the attack begins only if the lobby is still on view.
    watchFilm("attackcm", [self = Ref<UIModeCommander>(this)] {
      filmSeen = true;
      if (self && self->object->activeInTree()) self->onClickPlay("Ads");
    });
  });
  gemAttackBtn->click.listen(*this, [this] {
    if (DataManager::GetGem() >= gemsForAttack()) return onClickPlay("Gem");
    Hide();
    openShop(1);
  });
}

void UIModeCommander::Show() {
  UIBase::Show();
  // No place equals -1, so the next updateRank lays the list out anew and scrolls to the player.
  shownPlace = -1;
  settleLast();  // a match that was left by closing the game
  for (UIBase* popup : popups()) popup->object->setParent(UIManager::Instance()->rootOb.at(1).get(), false);  // over the bars
  RefreshUI();
  ask();
}
// Only who knows of no season waits for the server, and not for long.
void UIModeCommander::ask() {
  constexpr float kLongest = 4, kAgain = 30;  // what has come lately isn't asked for
  // The exchange stands first so that asked is set even when a season is known: just the first
  // call in a run can bring up the loading panel.
  bool waits = !std::exchange(asked, true) && !season();
  if (waits) UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Initialized(kLongest);
  // The answers may come after the lobby is gone, hence the Ref instead of a bare this; a lobby
  // that is merely hidden is skipped inside RefreshUI.
  auto redraw = [self = Ref<UIModeCommander>(this)] {
    if (self) self->RefreshUI();
  };
  getEventData([redraw, waits] {
    if (waits) UIManager::Instance()->HideUI(UIName::LOADING);
    redraw();
  });
  modeCommander().requestRanking([redraw, self = Ref<UIModeCommander>(this)](bool isHeard) {
    // Set before the redraw, because updateRank writes this text over an empty ranking.
    if (self) self->whyNoRanking = isHeard ? "no_ranking" : "no_connect";
    redraw();
  });
  modeCommander().requestBattleLog([redraw](bool) { redraw(); });
  // Show and onClickPlay call this as well; without the cancel each such call would start one more
  // chain of repeats.
  cancel("Again");
  later("Again", kAgain, [this] { ask(); });
}
void UIModeCommander::greet() {
  // With a popup open the notice isn't lost: newBattleLog stays filled, and a later refresh tries
  // again.
  bool isFree = std::ranges::none_of(popups(), [](UIBase* popup) { return popup->object->active(); });
  if (isFree && !modeCommander().newBattleLog.empty()) popupNotiBattleLog->Show();
}
void UIModeCommander::Hide(bool hasShowOutAnim) {
  // Needs its own Hide, before the loop switches it off: that is what drops a request still
  // waiting.
  uiLoading->Hide();
  for (UIBase* popup : popups()) popup->object->setActive(false);
  UIBase::Hide(hasShowOutAnim);
  if (TopUI* bar = UIManager::Instance()->topUI.get()) bar->ShowTopGroup(0);
  EventManager::UpdateEvent();
}
void UIModeCommander::RefreshUI() {
  if (!object->activeInTree()) return;
  EventManager::UpdateEvent();
  txtName->text = GameRes::PlayerName();
  imgAva->picture = AvatarData::GetAvata(DataManager::AvatarID());
  imgFrame->picture = AvatarData::GetFrame(DataManager::FrameId());
  txtEloCM->text = std::to_string(DataManager::eloRankCommander);
  txtPower->text = shortNumber(PlayerTank::SumPower());
  newRecord->setActive(!modeCommander().newBattleLog.empty());
  showTickets();
  showDeck();
  // Before the reward popup below, which reads the rank text written here.
  updateRank();
  if (uIShopCommander->object->active()) uIShopCommander->RefreshUI();  // at midnight it has other things
  if (popupRewardCM->object->active()) popupRewardCM->updateInfor(txtRankIndex->text);
  greet();
}

void UIModeCommander::showTickets() {
  int free = DataManager::CountTurnFreeAttackCMInDay, films = DataManager::CountAdsWatchAttackCMInDay;
  auto of = [](Label& label, int left, int all) {
    // More tickets than the daily number raise the second figure too: 7 left of 5 reads 7/7.
    UIExtention::SetText(&label, "free_x", {std::to_string(left) + "/" + std::to_string(std::max(left, all))});
  };
  of(*txtCountFree, free, ConfigStats::cfTurnFreeAttackCMInDay);
  of(*txtCountAds, films, ConfigStats::cfTurnWatchAdsAttackCMInDay);
  txtCountGem->text = std::to_string(gemsForAttack());
  // Film and gems are offered together, and not before the free attacks are used up.
  freeAttackBtn->object->setActive(free > 0);
  adsAttackBtn->object->setActive(free <= 0);
  gemAttackBtn->object->setActive(free <= 0);
  adsAttackBtn->interactable = films > 0;
  adsAttackBtn->object->child("Icon")->setActive(!filmSeen);
}
void UIModeCommander::showDeck() {
  std::vector<DataTankInfor> cards = deckOf(DataUserInfor::ofPlayer().tanks);
  std::vector<RewardType> types;
  for (const DataTankInfor& card : cards) types.push_back(card.tankType);
  slots->show(ConfigStats::cfMaxChooseCardTank);
  deck->show(int(cards.size()), [&](Object& card, int i) { card.get<TankCardUI>()->Init(cards[size_t(i)]); });
  strength->show(types);
  chooseTankBtn->object->child("Badge")->setActive(strongerStaysOut());
  // The first card is the one on show; with an empty deck the former tank stays.
  if (!cards.empty()) PlayerTank::dress(*champion, PlayerTank::ofRecord(cards[0].tankType));
}

void UIModeCommander::updateRank() {
  int place = 0;
  // uiRank keeps fill after this method has returned, so the rows are shared with it instead of
  // living on the stack. A place of 0 means that the player has none.
  auto all = std::make_shared<std::vector<DataUserInfor>>(modeCommander().ranked(place));
  notRank->setActive(all->empty());
  UIExtention::SetText(notRank->get<Label>(), whyNoRanking);
  if (place == 0)
    txtRankIndex->text = "--";
  else
    UIExtention::SetText(txtRankIndex.get(), "Ranking_x", {place > 100 ? "100+" : std::to_string(place)});
  uiRank->fill = [this, all](Object& cell, int i) { rankRow(cell, all->at(size_t(i)), i + 1); };
  // With the same place and length the rows are just rewritten, so a refresh doesn't tear the list
  // away from where the player has scrolled.
  if (std::exchange(shownPlace, place) == place && uiRank->count() == int(all->size())) return uiRank->refill();
  uiRank->show(int(all->size()));
  constexpr int kAbove = 2;  // those next to him are whom he meets
  // Place 10 jumps to index 7, which is place 8, and so leaves 8 and 9 above him. He may also
  // stand beyond the end of the list.
  if (place > kAbove && place <= int(all->size())) uiRank->jumpTo(place - 1 - kAbove);
}
// Cells are filled again for other players, so every part is written each time, also what has to
// be empty or switched off.
void UIModeCommander::rankRow(Object& cell, const DataUserInfor& player, int place) {
  auto write = [&](const char* name, const std::string& text) { cell.child(name)->get<Label>()->text = text; };
  write("Place", showMedal(cell, place) ? "" : std::to_string(place));
  write("Name", player.name);
  write("Power", shortNumber(player.shownPower()));
  write("Rating", std::to_string(player.eloCommander));
  cell.child("Avatar")->get<Image>()->picture = AvatarData::GetAvata(player.avaId);
  cell.child("Frame")->get<Image>()->picture = AvatarData::GetFrame(player.frameId);
  cell.child("Mine")->setActive(player.userId == GameRes::PlayerId());
}

void UIModeCommander::onFrame(float) {
  const EventData* now = season();
  iconTime->setActive(now);
  // Once the fight is over but the season still listed, the time left for rewards is counted down,
  // never below zero.
  if (!now)
    UIExtention::SetText(txtTime.get(), whyNoEvent());
  else if (serverClock::online() && serverClock::now() > now->eventEndTime)
    UIExtention::SetText(txtTime.get(), "key_remain_reward_time",
                         {clockText(std::max<int64_t>(0, now->eventEndPreview - serverClock::now()))});
  else
    txtTime->text = now->timeText();
}

void UIModeCommander::onClickPlay(const std::string& by) {
  auto refuse = [](const char* why) { UIManager::Instance()->ShowToast(why); };
  if (!serverClock::online()) return refuse("no_connect");
  if (!DataMG_ModeCommander::IsUnlockModeCommander()) return account::signIn();
  // Brings the season's status up to date before it is judged.
  EventManager::UpdateEvent();
  const EventData* now = season();
  if (now && now->status == EEventStatus::END_PREVIEW_EVENT) return refuse("Event_ending");
  // This click is still refused, but the answer may let a later one through.
  if (!now) ask();
  if (!now || !now->isRunning()) return refuse("key_event_cm_not_open");
  // The request must be under way before the screen opens, since search acts on requestState;
  // attackBy likewise has to be set by then.
  if (by != "Revenge") modeCommander().GetUser();
  uiLoading->attackBy = by;
  uiLoading->Show();
}
