/*
 * Lays typed reads and writes over the settings store. Bools are kept as 0 or 1, 64-bit numbers
 * and lists as text, which is checked at each read; text that makes no sense yields the default
 * and one warning per key. Fill builds the keys of settings that come in families.
 */
#include "base/saved.h"

#include <charconv>

#include "engine/core/log.h"
#include "engine/state/settings.h"

static void complainOnce(const std::string& key, const std::string& text) {
  // Remembers the keys for the whole run, since a bad setting may be read again and again.
  static std::set<std::string> told;
  if (told.insert(key).second) logWarning("the setting " + key + " holds \"" + text + "\", which makes no sense; its default counts");
}

static std::string_view trimmed(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  return text;
}
template <class T>
static bool parse(std::string_view text, T& value) {
  text = trimmed(text);
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The number must use up the whole text. "12x" fails although value already holds 12, so callers
  // must not use it after a failure.
  return error == std::errc() && end == text.data() + text.size() && !text.empty();
}

int saved::read(const std::string& key, int initial) { return settings().get(key, initial); }
float saved::read(const std::string& key, float initial) { return settings().get(key, initial); }
// A stored number other than 1 reads as false, even where the default is true.
bool saved::read(const std::string& key, bool initial) { return settings().get(key, initial ? 1 : 0) == 1; }
std::string saved::read(const std::string& key, const std::string& initial) { return settings().get(key, std::string_view(initial)); }
int64_t saved::read(const std::string& key, int64_t initial) {
  // Asked first, so that an absent key gives its default without a warning.
  if (!settings().has(key)) return initial;
  constexpr int64_t kFarthest = 1'000'000'000'000'000;  // milliseconds: no time lies beyond, and sums of these don't overflow
  std::string text = settings().get(key, std::string_view());
  int64_t value = initial;
  if (!parse(text, value) || value > kFarthest || value < -kFarthest) {
    complainOnce(key, text);
    return initial;
  }
  return value;
}
void saved::write(const std::string& key, int value) { settings().set(key, value); }
void saved::write(const std::string& key, float value) { settings().set(key, value); }
void saved::write(const std::string& key, bool value) { settings().set(key, value ? 1 : 0); }
void saved::write(const std::string& key, int64_t value) { settings().set(key, std::string_view(std::to_string(value))); }
void saved::write(const std::string& key, const std::string& value) { settings().set(key, std::string_view(value)); }
bool saved::exists(const std::string& key) { return settings().has(key); }

// Each star takes the next part, and the last star takes all that are left, joined by underscores:
// "a_*_b*" with 1, 2 and 3 gives "a_1_b2_3". Stars without a part vanish; without any star the
// parts are ignored.
std::string saved::fill(const std::string& keys, const std::vector<std::string>& parts) {
  std::string key;
  size_t next = 0;
  for (size_t i = 0; i < keys.size(); ++i) {
    if (keys[i] != '*') {
      key += keys[i];
      continue;
    }
    if (next < parts.size()) key += parts[next++];
    if (keys.find('*', i + 1) == keys.npos)
      while (next < parts.size()) key += "_" + parts[next++];
  }
  return key;
}

static bool parseList(std::string_view text, std::vector<int>& numbers) {
  while (!text.empty()) {
    std::string_view part = text.substr(0, text.find(','));
    // Takes the comma along; the minimum covers the last part, which may have none. "1,2," is
    // therefore valid, while "1,,2" fails at its empty part.
    text.remove_prefix(std::min(text.size(), part.size() + 1));
    int number;
    if (!parse(part, number)) return false;
    numbers.push_back(number);
  }
  return !numbers.empty();
}
// All or nothing: one bad part makes the whole default count, and so does an empty text.
std::string SavedList::text() const {
  std::string text = saved::read(key, initial);
  std::vector<int> numbers;
  if (parseList(text, numbers)) return text;
  complainOnce(key, text);
  return initial;
}
std::vector<int> SavedList::get() const {
  std::vector<int> numbers;
  parseList(text(), numbers);
  return numbers;
}
// Nothing is checked here; a text that is no list shows at the next read, where the default counts
// instead.
const SavedList& SavedList::operator=(const std::string& text) const {
  saved::write(key, text);
  return *this;
}
