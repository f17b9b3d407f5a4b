// Carries the game's requests: to the server, or to its stand-in (standin/standin.h) while no address is set. Each one ends in exactly one
// call of its result, in a later frame. Features ask through a class of their own, which derives from SingleTonApi.
#pragma once
#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/outside/http.h"

class ApiManager {
 public:
  using Query = std::vector<std::pair<std::string, std::string>>;
  using Result = std::function<void(bool success, const std::string& text)>;  // the reply, or why there is none

  inline static const Saved<std::string> serverBaseUrl{"server_base_url", ""};  // "https://play.example.org"
  inline static const Saved<std::string> raidBaseUrl{"raid_base_url", ""};      // "https://raids.example.org/api"; none: it is the same
  inline static const Saved<std::string> timePageUrl{"time_page_url", ""};      // any web page; the server's own when none is set

  inline static Event<const std::string&> onRefused;  // at this address the server took him for somebody else

  // A path of the server, or a whole address, with its query; values are encoded here and nowhere else.
  static std::string address(const std::string& path, const Query& query = {});

  // A text for a form is sent as .post = urlEncoded(text). isgetCache: an earlier reply will do, if it was kept. isCache: keeps this one.
  static void send(HttpRequest request, Result result, bool isgetCache = false, bool isCache = false);
  // Unix milliseconds by the clock of the web page; -1 when it didn't tell.
  static void getTimeOnline(std::function<void(bool success, int64_t time)> result, int timeOut);

  static std::string getCache(const std::string& url);  // nothing when there is none
  static void saveCache(const std::string& url, const std::string& dataurl);
};
