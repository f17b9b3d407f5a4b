/*
 * Runs web requests through libcurl on one worker thread. sendHttp wraps a request in an Exchange
 * and queues it; the worker prepares it, drives all transfers together and collects headers and
 * body through callbacks. When a transfer ends, finish judges the answer and passes it to the main
 * thread by runOnMain. Only the queue, under its lock, and a few atomics are shared between the
 * threads. The worker starts with the first request that finds none, and stopHttp ends it.
 */
#include "engine/outside/http.h"

#include <curl/curl.h>

#include <condition_variable>
#include <cstring>
#include <thread>

#include "engine/core/time.h"
#include "engine/outside/device.h"

// An unset switch isn't equal to false, so only an explicit false cuts the network.
static bool isCut() { return device::switches.network == false; }  // also for what is under way
static HttpAnswer noNetwork() {
  HttpAnswer answer;
  answer.error = "there is no network";
  return answer;
}

namespace {
std::atomic<int> waiting = 0;

// One request on its way. Only the thread that runs it touches it.
struct Exchange {
  // libcurl reads the posted body straight from here, so the request has to live as long as the
  // transfer.
  HttpRequest request;
  std::function<void(const HttpAnswer&)> done;
  HttpAnswer answer;
  CURL* curl = nullptr;
  curl_mime* form = nullptr;
  curl_slist* headers = nullptr;
  char error[CURL_ERROR_SIZE] = "";
  size_t taken = 0;

  // The handle goes first, as it still refers to the form and the headers.
  ~Exchange() {
    curl_easy_cleanup(curl);
    curl_mime_free(form);
    curl_slist_free_all(headers);
  }
  void prepare();
  // Headers and body count together, those of redirections too. The sum keeps the excess, by which
  // finish recognises an answer that was too long.
  bool hasRoom(size_t count) { return (taken += count) <= request.longest; }
  void finish(CURLcode result);
};

size_t takeBody(char* bytes, size_t, size_t count, void* to) {
  Exchange& exchange = *static_cast<Exchange*>(to);
  // Taking fewer bytes than were offered makes libcurl fail the transfer.
  if (!exchange.hasRoom(count)) return 0;  // which ends it
  exchange.answer.body.append(bytes, count);
  return count;
}

size_t takeHeader(char* bytes, size_t, size_t count, void* to) {
  Exchange& exchange = *static_cast<Exchange*>(to);
  if (!exchange.hasRoom(count)) return 0;
  HttpAnswer& answer = exchange.answer;
  std::string_view line(bytes, count);
  if (line.starts_with("HTTP/")) answer.headers.clear();  // the answer after a redirection
  size_t colon = line.find(':');
  if (colon == line.npos) return count;
  std::string name(line.substr(0, colon));
  for (char& c : name) c = char(c >= 'A' && c <= 'Z' ? c + 32 : c);
  // "Content-Type: text/html\r\n" gives "content-type" and "text/html". With "X:\r\n" the search
  // from the left stops at the line's end and the one from the right at the colon, so the value is
  // empty.
  size_t from = line.find_first_not_of(" \t", colon + 1), to_ = line.find_last_not_of(" \t\r\n");
  answer.headers[name] = from == line.npos || to_ < from ? "" : std::string(line.substr(from, to_ - from + 1));
  return count;
}

void Exchange::prepare() {
  curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, long(request.mayMove));
  curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // or a name server that is silent holds up all others, and the game's end
  curl_easy_setopt(curl, CURLOPT_TIMEOUT, long(std::max(request.timeLimit, 0)));
  if (request.longestSilence > 0) {
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, long(request.longestSilence));
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);  // bytes a second
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, long(request.longestSilence));
  }
  curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, error);
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, takeBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, takeHeader);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(curl, CURLOPT_PRIVATE, this);
  // Parts win over a plain body: when there are any, `post` and `contentType` aren't used.
  if (!request.parts.empty()) {
    form = curl_mime_init(curl);
    for (const HttpPart& part : request.parts) {
      curl_mimepart* to = curl_mime_addpart(form);
      curl_mime_name(to, part.name.c_str());
      curl_mime_data(to, part.content.data(), part.content.size());
      if (!part.fileName.empty()) curl_mime_filename(to, part.fileName.c_str());
      if (!part.contentType.empty()) curl_mime_type(to, part.contentType.c_str());
    }
    curl_easy_setopt(curl, CURLOPT_MIMEPOST, form);
  } else if (request.post) {
    headers = curl_slist_append(headers, ("Content-Type: " + request.contentType).c_str());
    curl_easy_setopt(curl, CURLOPT_POST, 1L);
    // With the size given, the body may contain zero bytes. libcurl doesn't copy it.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.post->size()));
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.post->data());
  }
  for (const std::string& line : request.headers) headers = curl_slist_append(headers, line.c_str());
  headers = curl_slist_append(headers, "Expect:");  // or a large body waits a second for a go-ahead that few servers send
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
}

