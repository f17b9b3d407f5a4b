// The robot plays from a plain text file, a command a line: it reads what a player sees and does what a player can do.
// README.md of tests/robot/ lists the commands. Other parts of the game teach it further ones.
#pragma once
#include "engine/core/basics.h"

struct SceneLoad;

class Robot {
 public:
  // What a command got: its words, quotes taken off.
  using Words = std::vector<std::string>;
  using Action = std::function<void(const Words&)>;  // throws std::runtime_error when it can't be done
  using Question = std::function<bool(const Words&)>;
  using Play = std::function<bool(const Words&, bool first)>;  // each frame, before the pointers are looked at, until it returns true

  static void teach(const std::string& command, Action action);         // "ad ok"
  static void teachQuestion(const std::string& word, Question answer);  // "until screen WIN 120", "expect screen WIN"
  static void teachPlay(const std::string& command, Play play);         // "wander 600"
  static void note(const std::string& event);                           // something that "until event NAME" waits for
  static void act(const std::string& line);                             // a taught command, at once

  explicit Robot(std::string file);
  void frame();  // at the start of each frame
  bool done() const { return finished; }
  bool failed() const { return !failure.empty(); }
  std::string summary() const;       // its last words
  bool takeShot(std::string& file);  // true when this frame is to be drawn and saved

 private:
  struct Line {
    int number;
    Words words;
  };
  bool carryOut(const Line& line);  // true when the next line may begin in this frame
  bool ask(const Words& words) const;
  void fail(const std::string& why);

  std::string file, failure, wantedShot;
  std::vector<Line> lines;
  size_t next = 0;
  double began = -1;  // when the current line began
  int tapping = 0;    // frames that the pointer is down
  vec2 from{0, 0}, to{0, 0};
  std::shared_ptr<SceneLoad> opening;
  int shots = 0;
  bool finished = false;
  bool open = false, wasOpen = false;  // there is a scene; there was one a frame ago
};
