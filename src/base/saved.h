// A saved value that reads like a variable:
//   inline Saved<int> MaxLevel{"cf_max_level", 1000};
//   if (level < MaxLevel) MaxLevel = 1200;
// Every read asks the settings store, so a value that arrives from elsewhere counts at once. Reading writes nothing.
// bool is a number that is true only when exactly 1; 64-bit numbers are kept as decimal text, and a text that isn't one reads as the
// default.
// A third word tells what else becomes of it. Such a value must be there from the start: a static one, in any .cpp or header.
//   static const Saved<int> films{"films_of_today", 0, travels};  // goes with the player to another machine
//   static const Saved<int> stages{"cf_stages", 3, remote};       // remote configuration may set it
#pragma once
#include <limits>
#include <string>
#include <type_traits>
#include <vector>

namespace saved {
int read(const std::string& key, int initial);
float read(const std::string& key, float initial);
bool read(const std::string& key, bool initial);
int64_t read(const std::string& key, int64_t initial);
std::string read(const std::string& key, const std::string& initial);
void write(const std::string& key, int value);
void write(const std::string& key, float value);
void write(const std::string& key, bool value);
void write(const std::string& key, int64_t value);
void write(const std::string& key, const std::string& value);
bool exists(const std::string& key);
std::string fill(const std::string& keys, const std::vector<std::string>& parts);  // for SavedEach
}  // namespace saved

// --- what else becomes of a value
struct Travels {
  const char* name = nullptr;  // in the player's record; none: it lies there under its own key
};
struct Remote {
  const char* key = nullptr;  // of remote configuration; none: it is the same
  bool isStrict = false;      // the service layer's: they come first, and one that is no whole number ends the parse
};
inline constexpr Travels travels;
inline constexpr Remote remote, remoteStrict{nullptr, true};
constexpr Travels travelsAs(const char* name) { return {name}; }
constexpr Remote remoteAs(const char* key) { return {key}; }
constexpr Remote remoteStrictAs(const char* key) { return {key, true}; }
namespace cloudSave {
template <class T>
void enter(const char* name, const T& value);
void enterKeys(const std::string& keys);
}  // namespace cloudSave
namespace remoteKeys {
template <class T>
void enter(const std::string& remoteKey, const T& value, bool isStrict = false);
}

template <class T>
class Saved {
 public:
  Saved(std::string key, T initial) : key(std::move(key)), initial(std::move(initial)) {}
  Saved(std::string key, T initial, Travels how) : Saved(std::move(key), std::move(initial)) {
    how.name ? cloudSave::enter(how.name, *this) : cloudSave::enterKeys(this->key);
  }
  Saved(std::string key, T initial, Remote how) : Saved(std::move(key), std::move(initial)) {
    remoteKeys::enter(how.key ? how.key : this->key, *this, how.isStrict);
  }

  T get() const { return saved::read(key, initial); }
  operator T() const { return get(); }
  const Saved& operator=(T value) const {
    saved::write(key, value);
    return *this;
  }
  const Saved& operator+=(T by) const { return *this = sum(by, false); }
  const Saved& operator-=(T by) const { return *this = sum(by, true); }
  bool exists() const { return saved::exists(key); }

  const std::string key;
  const T initial;

 private:
  T sum(T by, bool less) const {
    if constexpr (std::is_integral_v<T>) {  // these end at the largest and the smallest there is
      T all{};
      bool fits = !(less ? __builtin_sub_overflow(get(), by, &all) : __builtin_add_overflow(get(), by, &all));
      return fits ? all : (by > 0) != less ? std::numeric_limits<T>::max() : std::numeric_limits<T>::min();
    } else {
      return less ? get() - by : get() + by;
    }
  }
};

// Many of a kind, whose keys are made when one is asked for:
//   static const SavedEach<int> claimed{"task_claimed_*", 0, travels};
//   claimed(7, 2) = 1;  // task_claimed_7_2
// Each star takes a part, and the last one all that are left.
template <class T>
class SavedEach {
 public:
  SavedEach(std::string keys, T initial) : keys(std::move(keys)), initial(std::move(initial)) {}
  SavedEach(std::string keys, T initial, Travels) : SavedEach(std::move(keys), std::move(initial)) { cloudSave::enterKeys(this->keys); }

  template <class... Parts>
  Saved<T> operator()(const Parts&... parts) const {
    return {saved::fill(keys, {text(parts)...}), initial};
  }

  const std::string keys;
  const T initial;

 private:
  static std::string text(const std::string& part) { return part; }
  template <class Number>
  requires std::is_integral_v<Number> || std::is_enum_v<Number>
  static std::string text(Number part) { return std::to_string(int(part)); }
};

// A comma-separated list of numbers, kept as text: "25,30,". A text with anything else in it reads as the default, and is logged once.
class SavedList {
 public:
  SavedList(std::string key, std::string initial) : key(std::move(key)), initial(std::move(initial)) {}
  SavedList(std::string key, std::string initial, Remote how) : SavedList(std::move(key), std::move(initial)) {
    remoteKeys::enter(how.key ? how.key : this->key, *this, how.isStrict);
  }
  std::vector<int> get() const;
  std::string text() const;
  const SavedList& operator=(const std::string& text) const;

  const std::string key, initial;
};
