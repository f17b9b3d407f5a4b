/*
 * Fills the mailbox with twenty letters, of which only the fifteenth is unread, and works the mail
 * menu through its buttons. Letters go straight into the shared mail data, and the open menu has
 * to follow within a few frames. What a button did is then read from the same data.
 */
#include "base/saved.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "mail/mail.h"
#include "tests/ui/game_scene.h"
#include "ui/toast.h"

class MailScreen : public GameSceneTest {
 protected:
  void SetUp() override {
    GameSceneTest::SetUp();
    // The last request counts as just made, so no letter from the server mixes with those added
    // here.
    Saved<int64_t>("last_time_get_mail", 0) = clocks().utc;  // the server has nothing new
    mailData() = {};
    for (int id = 1; id <= 20; ++id) add(id, id != 15);
  }
  void TearDown() override {
    mailData() = {};
    GameSceneTest::TearDown();
  }
  static void add(int id, bool isRead) {
    MailInfo mail;
    mail.id = id;
    mail.mailTile = "Letter " + std::to_string(id);
    mail.isRead = isRead;
    mail.mailCreateDate = clocks().utc / 1000;
    mailData().add({mail});
  }
  // The title on the right tells which letter is open. The menu must be active when this is
  // called.
  std::string open() { return screens().GetUIActive(UIName::MAIL)->object->child("Frame/Letter/Title")->get<Label>()->text; }
};

TEST_F(MailScreen, OpensTheFirstThatIsNewWhereItCanBeSeen) {
  Object& mail = *screens().ShowUI(UIName::MAIL, kKeepTopBar, 1).object;
  frames(2);
  EXPECT_EQ(open(), "Letter 15");
  auto& list = *mail.child("Frame/List")->get<RecycleList>();
  // Rows count from 0, so 14 is the row of letter 15. It exists only if the list has scrolled to
  // it.
  ASSERT_TRUE(list.at(14));
  add(21, false);
  frames(2);
  EXPECT_EQ(open(), "Letter 15") << "he is reading";
  EXPECT_TRUE(list.at(14));
  screens().HideUI(UIName::MAIL);
  screens().ShowUI(UIName::MAIL, kKeepTopBar, 1);
  frames(2);
  EXPECT_EQ(open(), "Letter 21");
  add(22, false);
  screens().HideUI(UIName::MAIL);
  // The last unread letter is marked as read while the menu is closed. With nothing new left, it
  // opens the first one.
  mailData().allMails.back().isRead = true;
  screens().ShowUI(UIName::MAIL, kKeepTopBar, 1);
  frames(2);
  EXPECT_EQ(open(), "Letter 1");
  add(23, false);
  frames(2);
  EXPECT_EQ(open(), "Letter 23") << "what lay open was old";
}

TEST_F(MailScreen, DeletesAllOnlyWhenToldTwice) {
  Object& mail = *screens().ShowUI(UIName::MAIL, kKeepTopBar, 1).object;
  frames(2);
  // The refusal comes first, since after the consent there would be nothing left to delete. The
  // press alone changes nothing until the toast is answered.
  for (bool sure : {false, true}) {
    mail.child("Frame/All/Delete")->get<Button>()->press();
    EXPECT_EQ(mailData().allMails.size(), 20);
    (sure ? screens().uiToast->btnRight : screens().uiToast->btnLeft)->press();
    EXPECT_EQ(mailData().allMails.size(), sure ? 0 : 20);
  }
}

TEST_F(MailScreen, KeepsWhatItsEventWouldNotTakeNow) {
  bool runs = true;
  // The former hook is kept and put back at the end, because the new one refers to a local
  // variable.
  auto before = std::exchange(DataManager::usesEventCurrency, [&](RewardType) { return runs; });
  MailInfo letter;
  letter.id = 100;
  letter.mailGift = R"([{"rewardType": "EVENT_COLLECTION_FILL", "amount": 5}])";
  letter.mailCreateDate = clocks().utc / 1000;
  mailData().allMails.clear();
  mailData().add({letter});
  ASSERT_EQ(mailData().allMails.size(), 1);
  // The event has ended since the letter came. A claim now must leave it unclaimed, so that the
  // same button works once the event runs again.
  runs = false;
  Object& mail = *screens().ShowUI(UIName::MAIL, kKeepTopBar, 1).object;
  frames(2);
  mail.child("Frame/Letter/Claim")->get<Button>()->press();
  EXPECT_FALSE(mailData().allMails[0].isClaim);
  runs = true;
  mail.child("Frame/Letter/Claim")->get<Button>()->press();
  EXPECT_TRUE(mailData().allMails[0].isClaim);
  DataManager::usesEventCurrency = before;
}
