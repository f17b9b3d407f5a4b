// What pays once: gift codes, the piggy bank, the slot machine.
#include <set>

#include "ads/ads_helper.h"
#include "ads/removed_ads.h"
#include "battle/run/game_manager.h"
#include "data/quests.h"
#include "data/server_clock.h"
#include "engine/core/log.h"
#include "engine/state/files.h"
#include "engine/ui/button.h"
#include "events/event_manager.h"
#include "menus/offers/gift_codes.h"
#include "menus/offers/piggy_bank.h"
#include "menus/offers/promo_manager.h"
#include "menus/offers/subscription.h"
#include "menus/slots/slot_rules.h"
#include "server/standin/standin.h"
#include "tests/battle/whole_game_fixture.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"
#include "ui/toast.h"

// Gives each test a folder of its own for the files that codes leave behind, and no running event.
// The settings are left to the player fixture.
class Offers : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    files::useFolder(folder.path);
    EventManager::SetEventGame({});
  }
  // Undoes what a test may have switched, then hands over to the player fixture. The folder is
  // switched back here, while the temporary one still exists: that one goes only with the
  // fixture's members.
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    EventManager::SetEventGame({});
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  // Turns the callback into a return value: it collects the outcomes, lets enough time pass for
  // even a silent server to be given up, and expects exactly one. With none, at(0) throws and the
  // test fails there.
  giftCodes::Outcome redeem(const std::string& code) {
    std::vector<giftCodes::Outcome> outcomes;
    giftCodes::redeem(code, [&](giftCodes::Outcome outcome) { outcomes.push_back(outcome); });
    pass(21);
    EXPECT_EQ(outcomes.size(), 1u);
    return outcomes.at(0);
  }
  // Asks for the active offers anew at each call, so the answer follows whatever the test has just
  // done to the clock, the levels or the purchases.
  static bool live(PromoType type) {
    std::vector<const PromoData*> all = PromoManager::active();
    return std::any_of(all.begin(), all.end(), [&](const PromoData* promo) { return promo->type == type; });
  }

  TemporaryFolder folder;
  // Read when the fixture is constructed, so it still holds the folder from before SetUp.
  std::string before = files::folder();
};

TEST_F(Offers, NoTwoButtonsOnTheHomeScreenLookAlike) {
  std::set<std::string> names, pictures;
  for (const PromoData& promo : PromoManager::allPromoData()) {
    if (promo.place != PromoPlace::HOME) continue;
    EXPECT_TRUE(names.insert(promo.name).second) << promo.name;
    // An offer without a picture shows its first gift, so two such offers with the same first gift
    // would look alike. The gift's name stands in for the picture here.
    EXPECT_TRUE(pictures.insert(promo.picture.empty() ? nameOf(promo.gift.at(0).rewardType) : promo.picture).second) << promo.name;
  }
}

