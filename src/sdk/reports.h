// Where the service layer tells other parts of the game what happened. Each interface is filled in by the part that stands above; until
// one is, its reports go nowhere.
#pragma once
#include <map>
#include <string>

// The makers' event log.
class EventLogSink {
 public:
  virtual ~EventLogSink() = default;
  virtual void logLogin() {}
  virtual void pushMemLog() {}
  virtual void logLevel(int, const std::string&, int, int, int, const std::string&) {}  // level, mode, difficulty, status, seconds, where
  virtual void logSessionMode(int, const std::string&, int64_t, int64_t, int) {}  // level, mode, start and end in Unix ms, kind of event
  struct Resource {
    int level;
    std::string flowType, itemType;
    int itemId;
    std::string currency;
    int64_t amount, before, after;
    std::string detail;
  };
  virtual void logResource(const Resource&) {}
  virtual void logConversion(const std::string&) {}  // JSON: where the install came from
  virtual void LogAds(bool, const std::string&) {}   // a film that pays, or one between; its placement
};
EventLogSink& eventLog();
void setEventLog(EventLogSink* sink);

// Install attribution.
enum class AdjustEvent { AdsFull, AdsGift, AdsTotal, ResGet, ResSpend, Retention };
using ReportValues = std::map<std::string, std::string>;
class AttributionSink {
 public:
  virtual ~AttributionSink() = default;
  virtual void LogEvent(AdjustEvent, const ReportValues&) {}
  virtual void logEvent(const std::string&, const ReportValues&) {}  // by a name of its own
};
AttributionSink& attribution();
void setAttribution(AttributionSink* sink);

enum class LevelPassStatus { Play, PlayRe, PlayAgain, Win, WinAgain, Lose, LoseAgain, Skip, End4Re, EndOther };
