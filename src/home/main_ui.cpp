/*
 * Runs the home screen: Show() first settles which tank is worn and owned, draws everything
 * through RefreshUI(), then starts delayed steps that go on by themselves. Saving, asking the
 * server and telling notices are named timers that set themselves again, and each is cancelled by
 * name first so that only one chain of it runs. Buttons follow the campaign level: shownLevel
 * holds the level last drawn, openButtons() turns on what was reached since, and hideClosed() has
 * a later say. A refresh ends by filling homeLeadsTo, from which CheckNoti() works out the badge
 * of home itself.
 */
#include "home/main_ui.h"

#include <set>
#include "ads/ads_helper.h"

#include "account/account.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/quests.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/rect.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "home/mode_popups.h"
#include "home/new_day.h"
#include "home/pass_button.h"
#include "mail/notices.h"
#include "sdk/fir_helper.h"
#include "server/mg_time.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/boosters.h"
#include "ui/celebration.h"
#include "ui/escort.h"
#include "ui/just_opened.h"
#include "ui/screen_button.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

// One entry of opens: buttons that appear together once the campaign level reaches from().
RECORD(Opening, level, feature, buttons)
COMPONENT(MainUI, UIBase, backdrop, tank, tankName, tankLevel, playerName, power, levelText, vipText, countFreeGem, energyText, avatar,
          frame, rank, militaryIcon, btnPlay, btnFreeGem, btnTank, btnSpin, btnRookieQuest, btnSlotMachine, btnMore, others, btnBattlePass,
          tutorialSpin, boosterCtrlUI, gemReward, opens)

static bool letterWaits() {  // to be read, or with a gift
  // allReward() can be null, so it is tested before its contents. A claimed mail no longer counts,
  // whatever it held.
  auto hasGift = [](const MailInfo& mail) { return !mail.isClaim && mail.allReward() && !mail.allReward()->empty(); };
  return GameManager::CheckMailIsRead() || std::ranges::any_of(mailData().allMails, hasGift);
}
static const EnterBadge homeBadges[] = {{UIName::MAIN, MainUI::CheckNoti},
                                        {UIName::DAILY_QUEST, QuestManager::HasQuestActive},
                                        {UIName::LUCKY_SPIN, DataManager::IsFreeSpin},
                                        {UIName::MILITARYRANK, [] { return !DataManager::isClaimMilitaryInDay; }},
                                        {UIName::MAIL, letterWaits}};

