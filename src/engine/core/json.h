// JSON files and records. Include it in .cpp files only: the library behind it is large.
#pragma once
#include <nlohmann/json.hpp>

#include "engine/core/type.h"

// Comments are allowed. A mistake is logged with file and line, and gives null.
Json parseJson(std::string_view text, const std::string& nameForMessages);
const Json& readJsonFile(const std::string& file);

// For what others wrote: answers, saves, caches. Without comments; what isn't JSON, or more than the game can take, is "discarded".
Json parseJson(std::string_view text);

template <class T>
Json toJson(const T& value, JsonStyle style = JsonStyle::general) {
  Json json;
  typeOf<T>().write(&value, json, style);
  return json;
}
// Returns how many mistakes there were; what could be read is read.
template <class T>
int fromJson(T& value, const Json& json, const std::string& nameForMessages, JsonRules rules = JsonRules::Asset) {
  Reader reader(nameForMessages, rules);
  typeOf<T>().read(&value, json, reader);
  return reader.problems;
}
// A table under assets/: "Tables/tanks" is assets/Tables/tanks.json. It is read once, or kAnew: then it may change while the game runs.
constexpr bool kAnew = true;
Json readAssetJson(std::string_view path, bool anew = false);
template <class T>
T readTable(std::string_view path, bool anew = false) {
  T value{};
  fromJson(value, readAssetJson(path, anew), std::string(path) + ".json");
  return value;
}
