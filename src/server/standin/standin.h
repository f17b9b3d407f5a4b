// The server while no address is set: it runs inside the game, so that every feature works without a network. Who answers a path stands
// with the feature, in a .cpp of its folder:
//   static const ServerAnswer mails{"/api/allmails", [](const ServerQuestion& asked) { return MailData{...}; }};
// A record is sent as JSON, a text as it is. An answer that throws is a failure of the server.
#pragma once
#include "base/cache_file.h"
#include "engine/core/event.h"
#include "engine/outside/http.h"

struct ServerQuestion {
  std::string path;
  std::map<std::string, std::string> query;  // decoded
  std::string body;
  std::string proof = {};  // of the accounts that are asked for, from its own header: "one, two"
};
constexpr const char* kProofHeader = "Account-Proof";
constexpr const char* kNotThisPlayer = "not this player";  // with status 403: neither his key nor his account

class ServerAnswer {
 public:
  template <class Answer>
  ServerAnswer(const std::string& path, Answer answer) {
    enter(path, [answer](const ServerQuestion& asked) -> std::string {
      if constexpr (std::is_convertible_v<decltype(answer(asked)), std::string>)
        return answer(asked);
      else
        return MasterHelper::JsonSerializeObject(answer(asked));
    });
  }

 private:
  static void enter(const std::string& path, std::function<std::string(const ServerQuestion&)> answer);
};

// A player goes on under another id: what a feature's stand-in keeps of him moves along, where the other one has nothing of his own. Lists
// that others see have him once. When one of them fails, all are told again later, so the same move may come twice.
class PlayerMoved {
 public:
  using Call = std::function<void(const std::string& from, const std::string& to)>;

  void listenForever(Call call) { all.push_back(std::move(call)); }
  bool operator()(const std::string& from, const std::string& to) const;  // false: one of them failed

 private:
  std::vector<Call> all;
};
inline PlayerMoved onPlayerMoved;

namespace standIn {
// Whether the question shows, by an account, that this player asks. Whoever keeps accounts says it.
inline std::function<bool(const ServerQuestion& asked, const std::string& userId)> provesPlayer;

inline bool isShared = false;  // by several games: none of them may be held up by another's answer
}  // namespace standIn

enum class ServerTest { ok, refuse, late, silent, lost, nonsense };  // how the server is for the robot; lost: it acts, but isn't heard

class StandIn {
 public:
  static void send(HttpRequest request, std::function<void(const HttpAnswer&)> done);
  static HttpAnswer answer(const ServerQuestion& asked);
  inline static ServerTest test = ServerTest::ok;
};
