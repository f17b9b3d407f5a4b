#include "engine/core/json.h"

#include "engine/core/assets.h"
#include "engine/core/log.h"

Json parseJson(std::string_view text, const std::string& name) {
  try {
    return Json::parse(text, nullptr, true, true);
  } catch (const Json::parse_error& e) {
    size_t at = std::min(text.size(), e.byte > 0 ? e.byte - 1 : 0);
    std::string what = e.what();
    what = what.substr(what.rfind("- ") == what.npos ? 0 : what.rfind("- ") + 2);
    logError(name + ":" + std::to_string(1 + std::count(text.begin(), text.begin() + at, '\n')) + ": " + what);
    return nullptr;
  }
}

// Each once, since many files extend the same few.
const Json& readJsonFile(const std::string& file) {
  static auto& all = *new std::map<std::string, Json>;
  auto [known, isNew] = all.try_emplace(file);
  if (!isNew) return known->second;
  std::ifstream in(file, std::ios::binary);
  std::ostringstream text;
  std::string folder = assetFolder() + "/";
  if (!in || !(text << in.rdbuf()))
    logError(file + ": can't be read");
  else
    known->second = parseJson(text.str(), file.starts_with(folder) ? file.substr(folder.size()) : file);
  return known->second;
}

Json readAssetJson(std::string_view path) {
  std::string file = assetFile(path, {".json"});
  if (!file.empty()) return readJsonFile(file);
  logError("assets/" + std::string(path) + ".json is missing");
  return nullptr;
}
