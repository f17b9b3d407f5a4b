#include "server/api_manager.h"

#include <unistd.h>

#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "engine/state/files.h"
#include "sdk/downloads.h"
#include "sdk/game_res.h"
#include "server/http_date.h"
#include "server/standin/standin.h"

using Done = std::function<void(const HttpAnswer&)>;

// Shows the server that it is this player who asks: his id is known to others. It has a file of its own, since settings may leave the
// machine in a cloud save. Empty when it can't be kept: the server would know the player by a key that is lost at the next start.
static std::string playerKey() {
  constexpr const char *kFile = "server-key", *kDigits = "0123456789abcdef";
  if (auto known = files::read(kFile)) {
    if (known->size() == 64 && known->find_first_not_of(kDigits) == known->npos) return *known;
    files::keepAside(kFile);
  } else if (files::exists(kFile)) {
    return "";  // it may be readable again later
  }
  unsigned char bytes[32];
  if (getentropy(bytes, sizeof bytes) != 0) return "";
  std::string key;
  for (unsigned char byte : bytes) (key += kDigits[byte >> 4]) += kDigits[byte & 15];
  return files::write(kFile, key) ? key : "";
}

static bool isOnServer(const std::string& url) {
  for (std::string server : {ApiManager::serverBaseUrl.get(), ApiManager::raidBaseUrl.get()})
    if (!server.empty() && url.starts_with(server + "/")) return true;
  return false;
}

static void exchange(HttpRequest request, Done done) {
  constexpr int kLongest = 60;  // or a silent server would never be given up
  if (request.timeLimit <= 0) request.timeLimit = kLongest;
  if (request.url.starts_with('/')) return StandIn::send(std::move(request), std::move(done));
  if (isOnServer(request.url)) {
    std::string key = playerKey();
    if (key.empty()) {
      constexpr double kNextFrame = 0.001;
      HttpAnswer failure;
      failure.error = "the player's key can't be kept";
      return runOnMain([=] { done(failure); }, kNextFrame);
    }
    request.headers.push_back("Authorization: Bearer " + key);
    request.mayMove = false;  // what proves who he is, and all that he has, is for this server alone
    request.longest = 4 << 20;
    done = [done, asked = GameRes::PlayerId(), url = request.url](const HttpAnswer& answer) {
      done(answer);
      if (answer.status == 403 && answer.body == kNotThisPlayer && asked == GameRes::PlayerId()) ApiManager::onRefused(url);
    };
  }
  sendHttp(std::move(request), std::move(done));
}

std::string ApiManager::address(const std::string& path, const Query& query) {
  std::string url = (path.starts_with('/') ? serverBaseUrl.get() : "") + path;
  char sign = '?';
  for (auto& [key, value] : query) {
    url += sign + key + "=" + urlEncoded(value);
    sign = '&';
  }
  return url;
}

void ApiManager::send(HttpRequest request, Result result, bool isgetCache, bool isCache) {
  if (!result) result = [](bool, const std::string&) {};
  std::string url = request.url;
  if (std::string known = isgetCache && device::networkReachable() ? getCache(url) : ""; known.size() > 5)
    return runOnMain([=] { result(true, known); }, 0.2);
  exchange(std::move(request), [=](const HttpAnswer& answer) {
    result(answer.ok, answer.ok ? answer.body : answer.error);
    if (answer.ok && isCache) saveCache(url, answer.body);
  });
}

void ApiManager::getTimeOnline(std::function<void(bool, int64_t)> result, int timeOut) {
  std::string page = timePageUrl;
  exchange({.url = page.empty() ? address("/") : page, .timeLimit = timeOut}, [=](const HttpAnswer& answer) {
    auto date = answer.headers.find("date");
    auto time = answer.ok && date != answer.headers.end() ? readHttpDate(date->second) : std::nullopt;
    result(time.has_value(), time.value_or(-1));
  });
}

static std::string cacheFile(const std::string& url) { return DownLoadUtil::pathCache() + "/" + ImageLoader::url2nameData(url, 0); }
std::string ApiManager::getCache(const std::string& url) { return files::read(cacheFile(url)).value_or(""); }
void ApiManager::saveCache(const std::string& url, const std::string& dataurl) {
  if (url.size() > 5 && dataurl.size() > 5) files::write(cacheFile(url), dataurl);
}
