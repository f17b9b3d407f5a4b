// What keeps the house in order as it grows: rooms include only those above them, and language files are sorted, so that two who add texts
// seldom meet.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

static std::vector<std::string> linesOf(const fs::path& path) {
  std::vector<std::string> lines;
  std::ifstream in(path);
  for (std::string line; std::getline(in, line);) lines.push_back(line);
  return lines;
}
// The text between two marks; empty when they aren't there.
static std::string between(const std::string& line, const std::string& from, const std::string& to) {
  size_t at = line.find(from);
  if (at == line.npos) return "";
  at += from.size();
  size_t end = line.find(to, at);
  return end == line.npos ? "" : line.substr(at, end - at);
}

TEST(House, RoomsIncludeOnlyThoseAbove) {
  std::map<std::string, int> floor;
  for (const std::string& line : linesOf("docs/code.md"))
    if (std::string room = between(line, "| `", "/` |"); !room.empty()) floor.emplace(room, int(floor.size()));
  for (const fs::path& file : fs::recursive_directory_iterator("src")) {
    std::string room = *++file.begin();
    if (file.extension() != ".h" && file.extension() != ".cpp") continue;
    if (fs::path("src") / room == file) continue;  // the house's own door
    ASSERT_TRUE(floor.contains(room)) << "docs/code.md doesn't say where the room " << room << " stands";
    for (const std::string& line : linesOf(file)) {
      auto included = floor.find(between(line, "#include \"", "/"));
      if (included == floor.end()) continue;
      EXPECT_LE(included->second, floor[room]) << file << " includes a room below its own: " << line;
    }
  }
}

TEST(House, TextsAreSortedByKey) {
  for (const fs::path& file : fs::directory_iterator("assets/Langs")) {
    std::string last;
    for (const std::string& line : linesOf(file)) {
      std::string key = between(line, "  \"", "\":");
      if (key.empty()) continue;
      EXPECT_LT(last, key) << "in " << file;
      last = key;
    }
  }
}
