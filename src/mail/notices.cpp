/*
 * Fetches short notices, keeps them in a file and hands them out one at a time. request asks the
 * server and passes the answer to add, which merges it into the file; take then picks the first
 * that is neither shown nor over, and marks it as shown before giving its words. Each step reads
 * the file anew through load, so nothing is held in memory between calls.
 */
#include "mail/notices.h"

#include "base/cache_file.h"
#include "base/saved.h"
#include "engine/core/time.h"
#include "sdk/game_res.h"
#include "sdk/languages.h"
#include "server/single_ton_api.h"
#include "server/throttle.h"

namespace {
// JSON within JSON: notiContents is a text with a list of these, and each eventlanguage is again a
// text to be parsed.
struct NoticeLanguage {
  std::string languageCode, eventlanguage;  // the texts by key, as JSON
};
class GetNotiFromServer : public SingleTonApi<GetNotiFromServer, FileCacheNotiServer> {
 public:
  void GetData(CallBack done) {
    PostRequest("/api/tank/notiServer", {{"userid", GameRes::PlayerId()}, {"country", country()}}, 10, std::move(done));
  }
};
const Saved<int64_t> lastAsked{"last_time_get_notices", 0};
}  // namespace
RECORD(NoticeLanguage, languageCode, eventlanguage)
RECORD(NotiFromServer, idNoti, timeEnd, notiContents, hasShow)
RECORD(FileCacheNotiServer, listNoti)

static constexpr const char* kFile = "file_cache_noti_server.hiujh";

// A language whose texts can't be read is left out, and of two with the same code the first stays.
std::map<std::string, NotiFromServer::Texts> NotiFromServer::languages() const {
  std::map<std::string, Texts> all;
  for (auto& language : MasterHelper::JsonDeserialize<std::vector<NoticeLanguage>>(notiContents).value_or(std::vector<NoticeLanguage>()))
    if (auto texts = MasterHelper::JsonDeserialize<Texts>(language.eventlanguage)) all.emplace(language.languageCode, *texts);
  return all;
}

// A known one is never taken again, though its texts may be new.
void FileCacheNotiServer::AddNoti(const FileCacheNotiServer& came) {
  for (const NotiFromServer& notice : came.listNoti)
    if (std::ranges::find(listNoti, notice.idNoti, &NotiFromServer::idNoti) == listNoti.end()) listNoti.push_back(notice);
}
void FileCacheNotiServer::UpdateData() {
  constexpr size_t kMost = 200, kForgotten = 180;
  // 201 notices become 21, the last ones. Shown ones are otherwise emptied and not erased, because
  // AddNoti knows a notice by finding it in the list.
  if (listNoti.size() > kMost) listNoti.erase(listNoti.begin(), listNoti.begin() + kForgotten);
  for (NotiFromServer& notice : listNoti)
    if (notice.hasShow || notice.timeEnd <= clocks().utc) notice.EmptyData();
}
// Changes keyCode to "default" when the language is missing. If that is missing too, the texts are
// empty.
NotiFromServer::Texts FileCacheNotiServer::GetCurDic(size_t idxNoti, std::string& keyCode) const {
  if (idxNoti >= listNoti.size()) return {};
  auto all = listNoti[idxNoti].languages();
  if (!all.contains(keyCode)) keyCode = "default";
  return all[keyCode];
}

FileCacheNotiServer notices::load() {
  auto known = S_BinaryU::LoadClassData<FileCacheNotiServer>(kFile).value_or(FileCacheNotiServer());
  known.UpdateData();
  return known;
}
void notices::add(const FileCacheNotiServer& came) {
  if (came.listNoti.empty()) return;
  FileCacheNotiServer known = load();
  known.AddNoti(came);
  known.UpdateData();
  S_BinaryU::SaveClassData(known, kFile);
}
// The index fits the list that load gives, not the raw file, which may still be longer; -1 when
// none waits.
int notices::current() {
  std::vector<NotiFromServer> known = load().listNoti;
  auto waits = [](const NotiFromServer& notice) { return !notice.hasShow && notice.timeEnd > clocks().utc; };
  auto found = std::ranges::find_if(known, waits);
  return found == known.end() ? -1 : int(found - known.begin());
}
std::optional<MailWords> notices::take() {
  constexpr int kTitle = 40, kText = 400;  // letters
  // A notice without text is marked as well and passed over. Each round uses up one, so the loop
  // ends.
  for (int next = current(); next >= 0; next = current()) {
    FileCacheNotiServer known = load();
    std::string language = MutilLanguage::Instance().languageCode4mutil;
    // Has to be read before UpdateData, which empties the notice once hasShow is set.
    NotiFromServer::Texts texts = known.GetCurDic(size_t(next), language);
    known.listNoti[size_t(next)].hasShow = true;
    known.UpdateData();
    if (!S_BinaryU::SaveClassData(known, kFile)) return {};  // or it would come for ever
    MailWords words{texts["title"], texts["text"]};
    makeLine(words.title, kTitle);
    makeText(words.text, kText);
    if (!words.text.empty()) return words;
  }
  return {};
}
void notices::request(std::function<void()> done) {
  constexpr int64_t kEach = 300'000;
  // done is called on this way too, so a caller may wait for it.
  if (isThrottled(lastAsked, kEach)) {
    if (done) done();
    return;
  }
  GetNotiFromServer::Instance().GetData([done](const std::optional<FileCacheNotiServer>& came) {
    if (came) lastAsked = clocks().utc, add(*came);
    if (done) done();
  });
}
