#include "sdk/services.h"

#include "base/saved.h"
#include "engine/app/robot.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/outside/http.h"
#include "engine/state/files.h"
#include "sdk/attribution.h"
#include "sdk/replaceable.h"

// An event win with level 7 and mode hard becomes "win level=7 mode=hard".
static std::string lineOf(const std::string& name, const EventParameters& parameters) {
  std::string line = name;
  for (auto& [key, value] : parameters) line += " " + key + "=" + value;
  return line;
}

namespace {
constexpr double kNextFrame = 0.001;

class LoggedAnalytics : public AnalyticsService {
  void checkDependencies(std::function<void(const std::string&)> done) override {
    // Lines written before this call are lost, so the check has to come before the first event.
    files::remove("analytics.log");  // each launch begins anew, or it would grow for years
    runOnMain([done] { done("available"); }, kNextFrame);
  }
  void send(const std::string& name, const EventParameters& parameters) override {
    files::appendLine("analytics.log", std::to_string(clocks().utc) + " " + lineOf(name, parameters));
  }
  void setUserProperty(const std::string& name, const std::string& value) override {
    files::appendLine("analytics.log", std::to_string(clocks().utc) + " property " + name + "=" + value);
  }
};

class LoggedAttribution : public AttributionService {
  void start(const std::string&, const std::string&) override {}
  void logEvent(const std::string& name, const ReportValues& values) override { write(name, values); }
  void logAdRevenue(const Revenue& r) override {
    write("ad revenue " + r.network + " " + std::to_string(r.revenue) + " " + r.currency, r.values);
  }
  void crossPromotion(bool tapped, const std::string& game, const std::string& campaign, const ReportValues& values) override {
    write((tapped ? "tapped " : "seen ") + game + " " + campaign, values);
  }
  void write(const std::string& name, const ReportValues& values) {
    // The braces turn the map into the list that lineOf takes, sorted by key.
    files::appendLine("analytics.log", std::to_string(clocks().utc) + " attribution " + lineOf(name, {values.begin(), values.end()}));
  }
};

const Saved<std::string> address{"cf_remote_address", ""};
const Saved<bool> hasCome{"remote_config_has_come", false};  // from there: settings keep it, and the game's own values would undo it

class FetchedValues : public RemoteValues {
  static constexpr const char* kOwn = "Remote/config";

 public:
  // Without an address the packaged file is used. With one, a failed answer falls back to that
  // file only while no remote document has ever come; done then gets true with "Failure", as
  // values are there though the fetch failed. After that a failure leaves the map alone and gives
  // false.
  void fetch(std::function<void(bool, const std::string&)> done) override {
    if (address.get().empty()) {
      take(readAssetJson(kOwn));
      runOnMain([done] { done(true, "Success"); }, kNextFrame);
      return;
    }
    sendHttp({.url = address, .timeLimit = 30}, [this, done](const HttpAnswer& answer) {
      Json document = answer.ok ? parseJson(answer.body, address) : Json();
      bool ok = document.is_object();
      if (ok)
        hasCome = true;
      else if (!hasCome)  // later the game remembers what came
        document = readAssetJson(kOwn);
      if (document.is_object()) take(document);
      done(document.is_object(), ok ? "Success" : "Failure");
    });
  }
  std::string text(const std::string& key) const override {
    auto found = values.find(key);
    return found == values.end() ? "" : found->second;
  }

 private:
  // Documents within the file are written as they are; the parsers get their text.
  void take(const Json& document) {
    // Keys that the new document lacks disappear, even when it isn't an object.
    values.clear();
    if (!document.is_object()) return;
    // A string is taken bare, since dump would put quotes around it; the number 5 becomes "5" and
    // an object its JSON text.
    for (auto& [key, value] : document.items()) values[key] = value.is_string() ? value.get<std::string>() : value.dump();
  }
  std::map<std::string, std::string> values;
};

Replaceable<AnalyticsService, LoggedAnalytics> analytics;
Replaceable<RemoteValues, FetchedValues> values;
Replaceable<AttributionService, LoggedAttribution> attributions;
}  // namespace

AnalyticsService& analyticsService() { return analytics.get(); }
void useAnalyticsService(AnalyticsService* other) { analytics.other = other; }
RemoteValues& remoteValues() { return values.get(); }
void useRemoteValues(RemoteValues* other) { values.other = other; }
AttributionService& attributionService() { return attributions.get(); }
void useAttributionService(AttributionService* other) { attributions.other = other; }

void noteEvent(const std::string& name, const EventParameters& parameters) {
  logInfo("event: " + lineOf(name, parameters));
  // The robot gets the bare name, without the parameters.
  Robot::note(name);
}
