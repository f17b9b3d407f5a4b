/*
 * Fills three screens from what MGPvP knows: the raids by others, the ranking and the idle chest.
 * The two lists go the same way: Show() hides the note for an empty list and calls ask(), which
 * sends the request and, once it is answered, has list() read the cached file and fill the rows. A
 * failed request therefore still shows what was known before. The chest asks no server: it is
 * computed anew from MGPvP::idleChest() while the screen is open.
 */
#include "island/raid_popups.h"

#include "base/numbers.h"
#include "battle/hud/gameplay_ui.h"
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "island/mg_pvp.h"
#include "ui/loading_panel.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIAttackHistory, UIBase, scrollAttack, notHistory)
COMPONENT(UIRankingPvP, UIBase, scrollRankPvP, myRank, notRanking)
COMPONENT(UiIdleChest, UIBase, txtGoldPerMinus, txtGemPerMinus, txtPointPerMinus, txtCurGold, txtCurGem, txtCurPoint, txtTime, txtBonus,
          fillGold, fillGem, fillPoint, imgDecorChest, btnClaim)

static Label& label(Object& cell, const char* name) { return *cell.child(name)->get<Label>(); }
// The cell has to have children named Name, Avatar, Frame and Flag, because each is dereferenced
// without a test.
static void showUser(Object& cell, const DataUser& user) {
  RaidPanel panel{Ref(&cell), Ref(&label(cell, "Name")), Ref(cell.child("Avatar")->get<Image>()), Ref(cell.child("Frame")->get<Image>()),
                  Ref(cell.child("Flag")->get<Image>())};
  panel.show(user.shown());
}
// Asks, with the waiting panel when that takes a moment, and lists what is known then.
static void ask(UIBase& screen, void (MGPvP::*request)(std::function<void(MGPvP::Asked)>), Object& none, const char* whyNone,
                std::function<void()> list) {
  // An answer within 0.1 seconds cancels this timer, so the waiting panel doesn't flash up for a
  // quick reply.
  screen.later("Loading", 0.1f, [&screen] {
    auto* panel = UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2);
    panel->Init();
    panel->onBack = [waits = Ref<UIBase>(&screen)] {
      UIManager::Instance()->HideUI(UIName::LOADING);
      if (waits) waits->Back();
    };
  });
  (MGPvP::Instance()->*request)([shown = Ref<UIBase>(&screen), none = Ref(&none), whyNone, list](MGPvP::Asked asked) {
    // The waiting panel goes first, before the test whether the screen is still there, or it would
    // stay when the player has left in the meantime.
    UIManager::Instance()->HideUI(UIName::LOADING);
    if (!shown || !shown->object->active()) return;
    shown->cancel("Loading");
    // The text is set even when there are rows. Whether it is seen is decided by list(), which
    // shows the note only for an empty list.
    UIExtention::SetText(none->getInChildren<Label>(), asked == MGPvP::Asked::failed ? "no_connect" : whyNone);
    list();
  });
}

// --- raids by others ---------------------------------------------------------------------------------------------------------------------
void UIAttackHistory::SetUp() { UIBase::SetUp(); }
void UIAttackHistory::Show() {
  UIBase::Show();
  notHistory->setActive(false);
  ask(*this, &MGPvP::RequestAttackHistory, *notHistory, "no_attacks", [this] { list(); });
}
void UIAttackHistory::list() {
  MGPvP::HasOtherAttack = false;  // also those that came with this look
  auto attackers = std::make_shared<std::vector<DataUser>>(MGPvP::LoadCacheAttackHistory());
  // The server answers with the oldest raid first; turned round, the newest stands at the top.
  std::reverse(attackers->begin(), attackers->end());
  // Rows are filled after list() has returned, so the callback shares ownership of the vector.
  scrollAttack->fill = [this, attackers](Object& cell, int i) { row(cell, attackers->at(i)); };
  scrollAttack->show(int(attackers->size()));
  notHistory->setActive(attackers->empty());
}
void UIAttackHistory::row(Object& cell, const DataUser& attacker) {
  struct Result {
    const char* key;
    uint32_t color;
  };
  // Indexed by statusAttack, which must be 0 to 2; RaidStore::attack() clamps it to that. The
  // outcome is the attacker's: green means that he lost, red that he won.
  constexpr Result results[] = {{"key_lose", 0x8fe06a}, {"key_win", 0xff6a4a}, {"brooke_shield", 0xffe036}};
  const Result& result = results[attacker.statusAttack];
  showUser(cell, attacker);
  Label& outcome = label(cell, "Result");
  UIExtention::SetText(&outcome, result.key);
  outcome.color = Color::hex(result.color);
  // A pointsLost of 0 or more is taken as it is. Below 0 the loss is worked out: none unless the
  // attacker won, otherwise his pointMinus, or 90 if that isn't positive. So -1 with status 1 and
  // pointMinus 75 shows "-75", and with status 2 it shows "0".
  int lost = attacker.pointsLost >= 0     ? attacker.pointsLost
             : attacker.statusAttack != 1 ? 0
             : attacker.pointMinus > 0    ? attacker.pointMinus
                                          : 90;
  label(cell, "Points").text = std::to_string(-lost);
  UIExtention::SetTimeSince(&label(cell, "Time"), attacker.timeAttack);
  Button& revenge = *cell.child("Revenge")->get<Button>();
  revenge.interactable = MGPvP::CheckUserHasAttack(attacker.userId);
  // A cell is filled again for other rows. Without this, one click would also start the revenge on
  // those it showed before.
  revenge.click.clear();
  // The attacker is captured by value, so the pointer given to Play() doesn't depend on the list.
  revenge.click.listen(*this, [attacker] {
    UIManager::Instance()->HideAll();
    MGPvP::Instance()->Play(&attacker);
  });
}

