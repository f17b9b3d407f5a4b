/*
 * Builds the game's events as JSON and posts them, keeping those that fail in a queue that is
 * mirrored in a file. Each log method fills a record and hands it to LogEvent, which posts it at
 * once. A post that arrives starts pushMemLog, which sends the waiting ones in turn until one
 * fails. The file is read at the first need, before the queue is touched.
 */
#include "server/event_log.h"

#include <charconv>

#include "base/app_version.h"
#include "base/cache_file.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"
#include "server/api_manager.h"
#include "server/standin/standin.h"

// Events go out only while isWanted is exactly 1. adsShown starts at 1 because it is the number of
// the next ad to be reported.
static const Saved<int> isWanted{"mem_flag_log", 1, remoteStrictAs("cf_flag_mylog")}, adsShown{"gameResCountAds", 1};
static const Saved<std::string> ownAddress{"mem_url_log", "", remoteStrictAs("cf_url_mylog")};
// Parts the four fields of a line; readLog skips 3 characters for it, so its length must stay in
// step.
static constexpr auto kFile = "log.dat", kBetween = ";s;";

namespace {
struct LoginEvent {
  std::string country;
};
// The duration is the seconds as text, and passLevelStatus the name of the status.
struct LevelEvent {
  int level = 0;
  std::string mode, levelDifficulty, duration, passLevelStatus, where;
};
struct ResourceEvent {
  int level = 0;
  std::string flowType, itemType;
  int itemId = 0;
  std::string currency;
  int64_t amount = 0, valueBefore = 0, valueAfter = 0;
  std::string dictionaryDetail;
};
struct SessionEvent {
  int level = 0;
  std::string mode;
  int64_t startTime = 0, endTime = 0;
  int duration = 0;
};
struct AdEvent {
  int level = 0;
  std::string typeAd, where;
  int count = 0;
};
RECORD(LoginEvent, country)
RECORD(LevelEvent, level, mode, levelDifficulty, duration, passLevelStatus, where)
RECORD(ResourceEvent, level, flowType, itemType, itemId, currency, amount, valueBefore, valueAfter, dictionaryDetail)
RECORD(SessionEvent, level, mode, startTime, endTime, duration)
RECORD(AdEvent, level, typeAd, where, count)
}  // namespace
// Callers pass the status as a plain number, so changing the order would change the names that are
// sent.
ENUM(LevelPassStatus, Play, PlayRe, PlayAgain, Win, WinAgain, Lose, LoseAgain, Skip, End4Re, EndOther)

LogEventApi& LogEventApi::Instance() {
  // Made at first use, so the hook below can ask for it while statics are still being set up.
  static LogEventApi one;
  return one;
}
[[maybe_unused]] static const bool eventLogHook = [] {
  setEventLog(&LogEventApi::Instance());
  return true;
}();

// --- what happened -----------------------------------------------------------------------------------------------------------------------
void LogEventApi::logLogin() {
  GameHelper* device = GameHelper::Instance();
  LogEvent("login", MasterHelper::JsonSerializeObject(LoginEvent{device ? device->countryCode : ""}));
}
void LogEventApi::logLevel(int level, const std::string& mode, int difficulty, int status, int seconds, const std::string& where) {
  constexpr const char* difficulties[] = {"Easy", "Normal", "Hard"};
  // A difficulty out of range is drawn to the nearest one: -1 gives "Easy", 5 gives "Hard".
  LogEvent("logLevel", MasterHelper::JsonSerializeObject(LevelEvent{level, mode, difficulties[std::clamp(difficulty, 0, 2)],
                                                                    std::to_string(seconds), nameOf(LevelPassStatus(status)), where}));
}
void LogEventApi::logSessionMode(int level, const std::string& mode, int64_t start, int64_t end, int kind) {
  LogEvent("logSessionMode", MasterHelper::JsonSerializeObject(SessionEvent{level, mode, start, end, kind}));
}
void LogEventApi::logResource(const Resource& r) {
  LogEvent("logResource", MasterHelper::JsonSerializeObject(
                              ResourceEvent{r.level, r.flowType, r.itemType, r.itemId, r.currency, r.amount, r.before, r.after, r.detail}));
}
void LogEventApi::LogAds(bool isReward, const std::string& where) {
  LogEvent("logAd",
           MasterHelper::JsonSerializeObject(AdEvent{GameRes::LevelCommon(), isReward ? "Reward" : "Interstitial", where, adsShown}));
  adsShown += 1;
}

// To games that were given the stand-in's address.
static std::string thanks(const ServerQuestion&) { return R"({"status":1})"; }
// Each reply contains just what arrived() looks for.
static const ServerAnswer answers[] = {{"/api/login", thanks},
                                       {"/api/logLevel", thanks},
                                       {"/api/logResource", thanks},
                                       {"/api/logSessionMode", thanks},
                                       {"/api/logAd", thanks}};

