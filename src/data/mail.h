// The player's mail, as it is kept between starts. The server adds to it, the mail screen shows it.
#pragma once
#include "data/records.h"

struct MailData {
  std::vector<MailInfo> allMails;

  void Load();  // without those that are more than a week old
  void SaveMailData() const;
  bool CheckMailIsRead() const;  // at least one isn't
};
MailData& mailData();