void MainUI::SetUp() {
  UIBase::SetUp();
  btnPlay->click.listen(*this, [this] { OnClickPlay(); });
  // The state must be 2 before showWheel(), which ends the lesson and makes the locked buttons
  // usable again only when it no longer finds 1. Then the real wheel button is pressed.
  tutorialSpin->getInChildren<Button>()->click.listen(*this, [this] {
    DataManager::TutorialSpin = 2;
    showWheel();
    btnSpin->press();
  });
  tutorialSpin->child("Later")->get<Button>()->click.listen(*this, [this] {
    DataManager::TutorialSpin = 2;  // the free turn stays
    showWheel();
  });
  btnFreeGem->click.listen(*this, [this] { OnClickGetGem(); });
  btnTank->click.listen(*this, [] {
    UIManager::Instance()->Open(UIName::UPGRADE, 0);
    FIRhelper::logEvent("click_upgrade_button");
  });
  btnMore->click.listen(*this, [this] { others->setActive(true); });
  // Whichever button is pressed in the panel also folds it.
  for (Button* button : others->all<Button>()) button->click.listen(*this, [this] { others->setActive(false); });
  // The last day still counts: with 7 days in the table, day 7 passes and day 8 doesn't.
  if (QuestManager::dayIndexbeginnerQuest() <= int(QuestManager::tables().dataBeginnerQuest.size())) QuestManager::CountTankLevels();
  // While home is hidden a new day or the first server time asks for nothing, since Show() asks
  // anyway.
  auto ask = [this] {
    if (object->activeInTree()) askServer(1);
  };
  newDay::begun.listen(*this, ask);
  if (MGTime* clock = MGTime::Instance()) clock->onFirstTime.listen(*this, ask);
}
void MainUI::Show() {
  UIBase::Show();
  others->setActive(false);
  AdsHelper::noBanner();
  // This and the next step can change the tank worn or owned, so they come before RefreshUI()
  // draws it. greet() comes after, because dressing the tank would cut it short.
  TutorialSkinTank();
  takeTanksOfIslands();
  audio().PlayGameplayBg(0);  // whatever was left for home
  RefreshUI();
  greet(*tank);
  askServer(1);  // once everything stands
  sendProgress(2);
  later("Unlocked", 0.8f, [this] { tellUnlocked(); });
}
// Closes one layer at a time: the panel, then the wheel lesson, then whatever the base does.
// Leaving the lesson goes through its Later button, so it is marked as done just as by a tap.
void MainUI::Back() {
  if (others->active()) return others->setActive(false);
  tutorialSpin->active() ? tutorialSpin->child("Later")->get<Button>()->press() : UIBase::Back();
}
// Another machine may go on from here at any time, and a damaged save is mended by what the server has. Packing it takes a whole frame, so
// not while the screen comes in.
void MainUI::sendProgress(float wait) {
  constexpr float kEach = 60;
  // Show() can come again while the next round is still pending. Without the cancel each visit
  // would add another chain of saves.
  cancel("Progress");
  later("Progress", wait, [this] {
    if (DataManager::IsLogin()) account::postDataUser(true);
    sendProgress(kEach);
  });
}
void MainUI::askServer(float wait) {
  constexpr float kAgain = 60;  // what has come lately isn't asked for
  cancel("Server");
  later("Server", wait, [this] {
    getMailData();
    getEventData();
    // The answer can come after the screen is gone, so the callback holds a Ref and tests it
    // instead of using this.
    notices::request([self = Ref<MainUI>(this)] {
      if (self && notices::current() >= 0) self->tellNotice();
    });
    askServer(kAgain);
  });
}
// After the day's gift, taken or not, and while he is busy with nothing else. Most are about events, so the first come with these.
void MainUI::tellNotice() {
  // A popup over home, the open panel, the wheel lesson, the day's gift or a feature still to be
  // told each put the notice off, and so does a hidden event button.
  bool isFree = UIManager::Instance()->InFront(UIName::MAIN) && object->child("Right/Event")->active() && !others->active() &&
                !tutorialSpin->active() && !newDay::giftOpens && !FeatureUnlockUI::waits();
  // Serves twice: to try again 0.6 seconds later while home is busy, and as the popup's callback,
  // so that notices follow one another. The chain ends when take() has nothing left.
  auto again = [self = Ref<MainUI>(this)] {
    if (self) self->later("Notice", 0.6f, [self] { self->tellNotice(); });
  };
  cancel("Notice");
  if (!isFree) return again();
  if (auto notice = notices::take())
    UIManager::Instance()->ShowUI<NotificationPopup>(UIName::NOTIFICATION, kKeepTopBar, 2)->Initialized(notice->title, notice->text, again);
}

// The first skin is put on by itself, once, and shown; but not in place of a stronger tank.
void MainUI::TutorialSkinTank() {
  const Tank& first = PlayerTank::all()[0];
  // Leaving here doesn't set the flag, so a later visit tries again once the tank has evolved past
  // 1 and the skin is owned.
  if (DataManager::TutorialSkin || first.evolveLevel() <= 1 || GameRes::getRes(RewardType::SKIN_TANK_1_0) < 1) return;
  DataManager::TutorialSkin = true;
  // Equal damage is enough to change tanks. If the current one is stronger it stays, yet the first
  // tank still has its skin selected below.
  if (first.GetDamage() >= PlayerTank::GetCurrentTank().GetDamage()) DataManager::CurrentTank = first.keyData;
  first.skinSelected() = 0;
}
// Whoever has the islands already gets the tanks that come with them.
void MainUI::takeTanksOfIslands() {
  Gifts tanks = DataManager::TanksOfIslands(DataManager::IslandId);
  // This runs at each Show(), so an empty list must not become a gift.
  if (!tanks.empty()) DataManager::ReceiveGift(true, false, "chest_island", {}, tanks);
}

// The order matters. openButtons() turns buttons on before the steps that may switch them off by
// settings, hideClosed() then removes what the level doesn't allow, and showMore() counts what is
// left.
void MainUI::RefreshUI() {
  showTank();
  openButtons();
  boosterCtrlUI->SetUpBooster();
  UIExtention::SetText(levelText.get(), "campaign_level_x", {std::to_string(GameRes::GetLevel(Level_type::Normal))});
  showFreeGems();
  militaryIcon->picture = MilitaryRankSO::CurrentMilitaryRank().militaryIcon;
  OnNameChange();
  vipText->text = DataManager::Vip > 0 ? "VIP " + std::to_string(DataManager::Vip) : "VIP";
  for (ScreenButton* button : object->all<ScreenButton>()) button->RefreshUI();
  btnBattlePass->UpdateUIBattlePass();
  showFirstDays();
  energyText->object->parent()->setActive(ConfigStats::cfUseEnergy);
  energyText->text = "-" + std::to_string(DataManager::GetEnergyUse(GameMode::ADVENTURE));
  if (ConfigStats::cfUseEnergy) rectOf(*object->child("Offers")).at = {0, -126};  // its counter takes their place
  showWheel();
  hideClosed();
  showMore();
  // Emptied first, so that a screen whose button has gone no longer lends its badge to home.
  homeLeadsTo.clear();
  for (ScreenButton* button : object->all<ScreenButton>())
    if (button->object->active()) homeLeadsTo.insert(button->uiName);
}