void Exchange::finish(CURLcode result) {
  long status = 0;
  curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
  answer.status = int(status);
  // The length is checked first, because libcurl would report only a failed write. A bad status
  // counts last, when the transfer itself went well. With mayMove off, a 302 is a failure too.
  if (taken > request.longest)
    answer.error = "the answer is too long";
  else if (result != CURLE_OK)
    answer.error = *error ? error : curl_easy_strerror(result);
  else if (status >= (request.mayMove ? 400 : 300))
    answer.error = "HTTP status " + std::to_string(status);
  answer.ok = answer.error.empty();
  // The switch is looked at again on the main thread, so an answer that arrived before the network
  // was cut is still replaced.
  runOnMain([done = std::move(done), answer = std::move(answer)] { done(isCut() ? noNetwork() : answer); });
  // Counted down only after the answer was handed over, so httpWaits doesn't turn false too early.
  --waiting;
}

class Worker {
 public:
  // The comma sets up libcurl before the multi handle is made, and the thread starts when both are
  // there.
  Worker() : curl((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())), thread([this] { run(); }) {}
  ~Worker() {
    // The flag has to be set before the wake-up, or the thread could go back to sleep for up to a
    // minute.
    stopping = true;
    curl_multi_wakeup(curl);
    thread.join();
    curl_multi_cleanup(curl);
  }

  void add(std::unique_ptr<Exchange> exchange) {
    {
      std::lock_guard lock(guard);
      arrived.push_back(std::move(exchange));
    }
    curl_multi_wakeup(curl);
  }

 private:
  void run() {
    while (!stopping) {
      begin();
      int running;
      curl_multi_perform(curl, &running);
      // The result is read from the message before end removes the handle, which makes the message
      // invalid.
      while (CURLMsg* message = curl_multi_info_read(curl, &running))
        if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
      // Sleeps until there is traffic, a time limit of libcurl's is due, or add or the destructor
      // wakes it.
      curl_multi_poll(curl, nullptr, 0, 60'000, nullptr);
    }
    // Takes in what was queued but not yet begun, so that these requests are also answered, as
    // aborted.
    begin();
    while (!underWay.empty()) end(underWay.begin()->first, CURLE_ABORTED_BY_CALLBACK);
  }
  void begin() {
    std::vector<std::unique_ptr<Exchange>> now;
    {
      std::lock_guard lock(guard);
      now.swap(arrived);
    }
    // Prepared outside the lock, so a caller of add needn't wait for it.
    for (auto& exchange : now) {
      exchange->prepare();
      curl_multi_add_handle(curl, exchange->curl);
      underWay[exchange->curl] = std::move(exchange);
    }
  }
  void end(CURL* which, CURLcode result) {
    // The handle must leave the multi handle before erasing the exchange cleans it up.
    curl_multi_remove_handle(curl, which);
    auto at = underWay.find(which);
    at->second->finish(result);
    underWay.erase(at);
  }

  CURLM* curl;
  std::mutex guard;
  std::vector<std::unique_ptr<Exchange>> arrived;
  std::map<CURL*, std::unique_ptr<Exchange>> underWay;
  std::atomic<bool> stopping = false;
  std::thread thread;  // last: it uses all of the above
};
std::unique_ptr<Worker>& worker() {
  // The pointer itself is never destroyed, so the worker doesn't end with the static objects but
  // only through stopHttp.
  static auto& one = *new std::unique_ptr<Worker>;
  return one;
}
}  // namespace

void sendHttp(HttpRequest request, std::function<void(const HttpAnswer&)> done) {
  constexpr double kNextFrame = 0.001;
  // Even without a network the callback comes by way of runOnMain, not from inside this call.
  if (isCut()) return runOnMain([done = std::move(done)] { done(noNetwork()); }, kNextFrame);
  if (!worker()) worker() = std::make_unique<Worker>();
  auto exchange = std::make_unique<Exchange>();
  exchange->request = std::move(request);
  exchange->done = std::move(done);
  // Counted before the worker gets it, since it could finish at once.
  ++waiting;
  worker()->add(std::move(exchange));
}
bool httpWaits() { return waiting > 0; }

void stopHttp() { worker().reset(); }

std::string urlEncoded(std::string_view text) {
  std::string encoded;
  for (unsigned char c : text) {
    // strchr also finds the zero that ends its list, so a zero byte is ruled out first. A space is
    // 0x20 and becomes "%20"; letters beyond ASCII are encoded byte by byte.
    if (std::isalnum(c) || (c && std::strchr("-_.~", c))) {
      encoded += char(c);
    } else {
      encoded += '%';
      encoded += "0123456789ABCDEF"[c >> 4];
      encoded += "0123456789ABCDEF"[c & 15];
    }
  }
  return encoded;
}