TEST_F(Offers, ACodePaysOnceAndAFailureCostsNothing) {
  using enum giftCodes::Outcome;
  // Refusal, silence and an unreadable answer must all end the same way and leave the code unused;
  // it is granted further down.
  for (ServerTest server : {ServerTest::refuse, ServerTest::silent, ServerTest::nonsense}) {
    StandIn::test = server;
    EXPECT_EQ(redeem("HELLOTANK"), noConnection) << nameOf(server);
  }
  StandIn::test = ServerTest::ok;
  // Codes are case-sensitive. The gold is still 0 after this, which covers the three failures
  // above as well.
  EXPECT_EQ(redeem("hellotank"), unknown);
  EXPECT_EQ(DataManager::GetGold(), 0);
  EXPECT_EQ(redeem("HELLOTANK"), granted);
  // A silent server would give noConnection, as above, so the answer "unknown" can only come from
  // what the game remembers itself.
  StandIn::test = ServerTest::silent;
  EXPECT_EQ(redeem("HELLOTANK"), unknown) << "without asking the server";
  StandIn::test = ServerTest::ok;
  EXPECT_EQ(DataManager::GetGold(), 1000);
  // The settings remember the code too, so the file's loss alone doesn't open it again. Redeeming
  // another code after the loss mustn't make the first one forgotten either.
  files::remove("gift_code_cache.xyz");
  EXPECT_EQ(redeem("HELLOTANK"), unknown) << "nor after its file was lost";
  EXPECT_EQ(redeem("IRONROAD24"), granted);
  EXPECT_EQ(redeem("HELLOTANK"), unknown);

  settings().close();  // killed in the frame of the first one: files are written by then, settings aren't
  files::remove("gift_code_cache.xyz");
  // Closing the settings inside the callback drops the gold and the note of the code together,
  // while the file already lists it. The file alone therefore mustn't refuse the code, or the
  // player would have lost his gift.
  giftCodes::redeem("HELLOTANK", [](giftCodes::Outcome) { settings().close(); });
  pass(3);
  EXPECT_EQ(redeem("HELLOTANK"), granted) << "nor is one lost";
  // No file can be made below /dev/null, as it isn't a folder, so each write fails. IRONROAD24 can
  // be granted a second time because the settings were closed and the file removed since its first
  // use. The failed writes must show up as logged errors.
  files::useFolder("/dev/null/full");
  EXPECT_EQ(redeem("IRONROAD24"), granted);
  EXPECT_EQ(redeem("BOLTSNGEARS"), granted) << "a file that can't be written doesn't close the door";
  EXPECT_FALSE(takeErrors().empty());
  files::useFolder(folder.path);
}

TEST_F(Offers, OnlySoundGiftsComeWithACode) {
  auto sound = [](const std::string& gifts) { return GiftCodeData{"HELLOTANK", gifts}.check(); };
  std::string many;
  // Each entry alone is as sound as the one accepted below, but 5000 of them come to 5,000,000,000
  // gold, more than a 32-bit int can hold. Each starts with a comma and a space; substr(2) drops
  // the first pair so that the list is proper JSON.
  for (int i = 0; i < 5000; ++i) many += R"(, {"rewardType": "GOLD", "amount": 1000000})";
  EXPECT_TRUE(sound(R"([{"rewardType": "GOLD", "amount": 1000000}])"));
  for (const std::string& gifts : {std::string(), std::string("[]"), std::string(R"([{"rewardType": "GOLD", "amount": -5}])"),
                                   std::string(R"([{"rewardType": "NONE", "amount": 5}])"), "[" + many.substr(2) + "]"})
    EXPECT_FALSE(sound(gifts)) << gifts.substr(0, 80);
}

// Both requests leave before any time passes, so the second can't know the outcome of the first.
// One of them must still lose when the answers arrive.
TEST_F(Offers, TwoTapsOnACodePayOnce) {
  int granted = 0;
  for (int i = 0; i < 2; ++i)
    giftCodes::redeem("HELLOTANK", [&](giftCodes::Outcome outcome) { granted += outcome == giftCodes::Outcome::granted; });
  pass(3);
  EXPECT_EQ(granted, 1);
  EXPECT_EQ(DataManager::GetGold(), 1000);
}

