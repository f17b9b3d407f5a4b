#include "sdk/reports.h"

namespace {
EventLogSink* log_ = nullptr;
AttributionSink* attribution_ = nullptr;
}  // namespace

EventLogSink& eventLog() {
  static EventLogSink nowhere;
  return log_ ? *log_ : nowhere;
}
void setEventLog(EventLogSink* sink) { log_ = sink; }
AttributionSink& attribution() {
  static AttributionSink nowhere;
  return attribution_ ? *attribution_ : nowhere;
}
void setAttribution(AttributionSink* sink) { attribution_ = sink; }
