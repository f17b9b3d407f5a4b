// Frames of the game beside Box2D alone. Once a second, a copy of the game's simulation does the same work without anything of ours
// around it: the same bodies, joints, contacts and forces, shots that strike, and as many steps that look for the moment of each impact.
// What fills the ground below its line is ours, so the copy does without.
#pragma once
#include <benchmark/benchmark.h>

class BesideBox2d {
 public:
  BesideBox2d();
  ~BesideBox2d();
  void frame(benchmark::State& state, const std::function<void()>& play);  // with UseManualTime
  void report(benchmark::State& state);

 private:
  void step(float seconds);
  void compare();

  std::function<void(float)> simulate;  // the game's
  std::vector<bool> continuous;         // its steps since the last copy
  std::vector<double> frames;           // seconds of processor time: other programs on the machine don't count
  double alone = 0, aside = 0;          // of copies: their steps, and all that they took in this frame
  int compared = 0;                     // steps
};
