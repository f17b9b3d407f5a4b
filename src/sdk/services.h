// The outside services that the game reports to and is configured by, each a small interface with a stand-in that works without a network.
// Answers come in a later frame, on the main thread.
#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

using EventParameters = std::vector<std::pair<std::string, std::string>>;  // in the order given

class AnalyticsService {
 public:
  virtual ~AnalyticsService() = default;
  virtual void checkDependencies(std::function<void(const std::string& status)> done) = 0;  // "available" when it can be used
  virtual void send(const std::string& name, const EventParameters& parameters) = 0;
  virtual void setUserProperty(const std::string& name, const std::string& value) = 0;
};
AnalyticsService& analyticsService();  // the stand-in writes analytics.log into the data folder
void useAnalyticsService(AnalyticsService* other);

// The game's own record of all events, at once and whatever the service does. A line each in the log; the robot waits for them.
void noteEvent(const std::string& name, const EventParameters& parameters);

// Values by key, fetched once a launch: from the packaged file assets/Remote/config.json, or from a web address when one is set.
class RemoteValues {
 public:
  virtual ~RemoteValues() = default;
  virtual void fetch(std::function<void(bool ok, const std::string& status)> done) = 0;
  virtual std::string text(const std::string& key) const = 0;  // empty when missing
};
RemoteValues& remoteValues();
void useRemoteValues(RemoteValues* other);
