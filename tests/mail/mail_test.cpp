// What comes from the server, how often it is asked, and what is never taken twice.
#include "mail/mail.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/state/files.h"
#include "sdk/languages.h"
#include "server/reply.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

// The letters are emptied and the files moved to a fresh folder for each test, so nothing that an
// earlier one stored counts as known.
class Mail : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    files::useFolder(folder.path);
    mailData() = {};
  }
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  // How many there are once it was asked; that it calls back once, however it ends.
  size_t ask() {
    int calls = 0;
    getMailData([&](bool) { ++calls; });
    // Long enough for a server that stays silent to be given up; otherwise the callback would
    // still be missing.
    pass(11);
    EXPECT_EQ(calls, 1);
    return mailData().allMails.size();
  }
  // The age is in seconds, as letters carry their date, while the clock runs in milliseconds. A
  // negative age dates the letter ahead of now.
  static MailInfo letter(int id, int64_t age, bool isClaim = false) {
    MailInfo mail;
    mail.id = id;
    mail.mailCreateDate = clocks().utc / 1000 - age;
    mail.isClaim = isClaim;
    return mail;
  }
  static std::vector<int> ids() {
    std::vector<int> all;
    for (const MailInfo& mail : mailData().allMails) all.push_back(mail.id);
    return all;
  }

  TemporaryFolder folder;
  std::string before = files::folder();
};

TEST_F(Mail, ANewPlayerIsWelcomedAndMoreComesLater) {
  for (ServerTest server : {ServerTest::refuse, ServerTest::silent, ServerTest::nonsense}) {
    StandIn::test = server;
    EXPECT_EQ(ask(), 0u) << nameOf(server);
  }
  StandIn::test = ServerTest::ok;
  files::write("mail-server.db", "no database");
  ASSERT_EQ(ask(), 1u) << "neither a failure nor a damaged file holds anybody up";
  // Taking the errors also empties the log; any that stayed there would fail the test at its end.
  EXPECT_NE(takeErrors().find("kept as"), std::string::npos);
  ASSERT_TRUE(mailData().allMails[0].allReward());
  EXPECT_FALSE(mailData().allMails[0].allReward()->empty());
  EXPECT_FALSE(mailData().allMails[0].mailDesc.empty());
  std::string english = mailData().allMails[0].words().text;
  // The words are chosen when they are read, not when the letter arrives. French has none of its
  // own here and falls back to the English ones.
  MutilLanguage::Instance().languageCode4mutil = "vi";
  EXPECT_NE(mailData().allMails[0].words().text, english) << "he has changed the language since it came";
  MutilLanguage::Instance().languageCode4mutil = "fr";
  EXPECT_EQ(mailData().allMails[0].words().text, english);
  MutilLanguage::Instance().languageCode4mutil = "default";
  EXPECT_TRUE(mailData().CheckMailIsRead());

  // Emptying the list doesn't make the game forget when it last asked, so nothing comes yet.
  mailData().allMails.clear();
  EXPECT_EQ(ask(), 0u) << "too soon";
  clocks().utc -= kDay;
  EXPECT_EQ(ask(), 1u) << "the last time lies ahead: the clock was wrong";
  clocks().utc += 4 * kDay;
  EXPECT_EQ(ask(), 2u);
  // The copy in memory is dropped, so the two letters can only come from what was saved.
  mailData() = {};
  mailData().Load();
  EXPECT_EQ(mailData().allMails.size(), 2u);
}

TEST_F(Mail, EachLetterIsWrittenInEveryLanguage) {
  for (const Json& letter : readAssetJson("Tables/letters"))
    for (const char* code : {"default", "vi"})
      for (const char* part : {"title", "text"}) EXPECT_NE(letter.at("texts").at(code).at(part), "") << letter;
}

TEST_F(Mail, OnlyWhatIsNewIsAdded) {
  constexpr int64_t kWeek = 604'800;
  // A letter lives for less than a week: 8, two seconds short of it, stays, while 9, exactly a
  // week old, is left out. The second 7 is left out as a duplicate.
  mailData().add({letter(7, 0), letter(8, kWeek - 2), letter(9, kWeek), letter(7, 5)});
  EXPECT_EQ(ids(), (std::vector{7, 8}));
  MailData::neverAgain(12);
  // 8 is there already and 12 was barred, so only 2 and 1 are added, in the order they came. A
  // date that lies ahead is no reason to refuse.
  mailData().add({letter(8, 0), letter(12, 0), letter(2, 0), letter(1, -kWeek)});
  EXPECT_EQ(ids(), (std::vector{7, 8, 2, 1}));
  // However many ids are barred, the list keeps to its size, and the latest ones must still count:
  // 1999 is refused and 99 is added last.
  for (int id = 1000; id < 2000; ++id) MailData::neverAgain(id);
  EXPECT_EQ(DataManager::listMailDelete.get().size(), 2000u);
  mailData().add({letter(1999, 0), letter(99, 0)});
  EXPECT_EQ(ids().back(), 99);
}

