// A program that runs beside the game, without a word on the terminal. It ends with the game at the latest.
#pragma once
#include <sys/types.h>

#include <string>
#include <vector>

class Process {
 public:
  Process() = default;
  Process(const Process&) = delete;
  ~Process() { end(); }

  bool start(const std::string& program, const std::vector<std::string>& arguments);  // false, and logged: it can't be started
  bool running();
  void wait(double longest);  // seconds; then it is ended
  void end();

 private:
  pid_t id = 0;  // 0: none
};