// --- what isn't open yet isn't there -----------------------------------------------------------------------------------------------------
void MainUI::openButtons() {
  // With shownLevel 4 and the campaign at 6, openings from 5 and 6 are turned on, while 7 waits.
  // At 0 nothing has been drawn yet, so nothing has to be brought back.
  for (const Opening& opening : opens)
    if (shownLevel > 0 && opening.from() > shownLevel && opening.from() <= campaignLevel())
      for (Ref<Object> button : opening.buttons) button->setActive(true);
  shownLevel = campaignLevel();
}
void MainUI::hideClosed() {
  // The highest level home has already been shown at, kept in the save, unlike shownLevel, which
  // also serves the drawing.
  const Saved<int>& known = shownLevels::home;
  int fresh = 0;
  // With known 4 and shownLevel 6, buttons from 7 are hidden, those from 5 and 6 pop in, and older
  // ones are left alone. One that a setting has switched off doesn't pop in. fresh numbers them in
  // turn.
  for (const Opening& opening : opens)
    for (Ref<Object> button : opening.buttons)
      if (opening.from() > shownLevel)
        button->setActive(false);
      else if (opening.from() > known && button->active())
        popIn(*button, fresh++);
  // Only ever raised, so a lower level doesn't make old buttons new again.
  if (known < shownLevel) known = shownLevel;
}
// The button to what is used least tells what waits and what is new behind it.
void MainUI::showMore() {
  // Relies on hideClosed() having run: children that are switched off count neither for the button
  // itself nor for its badge or news.
  std::vector<Object*> behind = others->child("All")->children();
  auto any = [&](auto test) { return std::ranges::any_of(behind, [&](Object* button) { return button->active() && test(*button); }); };
  btnMore->object->setActive(any([](Object&) { return true; }));
  btnMore->object->child("Plate/Badge")->setActive(any([](Object& button) {
    ScreenButton* leads = button.get<ScreenButton>();
    return leads && hasBadge(leads->uiName);
  }));
  bool isNew = any([](Object& button) { return button.findChild("New"); });
  // Pops in for news behind it, but not while the panel is open, nor when the button already
  // carries its own mark.
  if (isNew && !others->active() && !btnMore->object->findChild("New")) popIn(*btnMore->object, 0);
}
void MainUI::tellUnlocked() {
  // Ends the waiting once there is nothing to tell. Otherwise it looks again each 0.6 seconds
  // until home is in front and the lesson is over.
  if (!FeatureUnlockUI::waits()) return;
  if (tutorialSpin->active() || !UIManager::Instance()->InFront(UIName::MAIN))
    later("Unlocked", 0.6f, [this] { tellUnlocked(); });
  else
    FeatureUnlockUI::tell();
}

