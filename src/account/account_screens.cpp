// Signing in, and the choice between two progresses of one account.
#include <ctime>

#include "account/account.h"
#include "account/save_marks.h"
#include "base/numbers.h"
#include "data/data_manager.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/sign_in.h"
#include "ui/loading_panel.h"
#include "ui/main_button.h"
#include "ui/small_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

// The two buttons in use take different ways: the social network's sign-in only keeps his id,
// while that of the games goes on to store his progress.
class UILogin : public UIBase {
 public:
  Ref<Button> btnLoginFB, btnLoginGoogle, btnLoginGameCenter;
  Ref<Object> lockFB, lockGG, lockGameCenter;  // signed in already

  void SetUp() override;
  void Show() override;

 private:
  void signInBySocialNetwork();
};

// Show empties `shown`, the server's answer fills it, and either choice carries it along. The two
// choices are static, so their answers and retries don't need the panel.
class UINotiSynData : public UIBase {
 public:
  Ref<Button> btnConfirm, btnCancel;
  Ref<Label> txtNoti;
  Ref<Object> mine, theirs;  // what each has

  void SetUp() override;
  void Show() override;

 private:
  void mark(bool isMine);
  static void keepMine(const std::string& seen);
  static void takeTheirs(const std::string& seen);
  std::string shown;  // the mark of the other's
};

COMPONENT(UILogin, UIBase, btnLoginFB, btnLoginGoogle, btnLoginGameCenter, lockFB, lockGG, lockGameCenter)
COMPONENT(UINotiSynData, UIBase, btnConfirm, btnCancel, txtNoti, mine, theirs)

static UIManager& screens() { return *UIManager::Instance(); }
static void wait() { screens().ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init(); }

// --- how it went -------------------------------------------------------------------------------------------------------------------------
enum Failed { kSigningIn, kSynchronising };
// The popup is filled before it is shown. It keeps `again` until the player presses, so whatever
// that captures has to be a copy.
static void offerRetry(Failed what, std::function<void()> again) {
  auto& popup = *screens().GetUI<UINotLoginSuccess>(UIName::NOTILOGINFALSE, 2);
  popup.onTryAgain = std::move(again);
  popup.stateNoti = what;
  screens().ShowUI(UIName::NOTILOGINFALSE, kKeepTopBar, 2);
}
// The common end of storing: `none` and `refused` lead to the retry popup and return early, while
// `settled` and `otherProgress` clear both popups away.
static void settle(account::Answer answer, Failed what, std::function<void()> again) {
  if (answer == account::Answer::none || answer == account::Answer::refused) return offerRetry(what, std::move(again));
  screens().HideUI(UIName::NOTILOGINFALSE);
  screens().HideUI(UIName::LOADING);
  // LOADING has to be hidden before this, for atHome holds the question back as long as that panel
  // is up.
  if (answer == account::Answer::otherProgress) account::askWhichProgress();
}

void account::signIn() { ConfigStats::cfLoginFb ? screens().Open(UIName::LOGIN, 0, 2) : signInByGames(); }

