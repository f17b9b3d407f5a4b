/*
 * Turns names into paths below one data folder and reads and writes there with plain POSIX calls.
 * pathOf() stands before each operation on a name in that folder, and an empty path from it ends
 * the operation. The writers share writeAll(), which leaves the reason for a failure in errno;
 * callers have to use it, mostly through failed(), before another system call replaces it.
 */
#include "engine/state/files.h"

#include <fcntl.h>
#include <pwd.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/core/log.h"

namespace fs = std::filesystem;

std::string files::home() {
  const char* home = std::getenv("HOME");
  if (home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : "/tmp";
}
static std::string defaultFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  // A relative XDG_DATA_HOME is ignored, or the folder would depend on where the game was started.
  return data && *data == '/' ? std::string(data) + "/quelmora" : files::home() + "/.local/share/quelmora";
}
static std::string& currentFolder() {
  // Worked out at the first call and then kept, so a later change of the environment has no
  // effect.
  static std::string folder = defaultFolder();
  return folder;
}
const std::string& files::folder() { return currentFolder(); }
void files::useFolder(std::string folder) { currentFolder() = std::move(folder); }

static bool failed(const char* what, std::string_view name) {
  logError(std::string(what) + " \"" + std::string(name) + "\" in the data folder: " + std::strerror(errno));
  return false;
}

// The full path; nothing, and a line in the log, for a name that could lead out of the data folder.
static std::string pathOf(std::string_view name) {
  // A zero byte would cut the path short in the system calls, and has_filename() refuses
  // "caches/", which names a folder.
  bool sound = !name.empty() && name.find('\0') == name.npos && !fs::path(name).is_absolute() && fs::path(name).has_filename();
  for (const fs::path& part : fs::path(name)) sound &= part != ".." && part != ".";
  if (sound) return currentFolder() + "/" + std::string(name);
  logError("\"" + std::string(name) + "\" can't be the name of a file in the data folder");
  return {};
}

static bool writeAll(const std::string& path, int flags, std::string_view bytes, bool sync) {
  int file = ::open(path.c_str(), flags | O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) return false;
  bool ok = true;
  // write() may take only a part of the bytes, so the rest is offered again; a signal isn't a
  // failure.
  while (ok && !bytes.empty()) {
    ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written > 0) bytes.remove_prefix(written);
    ok = written > 0 || errno == EINTR;
  }
  if (ok && sync) ok = fdatasync(file) == 0;
  // close() can overwrite errno, so the first error is held here and put back for the caller.
  int error = ok ? 0 : errno;
  if (::close(file) != 0 && ok) error = errno;
  errno = error;
  return error == 0;
}

void files::makeFolder(const std::string& path) {
  std::error_code ignored;  // writing into it will tell
  // create_directories() is true only when it made the folder, so one that was there keeps its
  // permissions.
  if (fs::create_directories(path, ignored)) fs::permissions(path, fs::perms::owner_all, ignored);
}

bool files::toDisk(const std::string& path) {
  int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  bool ok = file >= 0 && fdatasync(file) == 0;
  if (file >= 0) ::close(file);
  return ok;
}

std::optional<std::string> files::read(std::string_view name) {
  std::string path = pathOf(name);
  if (path.empty()) return {};
  int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    if (errno != ENOENT && errno != ENOTDIR) failed("can't read", name);
    return {};
  }
  std::string bytes;
  char block[1 << 16];
  ssize_t count;
  while ((count = ::read(file, block, sizeof block)) > 0 || (count < 0 && errno == EINTR)) bytes.append(block, std::max<ssize_t>(count, 0));
  if (count < 0) failed("can't read", name);
  ::close(file);
  if (count < 0) return {};
  return bytes;
}

bool files::write(std::string_view name, std::string_view bytes) {
  std::string path = pathOf(name), beside = path + ".new";
  if (path.empty()) return false;
  makeFolder(fs::path(path).parent_path());
  // The bytes must be on the disk before the rename, or a power cut could leave the name on an
  // empty file. Both names are in one folder, so rename() swaps them in a single step.
  if (writeAll(beside, O_TRUNC, bytes, true) && ::rename(beside.c_str(), path.c_str()) == 0) return true;
  failed("can't write", name);
  ::unlink(beside.c_str());
  return false;
}

bool files::appendLine(std::string_view name, std::string_view line) {
  std::string path = pathOf(name);
  if (path.empty()) return false;
  makeFolder(fs::path(path).parent_path());
  return writeAll(path, O_APPEND, std::string(line) + "\n", false) || failed("can't write", name);
}

std::string files::add(const std::vector<std::string>& folders, const std::string& name, const std::string& ending,
                       std::string_view bytes) {
  for (const std::string& folder : folders) {
    makeFolder(folder);
    for (int i = 1;; ++i) {
      std::string path = folder + "/" + name + (i > 1 ? " " + std::to_string(i) : "") + ending;
      // O_EXCL makes the test for a free name and the creation one step: with "map.png" there, i =
      // 1 ends in EEXIST and i = 2 tries "map 2.png". Another error leads to the next folder.
      if (writeAll(path, O_EXCL, bytes, true)) return path;
      if (errno == EEXIST) continue;
      logWarning("can't write " + path + ": " + std::strerror(errno));
      ::unlink(path.c_str());
      break;
    }
  }
  return "";
}

bool files::exists(std::string_view name) {
  std::string path = pathOf(name);
  std::error_code ignored;
  return !path.empty() && fs::exists(path, ignored);
}

bool files::remove(std::string_view name) {
  std::string path = pathOf(name);
  if (path.empty()) return false;
  return ::unlink(path.c_str()) == 0 || errno == ENOENT || failed("can't remove", name);
}

bool files::keepAside(std::string_view name) {
  std::string path = pathOf(name);
  if (path.empty()) return false;
  std::string aside = nameAside(path);
  if (::rename(path.c_str(), aside.c_str()) != 0) return failed("can't keep aside", name);
  logError("\"" + std::string(name) + "\" can't be understood; it is kept as " + aside);
  return true;
}

std::string files::nameAside(const std::string& path) {
  std::error_code ignored;
  for (int i = 1;; ++i) {
    std::string name = path + ".damaged-" + std::to_string(i);
    // symlink_status() doesn't follow links, so a dangling link counts as taken too; a rename onto
    // it would replace it.
    if (!fs::exists(fs::symlink_status(name, ignored))) return name;
  }
}