TEST_F(Offers, ThePiggyBankSavesOnlyDuringItsEventAndEndsWithIt) {
  // No event runs yet, so this must not be saved up for later.
  MGPiggyBank::AddProgress();
  EXPECT_EQ(MGPiggyBank::progress(), 0);
  getEventData();
  pass(1);
  // Far more than the first bank holds: the progress must stop exactly at its limit.
  for (int i = 0; i < 40; ++i) onEventTask(ETaskName::COMPLETE_ADVENTURE, 1);
  EXPECT_EQ(MGPiggyBank::progress(), MGPiggyBank::tier().maxAmount);
  int first = MGPiggyBank::tier().maxAmount;
  // More claims than there are banks. The number must stay at a valid larger bank and not run past
  // the last one or wrap to the first. Claiming also empties the bank, so the next match starts
  // from zero.
  for (int i = 0; i < 9; ++i) MGPiggyBank::ClaimPiggyBank();
  EXPECT_GT(MGPiggyBank::tier().maxAmount, first);
  MGPiggyBank::AddProgress();
  EXPECT_EQ(MGPiggyBank::progress(), MGPiggyBank::accumulatePerMatch);
  // A saved amount above the present limit is neither added to nor cut down.
  settings().set("progress_piggybank", 450);
  MGPiggyBank::AddProgress();
  EXPECT_EQ(MGPiggyBank::progress(), 450) << "saved when banks were larger";
  // Adding to INT32_MAX or counting the bank's number up from it would overflow, and INT32_MIN
  // would stay negative for ever. Both must be brought back into range on reading, adding and
  // claiming.
  for (int damaged : {INT32_MAX, INT32_MIN}) {
    settings().set("progress_piggybank", damaged);
    settings().set("current_id_piggybank", damaged);
    EXPECT_LE(MGPiggyBank::progress(), MGPiggyBank::tier().maxAmount) << damaged;
    MGPiggyBank::AddProgress();
    EXPECT_GT(MGPiggyBank::progress(), 0) << damaged;
    MGPiggyBank::ClaimPiggyBank();
    EXPECT_GT(MGPiggyBank::tier().maxAmount, first) << damaged;
  }
  // The event is over by then, and UpdateEvent is what notices it. Progress and bank both start
  // over.
  clocks().utc += 30 * kDay;
  EventManager::UpdateEvent();
  EXPECT_EQ(MGPiggyBank::progress(), 0);
  EXPECT_EQ(MGPiggyBank::tier().maxAmount, first);
}

// The code is sent from the event screen and answered only once the battle runs. The gold must
// arrive all the same, without the popup. At least 1000 more is expected, not exactly, since the
// battle goes on meanwhile.
TEST_F(WholeGameTest, ALateGiftCodeDoesntCoverTheBattle) {
  StandIn::test = ServerTest::late;
  screens().ShowUI(UIName::EVENT, 0);
  int gold = DataManager::GetGold();
  giftCodes::redeem("HELLOTANK", [](giftCodes::Outcome) {});
  screens().HideAll();
  GameManager::Instance()->PlayMode(GameMode::ADVENTURE, 1, false);
  pass(12);
  StandIn::test = ServerTest::ok;
  EXPECT_GE(DataManager::GetGold(), gold + 1000);
  EXPECT_FALSE(shown(UIName::GIFTPOPUP));
}

TEST_F(GameSceneTest, TheLargestPiggyBankOpensWheneverItIsFull) {
  pass(3);  // the events come
  ASSERT_TRUE(EventManager::GetEventData(EEventName::EVENT_PIGGY_BANK));
  settings().set("current_id_piggybank", 2);
  UIBase& bank = screens().ShowUI(UIName::PiggyBank, kKeepTopBar, 2);
  frames(2);
  // The first round claims the largest bank, which has no successor, and the second shows that it
  // can be filled and claimed again. Each claim is worth 300, so the totals are 300 and 600; the
  // second tap on the toast must add nothing.
  for (int gems : {300, 600}) {
    settings().set("progress_piggybank", 300);
    bank.object->child("Frame/Buttons/Yes")->get<Button>()->press();
    for (int tap = 0; tap < 2; ++tap) screens().uiToast->btnRight->press();
    EXPECT_EQ(DataManager::GetGem(), gems);
  }
}

