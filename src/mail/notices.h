// Short messages that the server can address to the player, each until a date and in several languages. They are fetched, kept and looked
// up here; no screen shows them yet.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

struct NotiFromServer {  // names and order as they are sent
  int idNoti = 0;
  int64_t timeEnd = 0;       // Unix milliseconds
  std::string notiContents;  // the texts by language, as JSON; empty once it was shown or is over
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
void request(std::function<void()> done = {});  // once in five minutes at most
}  // namespace notices
