#include "sdk/reports.h"

#include "sdk/replaceable.h"

static Replaceable<EventLogSink> log_;
static Replaceable<AttributionSink> attribution_;

EventLogSink& eventLog() { return log_.get(); }
void setEventLog(EventLogSink* sink) { log_.other = sink; }
AttributionSink& attribution() { return attribution_.get(); }
void setAttribution(AttributionSink* sink) { attribution_.other = sink; }
