/*
 * Answers questions about the machine from environment variables, system calls and small files,
 * and hands web addresses to the desktop's browser. The switches come first where they apply: one
 * replaces the look at the network, the other keeps a game without a desktop from starting a
 * browser or using the player's own picture folder. What can't be found out gets a fallback
 * instead of an error.
 */
#include "engine/outside/device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/state/files.h"

device::Switches device::switches;

std::string device::id() {
  static std::string kept, keptIn;
  // The id is remembered together with its folder, so a change of the data folder reads or makes
  // another one.
  if (keptIn == files::folder()) return kept;
  constexpr const char* name = "device-id";
  std::optional<std::string> known = files::read(name);
  // 36 characters are 32 hexadecimal digits and 4 hyphens. Capital letters don't pass.
  bool sound = known && known->size() == 36 && known->find_first_not_of("0123456789abcdef-") == std::string::npos;
  // This comes before the write below, which uses the same name.
  if (known && !sound) files::keepAside(name);
  if (!sound) files::write(name, *(known = newGuid()));
  keptIn = files::folder();
  return kept = *known;
}

std::string device::name() {
  char name[256] = "";
  gethostname(name, sizeof name - 1);
  return *name ? name : "desktop";
}

// "pt_BR.UTF-8" has the language "pt" and the country "br".
static std::string locale() {
  // The order matters: LC_ALL overrides the others, and LANG is only the default. An empty
  // variable counts as unset.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(variable); value && *value) return value;
  return "C";
}
// Stops at the first character that isn't a letter. Setting bit 32 makes an ASCII letter small:
// 'B' is 66 and becomes 98, 'b'.
static std::string lettersAt(const std::string& text, size_t from) {
  std::string letters;
  for (size_t i = from; i < text.size() && std::isalpha((unsigned char)text[i]); ++i) letters += char(text[i] | 32);
  return letters;
}
std::string device::language() {
  std::string language = lettersAt(locale(), 0);
  return language.size() == 2 || language.size() == 3 ? language : "en";  // "C" and "POSIX" tell none
}
std::string device::country() {
  std::string name = locale();
  size_t line = name.find('_');
  return line == name.npos ? "" : lettersAt(name, line + 1);
}

// Widened before the multiplication, as the bytes may not fit into 32 bits: 2097152 pages of 4096
// bytes, shifted by 20, give 8192.
int device::memoryMB() { return int(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20); }

bool device::networkReachable() {
  if (switches.network) return *switches.network;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;  // a request will tell
  bool reachable = false;
  for (ifaddrs* each = all; each; each = each->ifa_next) {
    bool up = (each->ifa_flags & IFF_UP) && (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
    if (up && each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6)) reachable = true;
  }
  freeifaddrs(all);
  return reachable;
}

// The desktop's list of folders has lines like XDG_PICTURES_DIR="$HOME/Pictures".
static std::string listedPictures() {
  const char* config = std::getenv("XDG_CONFIG_HOME");
  std::ifstream list((config && *config == '/' ? config : files::home() + "/.config") + "/user-dirs.dirs");
  constexpr std::string_view kLine = "XDG_PICTURES_DIR=\"", kHome = "$HOME";
  std::string folder;
  for (std::string line; std::getline(list, line);) {
    if (!line.starts_with(kLine)) continue;
    // A later line replaces an earlier one.
    folder.clear();
    // Reads up to the closing quote. A backslash is dropped and the character after it taken as it
    // is, so an escaped quote doesn't end the path.
    for (size_t i = kLine.size(); i < line.size() && line[i] != '"'; ++i)
      folder += line[i] == '\\' && i + 1 < line.size() ? line[++i] : line[i];
  }
  return folder.starts_with(kHome) ? files::home() + folder.substr(kHome.size()) : folder;
}
std::string device::pictures() {
  if (!switches.desktop) return files::folder() + "/pictures";
  const char* told = std::getenv("XDG_PICTURES_DIR");
  // Only an absolute path counts, so an empty or relative one leads on to the next choice.
  for (const std::string& folder : {std::string(told ? told : ""), listedPictures()})
    if (folder.starts_with('/')) return folder;
  return files::home() + "/Pictures";
}

static bool isWebAddress(const std::string& address) {
  if (!address.starts_with("https://") && !address.starts_with("http://")) return false;
  // Control characters, spaces, quotes and backslashes are refused; bytes above 127 pass.
  return std::all_of(address.begin(), address.end(), [](unsigned char c) { return c > ' ' && c != 127 && c != '"' && c != '\\'; });
}

bool device::openAddress(const std::string& address) {
  if (!isWebAddress(address)) {
    logError("\"" + address + "\" isn't a web address, so it isn't opened");
    return false;
  }
  logInfo("Opening " + address.substr(0, address.find('?')));  // what follows may be private
  if (!switches.desktop) return true;
  std::string program = "xdg-open", argument = address;
  char* arguments[] = {program.data(), argument.data(), nullptr};
  pid_t process;
  if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
    logError("No browser could be started");
    return false;
  }
  // The child has to be waited for, or it would stay as a zombie; a thread does so without holding
  // up the game.
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
  return true;
}
