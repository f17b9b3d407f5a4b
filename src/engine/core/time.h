// The clocks, and what freezes the game. Game time counts in ticks of 1/300 s: a frame is 5, a physics step 6.
#pragma once
#include <cstdint>
#include <functional>

constexpr int kTicksPerSecond = 300, kTicksPerFrame = 5, kTicksPerStep = 6;
constexpr float kFrameTime = 1 / 60.0f, kStepTime = 0.02f;
constexpr int64_t kMinute = 60'000, kHour = 60 * kMinute, kDay = 24 * kHour, kWeek = 7 * kDay;  // milliseconds, as the clocks below count

struct Clocks {
  int64_t ticks = 0;  // game time
  double real = 0;    // seconds since the start; goes on while the game is frozen
  int64_t utc = 0;    // milliseconds since 1970, as the device has it
  int64_t frames = 0;
  uint32_t steps = 0;
};
Clocks& clocks();  // tests set them

inline double gameTime() { return double(clocks().ticks) / kTicksPerSecond; }
inline double realTime() { return clocks().real; }
int64_t toTicks(float seconds);  // at least 1

// A reason to freeze the game: steps, waits for seconds, delayed calls, tweens and animations stand still while any is held.
class Freeze {
 public:
  Freeze() = default;
  Freeze(const Freeze&) = delete;
  Freeze& operator=(const Freeze&) = delete;
  ~Freeze() { release(); }

  void hold();
  void release();
  bool held() const { return held_; }

 private:
  bool held_ = false;
};
bool frozen();

// From any thread: runs on the main thread in a next frame, after a delay of real time. Also while the game is frozen.
void runOnMain(std::function<void()> action, double delay = 0);
