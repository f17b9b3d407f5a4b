// A record in a file of its own that many objects share: an effect, the look of a ground or a sky. The handle is small and free to copy;
// the file is read when it is first asked for. The record names its kind and its file's ending.
#pragma once
#include <map>

#include "engine/core/type.h"

std::string presetFile(std::string_view path, const char* ending);  // empty when there is none
int readPreset(const std::string& path, const char* ending, const Type& type, void* to);

template <class Record>
class Preset {
 public:
  static constexpr const char* kKind = Record::kKind;

  static Preset named(std::string_view path) {
    static std::map<std::string, Entry, std::less<>> all;
    auto found = all.find(path);
    if (found == all.end()) found = all.emplace(path, Entry{std::string(path)}).first;
    Preset preset;
    preset.entry = &found->second;
    return preset;
  }
  static bool exists(std::string_view path) { return !presetFile(path, Record::kEnding).empty(); }

  std::string_view path() const { return entry ? std::string_view(entry->path) : ""; }
  explicit operator bool() const { return entry != nullptr; }
  bool operator==(const Preset&) const = default;
  const Record* operator->() const { return &**this; }
  const Record& operator*() const {  // with no file: a record that nobody has changed
    static const Record none;
    if (!entry) return none;
    if (!entry->tried) {
      entry->tried = true;
      entry->problems = readPreset(entry->path, Record::kEnding, typeOf<Record>(), &entry->record);
    }
    return entry->record;
  }
  void readAhead(Ahead& to) const { typeOf<Record>().readAhead(&**this, to); }
  int problems() const { return **this, entry ? entry->problems : 0; }  // for tests of assets

 private:
  struct Entry {
    std::string path;
    Record record = {};
    bool tried = false;
    int problems = 0;
  };
  Entry* entry = nullptr;
};