// --- how it gets there -------------------------------------------------------------------------------------------------------------------
static std::string addressOf(const std::string& name) {
  // An address set for the log wins over the server's; with neither the result is empty and
  // LogEvent drops the event.
  std::string base = ownAddress, server = ApiManager::serverBaseUrl;
  if (base.empty() && !server.empty()) base = server + "/api";
  if (base.empty()) return "";
  GameHelper* device = GameHelper::Instance();
  std::string id = !device ? "" : device->AdsIdentify.size() > 2 ? device->AdsIdentify : device->deviceid;
  // The time, in seconds, becomes part of the address, so an event that is sent again later still
  // bears its first time.
  return base + "/" + name + "?gameid=1&deviceid=" + urlEncoded(id) + "&version=" + std::to_string(kAppVersion) +
         "&platform=ANDROID&country=" + urlEncoded(device ? device->countryCode : "") +
         "&createTime=" + std::to_string(clocks().utc / 1000);
}
// A digit after the match means another number, so "status":10 doesn't count. When the match ends
// the reply, the character read is the closing zero of c_str().
static bool arrived(bool success, const std::string& reply) {
  constexpr std::string_view kGood = "\"status\":1";
  size_t at = reply.find(kGood);
  return success && at != reply.npos && !std::isdigit((unsigned char)reply.c_str()[at + kGood.size()]);
}
static void post(const std::string& url, const std::string& json, std::function<void(bool arrived)> done) {
  ApiManager::send({.url = url, .post = urlEncoded(json)},
                   [done](bool success, const std::string& reply) { done(arrived(success, reply)); });
}

void LogEventApi::LogEvent(const std::string& name, std::string jsonData) {
  constexpr size_t kMostWaiting = 500;
  std::string url = addressOf(name);
  if (isWanted != 1 || url.empty()) return;
  if (!isRead) readLog();
  for (size_t at = 0; (at = jsonData.find(';', at)) != jsonData.npos;) jsonData.replace(at, 1, "\\u003b");  // it parts the file's fields
  post(url, jsonData, [=, this](bool arrived) {
    if (arrived) return pushMemLog();
    listQueueLog.push_back({clocks().utc, 0, url, jsonData});
    // The 501st event pushes out the oldest.
    if (listQueueLog.size() > kMostWaiting) listQueueLog.erase(listQueueLog.begin());
    saveListLog();
  });
}
void LogEventApi::pushMemLog() {
  if (!isRead) readLog();
  // One post of the queue at a time; without this flag, two arrivals close together would send the
  // same entry twice.
  if (isWanted != 1 || listQueueLog.empty() || sending) return;
  sending = true;
  ObjectLog& oldest = listQueueLog.front();
  // Counted and saved before the post, so the try still counts if the game is closed before the
  // answer.
  ++oldest.tryCount;
  saveListLog();
  post(oldest.url, oldest.jsonData, [this, id = oldest.logId, json = oldest.jsonData](bool arrived) {
    sending = false;
    if (!arrived) return;
    // Searched anew, because events may have been added or dropped during the post, and a
    // reference into the list might no longer hold.
    auto sent = std::find_if(listQueueLog.begin(), listQueueLog.end(),
                             [&](const ObjectLog& log) { return log.logId == id && log.jsonData == json; });
    if (sent != listQueueLog.end()) listQueueLog.erase(sent);
    saveListLog();
    // Goes on with the next one; a failure returns above and leaves the rest for the next event
    // that arrives.
    pushMemLog();
  });
}

void LogEventApi::saveListLog() const {
  std::string lines;
  for (const ObjectLog& log : listQueueLog)
    lines += std::to_string(log.logId) + kBetween + std::to_string(log.tryCount) + kBetween + log.url + kBetween + log.jsonData + "\n";
  files::write(kFile, lines);
}
// Given up when it was tried more than three times and is older than three days.
void LogEventApi::readLog() {
  constexpr int64_t kOld = 3 * kDay;
  isRead = true;
  listQueueLog.clear();
  // The whole text must be a number: "12a" fails, and the empty text needs its own check because
  // there the end is reached at once.
  auto number = [](const std::string& text, auto& value) {
    return std::from_chars(text.data(), text.data() + text.size(), value).ptr == text.data() + text.size() && !text.empty();
  };
  std::istringstream lines(files::read(kFile).value_or(""));
  for (std::string line; std::getline(lines, line);) {
    std::vector<std::string> parts;
    // "5;s;0;s;u;s;j" gives 5, 0, u and j. After the last part the position becomes npos, which
    // ends the loop.
    for (size_t from = 0, to; from != line.npos; from = to == line.npos ? to : to + 3) {
      to = line.find(kBetween, from);
      parts.push_back(line.substr(from, to == line.npos ? to : to - from));
    }
    ObjectLog log;
    // A damaged line is skipped and the others are still read.
    if (parts.size() != 4 || !number(parts[0], log.logId) || !number(parts[1], log.tryCount)) continue;
    if (log.tryCount > 3 && clocks().utc - log.logId > kOld) continue;
    log.url = parts[2];
    log.jsonData = parts[3];
    listQueueLog.push_back(std::move(log));
  }
}
