#include "server/base_api.h"

#include "engine/core/log.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"

std::string BaseApi::country() {
  GameHelper* device = GameHelper::Instance();
  return device && !device->countryCode.empty() ? device->countryCode : "default";
}
void BaseApi::send(int64_t idRequest, HttpRequest request) {
  std::string path = request.url.substr(0, request.url.find('?'));  // what follows may be private
  ApiManager::send(std::move(request), [=, this, asked = GameRes::PlayerId()](bool success, const std::string& text) {
    bool isHis = asked == GameRes::PlayerId();  // or another's progress was taken over meanwhile, for whom it isn't meant
    if (success && isHis && onLoadOk(idRequest, text)) return;
    logWarning(path + ": " + (!isHis ? "another player asked" : success ? "the reply makes no sense" : text));
    onLoadErr(idRequest);
  });
}
