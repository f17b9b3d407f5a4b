/*
 * Plays the server inside the game's own process. Answers are entered by path in one map. send()
 * waits as the test mode asks, then queues the request, which is turned into a ServerQuestion,
 * answered by the function for its path and handed to the callback. answer() does only the middle
 * part, at once, for callers that bring their own question. Map, queue and test mode are shared
 * without a lock, so all of this belongs on one thread.
 */
#include "server/standin/standin.h"

#include <charconv>
#include <deque>

#include "engine/app/robot.h"
#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "server/http_date.h"

ENUM(ServerTest, ok, refuse, late, silent, lost, nonsense)

[[maybe_unused]] static const bool serverWords = [] {
  Robot::teach("server", [](const Robot::Words& words) {
    if (!enumFromName(words.at(1), StandIn::test)) throw std::runtime_error("the server can be ok, refuse, late, silent, lost or nonsense");
  });
  return true;
}();

// Made at the first call, because static ServerAnswer objects in other .cpp files enter theirs
// before main, in no fixed order among files.
static auto& answers() {
  static std::map<std::string, std::function<std::string(const ServerQuestion&)>> all;
  return all;
}
void ServerAnswer::enter(const std::string& path, std::function<std::string(const ServerQuestion&)> answer) {
  if (!answers().emplace(path, std::move(answer)).second) throw std::logic_error("two answer " + path);
}

static const ServerAnswer frontPage{"/", [](const ServerQuestion&) { return "Welcome"; }};  // for its date

bool PlayerMoved::operator()(const std::string& from, const std::string& to) const {
  bool isDone = true;
  for (const Call& call : all) {
    try {
      call(from, to);
    } catch (...) {
      logException("what moves with a player");
      isDone = false;
    }
  }
  return isDone;
}

static std::string urlDecoded(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    // Both digits must be read as hex: "%41" becomes "A", while "%4" at the end and "%zz" stay as
    // they are. A plus sign stays a plus.
    bool coded = text[i] == '%' && i + 3 <= text.size() && std::from_chars(&text[i + 1], &text[i + 3], byte, 16).ptr == &text[i] + 3;
    plain += coded ? char(byte) : text[i];
    if (coded) i += 2;
  }
  return plain;
}
static ServerQuestion questionOf(const HttpRequest& request) {
  // Without a question mark this is the length of the url: the path takes all of it and the query
  // stays empty.
  size_t sign = std::min(request.url.find('?'), request.url.size());
  ServerQuestion asked{request.url.substr(0, sign), {}, request.post.value_or(""), ""};
  for (const std::string& line : request.headers)
    if (std::string name = kProofHeader + std::string(": "); line.starts_with(name)) asked.proof = line.substr(name.size());
  if (request.contentType == HttpRequest().contentType) asked.body = urlDecoded(asked.body);
  std::istringstream fields(request.url.substr(std::min(sign + 1, request.url.size())));
  for (std::string field; std::getline(fields, field, '&');) {
    size_t equals = std::min(field.find('='), field.size());
    // Only the value is decoded, not the name. A field without "=" gets an empty value, and of
    // "a=1&a=2" the 2 stays.
    asked.query[field.substr(0, equals)] = urlDecoded(std::string_view(field).substr(std::min(equals + 1, field.size())));
  }
  return asked;
}

static HttpAnswer failure(int status, const std::string& error) {
  HttpAnswer answer;
  answer.status = status;
  answer.error = error;
  return answer;
}
HttpAnswer StandIn::answer(const ServerQuestion& asked) {
  auto found = answers().find(asked.path);
  if (found == answers().end()) {
    logError("the server has no answer to " + asked.path);
    return failure(404, "HTTP status 404");
  }
  HttpAnswer answer;
  try {
    answer.body = found->second(asked);
  } catch (...) {
    logException(("the server's answer to " + asked.path).c_str());
    return failure(500, "HTTP status 500");
  }
  answer.ok = true;
  answer.status = 200;
  answer.headers["date"] = httpDate(clocks().utc);
  return answer;
}
static HttpAnswer answerTo(const ServerQuestion& asked, ServerTest test) {
  // Looked up when the answer is due, not when the request was sent, so a network that went off in
  // between fails it too.
  if (device::switches.network == false) return failure(0, "there is no network");
  if (test == ServerTest::refuse) return failure(503, "HTTP status 503");
  if (test != ServerTest::nonsense) return StandIn::answer(asked);
  HttpAnswer answer;  // as a hotel's network answers for everybody
  answer.ok = true;
  answer.status = 200;
  answer.body = "<html>Please sign in to use this network.</html>";
  return answer;
}

constexpr double kNextFrame = 0.001;
// One a frame: they are made on the game's own thread, and a screen that opens may ask several things.
static void inTurn(std::function<void()> answer) {
  static std::deque<std::function<void()>> waiting;
  static int64_t last = 0;  // the frame of the last one
  static const std::function<void()> next = [] {
    // Each answer that is pushed brings one call of next, which puts itself off until it finds a
    // frame in which none has run. Three pushed in frame 10 run in frames 10, 11 and 12 at the
    // earliest.
    if (std::exchange(last, clocks().frames) == clocks().frames) return runOnMain(next, kNextFrame);
    if (waiting.empty()) return;
    // Taken out of the queue before it runs, since hand() may push another one meanwhile.
    std::function<void()> first = std::move(waiting.front());
    waiting.pop_front();
    first();
  };
  if (clocks().frames < last) waiting.clear();  // of a world that is no more
  waiting.push_back(std::move(answer));
  next();
}
// To read a long one takes as long as to make it, and has a frame of its own.
static void hand(const HttpAnswer& answer, const std::function<void(const HttpAnswer&)>& done) {
  constexpr size_t kLong = 50'000;  // bytes
  if (answer.body.size() < kLong) return done(answer);
  inTurn([=] { done(answer); });
}
void StandIn::send(HttpRequest request, std::function<void(const HttpAnswer&)> done) {
  constexpr double kLate = 4;
  bool heard = test != ServerTest::silent && test != ServerTest::lost;
  double wait = !heard ? INFINITY : test == ServerTest::late ? kLate : kNextFrame;
  // The question is answered and the result dropped: what it changes on the server stays changed,
  // though the caller hears of a timeout.
  if (test == ServerTest::lost) runOnMain([=] { answerTo(questionOf(request), ServerTest::ok); }, kNextFrame);
  // Late takes 4 seconds: with a limit of 3 the request fails after 3, with 10 it is answered
  // after 4. Silent and lost wait forever, so they end here at any finite limit.
  if (wait >= request.timeLimit)
    runOnMain([=] { done(failure(0, "Timeout was reached")); }, request.timeLimit);
  else
    runOnMain([=, test = test] { inTurn([=] { hand(answerTo(questionOf(request), test), done); }); }, wait);
}
