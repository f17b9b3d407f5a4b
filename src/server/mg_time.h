// The game's clock: the server's time when it is asked for, else the device's.
#pragma once
#include "base/singleton.h"

class MGTime : public T_Singleton<MGTime> {
 public:
  bool statusOnline = true;  // holds a time that counts; without a server the device's does

  int64_t GetCurrentUtcTime() const;
  int64_t GetCurrentUtcTimeLocal() const;
  void RequestTimeOnline(std::function<void()> onDone);  // asks; calls back however it ends, in a later frame

  // Days and weeks are counted in UTC; weeks begin on Monday.
  bool IsNewDay(int64_t stored) const;
  bool IsNewWeek(int64_t stored) const;
};
