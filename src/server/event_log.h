// The makers' event log: each event is posted to the server. What didn't arrive waits in a file, and goes out one by one after the next
// that does. Without a server's address nothing is sent or kept.
#pragma once
#include "sdk/reports.h"

class LogEventApi : public EventLogSink {
 public:
  static LogEventApi& Instance();

  void logLogin() override;
  void logLevel(int level, const std::string& mode, int difficulty, int status, int seconds, const std::string& where) override;
  void logSessionMode(int level, const std::string& mode, int64_t start, int64_t end, int kind) override;
  void logResource(const Resource& change) override;
  void LogAds(bool isReward, const std::string& where) override;
  void logConversion(const std::string& jsonData) override { LogEvent("AdsMaxConversionData", jsonData); }
  void pushMemLog() override;  // sends the oldest that waits

  struct ObjectLog {
    int64_t logId = 0;  // when it happened, Unix milliseconds
    int tryCount = 0;
    std::string url, jsonData;
  };
  const std::vector<ObjectLog>& waiting() const { return listQueueLog; }
  void readLog();

 private:
  void LogEvent(const std::string& name, std::string jsonData);
  void saveListLog() const;
  std::vector<ObjectLog> listQueueLog;  // as in the file, the oldest first
  bool isRead = false, sending = false;
};
