// A kind of request to the server: a class of its own, with an operation that says what is asked. docs/server.md has an example.
//   GetMailData::Instance().GetData([](const std::optional<MailData>& mails) { ... });
// The callback runs once, in a later frame, and gets none when the request failed or its reply made no sense.
#pragma once
#include "engine/core/event.h"
#include "server/base_api.h"
#include "server/reply.h"

template <class T, class TObj>
class SingleTonApi : public BaseApi {
 public:
  using CallBack = std::function<void(const std::optional<TObj>&)>;
  static T& Instance() {
    static T one;
    return one;
  }

 protected:
  // timeout in seconds; with 0 the request is given up after a minute.
  Reply<TObj> GetRequest(const std::string& path, const Query& query, int timeout, CallBack callBack) {
    return start({.url = ApiManager::address(path, query), .timeLimit = timeout}, std::move(callBack));
  }
  using Headers = std::vector<std::string>;  // whole lines
  Reply<TObj> PostRequest(const std::string& path, const Query& query, int timeout, CallBack callBack, Headers headers = {}) {
    return start({.url = ApiManager::address(path, query), .timeLimit = timeout, .post = "", .headers = std::move(headers)},
                 std::move(callBack));
  }
  Reply<TObj> PostJson(const std::string& path, const Query& query, const std::string& json, int timeout, CallBack callBack,
                       Headers headers = {}) {
    return start({.url = ApiManager::address(path, query),
                  .timeLimit = timeout,
                  .post = json,
                  .contentType = "application/json",
                  .headers = std::move(headers)},
                 std::move(callBack));
  }

 private:
  Reply<TObj> start(HttpRequest request, CallBack callBack) {
    Reply<TObj> reply;
    callBacks[++idCurrMax] = [=](const std::optional<TObj>& record) {
      reply.end(record);
      if (callBack) callBack(record);
    };
    send(idCurrMax, std::move(request));
    return reply;
  }
  bool onLoadOk(int64_t idRequest, const std::string& data) override {
    std::optional<TObj> record;
    try {
      record = readReply<TObj>(data);
    } catch (...) {
      logException("reading a reply");
    }
    if (record) callBacks.extract(idRequest).mapped()(record);
    return record.has_value();
  }
  void onLoadErr(int64_t idRequest) override { callBacks.extract(idRequest).mapped()(std::nullopt); }

  int64_t idCurrMax = -1;
  std::map<int64_t, CallBack> callBacks;  // of requests that are under way
};