TEST_F(Offers, TheSlotMachinePaysForEachChipWhateverItShows) {
  constexpr int kSymbols = 13;
  // With false the symbols must never form a win by chance, hence the many tries.
  for (int i = 0; i < 3000; ++i) EXPECT_FALSE(slotRules::wins(slotRules::result(kSymbols, false)));
  for (ESlotMachineChip chip : {ESlotMachineChip::CHIP_1, ESlotMachineChip::CHIP_2, ESlotMachineChip::CHIP_3}) {
    std::map<RewardType, int> drawn;
    for (int i = 0; i < 300; ++i)
      for (const GiftData& gift : slotRules::draw(chip, 1)) drawn[gift.rewardType] += gift.amount;
    EXPECT_GE(drawn.size(), 4u) << "each of its packs comes now and then";
    // Ten draws repeat some kinds. Their amounts must be merged into one entry per kind, or insert
    // would report a duplicate.
    Gifts ten = slotRules::draw(chip, 10);
    std::set<RewardType> kinds;
    for (const GiftData& gift : ten) EXPECT_TRUE(kinds.insert(gift.rewardType).second) << "like ones belong together";
  }
}

TEST_F(Offers, OneComesUpGoesAndIsBoughtOnce) {
  using enum PromoType;
  EXPECT_TRUE(PromoManager::active().empty()) << "who is new is left alone";
  GameRes::SetLevel(Level_type::Common, 10);
  EXPECT_TRUE(live(StarterPack));
  EXPECT_FALSE(live(GemTicket));
  PromoManager::ShowPromo(20, 2);  // days played
  EXPECT_TRUE(live(GemTicket));
  // A started offer runs out by itself; it must be gone after 25 hours.
  clocks().utc += 25 * kHour;
  EXPECT_FALSE(live(GemTicket));

  PlayerTank::GetTank(RewardType::TANK_10)->UnLock();
  EXPECT_FALSE(PromoManager::ActivePromo(FinalBossPack)) << "its tank is here";
  // Calls what follows a payment, without the shop: the gifts are given and the offer closes.
  PromoManager::bought(*PromoManager::of(StarterPack));
  EXPECT_FALSE(live(StarterPack));
  EXPECT_TRUE(PlayerTank::GetTank(RewardType::TANK_21)->isUnlock());
  int gems = DataManager::GetGem();
  PromoManager::bought(*PromoManager::of(FlashSell));
  // An amount of n must add 2n on the first purchase. Afterwards giftsOf returns plain n, and the
  // offer's own data is never doubled.
  EXPECT_EQ(DataManager::GetGem() - gems, 2 * PromoManager::of(FlashSell)->gift.at(0).amount) << "twice as much the first time";
  EXPECT_EQ(PromoManager::giftsOf(*PromoManager::of(FlashSell)).at(0).amount, PromoManager::of(FlashSell)->gift.at(0).amount);
}

TEST_F(Offers, AStartOpensOneAfterTheThirdBattleAndTheDaysGift) {
  // Acts like a new start of the game: what was queued before is forgotten and the queue is filled
  // anew.
  auto start = [] {
    PromoManager::forgetQueue();
    PromoManager::ShowPromoOnStart();
  };
  DataManager::totalDayLogin = 2;
  start();
  // The offer is queued at the start but held back until both conditions are met: level 4 alone
  // isn't enough while the day's gift is unclaimed.
  EXPECT_FALSE(PromoManager::next());
  GameRes::SetLevel(Level_type::Common, 4);
  EXPECT_FALSE(PromoManager::next());
  DataManager::isDailyGiftClaim = true;
  EXPECT_EQ(PromoManager::next(), PromoManager::of(PromoType::StarterPack));
  clocks().utc += 4 * kDay;
  start();
  EXPECT_FALSE(PromoManager::next()) << "not at every start for ever";
}

TEST_F(Offers, NoAdsAreSoldToWhomAdsComeTo) {
  using enum PromoType;
  GameRes::SetLevel(Level_type::Common, 10);
  EXPECT_FALSE(live(RemoveAds));
  AdsHelper& ads = make("Ads").add<AdsHelper>();
  // Bits of one mask: 4 | 1 is 5. The offer needs both, as it isn't live with the films alone, nor
  // before there is an AdsHelper.
  constexpr int kFilms = 4, kBanners = 1;
  ads.currConfig.maskAdsStatus = kFilms;
  EXPECT_FALSE(live(RemoveAds));
  ads.currConfig.maskAdsStatus = kFilms | kBanners;
  EXPECT_TRUE(live(RemoveAds));
  // Begins the time without ads. Five hours later it is over and the offer may show.
  ads.removed->setStartTimeNoAds();
  EXPECT_FALSE(live(RemoveAds)) << "he has seen none yet";
  clocks().utc += 5 * kHour;
  ASSERT_TRUE(live(RemoveAds));
  PromoManager::bought(*PromoManager::of(RemoveAds));
  EXPECT_FALSE(live(RemoveAds));
  EXPECT_FALSE(ads.comeUnasked());
  EXPECT_FALSE(ads.isRemoveAds(1)) << "films that pay stay";
}

