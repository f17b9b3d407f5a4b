// A handle to something that is built from a JSON file under assets/: small, free to copy, and equal when it names the same file.
// The file is read when it is first needed; its content is shared by all, and never freed. T tells its kKind and kEnding, and has
//   static T build(const Json& json, const std::string& fileForMessages);
#pragma once
#include "engine/core/assets.h"
#include "engine/core/log.h"
#include "engine/core/type.h"

const Json& readJsonFile(const std::string& file);  // engine/core/json.h

template <class T>
class JsonAsset {
 public:
  static constexpr const char* kKind = T::kKind;

  static JsonAsset named(std::string_view path) {
    static auto* all = new std::map<std::string, Entry, std::less<>>;
    JsonAsset asset;
    if (path.empty()) return asset;
    auto found = all->find(path);
    if (found == all->end()) found = all->emplace(path, Entry{std::string(path), nullptr, 0}).first;
    asset.entry = &found->second;
    return asset;
  }
  static bool exists(std::string_view path) { return !assetFile(path, {T::kEnding}).empty(); }
  static int check(std::string_view path) {  // for tests of assets: reads it, and returns how many mistakes it has
    JsonAsset asset = named(path);
    asset.get();
    return asset.entry->problems;
  }

  const std::string& path() const {
    static const std::string none;
    return entry ? entry->path : none;
  }
  explicit operator bool() const { return entry != nullptr; }
  bool operator==(const JsonAsset&) const = default;

  // An empty one when there is none or it can't be read.
  const T& get() const {
    static const T none{};
    if (!entry) return none;
    if (!entry->content) load(*entry);
    return *entry->content;
  }
  const T* operator->() const { return &get(); }
  void readAhead(Ahead& to) const {
    const T& content = get();
    if constexpr (requires { content.readAhead(to); }) content.readAhead(to);
  }

 private:
  struct Entry {
    std::string path;
    std::unique_ptr<T> content;
    int problems;
  };
  static void load(Entry& entry) {
    int before = errorCount();
    std::string file = assetFile(entry.path, {T::kEnding});
    if (file.empty())
      logError("assets/" + entry.path + T::kEnding + " is missing");
    else
      entry.content = std::make_unique<T>(T::build(readJsonFile(file), entry.path + T::kEnding));
    if (!entry.content) entry.content = std::make_unique<T>();
    entry.problems = errorCount() - before;
  }

  Entry* entry = nullptr;
};
