/*
 * Brings fetched configuration values into saved settings. Each entry pairs a remote key with a
 * function that knows the setting's type, and listeners are entered by the key of a setting. After
 * a fetch, take asks for the texts, has each stored by its entry, and then calls the listeners
 * whose settings changed.
 */
#include "base/remote_keys.h"

#include <charconv>

#include "engine/core/log.h"

namespace {
struct Fetched {
  std::string remoteKey, settingsKey;
  std::function<bool(const std::string& text)> take;  // whether it changed the setting
  bool isStrict;
};
std::vector<Fetched>& fetched() {
  static std::vector<Fetched> all;
  return all;
}
struct Waiting {
  std::string settingsKey;
  std::function<void()> call;
};
std::vector<Waiting>& waiting() {
  static std::vector<Waiting> all;
  return all;
}
}  // namespace

// --- what a value becomes follows from its setting ---------------------------------------------------------------------------------------
static void storeNumber(const Saved<int>& setting, int64_t value) { setting = int(value); }
static void storeNumber(const Saved<int64_t>& setting, int64_t value) { setting = int(value); }
// Only 1 switches it on; 0, 2 and the like are false.
static void storeNumber(const Saved<bool>& setting, int64_t value) { setting = int(value) == 1; }
static void storeNumber(const Saved<float>& setting, int64_t value) { setting = float(int(value)) / 1000; }  // comes in thousandths

// Anything left behind the number throws. Values beyond an int are held at its limits:
// "3000000000" becomes 2147483647.
static int strictly(const std::string& key, const std::string& text) {
  char* end = nullptr;
  long long value = std::strtoll(text.c_str(), &end, 10);
  if (*end) throw std::runtime_error(key + " is no whole number: " + text);
  return int(std::clamp<long long>(value, INT32_MIN, INT32_MAX));
}

template <class Setting>
static void takeText(const std::string& key, const Setting& setting, const std::string& text, bool isStrict) {
  // Settings that can be assigned a text, such as strings and SavedList, take it as it is; the
  // others need a number.
  if constexpr (requires { setting = text; }) {
    setting = text;
  } else if (isStrict) {
    storeNumber(setting, strictly(key, text));
  } else {
    int64_t value;
    // from_chars takes neither spaces nor a plus in front. Whatever it can't read whole is logged,
    // and the setting keeps its value.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size())
      return logWarning("the remote value of " + key + " is no number: " + text);
    storeNumber(setting, value);
  }
}

template <class T>
void remoteKeys::enter(const std::string& remoteKey, const T& value, bool isStrict) {
  if (std::ranges::count(fetched(), remoteKey, &Fetched::remoteKey))
    throw std::logic_error("a remote value must be a static one, and only one; this one came twice: " + remoteKey);
  auto take = [=](const std::string& text) {
    // Comparing what the setting reads before and after means that the same value fetched again
    // wakes no listener.
    auto before = value.get();
    takeText(remoteKey, value, text, isStrict);
    return value.get() != before;
  };
  fetched().push_back({remoteKey, value.key, take, isStrict});
}
// The types that a remote setting may have; the body is known only here, so another type needs its
// own line.
template void remoteKeys::enter(const std::string&, const Saved<int>&, bool);
template void remoteKeys::enter(const std::string&, const Saved<bool>&, bool);
template void remoteKeys::enter(const std::string&, const Saved<float>&, bool);
template void remoteKeys::enter(const std::string&, const Saved<int64_t>&, bool);
template void remoteKeys::enter(const std::string&, const Saved<std::string>&, bool);
template void remoteKeys::enter(const std::string&, const SavedList&, bool);

OnRemote::OnRemote(const std::string& settingsKey, std::function<void()> call) { waiting().push_back({settingsKey, std::move(call)}); }

void remoteKeys::take(const std::function<std::string(const std::string& key)>& text, bool strictOnes) {
  std::set<std::string> changed;
  for (const Fetched& each : fetched()) {
    // Entries of the other kind count as having no text, and their setting stays untouched in this
    // pass.
    std::string value = each.isStrict == strictOnes ? text(each.remoteKey) : "";
    if (!value.empty() && each.take(value)) changed.insert(each.settingsKey);
  }
  // Calls wait until all values of this pass are stored, so a listener can read several together.
  // Two remote keys that feed one setting still call it once.
  for (const Waiting& listener : waiting())
    if (changed.contains(listener.settingsKey)) listener.call();
}
