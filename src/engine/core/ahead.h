// Gets ready what will soon be shown, while there is time: reads a template, then the skeletons, effects, sounds and further templates that
// it names, and what these name in turn, a few files a frame. Their pictures are drawn by other threads.
//   readAhead("Scenes/Game");         // a template ...
//   readAhead("Prefabs/UI/Screen");   // ... or all of a folder
// An asset takes part by having a readAhead(Ahead&) const, which adds what it names.
#pragma once
#include <deque>
#include <set>

#include "engine/core/type.h"

class Ahead {
 public:
  using Read = std::function<void(Ahead&)>;
  void add(const std::string& name, Read read) {
    if (known.insert(name).second) next.push_back(std::move(read));
  }
  bool readMore();  // false when nothing is left

 private:
  std::set<std::string> known;
  std::deque<Read> next;
};
void readAhead(std::string_view templateOrFolder);
