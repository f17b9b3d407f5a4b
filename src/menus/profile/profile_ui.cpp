// The player himself: his name, his portrait and its frame, and how far he has come.
#include "account/account.h"
#include "base/numbers.h"
#include "battle/level/level_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "data/tanks.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/rect.h"
#include "island/mg_pvp.h"
#include "sdk/account_code.h"
#include "sdk/game_res.h"
#include "sdk/languages.h"
#include "server/mg_time.h"
#include "ui/small_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

// Two views share this screen: the player's data, and the choice of portraits and frames. choose
// swaps them, Refresh fills the first and showChoices the second.
class ProfileUI : public UIBase {
 public:
  Ref<Label> playerNameText, starText, powerText, militaryText, rankCommander, txtStar, accountCodeText;
  Ref<Image> militaryIcon, avatar, frame;
  Ref<Button> infoMilitary, nameEdit, avatarButton, btnLogin, btnSynData, btnSaveCache;
  Ref<Object> userInfo, avatarPopup;  // one of them shows
  Ref<Tabs> kinds;                    // portraits, frames
  Ref<CopyList> choices;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override { Refresh(); }
  void Back() override;

 private:
  void Refresh();
  void choose(bool open);
  void showChoices();
  void OnSelectClick(int i);
  void onClickSaveCache();
};

COMPONENT(ProfileUI, UIBase, playerNameText, starText, powerText, militaryText, rankCommander, txtStar, militaryIcon, avatar, frame,
          infoMilitary, nameEdit, avatarButton, userInfo, avatarPopup, kinds, choices, btnLogin, btnSynData, btnSaveCache, accountCodeText)

// In the last ranking that was seen.
static std::string raidRank() {
  constexpr int kLast = 100;
  std::vector<DataUser> ranking = MGPvP::LoadCacheRanking();
  // No ranking has been stored yet, which is not the same as being far down in one.
  if (ranking.empty()) return "--";
  int place = MGPvP::joinRanking(ranking).rank;
  // Place 57 is shown as a number; place 140 gives 100+, and so does 0 or less, which is no place
  // at all.
  return place > 0 && place <= kLast ? std::to_string(place) : "100+";
}

void ProfileUI::SetUp() {
  UIBase::SetUp();
  nameEdit->click.listen(*this, [this] {
    UIManager::Instance()
        ->ShowUI<InputNameUI>(UIName::INPUT_NAME, 0, 2)
        ->Initialized(
            [self = Ref<ProfileUI>(this)] {
              if (self) self->Refresh();
            },
            "change_your_name");
  });
  avatarButton->click.listen(*this, [this] { choose(!avatarPopup->active()); });
  infoMilitary->click.listen(*this, [] { UIManager::Instance()->Open(UIName::MILITARYRANK, kKeepTopBar, 2); });
  btnLogin->click.listen(*this, [] { account::signIn(); });
  btnSynData->click.listen(*this, [] { account::synchronise(); });
  btnSaveCache->click.listen(*this, [this] { onClickSaveCache(); });
  kinds->changed.listen(*this, [this](int) { showChoices(); });
}
void ProfileUI::Show() {
  UIBase::Show();
  // Always begins with the player's data, even if the screen was left with the portraits open.
  choose(false);
  Refresh();
  // Asked for after drawing: Refresh takes the place from the stored ranking and does not wait for
  // the server.
  MGPvP::Instance()->RequestRanking();  // or his place there is that of the day when he last looked
}
// With the portraits open, the first step back closes them and the next one leaves the screen.
void ProfileUI::Back() { avatarPopup->active() ? choose(false) : UIBase::Back(); }

void ProfileUI::Refresh() {
  UIExtention::SetValue(playerNameText.get(), GameRes::PlayerName());
  const LevelDiffGroup& campaign = LevelManager::Instance()->levelDiffCtrl.GetDataGroup(GameMode::ADVENTURE);
  // Three stars can be had on a level, so 40 levels would make 120 the most.
  starText->text = std::to_string(campaign.SumStar(1)) + "/" + std::to_string(3 * ConfigStats::MaxLevel);
  powerText->text = shortNumber(PlayerTank::SumPower());
  const MilitaryRank& rank = MilitaryRankSO::CurrentMilitaryRank();
  militaryText->text = rank.getMilitaryName();
  militaryIcon->picture = rank.militaryIcon;
  txtStar->text = std::to_string(MGPvP::StarAmount);
  rankCommander->text = raidRank();
  avatar->picture = AvatarData::GetAvata(DataManager::AvatarID());
  frame->picture = AvatarData::GetFrame(DataManager::FrameId());
  bool isElsewhere = account::isElsewhere();
  // The account's buttons and its code come and go together, and the panel below grows by 130 to
  // hold them.
  for (const Ref<Button>& button : {btnLogin, btnSynData, btnSaveCache}) button->object->setActive(isElsewhere);
  accountCodeText->object->setActive(isElsewhere);
  userInfo->parent()->get<Rect>()->size.y = isElsewhere ? 980 : 850;
  UIExtention::SetText(accountCodeText.get(), "account_code", {accountCode::shown(accountCode::own())});
}

