/*
 * Brings up analytics and remote configuration and passes events and user properties on. onStart
 * checks the service's dependencies; if they are available, InitializeFirebase opens the gate with
 * statusInitFir, starts the fetch, and sends the properties and the events that waited. A
 * successful fetch sets isFetchConfig, from which time FirConfigGet reads remote values instead of
 * defaults. The queue and the list of properties are shared by the whole program, not held by the
 * component.
 */
#include "sdk/fir_helper.h"

#include "engine/core/log.h"
#include "sdk/game_res.h"
#include "sdk/plugin.h"
#include "sdk/promo_games.h"
#include "sdk/remote_config.h"

COMPONENT(FIRhelper, Component)

namespace {

struct Waiting {
  std::string name;
  EventParameters parameters;
};
std::vector<Waiting> listWaitLog;
constexpr size_t kMostWaiting = 1000;  // the service may never come

struct Property {
  const char* name;
  std::function<std::string()> value;
  std::string told;
};
// Built at first use, because UserProperty objects in other files may register before this file's
// own globals exist.
std::vector<Property>& properties() {
  static std::vector<Property> all;
  return all;
}
// Run only once statusInitFir is 1: before that, setUserProperty would drop the value while told
// already held it, and it wouldn't be sent until it changed.
void tellProperties() {
  for (Property& each : properties())
    if (std::string now = each.value(); now != each.told) FIRhelper::setUserProperty(each.name, each.told = now);
}
const UserProperty levelProperty{"level", [] { return std::to_string(GameRes::GetLevel(Level_type::Normal)); }};

const Saved<std::string> gcm_id{"get_gcm_id", ""};  // by which messages are pushed to this device
}  // namespace

UserProperty::UserProperty(const char* name, std::function<std::string()> value) { properties().push_back({name, std::move(value), ""}); }

FIRhelper* FIRhelper::Instance() { return instance.get(); }

void FIRhelper::onCreate() {
  if (instance) return;
  instance = this;
  isFetchConfig = 0;
  noteEvent("Login", {{"Login", "1"}});
  // Events queued before this are dropped. With told empty, each property that has a value is sent
  // afresh.
  listWaitLog.clear();
  for (Property& each : properties()) each.told.clear();
  promoGames::begin();
  onPluginMessage("OnTokenReceived", [](const std::string& token) {  // like all ids, it never goes into the log
    if (!token.empty()) gcm_id = token;
  });
}

void FIRhelper::onStart() {
  if (instance != this) return;
  logInfo("trokit: fir Start 0");
  checkUpdate();
  analyticsService().checkDependencies([self = Ref<FIRhelper>(this)](const std::string& status) {
    if (!self) return;
    if (status == "available")
      self->InitializeFirebase();
    else
      logWarning("trokit: the services' dependencies are unavailable: " + status);
  });
}

void FIRhelper::InitializeFirebase() {
  logInfo("trokit: fir InitializeFirebase");
  // Set first, as setUserProperty sends nothing without it. The properties go out before the login
  // and the waiting events, so these are already counted with them.
  statusInitFir = 1;
  remoteValues().fetch([self = Ref<FIRhelper>(this)](bool ok, const std::string& status) {
    if (self) self->fetchRemote(ok, status);
  });
  tellProperties();
  analyticsService().send("login", {});
  for (Waiting& event : std::exchange(listWaitLog, {})) analyticsService().send(event.name, event.parameters);
}

void FIRhelper::fetchRemote(bool ok, const std::string& status) {
  if (!ok) return logInfo("trokit: fir FetchAsync was unsuccessful LastFetchStatus:" + status);
  logInfo("trokit: fir Remote data loaded and ready for use");
  // Set before the parse, since FirConfigGet gives defaults until then.
  isFetchConfig = 1;
  parseRemoteConfig();
}

void FIRhelper::logEvent(const std::string& name, const EventParameters& parameters) {
  if (instance && instance->statusInitFir == 1) {
    tellProperties();
    analyticsService().send(name, parameters);
  } else if (listWaitLog.size() < kMostWaiting) {
    listWaitLog.push_back({name, parameters});
    logInfo("trokit: fir memlog=" + name);
  }
  noteEvent(name, parameters);
}
void FIRhelper::setUserProperty(const std::string& name, const std::string& value) {
  if (instance && instance->statusInitFir == 1) analyticsService().setUserProperty(name, value);
}

std::string FIRhelper::FirConfigGet(const std::string& key, const std::string& initial) {
  std::string text = isFetchConfig == 1 ? remoteValues().text(key) : "";
  return text.empty() ? initial : text;
}
int64_t FIRhelper::FirConfigGet(const std::string& key, int64_t initial) {
  // The std::string argument picks the text overload; an empty result means there is no value.
  std::string text = FirConfigGet(key, std::string());
  char* end = nullptr;
  long long value = std::strtoll(text.c_str(), &end, 10);
  // The whole text must be a number: "12" gives 12, while "12s" and "1.5" give the default. A
  // number too large for the type becomes the nearest limit.
  return text.empty() || *end ? initial : value;
}
