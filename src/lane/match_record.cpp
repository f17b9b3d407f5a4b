/*
 * Turns a match into one run of bytes and back, and keeps lists of such records. SaveByte writes
 * the head, the cards and the players, and read takes them from the same places, refusing what
 * doesn't hold together, so a change to one needs the same change in the other. The lists tell
 * matches apart by timeStartGame and, once too long, are cut down to the records at their end.
 */
#include "lane/match_record.h"

#include "base/cache_file.h"
#include "base/saved.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "server/reply.h"

RECORD(RecordDataMatchCM, data)
RECORD(FileCacheRecordDataMatchCM, token, records, record)

static constexpr uint8_t kVersion = 1;
// The head is 1 byte of version, 2 of card length, 4 of seed, 8 of start, 4 of end frame, 1 of
// winner and 1 of exit. A card is 1 of user, 4 of frame, 1 of tank and 1 of direction.
static constexpr size_t kHead = 21, kAction = 7;

// --- bytes, the lowest first -------------------------------------------------------------------------------------------------------------
template <class T>
static void put(std::vector<uint8_t>& bytes, T value) {
  // 300 as uint16_t becomes 44, 1.
  for (size_t i = 0; i < sizeof value; ++i) bytes.push_back(uint8_t(uint64_t(value) >> 8 * i));
}
// Doesn't look at the size itself: callers first make sure that all sizeof(T) bytes from at on are
// there.
template <class T>
static T take(const std::vector<uint8_t>& bytes, size_t at) {
  uint64_t value = 0;
  for (size_t i = 0; i < sizeof(T); ++i) value |= uint64_t(bytes[at + i]) << 8 * i;
  return T(value);
}

// What the other one needs to see of a player: not how he signs in, nor what he owns besides.
static DataUserInfor shownTo(DataUserInfor other) {
  other.fbId = other.gameCenterId = other.googleId = "";
  other.userResources = other.userPlayerPrefs = "";
  return other;
}
void RecordDataMatchCM::SaveByte() {
  std::vector<DataUserInfor> users;
  for (const DataUserInfor& user : Users) users.push_back(shownTo(user));
  std::string text = MasterHelper::JsonSerializeObject(users);
  data.clear();
  put(data, kVersion);
  // The length in bytes, not the number of cards: three cards give 21, and the JSON then begins at
  // 42.
  put(data, uint16_t(actions.size() * kAction));
  put(data, int32_t(randSeed));
  put(data, timeStartGame);
  put(data, endFrame);
  put(data, uint8_t(idxUserWin));
  put(data, uint8_t(isExitMap));
  for (const ActionUserInGame& action : actions) {
    put(data, action.idxUser);
    put(data, action.idxFrame);
    put(data, uint8_t(action.tanktype));
    // -1 is written as 255, which read turns into -1 again because it isn't 1.
    put(data, uint8_t(action.dicMove));
  }
  data.insert(data.end(), text.begin(), text.end());
}

// Fills match as it goes, so after a refusal its fields may be half new. They count only when
// nullptr comes back.
static const char* read(RecordDataMatchCM& match) {  // nothing, or what is wrong
  const std::vector<uint8_t>& data = match.data;
  if (data.size() < kHead || data[0] != kVersion) return "no record";
  size_t length = take<uint16_t>(data, 1);
  if (length % kAction != 0 || data.size() < kHead + length) return "it is cut off";
  match.randSeed = take<int32_t>(data, 3);
  match.timeStartGame = take<int64_t>(data, 7);
  match.endFrame = take<uint32_t>(data, 15);
  match.idxUserWin = data[19];
  match.isExitMap = data[20] != 0;
  auto users = MasterHelper::JsonDeserialize<std::vector<DataUserInfor>>(std::string(data.begin() + long(kHead + length), data.end()));
  if (!users || users->size() != 2) return "there are no two players";
  match.Users = std::move(*users);
  for (DataUserInfor& user : match.Users)
    if (!user.check() || user.userId.empty() || !user.tanks) return "one of its players is none";
  if (match.Users[0].userId == match.Users[1].userId) return "somebody plays against himself";
  if (match.idxUserWin > 1) return "nobody won";
  if (match.timeStartGame < 0) return "it is older than time";
  match.actions.clear();
  for (size_t at = kHead; at < kHead + length; at += kAction) {
    ActionUserInGame action{data[at], take<uint32_t>(data, at + 1), RewardType(data[at + 5]), data[at + 6] == 1 ? 1 : -1};
    // Has to come before the tank is looked up, since idxUser is the index into Users.
    if (action.idxUser > 1) return "a card of a third player";
    if (!match.actions.empty() && action.idxFrame < match.actions.back().idxFrame) return "its cards are out of order";
    if (std::ranges::count(*match.Users[action.idxUser].tanks, action.tanktype, &DataTankInfor::tankType) != 1)
      return "a tank that its player doesn't own";
    match.actions.push_back(action);
  }
  return nullptr;
}
bool RecordDataMatchCM::check() {
  const char* wrong = read(*this);
  if (wrong) logWarning(std::string("a record of a match is left out: ") + wrong);
  return !wrong;
}

// --- lists -------------------------------------------------------------------------------------------------------------------------------
static const Saved<int> most{"cf_key_max_file_record_cm", 20}, kept{"cf_key_min_file_record_cm", 5};

// With the defaults, 20 records stay as they are, while 21 are cut to the last 5. The clamp keeps
// the iterator inside the list when kept is negative or larger than the list.
static void trim(std::vector<RecordDataMatchCM>& all) {
  if (int(all.size()) > most) all.erase(all.begin(), all.end() - std::clamp(int(kept), 0, int(all.size())));
}
bool FileCacheRecordDataMatchCM::check() {
  // Emptying records while it is read keeps a second check from adding the same ones again.
  for (const std::string& text : std::exchange(records, {})) record.push_back({.data = {text.begin(), text.end()}});
  return isSound(record);
}
bool FileCacheRecordDataMatchCM::hasDropped(const RecordDataMatchCM& match) const {
  // trim leaves as many as kept says, so a shorter list is no sign that match was cut away.
  return !record.empty() && int(record.size()) >= kept && match.timeStartGame < record.front().timeStartGame;
}
void FileCacheRecordDataMatchCM::AddRecord(const RecordDataMatchCM& match) {
  record.push_back(match);
  trim(record);
}
void FileCacheRecordDataMatchCM::AddRecord(const FileCacheRecordDataMatchCM& others) {
  if (others.record.empty()) return;
  for (const RecordDataMatchCM& match : others.record)
    if (std::ranges::find(record, match.timeStartGame, &RecordDataMatchCM::timeStartGame) == record.end()) record.push_back(match);
  trim(record);
}
void FileCacheRecordDataMatchCM::UpdateCache(int64_t span) {
  std::erase_if(record, [&](const RecordDataMatchCM& match) { return clocks().utc - match.timeStartGame >= span; });
}
