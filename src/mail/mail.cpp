/*
 * Keeps the player's mail and asks the server for more. An answer passes from getMailData to add,
 * which takes only what is new, recent and of use, and then writes the whole list to
 * DataManager::cacheMail, from where Load reads it. Ids of claimed letters that Load drops go to
 * listMailDelete, which add consults, so that a letter sent once more doesn't bring its gift
 * again. Dates of mail are in seconds, while kWeek and the clocks count milliseconds.
 */
#include "mail/mail.h"

#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "sdk/languages.h"
#include "server/single_ton_api.h"
#include "server/throttle.h"

RECORD(MailWords, title, text)
RECORD(MailInfo, id, mailType, mailGift, mailTile, mailDesc, mailShortDesc, isRead, mailCreateDate, isClaim, languages)
RECORD(MailData, status, allMails)

static int64_t age(const MailInfo& mail) { return serverClock::now() / 1000 - mail.mailCreateDate; }  // seconds

// Empty until Load or add fills it; everybody shares this one.
MailData& mailData() {
  static MailData it;
  return it;
}

// Parsed at the first call and kept in read, so a later change of mailGift isn't noticed. A
// failure isn't kept and is tried again. The pointer belongs to this mail and ends with it.
const Gifts* MailInfo::allReward() const {
  if (!read) {
    Json json = parseJson(mailGift);
    if (json.is_null()) json = Json::array();  // some servers write none so
    Gifts gifts;
    if (!json.is_array() || fromJson(gifts, json, "the gifts of mail " + std::to_string(id), JsonRules::Lenient)) return nullptr;
    read = std::move(gifts);
  }
  return &*read;
}
// Tries the language that is set, then "default", then the plain fields.
MailWords MailInfo::words() const {
  for (const std::string& code : {MutilLanguage::Instance().languageCode4mutil, std::string("default")})
    if (auto found = languages.find(code); found != languages.end()) return found->second;
  return {mailTile, mailDesc};
}
// One with gifts that this version doesn't know is left to a later one.
bool MailInfo::check() {
  constexpr int kMost = 10'000'000, kMostKinds = 40, kMostLanguages = 50;
  constexpr int64_t kYear2200 = 7'258'118'400;
  constexpr int kTitle = 60, kText = 2000;  // letters
  makeLine(mailTile, kTitle);
  makeLine(mailShortDesc, 200);
  makeText(mailDesc, kText);
  // Too many languages cost the letter its translations, not its place: words falls back to
  // mailTile and mailDesc.
  if (languages.size() > kMostLanguages) languages.clear();
  for (auto& [code, words] : languages) makeLine(words.title, kTitle), makeText(words.text, kText);
  mailCreateDate = std::clamp<int64_t>(mailCreateDate, 0, kYear2200);
  if (mailGift.empty()) return true;
  const Gifts* gifts = allReward();
  return gifts && gifts->size() <= kMostKinds && std::all_of(gifts->begin(), gifts->end(), [](GiftData gift) {
           // A type whose name doesn't lead back to a known value is refused. Gold has a bound of
           // its own, as its amounts are on another scale.
           return enumFromName(nameOf(gift.rewardType), gift.rewardType) && gift.rewardType != RewardType::NONE && gift.amount > 0 &&
                  gift.amount <= (gift.rewardType == RewardType::GOLD ? formulas::goldOfLevel(kMost) : kMost);
         });
}
bool MailData::check() { return isSound(allMails); }

void MailData::Load() {
  allMails = MasterHelper::JsonDeserialize<std::vector<MailInfo>>(DataManager::cacheMail).value_or(std::vector<MailInfo>{});
  isSound(allMails);
  // After eight days an event's letter stays if unclaimed and goes if claimed; other letters go
  // either way.
  auto isOver = [](const MailInfo& mail) { return age(mail) > kWeek / 1000 && (mail.isClaim || mail.mailType != MailInfo::kOfEvent); };
  for (const MailInfo& mail : allMails)
    if (mail.isClaim && isOver(mail)) neverAgain(mail.id);  // or its gift could be had again once the clock is set back
  if (std::erase_if(allMails, isOver)) SaveMailData();
}
void MailData::SaveMailData() const { DataManager::cacheMail = MasterHelper::JsonSerializeObject(allMails); }
bool MailData::CheckMailIsRead() const {
  return std::any_of(allMails.begin(), allMails.end(), [](const MailInfo& mail) { return !mail.isRead; });
}
void MailData::neverAgain(int id) {
  constexpr size_t kLongest = 2000;
  std::string ids = DataManager::listMailDelete.get() + std::to_string(id) + ",";
  // The oldest ids fall off the front. If the cut goes through an id, its rest has no comma before
  // it, so add doesn't take it for another id.
  DataManager::listMailDelete = ids.substr(ids.size() - std::min(ids.size(), kLongest));
}

void MailData::add(const std::vector<MailInfo>& came) {
  constexpr size_t kMost = 100;
  size_t before = allMails.size();
  std::string never = DataManager::listMailDelete;
  for (const MailInfo& mail : came) {
    // Looks at the growing list, so an id that comes twice in one answer is added once.
    bool known = std::any_of(allMails.begin(), allMails.end(), [&](const MailInfo& one) { return one.id == mail.id; });
    if (known || never.find("," + std::to_string(mail.id) + ",") != never.npos || age(mail) >= kWeek / 1000) continue;
    const Gifts* gifts = mail.mailGift.empty() ? nullptr : mail.allReward();
    if (gifts && !std::ranges::all_of(*gifts, DataManager::isOfUse, &GiftData::rewardType))
      continue;                           // what it promises may be worth something later
    if (allMails.size() >= kMost) break;  // the rest comes once there is room
    allMails.push_back(mail);
  }
  if (allMails.size() == before) return;
  SaveMailData();
}

namespace {
class GetMailData : public SingleTonApi<GetMailData, MailData> {
 public:
  void GetData(CallBack callBack) {
    PostRequest("/api/allmails", {{"userid", GameRes::PlayerId()}, {"country", country()}}, 10, std::move(callBack));
  }
};
const Saved<int64_t> lastTimeGetMail{"last_time_get_mail", 0};
}  // namespace

void getMailData(std::function<void(bool)> callBack) {
  if (!callBack) callBack = [](bool) {};
  // Counts as heard, though nothing was asked.
  if (isThrottled(lastTimeGetMail, kHour)) return callBack(true);
  GetMailData::Instance().GetData([callBack](const std::optional<MailData>& came) {
    // An answer without mail also starts the hour; a failed request doesn't, so the next call may
    // ask at once.
    if (came) lastTimeGetMail = clocks().utc;
    if (came && came->status == 1) mailData().add(came->allMails);
    callBack(came.has_value());
  });
}
