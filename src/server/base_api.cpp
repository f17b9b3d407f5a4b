#include "server/base_api.h"

#include "engine/core/log.h"
#include "sdk/game_helper.h"

std::string BaseApi::country() {
  GameHelper* device = GameHelper::Instance();
  return device && !device->countryCode.empty() ? device->countryCode : "default";
}
void BaseApi::send(int64_t idRequest, HttpRequest request) {
  std::string path = request.url.substr(0, request.url.find('?'));  // what follows may be private
  ApiManager::send(std::move(request), [=, this](bool success, const std::string& text) {
    if (success && onLoadOk(idRequest, text)) return;
    logWarning(path + ": " + (success ? "the reply makes no sense" : text));
    onLoadErr(idRequest);
  });
}
