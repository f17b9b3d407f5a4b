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

static std::string folder(const std::string& path, int depth) {
  size_t end = 0;
  while (depth-- > 0 && end != path.npos) end = path.find('/', end + 1);
  return path.substr(0, end);
}

TEST(House, RoomsIncludeOnlyThoseAbove) {
  std::map<std::string, int> floor;
  for (const std::string& line : linesOf("docs/code.md"))
    if (std::string room = between(line, "| `", "/` |"); !room.empty()) floor.emplace(room, int(floor.size()));
  for (const fs::path& file : fs::recursive_directory_iterator("src")) {
    std::string path = fs::relative(file, "src"), room = folder(path, 1);
    if (file.extension() != ".h" && file.extension() != ".cpp") continue;
    if (path == room) continue;  // the house's own door
    ASSERT_TRUE(floor.contains(room)) << "docs/code.md doesn't say where the room " << room << " stands";
    for (const std::string& line : linesOf(file)) {
      std::string included = between(line, "#include \"", "\"");
      if (!floor.contains(folder(included, 1))) continue;
      bool inside = folder(included, 1) == room;  // then the rooms in it count, where it has some
      auto at = [&](const std::string& which) {
        auto inner = floor.find(folder(which, 2));
        return inside && inner != floor.end() ? inner->second : floor[folder(which, 1)];
      };
      EXPECT_LE(at(included), at(path)) << file << " includes a room below its own: " << line;
    }
  }
}

// The first build compiles the files of a folder together; later ones, each alone, don't notice.
TEST(House, ANameStandsForOneThingInItsFolder) {
  struct Known {
    fs::path file;
    bool isFunction;  // these may differ by what they take
  };
  std::map<fs::path, Known> all;
  for (const fs::path& file : fs::recursive_directory_iterator("src")) {
    if (file.extension() != ".cpp") continue;
    for (const std::string& line : linesOf(file)) {
      if (!line.starts_with("static ") && !line.starts_with("[[maybe_unused]] static ")) continue;
      size_t end = line.find_first_of("=({[;", line.find("static "));
      if (end == line.npos) continue;
      std::string before = line.substr(0, line.find_last_not_of(' ', end - 1) + 1), name = before.substr(before.find_last_of(" *&<") + 1);
      bool isFunction = line[end] == '(';
      const Known& first = all.try_emplace(file.parent_path() / name, Known{file, isFunction}).first->second;
      EXPECT_TRUE(first.file == file || (first.isFunction && isFunction)) << name << " stands in " << first.file << " and in " << file;
    }
  }
}

TEST(House, TextsAreSortedByKey) {
  for (const fs::path& file : fs::recursive_directory_iterator("assets/Langs")) {
    std::string last;
    for (const std::string& line : linesOf(file)) {
      std::string key = between(line, "  \"", "\":");
      if (key.empty()) continue;
      EXPECT_LT(last, key) << "in " << file;
      last = key;
    }
  }
}