// Nobody waits for these answers: he may be in a battle by now, and is asked when he is home again.
static void atHome(const char* name, std::function<void()> ask) {
  constexpr float kEach = 0.1f;
  if (!UIManager::IfExists()) return;
  // One name holds one question: a later call replaces the one still pending, and the 0.1 s begin
  // again.
  screens().cancel(name);
  screens().later(name, kEach, [=] {
    bool free = screens().GetUIActive(UIName::MAIN) && !screens().GetUIActive(UIName::LOADING);
    // Not free yet means another round: a battle of 60 s costs about 600 of these checks.
    free ? ask() : atHome(name, ask);
  });
}
void account::askWhichProgress() {
  atHome("WhichProgress", [] {
    // A panel that is already open is left alone, since another Show would clear the mark and ask
    // the server again.
    if (!screens().GetUIActive(UIName::NOTISYNDATA)) screens().ShowUI(UIName::NOTISYNDATA, kKeepTopBar, 2);
  });
}
void account::signInByGames() {
  wait();
  gameServices().signIn([](const std::optional<SignedIn>& who) {
    if (!UIManager::IfExists()) return;
    screens().HideUI(UIName::LOADING);
    if (!who) return screens().ShowToast("key_noti_login_false");
    // Kept before anything is sent, because recordOfPlayer takes the id from here.
    DataManager::GoogleId = who->id;
    screens().HideUI(UIName::LOGIN);
    screens().HideUI(UIName::NOTILOGINFALSE);
    screens().ShowToast("key_noti_login_success");
    // Both requests end here, failures too, so even the retry popup waits until he is home.
    // `otherProgress` then waits a second time, under the name "WhichProgress".
    auto end = [](Answer answer) { atHome("SignedIn", [=] { settle(answer, kSigningIn, signInByGames); }); };
    // The login is asked about only once the progress is settled. With `otherProgress` that step
    // is skipped and the choice comes first.
    postDataUser(false, [=](Answer answer) { answer == Answer::settled ? requestSocialLogin(end) : end(answer); });
  });
}
static void tellStored(account::Answer answer) {
  if (answer == account::Answer::settled) screens().ShowToast("key_noti_save_login");
}
// The progress of this machine goes there, unless the account has another.
void account::synchronise() {
  wait();
  postDataUser(false, [](Answer answer) {
    if (!UIManager::IfExists()) return;
    // No atHome here: he pressed the button himself and is waiting behind the loading panel.
    settle(answer, kSynchronising, synchronise);
    tellStored(answer);
  });
}

// --- the sign-in screen ------------------------------------------------------------------------------------------------------------------
void UILogin::SetUp() {
  UIBase::SetUp();
  btnLoginGameCenter->object->setActive(false);  // another platform's
  btnLoginFB->click.listen(*this, [this] { signInBySocialNetwork(); });
  btnLoginGoogle->click.listen(*this, account::signInByGames);
}
void UILogin::Show() {
  UIBase::Show();
  // Read at each Show, so a lock appears the next time the panel opens after a sign-in.
  lockFB->setActive(!DataManager::FacebookId.get().empty());
  lockGG->setActive(!DataManager::GoogleId.get().empty());
}
// Nothing is sent yet: the player synchronises when he wants to.
void UILogin::signInBySocialNetwork() {
  wait();
  // The panel may be gone when the answer comes. The id is kept all the same, and `self` is needed
  // only for hiding.
  socialNetwork().signIn([self = Ref<UILogin>(this)](const std::optional<SignedIn>& who) {
    if (!UIManager::IfExists()) return;
    screens().HideUI(UIName::LOADING);
    if (!who) return screens().ShowToast("key_noti_login_false");
    DataManager::FacebookId = who->id;
    if (self) self->Hide();
    screens().ShowToast("key_noti_login_success");
  });
}

