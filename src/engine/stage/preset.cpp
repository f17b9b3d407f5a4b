/*
 * Finds a preset's file by path and ending and reads it into a record through its type, returning
 * the number of problems; a missing file or null JSON counts as one.
 */
#include "engine/stage/preset.h"

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"

std::string presetFile(std::string_view path, const char* ending) { return assetFile(path, {ending}); }

int readPreset(const std::string& path, const char* ending, const Type& type, void* to) {
  std::string file = presetFile(path, ending);
  if (file.empty()) {
    logError("there is no file " + path + ending);
    return 1;
  }
  Json json = readJsonFile(file);
  if (json.is_null()) return 1;
  Reader reader(path + ending);
  type.read(to, json, reader);
  return reader.problems;
}
