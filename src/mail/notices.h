// Short messages that the server can address to the player, each until a date and in several languages. The home screen shows each once.
#pragma once
#include "mail/mail.h"

struct NotiFromServer {  // names and order as they are sent
  int idNoti = 0;
  int64_t timeEnd = 0;       // Unix milliseconds
  std::string notiContents;  // "title" and "text" by language, as JSON; empty once it was shown or is over
  bool hasShow = false;

  using Texts = std::map<std::string, std::string>;
  std::map<std::string, Texts> languages() const;
  void EmptyData() { notiContents.clear(), timeEnd = 0; }
};
struct FileCacheNotiServer {
  std::vector<NotiFromServer> listNoti;  // as they arrived

  void AddNoti(const FileCacheNotiServer& came);
  void UpdateData();  // forgets the oldest of too many, and empties what is over
  // The texts in a language; "default" when it has none in that, and then keyCode says so.
  NotiFromServer::Texts GetCurDic(size_t idxNoti, std::string& keyCode) const;
};

namespace notices {
FileCacheNotiServer load();
void add(const FileCacheNotiServer& came);
int current();                                  // the first that is still to be shown; -1: none
std::optional<MailWords> take();                // that one, in the player's language; it doesn't come again
void request(std::function<void()> done = {});  // once in five minutes at most
}  // namespace notices
