// Requests to web servers. They run on a thread of their own, any number at once; each ends in exactly one call of `done`, on the main
// thread in a later frame. Nothing is repeated or kept: that is up to the caller.
//   sendHttp({.url = "https://...", .timeLimit = 10}, [](const HttpAnswer& answer) { ... });
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One part of a multipart form; with a file name it counts as an uploaded file.
struct HttpPart {
  std::string name{}, content{}, fileName{}, contentType{};
};

struct HttpRequest {
  std::string url{};                  // http or https
  int timeLimit = 0;                  // seconds for the whole exchange; 0 or less: none
  std::optional<std::string> post{};  // the body; a GET without one
  std::string contentType = "application/x-www-form-urlencoded";
  // Whole lines. They go along when the answer leads elsewhere, but for an Authorization to another host.
  std::vector<std::string> headers{};
  std::vector<HttpPart> parts{};  // a multipart POST
  int longestSilence = 0;         // seconds without a byte, after which it fails; 0: any
  bool mayMove = true;            // follows an answer that leads elsewhere; else that is a failure
  size_t longest = 64 << 20;      // bytes of an answer
};

struct HttpAnswer {
  bool ok = false;  // the whole answer arrived, and its status is below 400
  int status = 0;   // 0 when no server answered
  std::string body;
  std::string error;                           // why it isn't ok
  std::map<std::string, std::string> headers;  // names in lower case
};

void sendHttp(HttpRequest request, std::function<void(const HttpAnswer&)> done);
bool httpWaits();  // for an answer, to any of them
std::string urlEncoded(std::string_view text);

void stopHttp();  // at the end of the program: what is under way fails at once
