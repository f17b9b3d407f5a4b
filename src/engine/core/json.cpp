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

Json readJsonFile(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  std::ostringstream text;
  if (!in || !(text << in.rdbuf())) {
    logError(file + ": can't be read");
    return nullptr;
  }
  std::string folder = assetFolder() + "/";
  return parseJson(text.str(), file.starts_with(folder) ? file.substr(folder.size()) : file);
}

Json readAssetJson(std::string_view path) {
  std::string file = assetFile(path, {".json"});
  if (!file.empty()) return readJsonFile(file);
  logError("assets/" + std::string(path) + ".json is missing");
  return nullptr;
}