// The server still sends it when the clock is set forward for a while, and then back.
TEST_F(Mail, NoGiftIsTakenTwice) {
  std::vector<MailInfo> sent{letter(1, 0), letter(2, 0)};
  mailData().add(sent);
  mailData().allMails[0].isClaim = true;
  mailData().SaveMailData();
  // After eight days both letters are too old and vanish on loading. With the clock back they are
  // young again, so the claim on 1 must be remembered apart from the letter itself.
  clocks().utc += 8 * kDay;
  mailData().Load();
  EXPECT_TRUE(ids().empty());
  clocks().utc -= 8 * kDay;
  mailData().add(sent);
  EXPECT_EQ(ids(), std::vector{2});
}

TEST_F(Mail, WhatMakesNoSenseStaysOutside) {
  // Four of the six have gifts that can't be right: an amount too large, one below zero, a number
  // that is no reward and a name that is none. Each is dropped whole, without harm to its
  // neighbours, and 1 and 5 remain.
  auto came = readReply<MailData>(R"({"status": 1, "allMails": [
    {"id": 1, "mailTile": "two\nlines", "mailDesc": "two\nlines\u0007", "mailGift": null},
    {"id": 2, "mailGift": "[{\"rewardType\":0,\"amount\":2000000000}]"},
    {"id": 3, "mailGift": "[{\"rewardType\":0,\"amount\":-5}]"},
    {"id": 6, "mailGift": "[{\"rewardType\":9999,\"amount\":5}]"},
    {"id": 4, "mailGift": "[{\"rewardType\":\"MOON\",\"amount\":5}]"},
    {"id": 5, "mailGift": "[{\"rewardType\":1,\"amount\":5}]", "mailCreateDate": -9223372036854775807}]})");
  ASSERT_TRUE(came);
  ASSERT_EQ(came->allMails.size(), 2u);
  // A title has to fit on one line, so its line break becomes a space. The text keeps its line
  // break and only loses the control character.
  EXPECT_EQ(came->allMails[0].mailTile, "two lines");
  EXPECT_EQ(came->allMails[0].mailDesc, "two\nlines ");
  EXPECT_EQ(came->allMails[1].id, 5);
  // The date of 5 is so far back that a plain subtraction from now would overflow. It has to count
  // as old, like 1, which has no date.
  mailData().add(came->allMails);
  EXPECT_TRUE(ids().empty()) << "they are from 1970";
  std::vector<MailInfo> flood;
  for (int id = 0; id < 100'000; ++id) flood.push_back(letter(id, 0));
  mailData().add(flood);
  EXPECT_LE(mailData().allMails.size(), 100u);
}

// Nothing is promised that the player would have no use for; once he has, the letter may come again.
TEST_F(Mail, PromisesOnlyWhatIsOfUse) {
  auto with = [](int id, RewardType type) {
    MailInfo mail = letter(id, 0);
    mail.mailGift = MasterHelper::JsonSerializeObject(Gifts{{RewardType::GOLD, 1}, {type, 1}});
    return mail;
  };
  bool runs = false;
  // The hook refers to a local variable, so it is cleared before the test ends.
  DataManager::usesEventCurrency = [&](RewardType) { return runs; };
  std::vector<MailInfo> sent{with(1, RewardType::DRONE_2), with(2, RewardType::EVOLUTION_CARD_DRONE), with(3, RewardType::CHEST_ADVENTURE),
                             with(4, RewardType::EVENT_COLLECTION_NOEL)};
  mailData().add(sent);
  // Every letter holds some gold as well, yet one useless gift is enough to keep the whole letter
  // out.
  EXPECT_EQ(ids(), std::vector{1});
  runs = true;
  // The same letters once more: 4 is accepted now that its event runs, so the first refusal was
  // not recorded as final.
  mailData().add(sent);
  EXPECT_EQ(ids(), (std::vector{1, 4}));
  DataManager::usesEventCurrency = {};
}

TEST_F(Mail, GiftsAreReadWholeOrNotAtAll) {
  MailInfo mail;
  mail.mailGift = R"([{"rewardType":1,"amount":5,"icon":null},{"rewardType":66,"amount":1}])";
  ASSERT_TRUE(mail.allReward());
  EXPECT_EQ(mail.allReward()->at(0).rewardType, RewardType::GEM);
  MailInfo greeting;
  // "null" means that there are no gifts, which is valid and differs from gifts that can't be
  // read.
  greeting.mailGift = "null";
  EXPECT_TRUE(greeting.check() && greeting.allReward()->empty());
  // Nothing, no list, a text that breaks off and an amount of the wrong kind. Each is asked twice,
  // since a failure must not turn into an empty list once it is remembered.
  for (const char* text : {"", "{}", "[{\"amount\":", "[{\"amount\":[1]}]"}) {
    MailInfo bad;
    bad.mailGift = text;
    EXPECT_FALSE(bad.allReward()) << text;
    EXPECT_FALSE(bad.allReward()) << text << ", the second time";
  }
}
