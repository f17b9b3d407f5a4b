/*
 * Finds the assets folder on first use and translates between resource paths and the files below
 * it. Paths that start with a slash or contain ".." are refused before the disk is asked.
 */
#include "engine/core/assets.h"

#include <unistd.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/core/type.h"

namespace fs = std::filesystem;

static std::string findFolder() {
  if (const char* set = std::getenv("QUELMORA_ASSETS")) return set;
  std::error_code error;
  // Climbs from the program's own folder first, then from the working directory.
  for (fs::path from : {fs::read_symlink("/proc/self/exe", error).parent_path(), fs::current_path(error)})
    for (fs::path at = from; !at.empty(); at = at.parent_path()) {
      if (fs::exists(at / "assets" / "layers.json", error)) return at / "assets";
      // The parent of the root is the root itself, so the climb would never end without this.
      if (at == at.root_path()) break;
    }
  logError("the folder assets/ was not found");
  return "assets";
}
static std::string& currentFolder() {
  static std::string folder = findFolder();
  return folder;
}
const std::string& assetFolder() { return currentFolder(); }
void setAssetFolder(const std::string& folder) { currentFolder() = folder; }

static bool isSafe(std::string_view path) { return !path.empty() && path[0] != '/' && path.find("..") == path.npos; }

std::string assetFile(std::string_view path, std::initializer_list<std::string_view> endings) {
  if (!isSafe(path)) return "";
  for (std::string_view ending : endings) {
    std::string file = assetFolder() + "/" + std::string(path) + std::string(ending);
    if (access(file.c_str(), R_OK) == 0) return file;
  }
  return "";
}

std::vector<std::string> assetsIn(std::string_view folder, std::string_view ending) {
  std::vector<std::string> found;
  std::error_code error;
  if (!folder.empty() && !isSafe(folder)) return found;
  fs::path top = assetFolder();
  for (auto& entry : fs::recursive_directory_iterator(top / folder, error)) {
    std::string path = fs::relative(entry.path(), top, error).string();
    // With the ending ".json", "Units/gun.json" gives "Units/gun". An empty ending keeps whole
    // names and lets folders through too.
    if (path.size() > ending.size() && path.ends_with(ending)) found.push_back(path.substr(0, path.size() - ending.size()));
  }
  // The iterator promises no order.
  std::sort(found.begin(), found.end());
  return found;
}

std::string closestAsset(const std::string& path, bool (*exists)(std::string_view)) {
  std::vector<std::string> known = assetsIn("", "");
  // Cuts at the first dot of the file name: "Units/gun.a.json" becomes "Units/gun". Without a
  // slash, npos + 1 wraps to 0 and the search starts at the front.
  for (std::string& file : known) file.resize(std::min(file.size(), file.find('.', file.rfind('/') + 1)));
  std::erase_if(known, [&](const std::string& name) { return !exists(name); });
  return closestName(path, known);
}