// His island, which others see, and all the rest.
void ProfileUI::onClickSaveCache() {
  const MGTime& clock = *MGTime::Instance();
  // Without the server's time the wait between two saves cannot be measured.
  if (!clock.statusOnline) return UIManager::Instance()->ShowToast("request_failded");
  int64_t now = clock.GetCurrentUtcTime(), next = DataManager::lastTimeSaveLogin + ConfigStats::cfTimeSpanSaveLogin;
  // Saved at 1000 with a span of 600, a tap at 1300 is told to wait 300 more. A last save that
  // lies ahead of now is ignored, or a clock that was set back would block saving until it caught
  // up.
  if (now <= next && DataManager::lastTimeSaveLogin <= now)
    return UIManager::Instance()->ShowToast(
        MutilLanguage::getStringWithKey("you_can_save_data_in_x", StateCapText::None, FormatText::F_String, {clockText(next - now)}));
  // The wait counts from the tap and begins with a success, so after a failure one may try again
  // at once. The screen is not captured, and the manager is looked up anew, because the answer may
  // come after either has gone.
  auto tell = [now](bool saved) {
    if (saved) DataManager::lastTimeSaveLogin = now;
    if (UIManager* screens = UIManager::IfExists()) screens->ShowToast(saved ? "key_noti_save_login" : "request_failded");
  };
  // The island goes first and the rest follows once it is stored. A failure at the first step ends
  // the whole and is reported once.
  MGPvP::SaveDataUser([tell](bool saved) {
    if (!saved) return tell(false);
    account::postDataUser(false, [tell](account::Answer answer) {
      // With otherProgress neither a message is shown nor the time noted here, so the wait does
      // not begin.
      if (answer != account::Answer::otherProgress) tell(answer == account::Answer::settled);  // else he is asked
    });
  });
}

// --- portraits and frames ----------------------------------------------------------------------------------------------------------------
void ProfileUI::choose(bool open) {
  // The two are set opposite to each other in this one place; Back and the portrait's button read
  // avatarPopup to know which view is open.
  avatarPopup->setActive(open);
  userInfo->setActive(!open);
  // Tiles are filled on opening, so they show what is worn at that moment.
  if (open) showChoices();
}
void ProfileUI::showChoices() {
  bool frames = kinds->selected == 1;
  int saved = frames ? DataManager::FrameId() : DataManager::AvatarID();
  choices->show(int((frames ? AvatarData::frames() : AvatarData::avatars()).size()), [&](Object& tile, int i) {
    tile.name = std::to_string(i);
    // Each tile previews the whole look: the kind being chosen varies with i, and the other stays
    // as it is worn now.
    tile.child("Avatar")->get<Image>()->picture = AvatarData::GetAvata(frames ? DataManager::AvatarID() : i);
    tile.child("Frame")->get<Image>()->picture = AvatarData::GetFrame(frames ? i : DataManager::FrameId());
    tile.child("Tick")->setActive(i == saved);
    Button& button = *tile.get<Button>();
    // Tiles are filled again after each choice, and without this a tap would run the older
    // listeners too.
    button.click.clear();
    // Takes i by value, since the listener outlives this call.
    button.click.listen(*this, [this, i] { OnSelectClick(i); });
  });
}
// The place in the list is what gets saved, at once and without a confirmation. New portraits and
// frames therefore belong at the end of their lists; one put in between would change what players
// already wear.
void ProfileUI::OnSelectClick(int i) {
  (kinds->selected == 1 ? DataManager::frameId : DataManager::avatarId) = i;
  // Fills the tiles again so that the tick moves and the previews of the other kind follow.
  showChoices();
}
