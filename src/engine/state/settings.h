// The settings store: numbers and texts by exact key, for all that must outlive a run. All keys are in memory, so reading is cheap enough
// for every frame. The frame loop calls flush(), which writes what the frame changed as one: a kill loses that frame at most, never half of
// it.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <variant>
#include <vector>

class Settings {
 public:
  Settings();
  ~Settings();

  // The kind follows from the value: write 1.0f for a float. A key that is absent or of another kind gives the fallback, and nothing is
  // written.
  int get(std::string_view key, int fallback) const;
  float get(std::string_view key, float fallback) const;
  std::string get(std::string_view key, std::string_view fallback) const;
  void set(std::string_view key, int value);
  void set(std::string_view key, float value);
  void set(std::string_view key, std::string_view value);
  bool has(std::string_view key) const;
  void remove(std::string_view key);
  using Value = std::variant<int, float, std::string>;
  std::vector<std::pair<std::string, Value>> all() const;
  uint64_t changes() const { return changes_; }  // how often a key got another value: whoever shows them sees that one did

  // Reads the store in a folder. False when another running game has it: then all is readable, and nothing that happens here is kept.
  bool open(const std::string& folder);
  void flush();
  void close();  // with a last flush; the keys are forgotten

  // For the player's eyes.
  bool saving() const { return path.empty() || (keeps && !inTrouble); }  // false as long as what happens can't be kept
  enum class Damage { None, Mended, Lost } damage = Damage::None;        // found by open; mended: with an older copy's help

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
  };
  using Values = std::unordered_map<std::string, Value, Hash, std::equal_to<>>;

  class Store;

  void put(std::string_view key, Value value);
  std::unordered_set<std::string> allKeys() const;
  void save();
  bool lock();
  std::string copyPath() const;
  bool copyIsTheSame() const;
  bool keepCopy();
  void rescue(const struct StoreError& error);
  void beginAgain(const StoreError& error);
  void readWithoutWriting();
  void reconnect();
  void handle(const StoreError& error);

  Values values;
  std::unordered_set<std::string> changed;  // since the last flush, removed ones too
  uint64_t changes_ = 0;

  std::string path;
  std::unique_ptr<Store> store;  // none while the folder can't be written
  int64_t found = 0;             // the seal of what the file held then: it must be the same when writing begins
  int lockFile = -1;
  bool keeps = false;  // may this game write here at all?
  bool inTrouble = false;
  double nextTry = 0;
};
Settings& settings();
