/*
 * Gathers the player's progress into one JSON object, and puts such an object back. Static objects
 * enter values and key patterns in two lists; read and apply walk the values by step and name,
 * while settings and cache files that match the patterns travel together under one member. On
 * apply those settings come first, then the values. Cache files are only noted in the settings at
 * that point, and writeFiles brings them to the disk later.
 */
#include "base/cloud_save.h"

#include <fnmatch.h>

#include "base/cache_file.h"
#include "engine/core/json.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"

static constexpr const char* kOthers = "others";
static const std::string kWaits = "file_of_record_";  // with the name of a file
static constexpr auto kTwice = "a value that travels must be a static one, and only one; this one came twice: ";

namespace {
struct Entered {
  std::string name;
  int step;
  CloudValue::Read read;
  CloudValue::Apply apply;
};
// A static inside a function exists as soon as it is first asked for, so static objects of any
// source file can enter themselves, whatever order they are built in.
std::vector<Entered>& values() {
  static std::vector<Entered> all;
  return all;
}
std::vector<std::string>& keys() {
  static std::vector<std::string> all;
  return all;
}
// The key must have been entered letter for letter. A key with a point that only matches a star is
// treated as a setting.
bool isFile(const std::string& key) { return key.find('.') != key.npos && std::ranges::count(keys(), key); }

// Whether it is one, and fits.
template <class T>
bool take(const Json& from, T& to) {
  if constexpr (std::is_same_v<T, std::string>) {
    if (!from.is_string()) return false;
  } else if constexpr (std::is_same_v<T, bool>) {
    // A number is accepted for a bool too: 1 is true, any other number false.
    if (from.is_number()) return to = from == 1, true;
    if (!from.is_boolean()) return false;
  } else {
    if (!from.is_number()) return false;
    double number = from.get<double>();
    // Put as a negation so that NaN is refused. For int the upper limit is 2147483648, itself
    // excluded: 2147483647.5 passes and is cut to 2147483647, so the conversion below can't
    // overflow.
    if (!(number >= double(std::numeric_limits<T>::lowest()) && number < double(std::numeric_limits<T>::max()) + 1)) return false;
  }
  to = from.get<T>();
  return true;
}
template <class T>
bool take(const Json& all, const char* name, T& to) {
  auto found = all.find(name);
  return found != all.end() && take(*found, to);
}
template <class T>
Entered plain(const char* name, const Saved<T>& value) {
  return {name, 1, [value] { return Json(value.get()); },
          [value, name](const Json& all) {
            // A value that is absent, of another kind or out of range leaves the setting as it
            // was; it is not reset.
            if (T now; take(all, name, now)) value = now;
          }};
}
}  // namespace

CloudValue::CloudValue(const char* name, int step, Read read, Apply apply) {
  values().push_back({name, step, std::move(read), std::move(apply)});
}
template <class T>
void cloudSave::enter(const char* name, const T& value) {
  if (std::ranges::count(values(), name, &Entered::name)) throw std::logic_error(kTwice + value.key);
  values().push_back(plain(name, value));
}
// The template's body is only in this file, so each type that a Saved may enter with has to be
// listed here, or linking fails.
template void cloudSave::enter(const char*, const Saved<int>&);
template void cloudSave::enter(const char*, const Saved<bool>&);
template void cloudSave::enter(const char*, const Saved<float>&);
template void cloudSave::enter(const char*, const Saved<int64_t>&);
template void cloudSave::enter(const char*, const Saved<std::string>&);
void cloudSave::enterKeys(const std::string& all) {
  if (std::ranges::count(keys(), all)) throw std::logic_error(kTwice + all);
  keys().push_back(all);
}
CloudList::CloudList(const char* name, int step, std::function<size_t()> count, std::function<Saved<int>(size_t i)> item) {
  // Captures are copies, because both functions are called long after the constructor's arguments
  // are gone. The count is asked anew each time.
  auto read = [=] {
    Json all = Json::array();
    for (size_t i = 0; i < count(); ++i) all.push_back(item(i).get());
    return all;
  };
  auto apply = [=](const Json& record) {
    if (!cloudSave::has(record, name)) return;
    std::vector<int> all = cloudSave::numbers(record, name);
    // A list shorter than count returns the rest to their defaults: with [4, 5] and a count of 3,
    // the third gets its initial value. Surplus numbers are ignored.
    for (size_t i = 0; i < count(); ++i) item(i) = i < all.size() ? all[i] : item(i).initial;
  };
  // The temporary object may go at once; its constructor has already put the entry into the list.
  CloudValue(name, step, read, apply);
}
CloudKeys::CloudKeys(std::initializer_list<const char*> list) { keys().insert(keys().end(), list.begin(), list.end()); }

