/*
 * Starts the install-attribution service and keeps what it answers. The first component created
 * becomes the shared instance and the sink for attribution events; its onStart then hands the
 * saved key and app id to the service. When the conversion JSON arrives, the media source is
 * reduced to a number and the campaign is saved, so both outlast the launch. The two user
 * properties read these saved values whenever analytics asks for them.
 */
#include "sdk/attribution.h"

#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "sdk/ad_layer.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"

COMPONENT(AppsFlyerHelperScript, Component)

namespace {
const Saved<std::string> devKey{"attribution_key", ""},
    appID{"attribution_app_id", ""};  // the account's, to be set when the game is published
const Saved<std::string> campaign{"mem_mediacampain", ""};

enum MediaSourceType {
  googleadwords_int,
  mintegral_int,
  applovin_int,
  Facebook_Ads,
  unityads_int,
  af_cross_promotion,
  ironsource_int,
  bytedanceglobal_int,
  restricted,
  Apple_Search_Ads,
  UnKnown
};
constexpr std::pair<const char*, MediaSourceType> kEnds[] = {
    {"googleadwords_int", googleadwords_int}, {"mintegral_int", mintegral_int},
    {"applovin_int", applovin_int},           {"Facebook Ads", Facebook_Ads},
    {"unityads_int", unityads_int},           {"af_cross_promotion", af_cross_promotion},
    {"ironsource_int", ironsource_int},       {"bytedanceglobal_int", bytedanceglobal_int},
    {"restricted", googleadwords_int},        {"Apple Search Ads", Apple_Search_Ads}};
// Compares endings, so text in front of a known name does no harm. "restricted" counts as
// googleadwords_int, and a source that matches nothing gives UnKnown, which is 10, the same as the
// default of mediaType.
int mediaTypeOf(const std::string& source) {
  for (auto [end, type] : kEnds)
    if (source.ends_with(end)) return type;
  return UnKnown;
}
std::string mediaSource() {
  // The first match wins: type 0 gives "googleadwords_int", not "restricted", which stands later
  // with the same type.
  for (auto [end, type] : kEnds)
    if (type == AppsFlyerHelperScript::mediaType) return end;
  return "unknown";
}
const UserProperty cameFrom{"media_source", mediaSource}, cameBy{"campaign", [] { return campaign.get(); }};
}  // namespace

AppsFlyerHelperScript* AppsFlyerHelperScript::Instance() { return instance.get(); }

void AppsFlyerHelperScript::onCreate() {
  if (instance) return;
  instance = this;
  setAttribution(this);
}
void AppsFlyerHelperScript::onDestroy() {
  // A duplicate that isn't the instance leaves the sink of the real one in place.
  if (instance == this || !instance) setAttribution(nullptr);
}
void AppsFlyerHelperScript::onStart() {
  if (instance == this) attributionService().start(devKey, appID);
}

void AppsFlyerHelperScript::onConversionDataSuccess(const std::string& conversionData) {
  SDKManager* sdk = SDKManager::Instance();
  Json data = parseJson(conversionData);
  if (!sdk || !data.is_object()) return;
  Json told = Json::object();
  for (auto& [key, value] : data.items()) {
    // Strings are taken bare, since dump would put quotes around them and no ending would match.
    std::string text = value.is_string() ? value.get<std::string>() : value.is_null() ? "" : value.dump();
    if (key == "media_source") mediaType = sdk->mediaType = mediaTypeOf(text);
    if (key == "campaign") campaign = text;
    told[key + " "] = text;  // the log's reader knows the names so
  }
  if (sdk->mediaType != ironsource_int) adLayer().statusLogicIron = 0;
  // isLogCon starts at 1, so the first accepted answer is logged and the next ones aren't.
  if (isLogCon-- > 0) eventLog().logConversion(told.dump());
  logInfo("trokit: AF mediaType=" + std::to_string(sdk->mediaType) + ", meiaCampain=" + campaign.get());
}
