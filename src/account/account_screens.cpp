// Signing in, and the choice between two progresses of one account.
#include <ctime>

#include "account/account.h"
#include "data/data_manager.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "sdk/sign_in.h"
#include "ui/loading_panel.h"
#include "ui/small_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

class UILogin : public UIBase {
 public:
  Ref<Button> btnLoginFB, btnLoginGoogle, btnLoginGameCenter;
  Ref<Object> lockFB, lockGG, lockGameCenter;  // signed in already

  void SetUp() override;
  void Show() override;

 private:
  void signInBySocialNetwork();
};

class UINotiSynData : public UIBase {
 public:
  Ref<Button> btnConfirm, btnCancel;
  Ref<Label> txtNoti;
  Ref<Object> mine, theirs;  // what each has

  void SetUp() override;
  void Show() override;

 private:
  static void takeTheirs();
};

COMPONENT(UILogin, UIBase, btnLoginFB, btnLoginGoogle, btnLoginGameCenter, lockFB, lockGG, lockGameCenter)
COMPONENT(UINotiSynData, UIBase, btnConfirm, btnCancel, txtNoti, mine, theirs)

static UIManager& screens() { return *UIManager::Instance(); }
static void wait() { screens().ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init(); }

// --- how it went -------------------------------------------------------------------------------------------------------------------------
enum Failed { kSigningIn, kSynchronising };
static void offerRetry(Failed what, std::function<void()> again) {
  auto& popup = *screens().GetUI<UINotLoginSuccess>(UIName::NOTILOGINFALSE, 2);
  popup.onTryAgain = std::move(again);
  popup.stateNoti = what;
  screens().ShowUI(UIName::NOTILOGINFALSE, kKeepTopBar, 2);
}
static void settle(account::Check reply, Failed what, std::function<void()> again) {
  if (reply == account::Check::refused) return offerRetry(what, std::move(again));
  screens().HideUI(UIName::NOTILOGINFALSE);
  screens().HideUI(UIName::LOADING);
  if (reply == account::Check::otherProgress) screens().ShowUI(UIName::NOTISYNDATA, kKeepTopBar, 2);
}

void account::signIn() { ConfigStats::cfLoginFb ? screens().Open(UIName::LOGIN, 0, 2) : signInByGames(); }

// Nobody waits for these answers: he may be in a battle by now, and is asked when he is home again.
static Routine atHome(std::function<void()> ask) {
  co_await until([] { return screens().GetUIActive(UIName::MAIN) && !screens().GetUIActive(UIName::LOADING); });
  ask();
}
void account::signInByGames() {
  wait();
  gameServices().signIn([](const std::optional<SignedIn>& who) {
    if (!UIManager::IfExists()) return;
    screens().HideUI(UIName::LOADING);
    if (!who) return screens().ShowToast("key_noti_login_false");
    DataManager::GoogleId = who->id;
    screens().HideUI(UIName::LOGIN);
    screens().HideUI(UIName::NOTILOGINFALSE);
    screens().ShowToast("key_noti_login_success");
    auto later = [](std::function<void()> ask) {
      if (UIManager::IfExists()) run(*screens().object, atHome(std::move(ask)));
    };
    auto failed = [=] { later([] { offerRetry(kSigningIn, signInByGames); }); };
    auto checked = [=](Check reply) { later([=] { settle(reply, kSigningIn, signInByGames); }); };
    postDataUser(
        false, [=] { requestSocialLogin(checked, failed); }, failed);
  });
}
// The progress of this machine goes there, unless the account has another.
void account::synchronise() {
  wait();
  auto failed = [] { offerRetry(kSynchronising, synchronise); };
  auto stored = [] {
    settle(Check::settled, kSynchronising, {});
    screens().ShowToast("key_noti_save_login");
  };
  requestSocialLogin(
      [=](Check reply) { reply == Check::settled ? postDataUser(false, stored, failed) : settle(reply, kSynchronising, synchronise); },
      failed);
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
  lockFB->setActive(!DataManager::FacebookId.get().empty());
  lockGG->setActive(!DataManager::GoogleId.get().empty());
}
// Nothing is sent yet: the player synchronises when he wants to.
void UILogin::signInBySocialNetwork() {
  wait();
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
    takeTheirs();
  });
  btnCancel->click.listen(*this, [this] {
    Hide();
    account::requestSynData(account::Side::mine, [](const DataUserInfor&) { account::postDataUser(false); });
  });
}
static void fill(Object& card, const DataUserInfor& player) {
  auto line = [&](const char* name, const std::string& text) { card.child(name)->get<Label>()->text = text; };
  int gems = 0;
  for (const GiftData& held : player.resources.value_or(Gifts()))
    if (held.rewardType == RewardType::GEM) gems = held.amount;
  time_t day = 0;
  if (player.playerPrefs)
    if (auto last = player.playerPrefs->find("lastDayLogin"); last != player.playerPrefs->end() && last->is_number())
      day = time_t(last->get<double>() / 1000);
  char date[24] = "--";
  if (day > 0) std::strftime(date, sizeof date, "%d/%m/%Y", std::gmtime(&day));
  line("Name", player.name);
  line("Level/Number", std::to_string(player.level));
  line("Power/Number", std::to_string(DataUserInfor::GetPower(player)));
  line("Gems/Number", std::to_string(gems));
  line("Day/Number", date);
}
void UINotiSynData::Show() {
  UIBase::Show();
  UIExtention::SetText(txtNoti.get(), "key_noti_confirm_syn_data");
  DataUserInfor here = DataUserInfor::withSave();
  here.Init();
  fill(*mine, here);
  theirs->setActive(false);
  wait();  // he decides once he has seen both
  auto seen = [] {
    if (UIManager::IfExists()) screens().HideUI(UIName::LOADING);
  };
  account::requestSynData(
      account::Side::look,
      [=, self = Ref<UINotiSynData>(this)](const DataUserInfor& other) {
        seen();
        if (!self) return;
        fill(*self->theirs, other);
        self->theirs->setActive(true);
      },
      seen);
}
// The panel stays until the answer is there: a battle that began meanwhile would be lost.
void UINotiSynData::takeTheirs() {
  wait();
  auto failed = [] { offerRetry(kSynchronising, takeTheirs); };
  account::requestSynData(
      account::Side::theirs,
      [=](const DataUserInfor& record) {
        if (!account::takeOver(record)) failed();
      },
      failed);
}
