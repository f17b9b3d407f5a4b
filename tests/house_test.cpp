// What keeps the house in order as it grows: rooms include only those above them, and language files are sorted, so that two who add texts
// seldom meet.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace fs = std::filesystem;

// A path that can't be read as text gives no lines and no error. The check of the language files
// relies on that, as its walk may hand over folders too.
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

// At depth 1 "a/b/c.h" gives "a", at depth 2 "a/b". A path with fewer slashes comes back whole, so
// a file directly in src is its own room.
static std::string folder(const std::string& path, int depth) {
  size_t end = 0;
  while (depth-- > 0 && end != path.npos) end = path.find('/', end + 1);
  return path.substr(0, end);
}

TEST(House, RoomsIncludeOnlyThoseAbove) {
  std::map<std::string, int> floor;
  // Each room gets the number of rows found before it, so a smaller number stands higher. A room
  // named twice keeps its first number.
  for (const std::string& line : linesOf("docs/code.md"))
    if (std::string room = between(line, "| `", "/` |"); !room.empty()) floor.emplace(room, int(floor.size()));
  for (const fs::path& file : fs::recursive_directory_iterator("src")) {
    std::string path = fs::relative(file, "src"), room = folder(path, 1);
    if (file.extension() != ".h" && file.extension() != ".cpp") continue;
    if (path == room) continue;  // the house's own door
    ASSERT_TRUE(floor.contains(room)) << "docs/code.md doesn't say where the room " << room << " stands";
    for (const std::string& line : linesOf(file)) {
      std::string included = between(line, "#include \"", "\"");
      // A line without a quoted include gives an empty name, which is no room, so it is passed
      // over together with includes from outside the table.
      if (!floor.contains(folder(included, 1))) continue;
      bool inside = folder(included, 1) == room;  // then the rooms in it count, where it has some
      // Two files of room a that lie in a/x and a/y are compared by the rows of those inner rooms,
      // where they have one; seen from another room, the row of a counts. The lookup by floor[]
      // adds nothing, as both outer rooms are known to be in the map by now.
      auto at = [&](const std::string& which) {
        auto inner = floor.find(folder(which, 2));
        return inside && inner != floor.end() ? inner->second : floor[folder(which, 1)];
      };
      EXPECT_LE(at(included), at(path)) << file << " includes a room below its own: " << line;
    }
  }
}

// Repeats until nothing changes, so nested pairs go from the inside out: with the pattern for
// parentheses, f(a(b)) becomes f(a) and then f.
static std::string without(std::string text, const char* what) {
  const std::regex all(what);
  for (std::string before; before != text;) before = text, text = std::regex_replace(text, all, "");
  return text;
}
// What a line at file level declares: `count`, or `sum(int, int)`, as functions may differ by what they take.
static std::vector<std::string> declaredIn(const std::string& line) {
  std::string code = without(line, R"re("(\\.|[^"\\])*"|//.*)re"), plain = without(code, "<[^<>]*>");
  // A function is a name right before a parenthesis with no equals sign, comma or other opening
  // bracket ahead of it, so int a = f(1) goes on to the part for variables.
  if (std::smatch found; std::regex_search(plain, found, std::regex(R"(^[^=;{\[(,]*?([\w:~]+)\()"))) {
    // The parameters come from code and not from plain, as two functions may differ just in
    // template arguments, which plain has lost.
    std::string start = found[1].str() + "(", takes = code.substr(code.find(start) + start.size());
    takes = std::regex_replace(takes, std::regex(R"(\) ?[{;].*)"), "");
    // Parameter names and defaults don't tell functions apart, so sum(int a, int b = 3) becomes
    // sum(int, int).
    return {start + std::regex_replace(takes, std::regex(R"(([\w>&*]) \w+(?=,|$| =)| = [^,]*)"), "$1") + ")"};
  }
  // Of int a = 1, b[4]; the inner call drops [4] and the outer one = 1, which leaves a and b. A
  // bracket still open at the end takes the rest of the line with it, so struct Known { gives
  // Known.
  plain = without(without(plain, R"(\([^()]*\)|\{[^{}]*\}|\[[^\[\]]*\])"), R"([({\[].*| = [^,;]*| : .*)");
  std::vector<std::string> names;
  const std::regex name(R"([\w:]+(?= *(,|;|$)))");
  for (std::sregex_iterator at(plain.begin(), plain.end(), name), end; at != end; ++at) names.push_back(at->str());
  return names;
}

// The first build compiles the files of a folder together; later ones, each alone, don't notice.
TEST(House, ANameStandsForOneThingInItsFolder) {
  struct Known {
    fs::path file;
    std::string what;
  };
  std::map<fs::path, std::vector<Known>> all;
  for (const fs::path& file : fs::recursive_directory_iterator("src")) {
    if (file.extension() != ".cpp") continue;
    bool unnamed = false;  // within `namespace {`
    std::vector<std::string> lines = linesOf(file);
    for (size_t i = 0; i < lines.size(); ++i) {
      std::string line = lines[i];
      if (line.starts_with("namespace") || line.starts_with("}  // namespace")) unnamed = line == "namespace {";
      // At file level a declaration starts with a letter in the first column, unlike indented
      // bodies, braces and comments. For an empty line line[0] is the closing zero, which is no
      // letter.
      bool here = unnamed && std::isalpha((unsigned char)line[0]) && !line.starts_with("namespace") && !line.starts_with("template");
      if (!here && !line.starts_with("static ") && !line.starts_with("[[maybe_unused]] static ")) continue;
      while (line.ends_with(',') && ++i < lines.size()) line += " " + lines[i].substr(lines[i].find_first_not_of(' '));
      for (const std::string& what : declaredIn(line)) {
        std::string name = what.substr(0, what.find('('));
        std::vector<Known>& known = all[file.parent_path() / name];
        for (const Known& other : known) {
          // An entry for a function holds its parameters and so differs from the bare name.
          // Overloads in two files may stand side by side; two variables, or a variable and a
          // function, still clash.
          bool differ = what != other.what && what != name && other.what != name;  // two functions
          EXPECT_TRUE(other.file == file || differ) << what << " stands in " << other.file << " and in " << file;
        }
        known.push_back({file, what});
      }
    }
  }
}

TEST(House, TextsAreSortedByKey) {
  for (const fs::path& file : fs::recursive_directory_iterator("assets/Langs")) {
    std::string last;
    for (const std::string& line : linesOf(file)) {
      std::string key = between(line, "  \"", "\":");
      if (key.empty()) continue;
      // Strictly less, so a key that stands twice fails too. The order is that of the bytes, with
      // capitals before small letters.
      EXPECT_LT(last, key) << "in " << file;
      last = key;
    }
  }
}
