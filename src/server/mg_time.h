// The game's clock. By day, week and countdown count what it says: the device's time or, with "cf_use_time_online", the network's, which
// the player can't turn.
#pragma once
#include "base/singleton.h"
#include "engine/core/event.h"
#include "engine/core/routine.h"

class MGTime : public T_Singleton<MGTime> {
 public:
  bool statusOnline = true;  // holds a time that counts
  Event<> onFirstTime;       // once, when it does
  bool isConnected() const;  // and the machine has a network

  int64_t GetCurrentUtcTime() const;  // Unix milliseconds
  int64_t GetCurrentUtcTimeLocal() const;
  void RequestTimeOnline(std::function<void()> onDone);  // asks; calls back however it ends, in a later frame

  // Days and weeks are counted in UTC; weeks begin on Monday.
  bool IsNewDay(int64_t stored) const;
  bool IsNewWeek(int64_t stored) const;

  void onCreate() override;
  void onStart() override;

 private:
  Routine keepAsking();
  void onRequestOK(int64_t time);

  bool byNetwork = false;  // as the setting said when it started
  bool pageFailed = false;
  int64_t timestamp = 0;  // the last time from the network, and when it came
  double cameAt = 0;
};