// --- the ranking -------------------------------------------------------------------------------------------------------------------------
static void rankRow(Object& cell, const DataUser& user) {
  showUser(cell, user);
  // The ranking ends at 100, so whoever has no rank in it is shown as beyond that.
  label(cell, "Rank").text = user.rank > 0 ? std::to_string(user.rank) : "100+";
  label(cell, "Stars").text = std::to_string(user.sumStar);
}
void UIRankingPvP::SetUp() { UIBase::SetUp(); }
void UIRankingPvP::Show() {
  UIBase::Show();
  // His own row is filled at once and doesn't stay blank while the answer is awaited.
  rankRow(*myRank, DataUser::GetMyData());
  notRanking->setActive(false);
  ask(*this, &MGPvP::RequestRanking, *notRanking, "no_ranking", [this] { list(); });
}
void UIRankingPvP::list() {
  auto users = std::make_shared<std::vector<DataUser>>(MGPvP::LoadCacheRanking());
  notRanking->setActive(users->empty());
  // joinRanking() gets the list by reference and may change it. That is why the note is decided
  // before it, and the number of rows is read after it.
  DataUser me = users->empty() ? DataUser::GetMyData() : MGPvP::joinRanking(*users);
  rankRow(*myRank, me);
  scrollRankPvP->fill = [users, id = me.userId](Object& cell, int i) {
    rankRow(cell, users->at(i));
    cell.child("Own")->setActive(users->at(i).userId == id);
  };
  scrollRankPvP->show(int(users->size()));
  constexpr int kAhead = 2;  // are seen, of those just before him
  // Rank 10 gives 10 - 1 - 2 = 7, the index of rank 8, so ranks 8 and 9 are seen above him. Rank 1
  // gives -2 and is clamped to 0. The inner max keeps the upper bound from falling below 0 when
  // the list is empty.
  scrollRankPvP->jumpTo(std::clamp(me.rank - 1 - kAhead, 0, std::max(0, int(users->size()) - 1)));
}

// --- the idle chest ----------------------------------------------------------------------------------------------------------------------
void UiIdleChest::SetUp() {
  UIBase::SetUp();
  btnClaim->click.listen(*this, [this] {
    // When nothing could be claimed the screen stays open.
    if (!MGPvP::claimIdleChest()) return;
    Hide();
  });
}
void UiIdleChest::Show() {
  UIBase::Show();
  RefreshUI();
}
void UiIdleChest::RefreshUI() {
  MGPvP::IdleChest chest = MGPvP::idleChest();
  btnClaim->interactable = chest.ready();
  UIExtention::SetText(txtBonus.get(), "idle_bonus", {std::to_string(std::lround(chest.bonus * 100))});
  auto show = [](const MGPvP::IdleChest::Content& content, Label& rate, Label& amount, Image& fill) {
    char text[24];
    std::snprintf(text, sizeof text, "%.2f", content.perMinute);
    UIExtention::SetText(&rate, "per_minute", {text});
    amount.text = std::to_string(content.now) + "/" + std::to_string(content.most);
    // A content that can hold nothing shows an empty bar instead of dividing by zero.
    fill.amount = content.most > 0 ? float(content.now) / float(content.most) : 0;
  };
  show(chest.gold, *txtGoldPerMinus, *txtCurGold, *fillGold);
  show(chest.gem, *txtGemPerMinus, *txtCurGem, *fillGem);
  show(chest.point, *txtPointPerMinus, *txtCurPoint, *fillPoint);
}
// The heap is set in each frame, but the labels and bars only when the text of the clock has
// changed.
void UiIdleChest::onFrame(float) {
  int64_t elapsed = MGPvP::idleChest().elapsed;
  showHeap(*imgDecorChest, elapsed);
  std::string time = clockText(elapsed);
  if (txtTime->text == time) return;
  txtTime->text = time;
  RefreshUI();  // it fills while he looks
}
void showHeap(Image& heap, int64_t elapsed) {
  constexpr int64_t kEach = 16 * kHour;  // a third of what it holds
  // Below 16 hours no heap is seen, from 16 to 32 hours a small one, and from 32 hours up to the
  // limit of 48 the large one.
  heap.object->setActive(elapsed >= kEach);
  heap.object->setScale(elapsed < 2 * kEach ? 0.75f : 1.1f);
}
