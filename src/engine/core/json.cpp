#include "engine/core/json.h"

#include "engine/core/assets.h"
#include "engine/core/log.h"

// Where a text becomes more than the game can take, or nowhere. Documents are copied, written and freed by recursion, and each new member
// of an object is compared with all that are there: small texts can end the game or hold it up for minutes.
static size_t excessIn(std::string_view text) {
  constexpr size_t kLongest = 16 << 20, kDeepest = 200, kMostComparisons = 100'000'000;
  size_t comparisons = 0;
  std::vector<size_t> members;  // of what is open
  auto skipTo = [&](std::string_view end, size_t from) { return std::min(text.find(end, from), text.size() - 1) + end.size() - 1; };
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (c == '"')
      while (++i < text.size() && text[i] != '"') i += text[i] == '\\';
    else if (c == '/')
      i = text.substr(i).starts_with("/*") ? skipTo("*/", i + 2) : skipTo("\n", i);
    else if (c == '[' || c == '{')
      members.push_back(0);
    else if ((c == ']' || c == '}') && !members.empty())
      members.pop_back();
    else if (c == ':' && !members.empty())
      comparisons += members.back()++;
    if (i >= kLongest || members.size() > kDeepest || comparisons > kMostComparisons) return i;
  }
  return text.npos;
}

Json parseJson(std::string_view text) {
  return excessIn(text) == text.npos ? Json::parse(text, nullptr, false) : Json(Json::value_t::discarded);
}

static Json complain(std::string_view text, const std::string& name, size_t at, const std::string& what) {
  logError(name + ":" + std::to_string(1 + std::count(text.begin(), text.begin() + std::min(at, text.size()), '\n')) + ": " + what);
  return nullptr;
}
Json parseJson(std::string_view text, const std::string& name) {
  if (size_t at = excessIn(text); at != text.npos) return complain(text, name, at, "too long, or too deep");
  try {
    return Json::parse(text, nullptr, true, true);
  } catch (const Json::parse_error& e) {
    std::string what = e.what();
    what = what.substr(what.rfind("- ") == what.npos ? 0 : what.rfind("- ") + 2);
    return complain(text, name, e.byte > 0 ? e.byte - 1 : 0, what);
  }
}

static Json readNow(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream text;
  std::string folder = assetFolder() + "/";
  if (in && text << in.rdbuf()) return parseJson(text.str(), file.starts_with(folder) ? file.substr(folder.size()) : file);
  logError(file + ": can't be read");
  return nullptr;
}
// Each once, since many files extend the same few.
const Json& readJsonFile(const std::string& file) {
  static auto& all = *new std::map<std::string, Json>;
  auto known = all.find(file);
  return known == all.end() ? all[file] = readNow(file) : known->second;
}

Json readAssetJson(std::string_view path, bool anew) {
  std::string file = assetFile(path, {".json"});
  if (!file.empty()) return anew ? readNow(file) : readJsonFile(file);
  logError("assets/" + std::string(path) + ".json is missing");
  return nullptr;
}