// --- settings by their keys --------------------------------------------------------------------------------------------------------------
bool cloudSave::carries(const std::string& key) {
  // Without flags, a star in fnmatch also matches slashes and leading points.
  return std::any_of(keys().begin(), keys().end(), [&](auto& entered) { return fnmatch(entered.c_str(), key.c_str(), 0) == 0; });
}
static Json readOthers() {
  Json all = Json::object();
  for (auto& [key, value] : settings().all())
    if (cloudSave::carries(key)) std::visit([&, &key = key](const auto& plain) { all[key] = plain; }, value);
  // Files travel as their bare text, without the envelope. One that is missing or can't be
  // unwrapped is left out, and that makes the receiving side remove its own.
  for (const std::string& name : keys())
    if (auto bytes = isFile(name) ? files::read(name) : std::nullopt)
      if (auto text = S_BinaryU::unwrap(*bytes)) all[name] = *text;
  return all;
}
// A record without them changes none; one that lacks a key returns it to its default.
static void applyOthers(const Json& record) {
  auto all = record.find(kOthers);
  if (all == record.end() || !all->is_object()) return;
  for (auto& [key, value] : settings().all())
    if (cloudSave::carries(key) && !all->contains(key)) settings().remove(key);
  // An empty note means that the file is to be removed.
  for (const std::string& name : keys())
    if (isFile(name) && !all->contains(name)) settings().set(kWaits + name, "");
  for (auto& [key, value] : all->items()) {
    if (!cloudSave::carries(key)) continue;
    std::string text;
    int number;
    float real;
    // The kind in the JSON decides the kind of the setting: 2.0 is stored as a float, 2 as an int.
    // Bools, lists and numbers too large for an int are skipped.
    if (take(value, text))
      settings().set(isFile(key) ? kWaits + key : key, text);
    else if (value.is_number_float() ? take(value, real) : false)
      settings().set(key, real);
    else if (take(value, number))
      settings().set(key, number);
  }
}
// Files can't be changed together with the settings. What they are to hold is saved with these, so that a kill leaves one player whole.
void cloudSave::writeFiles() {
  bool saved = false;
  for (const std::string& name : keys()) {
    if (!isFile(name) || !settings().has(kWaits + name)) continue;
    // The notes must be on the disk before the first file changes; after a kill the next call can
    // then finish the rest. One flush serves all files.
    if (!std::exchange(saved, true)) settings().flush();
    std::string text = settings().get(kWaits + name, "");
    // The note goes only after the file was written or removed, so a failure is tried again at the
    // next call.
    if (text.empty() ? files::remove(name) : files::write(name, S_BinaryU::wrap(text))) settings().remove(kWaits + name);
  }
}

// --- all ---------------------------------------------------------------------------------------------------------------------------------
static std::vector<const Entered*> inOrder() {
  std::vector<const Entered*> all;
  for (const Entered& each : values()) all.push_back(&each);
  // The name settles the order within a step; otherwise it would hang on the order in which static
  // objects were built.
  std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return std::tie(a->step, a->name) < std::tie(b->step, b->name); });
  return all;
}
Json cloudSave::read() {
  Json all = Json::object();
  for (const Entered* each : inOrder())
    if (Json value = each->read(); !value.is_null()) all[each->name] = std::move(value);
  all[kOthers] = readOthers();
  return all;
}
// Each Apply finds the settings of applyOthers already in place, but the cache files still hold
// their old content.
void cloudSave::apply(const Json& all) {
  if (!all.is_object()) return;
  applyOthers(all);
  for (const Entered* each : inOrder()) each->apply(all);
}

// --- for what others wrote ---------------------------------------------------------------------------------------------------------------
bool cloudSave::has(const Json& all, const char* name) {
  auto found = all.find(name);
  return found != all.end() && !found->is_null();
}
int cloudSave::number(const Json& all, const char* name, int fallback) {
  int value;
  return take(all, name, value) ? value : fallback;
}
template <class T>
static std::vector<T> listOf(const Json& all, const char* name) {
  std::vector<T> list;
  if (auto found = all.find(name); found != all.end() && found->is_array())
    for (const Json& item : *found) {
      // An item that is no fitting value becomes 0 or an empty text instead of being dropped, so
      // the others keep their places: [3, "x", 5] reads as 3, 0, 5.
      T value{};
      take(item, value);
      list.push_back(value);
    }
  return list;
}
std::vector<int> cloudSave::numbers(const Json& all, const char* name) { return listOf<int>(all, name); }
std::vector<std::string> cloudSave::texts(const Json& all, const char* name) { return listOf<std::string>(all, name); }
int cloudSave::at(const std::vector<int>& list, size_t i) { return i < list.size() ? list[i] : 0; }
std::string cloudSave::commaText(const std::vector<int>& list) {
  std::string text;
  // Each number gets its comma, the last one too: 1 and 2 give "1,2,". An empty list gives an
  // empty text.
  for (int value : list) text += std::to_string(value) + ",";
  return text;
}
