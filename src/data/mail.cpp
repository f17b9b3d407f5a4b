/*
 * Holds the mail in one shared list, which is read from cached JSON, cleared of old entries and
 * written back whole.
 */
#include "data/mail.h"

#include "base/cache_file.h"
#include "data/data_manager.h"
#include "data/server_clock.h"

MailData& mailData() {
  static MailData it;
  return it;
}
void MailData::Load() {
  constexpr int64_t kKept = 604800;  // seconds
  // A cache that can't be read gives an empty list.
  allMails = MasterHelper::JsonDeserialize<std::vector<MailInfo>>(DataManager::cacheMail).value_or(std::vector<MailInfo>{});
  int64_t now = serverClock::now() / 1000;
  // Written back only if something was dropped.
  if (std::erase_if(allMails, [&](const MailInfo& mail) { return now - mail.mailCreateDate > kKept; })) SaveMailData();
}
void MailData::SaveMailData() const { DataManager::cacheMail = MasterHelper::JsonSerializeObject(allMails); }
bool MailData::CheckMailIsRead() const {
  return std::any_of(allMails.begin(), allMails.end(), [](const MailInfo& mail) { return !mail.isRead; });
}
