// The player's mail: letters from the makers of the game, often with a gift. It is kept on the device, and the server adds to it.
#pragma once
#include <functional>
#include <map>
#include <optional>

#include "data/gift_data.h"

struct MailWords {
  std::string title, text;
};
struct MailInfo {  // names and order as they are sent
  static constexpr int kOfEvent = 1;
  int id = 0, mailType = 0;
  std::string mailGift, mailTile, mailDesc, mailShortDesc;  // the gifts as JSON text
  bool isRead = false, isClaim = false;
  int64_t mailCreateDate = 0;                  // Unix seconds
  std::map<std::string, MailWords> languages;  // by their codes; may be empty

  MailWords words() const;         // in the language that is set now, if it has them
  const Gifts* allReward() const;  // none when they can't be read: then nothing may be claimed
  bool check();                    // what came from the server
 private:
  mutable std::optional<Gifts> read;
};

struct MailData {
  int status = 0;  // of an answer: 1 when it brings mail
  std::vector<MailInfo> allMails;

  bool check();
  void Load();  // without those that are more than a week old. What an event brought waits until it is claimed
  void SaveMailData() const;
  bool CheckMailIsRead() const;  // at least one isn't

  void add(const std::vector<MailInfo>& came);  // what is new
  static void neverAgain(int id);               // though the server may still send it
};
MailData& mailData();

void getMailData(std::function<void(bool isHeard)> callBack = {});  // asks for new mail, once an hour at most