// What the first days have goes when they are over and all that was reached in them is taken.
void MainUI::showFirstDays() {
  object->child("Left/Quests")->setActive(ConfigStats::CheckUseFeature(EFeatureUse::Quest));
  int left = QuestManager::rookieDaysLeft();
  // 3 days left gives "x_days" with 3, 1 gives "last_day", and 0 gives "Claim", which shows only
  // while the quest screen still has a badge.
  const char* until = left == 0 ? "Claim" : left == 1 ? "last_day" : "x_days";
  UIExtention::SetText(btnRookieQuest->object->child("Days")->get<Label>(), until, {std::to_string(left)});
  btnRookieQuest->object->setActive(ConfigStats::CheckUseFeature(EFeatureUse::Beginner) && (left > 0 || hasBadge(UIName::ROOKIE_QUEST)));
  btnSlotMachine->object->setActive(ConfigStats::cfEnableSlotMachine);
  boosterCtrlUI->object->setActive(ConfigStats::cfEnableBooster);
}
// TutorialSpin goes from 0, not begun, to 1, running, to 2, done. It is saved progress of the
// lesson, while the tutorialSpin object is what shows it.
void MainUI::showWheel() {
  bool open = hasOpened(UnlockFeature::Wheel) && UIManager::IsBuilt(UIName::LUCKY_SPIN);
  btnSpin->object->setActive(open);
  constexpr int kJustOpened = 2;  // levels
  // If the wheel unlocks at level 10, the lesson can begin at 10 or 11. From 12 on it is no longer
  // started, though one already at 1 goes on.
  if (open && DataManager::TutorialSpin == 0 && campaignLevel() < unlockLevel(UnlockFeature::Wheel) + kJustOpened)
    DataManager::TutorialSpin = 1;
  bool lesson = open && DataManager::TutorialSpin == 1;
  // Passes when a lesson runs or is still displayed, so its end gets through once to unlock the
  // buttons. Otherwise their state is left untouched.
  if (!lesson && !tutorialSpin->active()) return;
  tutorialSpin->setActive(lesson);
  btnPlay->interactable = !lesson;
  constexpr UIName kStayOpen[] = {UIName::LUCKY_SPIN, UIName::MAIL, UIName::MILITARYRANK};
  for (ScreenButton* button : object->all<ScreenButton>())
    if (std::ranges::find(kStayOpen, button->uiName) == std::end(kStayOpen)) button->get<Button>()->interactable = !lesson;
}
void MainUI::showTank() {
  const Tank& current = PlayerTank::GetCurrentTank();
  // The look is which tank, its evolution and its skin. exchange() stores the new one and hands
  // back the old, so the tank is dressed again only when one of the three differs.
  std::tuple look(&current, int(current.evolveLevel()), int(current.skinSelected()));
  if (std::exchange(worn, look) != look) PlayerTank::dress(*tank, current);  // which would end its greeting
  tank->getInChildren<Escort>()->show(current);
  UIExtention::SetText(tankName.get(), current.name);
  UIExtention::SetText(tankLevel.get(), "Level_x", {std::to_string(current.level())});
  rank->get<RewardCell>()->set({}, nameOf(current.rality), Rank(int(current.rality)));
}
// RefreshUI() calls this too, so power, avatar and frame are renewed along with the name.
void MainUI::OnNameChange() {
  UIExtention::SetValue(playerName.get(), GameRes::PlayerName());
  UIExtention::SetText(power.get(), "Power_x", {std::to_string(PlayerTank::SumPower())});
  avatar->picture = AvatarData::GetAvata(DataManager::AvatarID());
  frame->picture = AvatarData::GetFrame(DataManager::FrameId());
}

// Shows what is left, such as "3/5", and the button stops reacting at 0. The 5 is part of the text
// and doesn't follow the counter.
void MainUI::showFreeGems() {
  int left = DataManager::CountFreeGemInDay;
  btnFreeGem->object->child("Reward")->get<Label>()->text = "+" + std::to_string(gemReward);
  countFreeGem->text = std::to_string(left) + "/5";
  btnFreeGem->interactable = left > 0;
}

bool MainUI::CheckNoti() { return std::ranges::any_of(homeLeadsTo, hasBadge); }

void MainUI::OnClickPlay() {
  audio().PlayStartGameButtonFx();
  playNextRaid();
}
void MainUI::OnClickGetGem() {
  if (DataManager::CountFreeGemInDay <= 0) return;
  // The reward is copied into the callback, which therefore needs nothing from the screen. Gems,
  // counter and quests change in there, while the event below is logged on the tap itself.
  watchFilm("main_ui", [reward = gemReward] {
    DataManager::AddGem(reward, 0, "main", true);
    tellInFight({{RewardType::GEM, reward}});
    DataManager::CountFreeGemInDay -= 1;
    QuestManager::AddDailyQuestProgress(DailyQuestType::WATCH3ADS);
    QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::WatchAdsGem);
  });
  FIRhelper::logEvent("click_ads_5_gem");
}

// The yard is drawn for the widest usual screen. Wider ones and tablets get it larger, with more sky above.
void MainUI::onLateFrame(float) {
  constexpr float kOnTablets = 1.15f;
  vec2 screen = canvasSize();
  // The larger need wins: a backdrop 2000 wide on a screen of 2200 is scaled by 1.1, but on a
  // tablet by 1.15. It never goes below 1.
  backdrop->object->setScale(std::max(screen.x / backdrop->size.x, tabletShape() ? kOnTablets : 1));
  // The wheel button can move with the layout, so the lesson's button is put over its middle anew
  // each frame.
  if (tutorialSpin->active()) tutorialSpin->getInChildren<Button>()->get<Rect>()->goTo(btnSpin->get<Rect>()->middle());
}
