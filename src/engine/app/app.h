// Starts the engine, runs the loop, and ends. main() says which scene and how.
#pragma once
#include <functional>
#include <string>

struct AppOptions {
  std::string scene = "Scenes/Start";
  std::string icon;   // the window's
  std::string robot;  // a file to play without a display
  std::string data;   // the data folder; empty: the player's own, or a new one for the robot
  uint64_t seed = 0;  // 0: each run differs, but for the robot's
  int width = 0, height = 0;
  std::function<void()> opened;  // the saves are there, and the first scene isn't yet
};
int runApp(const AppOptions& options);  // the exit code
