// A saved value that reads like a variable:
//   inline Saved<int> MaxLevel{"cf_max_level", 1000};
//   if (level < MaxLevel) MaxLevel = 1200;
// Every read asks the settings store, so a value that arrives from elsewhere counts at once. Reading writes nothing.
// bool is a number that is true only when exactly 1; 64-bit numbers are kept as decimal text, and a text that isn't one reads as the
// default.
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
}  // namespace saved

template <class T>
class Saved {
 public:
  Saved(std::string key, T initial) : key(std::move(key)), initial(std::move(initial)) {}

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

// A comma-separated list of numbers, kept as text: "25,30,". A text with anything else in it reads as the default, and is logged once.
class SavedList {
 public:
  SavedList(std::string key, std::string initial) : key(std::move(key)), initial(std::move(initial)) {}
  std::vector<int> get() const;
  std::string text() const;
  const SavedList& operator=(const std::string& text) const;

  const std::string key, initial;
};