// --- which progress stays ----------------------------------------------------------------------------------------------------------------
void UINotiSynData::SetUp() {
  UIBase::SetUp();
  btnConfirm->click.listen(*this, [this] {
    Hide();
    takeTheirs(shown);
  });
  btnCancel->click.listen(*this, [this] {
    Hide();
    keepMine(shown);
  });
}
static std::string dateAndTime(int64_t milliseconds) {
  time_t seconds = milliseconds / 1000;
  std::tm local{};
  char text[24] = "--";
  // 999 ms make 0 s and leave "--", as does a time that can't be converted. The text takes 16
  // characters and its end, which fit into 24.
  if (seconds && localtime_r(&seconds, &local)) std::strftime(text, sizeof text, "%d/%m/%Y %H:%M", &local);
  return text;
}
static void fill(Object& card, const DataUserInfor& player) {
  auto line = [&](const char* name, const std::string& text) { card.child(name)->get<Label>()->text = text; };
  auto amountOf = [&](RewardType type) {
    int amount = 0;
    // A record without resources counts as an empty list, and a type he doesn't hold gives 0. Were
    // a type listed twice, the last amount would show.
    for (const GiftData& held : player.resources.value_or(Gifts()))
      if (held.rewardType == type) amount = held.amount;
    return std::to_string(amount);
  };
  line("Name", player.name);
  line("Level/Number", std::to_string(player.level));
  line("Power/Number", shortNumber(DataUserInfor::GetPower(player)));
  line("Gold/Number", amountOf(RewardType::GOLD));
  line("Gems/Number", amountOf(RewardType::GEM));
  line("Played/Number", dateAndTime(saveMarks::lastPlayed(player)));
}
// How far he is; of two that are as far, the one that was played last.
static auto progressOf(const DataUserInfor& player) {
  // Compared from left to right: level 28 beats level 3 whatever the power, and the time counts
  // only when both others are equal.
  return std::tuple(player.level, DataUserInfor::GetPower(player), saveMarks::lastPlayed(player));
}
void UINotiSynData::Show() {
  UIBase::Show();
  UIExtention::SetText(txtNoti.get(), "key_noti_confirm_syn_data");
  DataUserInfor here = DataUserInfor::withSave();
  here.Init();
  fill(*mine, here);
  mark(true);
  theirs->setActive(false);
  shown.clear();
  // Keeping his own needs the other's mark, which isn't known until the server has answered.
  btnCancel->interactable = false;
  wait();  // he decides once he has seen both
  // Captures nothing, so that it can end the waiting even when the panel no longer exists.
  auto seen = [] {
    if (UIManager::IfExists()) screens().HideUI(UIName::LOADING);
  };
  account::requestSynData(
      account::Side::look,
      [=, self = Ref<UINotiSynData>(this), progress = progressOf(here)](const DataUserInfor& other) {
        seen();
        if (!self) return;
        fill(*self->theirs, other);
        self->theirs->setActive(true);
        self->shown = saveMarks::lastOf(other);
        self->btnCancel->interactable = true;
        // `progress` was taken when his own card was filled, so what is compared is what he sees.
        // A full tie leaves his own marked.
        self->mark(progress >= progressOf(other));
      },
      [=, self = Ref<UINotiSynData>(this)] {
        seen();
        if (!self) return;
        self->Hide();
        // The retry sends his progress instead of looking again; if the account still differs,
        // that answer brings this question back.
        offerRetry(kSynchronising, account::synchronise);
      });
}
// Whichever is further has the green button, and the key that presses it.
void UINotiSynData::mark(bool isMine) {
  for (auto& [button, isMarked] : {std::pair(btnCancel, isMine), {btnConfirm, !isMine}}) {
    button->get<Image>()->picture = Picture::named(isMarked ? "UI/button-green" : "UI/button-grey");
    // Only MainButton is switched here, not `interactable`: the grey button can still be clicked,
    // and he may choose the lesser progress.
    button->get<MainButton>()->setEnabled(isMarked);
  }
}
// What he saw counts as outlived by his own. If the account has gone further since, he is asked once more.
void UINotiSynData::keepMine(const std::string& seen) {
  wait();
  // Has to come before the sending. If the account's last mark is "a", the save must list "a" for
  // the server to accept it; if the account has moved on to "b" meanwhile, the answer is
  // `otherProgress`.
  saveMarks::grow(seen);  // he isn't asked again when the server can't be reached now
  auto failed = [=] { offerRetry(kSynchronising, [=] { keepMine(seen); }); };
  account::requestSynData(
      account::Side::mine,
      [=](const DataUserInfor&) {
        account::postDataUser(false, [=](account::Answer answer) {
          if (!UIManager::IfExists()) return;
          // The whole choice is repeated with the same mark, not just the sending.
          if (answer == account::Answer::none) return failed();
          settle(answer, kSynchronising, {});
          tellStored(answer);
        });
      },
      failed);
}
// The panel stays until the answer is there: a battle that began meanwhile would be lost.
void UINotiSynData::takeTheirs(const std::string& seen) {
  wait();
  auto failed = [=] { offerRetry(kSynchronising, [=] { takeTheirs(seen); }); };
  account::requestSynData(
      account::Side::theirs,
      [=](const DataUserInfor& record) {
        // After a refusal nothing has changed, so the request can simply be made again. On success
        // nothing is left to do here, as the game begins anew.
        if (!account::takeOver(record, seen)) failed();
      },
      failed);
}
