// What all kinds of requests to the server share.
#pragma once
#include "server/api_manager.h"

class BaseApi {
 public:
  using Query = ApiManager::Query;
  static constexpr const char* platform = "android";
  static std::string country();  // the device's; "default" when it doesn't tell

  virtual ~BaseApi() = default;

 protected:
  virtual bool onLoadOk(int64_t idRequest, const std::string& data) = 0;  // false: it makes no sense
  virtual void onLoadErr(int64_t idRequest) = 0;
  void send(int64_t idRequest, HttpRequest request);
};