TEST_F(Offers, TheHolidaysTakeTurnsAndComeAgainNextYear) {
  using enum PromoType;
  GameRes::SetLevel(Level_type::Common, 60);
  GameRes::SetLevel(Level_type::Normal, 60);
  DataManager::totalDayLogin = 20;
  PlayerTank::GetTank(RewardType::TANK_21)->UnLock();
  EXPECT_FALSE(live(ChristmasGemPack1));
  getEventData();
  pass(1);
  std::set<const PromoData*> opened;
  // Four starts for two offers: the set drops repeats, so it ends with exactly these two only if
  // they alternate and no other offer pushes in.
  for (int i = 0; i < 4; ++i) {
    PromoManager::forgetQueue();
    PromoManager::ShowPromoOnStart();
    EXPECT_FALSE(PromoManager::next()) << "the day's gift comes first";
    // monthlyClaim returns a reference, so this marks the day's gift as taken. It is set back to 0
    // to make the next round wait again.
    QuestManager::monthlyClaim(0) = 1;
    opened.insert(PromoManager::next());
    QuestManager::monthlyClaim(0) = 0;
  }
  EXPECT_EQ(opened, (std::set{PromoManager::of(ChristmasPack), PromoManager::of(ChristmasFlashSale)}));
  EXPECT_TRUE(PromoManager::with(RewardType::TANK_18)) << "the garage leads to it";

  EXPECT_FALSE(live(ChristmasGemPack3));
  PromoManager::bought(*PromoManager::of(ChristmasGemPack1));
  EXPECT_TRUE(live(ChristmasGemPack3));
  EXPECT_FALSE(live(ChristmasGemPack1));
  // 364 days later the old event has ended. Its offers stay closed until the events are asked for
  // again, and then the purchases of last year no longer count: the first pack is back and the
  // third waits for it.
  clocks().utc += 52 * 7 * kDay;
  EventManager::UpdateEvent();
  EXPECT_FALSE(live(ChristmasGemPack2)) << "its event is over";
  forgetWhenEventsWereAsked();
  getEventData();
  pass(1);
  EXPECT_TRUE(live(ChristmasGemPack1));
  EXPECT_FALSE(live(ChristmasGemPack3));
}

TEST_F(Offers, ASubscriptionGivesOncePerDayUntilItEnds) {
  const subscription::Length &week = subscription::lengths().at(0), &month = subscription::lengths().at(1);
  subscription::giveToday();
  EXPECT_EQ(DataManager::GetGold(), 0);
  int given = 0;
  subscription::begin(week);
  subscription::begin(month);  // too late
  // 48 visits, five hours apart, over ten days, so each day is visited several times. Gold may
  // grow on only one visit per day, and only for the days of the week's subscription; the month
  // begun second must not extend it.
  for (int hour = 0; hour < 24 * 10; hour += 5, clocks().utc += 5 * kHour) {
    int before = DataManager::GetGold();
    subscription::giveToday();
    given += DataManager::GetGold() > before;
  }
  EXPECT_EQ(given, week.days);
  EXPECT_EQ(DataManager::GetGold(), week.days * Gifts(week.gift).at(0).amount);
  subscription::begin(month);
  EXPECT_TRUE(subscription::waits()) << "it may be taken again";
  time->statusOnline = false;
  EXPECT_FALSE(subscription::waits()) << "without a clock there are no days";
}
