/*
 * Keeps settings in memory and brings their changes into an SQLite database, with a second
 * database beside it as a copy to recover from. Setters only alter the map and note the key;
 * flush() hands the noted keys to the Store, which writes them in one transaction and later moves
 * its log to the disk. A StoreError steers what follows: damage leads to rescue() or beginAgain(),
 * which put the old file aside and start another from memory, and other failures to handle(),
 * which lets flush() try again after a pause. Until open() has run, nothing is written.
 */
#include "engine/state/settings.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <cmath>
#include <cstring>
#include <filesystem>
#include <future>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/state/files.h"

constexpr double kSecondsBetweenTries = 5;
constexpr double kSecondsOffDisk = 3;
constexpr int kMostPagesInLog = 1000;

// With damaged set, the file itself is at fault and is moved aside for a new one. Otherwise it
// stays where it is, and writing is tried again later.
struct StoreError {
  std::string what;
  bool damaged;
};

// The file behind the settings: one table in an SQLite database. Each row bears a seal, and the file their sum: neither a value that a
// failing disk changed nor an old page among newer ones passes for what was saved.
class Settings::Store {
 public:
  // Once: a new file that is written at one go. Frozen: nobody can write there, so SQLite needs no files beside it.
  enum Mode { Write, Once, ReadOnly, ReadFrozen, Salvage };

  Store(const std::string& path, Mode mode) {
    std::error_code ignored;
    // A folder in the file's place counts as damage, so that beginAgain() renames it out of the
    // way like a broken file.
    if (std::filesystem::is_directory(path, ignored)) throw StoreError{"it is a folder", true};
    std::string uri = "file:";
    // SQLite reads the path as a URI, where these three signs have a meaning: '#' is 0x23 and
    // becomes "%23".
    for (char c : path)
      c == '%' || c == '?' || c == '#' ? uri += '%', uri += "0123456789ABCDEF"[c >> 4], uri += "0123456789ABCDEF"[c & 15] : uri += c;
    // With immutable=1 SQLite ignores a log and creates no files. A file to salvage that has a log
    // must be opened without it, or the newest values would be missed.
    if (mode == ReadFrozen || (mode == Salvage && !std::filesystem::exists(path + "-wal", ignored))) uri += "?immutable=1";
    int flags = mode == Write || mode == Once ? SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE
                : mode == Salvage             ? SQLITE_OPEN_READWRITE
                                              : SQLITE_OPEN_READONLY;
    int result = sqlite3_open_v2(uri.c_str(), &db, flags | SQLITE_OPEN_URI, nullptr);
    try {
      check(result);
      sqlite3_busy_timeout(db, 100);
      sqlite3_create_function(db, "sealOf", 2, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, sealOf, nullptr, nullptr);
      damaged = mode == Salvage;
      if (mode != Salvage) prepare(mode);
    } catch (const StoreError& error) {
      damaged |= error.damaged;
      // The destructor doesn't run when a constructor throws, and SQLite usually hands out a
      // handle even when opening fails.
      close();
      throw;
    }
  }
  ~Store() { close(); }

  Values read() {
    Values all;
    if (hasTable("settings")) take(statement("SELECT key, value FROM settings"), all);
    return all;
  }
  // Computed anew from keys and values, not from the stored seals, so it also works for a file
  // without that column. The order of the rows doesn't matter, and an empty table gives 0.
  int64_t seal() { return hasTable("settings") ? number("SELECT coalesce(sum(sealOf(key, value)), 0) FROM settings") : 0; }

  // What a damaged file still tells, over what is known already. A bad page ends a walk: it is met from both ends, and passed for known
  // keys.
  void salvage(Values& known) {
    std::vector<std::string> keys;
    for (auto& [key, value] : known) keys.push_back(key);
    // A row whose seal no longer fits is left out, so a value that is already known from the copy
    // stays.
    std::string sound = isSealed() ? "seal = sealOf(key, value) " : "true ";
    auto attempt = [&](const char* rest, const std::string& key) {
      try {
        Statement rows = statement("SELECT key, value FROM settings WHERE " + sound + rest);
        if (!key.empty()) sqlite3_bind_text(rows.get(), 1, key.data(), int(key.size()), SQLITE_STATIC);
        take(std::move(rows), known);
      } catch (const StoreError&) {
      }
    };
    attempt("", "");
    attempt("ORDER BY key DESC", "");
    for (const std::string& key : keys) attempt("AND key = ?1", key);
  }

  void write(const Values& values, const std::unordered_set<std::string>& changed) {
    run("BEGIN IMMEDIATE");
    try {
      for (const std::string& key : changed) {
        auto at = values.find(key);
        // A noted key that is no longer in memory was removed, so its row is deleted.
        sqlite3_stmt* change = (at == values.end() ? remove : put).get();
        sqlite3_bind_text(change, 1, key.data(), int(key.size()), SQLITE_STATIC);
        if (at != values.end()) bind(change, at->second);
        int result = sqlite3_step(change);
        sqlite3_reset(change);
        if (result != SQLITE_DONE) check(result);
      }
      run("COMMIT");
      offDisk = true;
    } catch (const StoreError&) {
      sqlite3_exec(db, "ROLLBACK", nullptr, nullptr, nullptr);
      throw;
    }
  }

  // What was written is in a log, and after a power cut that may be gone. Copying it into the database brings it to the disk, and lets the
  // log begin anew. That takes 25 ms and more: a thread of its own does it, or the game would stutter.
  void settle() {
    // A short log is copied once 3 seconds have passed since the last time, one of 1000 pages
    // without that wait.
    if (!offDisk || (pagesInLog < kMostPagesInLog && realTime() < lastSettled + kSecondsOffDisk)) return;
    bool farBehind = pagesInLog > 4 * kMostPagesInLog;  // saves in every frame: the thread never gets to the log's end
    bool busy = settling.valid() && settling.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    if (busy && !farBehind) return;
    offDisk = false;
    lastSettled = realTime();
    if (busy) settling.wait();
    // Above 4000 pages the calling thread copies. Nothing is written here meanwhile, so the end of
    // the log can be reached.
    if (farBehind) return emptyLog(db);
    // The thread gets a copy of the path and opens a connection of its own, so it shares no handle
    // with the game's thread. sqlite3_db_filename() gives the plain path, which needs no escapes.
    // An earlier thread is done by now, so assigning the future doesn't block.
    settling = std::async(std::launch::async, [path = std::string(sqlite3_db_filename(db, "main"))] {
      sqlite3* second = nullptr;
      if (sqlite3_open_v2(path.c_str(), &second, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK) emptyLog(second);
      sqlite3_close(second);
    });
  }

 private:
  struct Finalize {
    void operator()(sqlite3_stmt* s) const { sqlite3_finalize(s); }
  };
  using Statement = std::unique_ptr<sqlite3_stmt, Finalize>;

  // Checks come first and changes after, so the read-only modes can leave in the middle with the
  // file untouched. put is prepared near the end; until then check() takes a plain SQL error as a
  // sign of foreign tables.
  void prepare(Mode mode) {
    // SQLite opens files lazily: this query is the first real read, and a file that is no database
    // fails here.
    bool empty = number("SELECT count(*) FROM sqlite_schema") == 0;
    if (!empty) {
      statement("SELECT key, value FROM settings");
      Statement verdict = statement("PRAGMA quick_check(1)");
      if (!step(verdict) || text(verdict.get(), 0) != "ok") throw StoreError{"its pages don't fit together", true};
      if (hasTable("total") && seal() != number("SELECT seals FROM total")) throw StoreError{"its values have changed", true};
    }
    if (mode == ReadOnly || mode == ReadFrozen) return;
    // SQLite falls back to reading when it may not write, and reports no error; here that becomes
    // one.
    if (sqlite3_db_readonly(db, "main")) throw StoreError{"the file is read-only", false};
    // In WAL mode NORMAL syncs at checkpoints and not at each commit, which keeps flush() quick.
    // For Once nothing is synced, as keepCopy() calls toDisk() on the finished file.
    run(mode == Once ? "PRAGMA synchronous=OFF" : "PRAGMA synchronous=NORMAL");
    if (empty) run(mode == Once ? "PRAGMA journal_mode=OFF" : "PRAGMA journal_mode=WAL");
    // The value column has no type, so SQLite keeps integers, reals and texts as they were bound,
    // and take() can tell them apart.
    if (empty) run("CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    // This replaces SQLite's own hook, which would run checkpoints as part of a commit. It holds
    // this pointer, so a Store must stay where it is in memory.
    sqlite3_wal_hook(db, noteLog, this);
    if (!hasTable("total")) run(kAddSeals);
    put =
        statement("INSERT INTO settings VALUES (?1, ?2, sealOf(?1, ?2)) ON CONFLICT (key) DO UPDATE SET value = ?2, seal = excluded.seal");
    remove = statement("DELETE FROM settings WHERE key = ?1");
  }
  // All in one transaction, so that no file ends up with seals but without a total. The triggers
  // carry each difference into the total within the same commit: a seal that goes from 40 to 55
  // adds 15.
  static constexpr const char* kAddSeals =
      "BEGIN; ALTER TABLE settings ADD COLUMN seal; UPDATE settings SET seal = sealOf(key, value);"
      "CREATE TABLE total (seals); INSERT INTO total SELECT coalesce(sum(seal), 0) FROM settings;"
      "CREATE TRIGGER added AFTER INSERT ON settings BEGIN UPDATE total SET seals = seals + new.seal; END;"
      "CREATE TRIGGER changed AFTER UPDATE ON settings BEGIN UPDATE total SET seals = seals + new.seal - old.seal; END;"
      "CREATE TRIGGER removed AFTER DELETE ON settings BEGIN UPDATE total SET seals = seals - old.seal; END; COMMIT";

  // Type and length go in before the bytes, so that "ab", "c" and "a", "bc" differ, and so do 1
  // and "1". If this computation changes, the totals in existing files no longer fit, and
  // prepare() reports those files as damaged.
  static void sealOf(sqlite3_context* context, int count, sqlite3_value** values) {
    uint64_t seal = 14695981039346656037u;
    auto add = [&](const void* bytes, size_t size) {
      for (size_t i = 0; i < size; ++i) seal = (seal ^ static_cast<const uint8_t*>(bytes)[i]) * 1099511628211u;
    };
    for (int i = 0; i < count; ++i) {
      int type = sqlite3_value_type(values[i]);
      const void* text = sqlite3_value_text(values[i]);  // of numbers too
      int size = sqlite3_value_bytes(values[i]);
      add(&type, sizeof type);
      add(&size, sizeof size);
      add(text, size);
    }
    // Each seal is below 2^32, so a signed 64-bit sum has room for about 2^31 rows.
    sqlite3_result_int64(context, uint32_t(seal ^ seal >> 32));  // short, so that sums have room
  }

  static void bind(sqlite3_stmt* to, const Value& value) {
    if (auto* number = std::get_if<int>(&value))
      sqlite3_bind_int(to, 2, *number);
    else if (auto* real = std::get_if<float>(&value))
      sqlite3_bind_double(to, 2, *real);
    else if (auto* text = std::get_if<std::string>(&value))
      sqlite3_bind_text64(to, 2, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
  }
  static std::string text(sqlite3_stmt* row, int column) {
    auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
    return bytes ? std::string(bytes, sqlite3_column_bytes(row, column)) : std::string();
  }
  void take(Statement rows, Values& all) {
    while (step(rows)) {
      sqlite3_stmt* row = rows.get();
      Value& value = all[text(row, 0)];
      switch (sqlite3_column_type(row, 1)) {
        case SQLITE_INTEGER:
          value = sqlite3_column_int(row, 1);
          break;
        case SQLITE_FLOAT:
          value = float(sqlite3_column_double(row, 1));
          break;
        case SQLITE_TEXT:
          value = text(row, 1);
          break;
        default:
          value = NAN;  // which SQLite keeps as NULL
      }
    }
  }

  static int noteLog(void* store, sqlite3*, const char*, int pages) {
    static_cast<Store*>(store)->pagesInLog = pages;
    return SQLITE_OK;
  }
  static void emptyLog(sqlite3* db) {
    sqlite3_exec(db, "SELECT count(*) FROM sqlite_schema", nullptr, nullptr, nullptr);  // a connection that read nothing sees no log
    sqlite3_wal_checkpoint_v2(db, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
  }

  void check(int result) {
    if (result == SQLITE_OK) return;
    int kind = result & 255;
    bool foreign = kind == SQLITE_ERROR && !put;  // while opening: the tables are others
    // Once set, damaged stays set, so later errors of this Store count as damage too.
    damaged |= kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || foreign;
    throw StoreError{db ? sqlite3_errmsg(db) : "out of memory", damaged};
  }
  void run(const char* sql) { check(sqlite3_exec(db, sql, nullptr, nullptr, nullptr)); }
  Statement statement(const std::string& sql) {
    sqlite3_stmt* made = nullptr;
    check(sqlite3_prepare_v2(db, sql.c_str(), -1, &made, nullptr));
    return Statement(made);
  }
  bool step(Statement& s) {
    int result = sqlite3_step(s.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) check(result);
    return result == SQLITE_ROW;
  }
  int64_t number(const std::string& query) {
    Statement one = statement(query);
    return step(one) ? sqlite3_column_int64(one.get(), 0) : 0;
  }
  bool isSealed() {  // files of earlier versions aren't
    try {
      return bool(statement("SELECT seal FROM settings"));
    } catch (const StoreError&) {
      return false;
    }
  }
  bool hasTable(const std::string& name) { return number("SELECT count(*) FROM sqlite_schema WHERE name = '" + name + "'") == 1; }
  void close() {
    // The thread is waited for first, so that its connection is gone when the caller renames the
    // file.
    if (settling.valid()) settling.wait();
    // Closing the last connection normally copies the log into the database and deletes it. A
    // damaged file has to keep both as they are, for salvage() and for the player.
    if (damaged) sqlite3_db_config(db, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    put.reset();
    remove.reset();
    sqlite3_close_v2(db);
  }

  sqlite3* db = nullptr;
  bool damaged = false;  // then it is closed as it is
  Statement put, remove;
  int pagesInLog = 0;
  bool offDisk = false;
  double lastSettled = 0;
  std::future<void> settling;
};

// --- the keys ----------------------------------------------------------------------------------------------------------------------------
Settings& settings() {
  // Nothing destroys this object, so other static objects can use it to the very end. The end of
  // the process therefore doesn't flush: close() has to be called.
  static Settings& one = *new Settings;
  return one;
}
Settings::Settings() = default;
Settings::~Settings() { close(); }

template <class T, class Values>
static const T* find(const Values& values, std::string_view key) {
  auto at = values.find(key);
  return at == values.end() ? nullptr : std::get_if<T>(&at->second);
}
int Settings::get(std::string_view key, int fallback) const {
  auto* value = find<int>(values, key);
  return value ? *value : fallback;
}
float Settings::get(std::string_view key, float fallback) const {
  auto* value = find<float>(values, key);
  return value ? *value : fallback;
}
std::string Settings::get(std::string_view key, std::string_view fallback) const {
  auto* value = find<std::string>(values, key);
  return value ? *value : std::string(fallback);
}
bool Settings::has(std::string_view key) const { return values.find(key) != values.end(); }

void Settings::set(std::string_view key, int value) { put(key, value); }
void Settings::set(std::string_view key, float value) { put(key, value); }
void Settings::set(std::string_view key, std::string_view value) { put(key, std::string(value)); }
// NaN doesn't equal itself, so without this test setting it again would count as a change each
// time.
static bool isNan(const auto& value) {
  auto* real = std::get_if<float>(&value);
  return real && std::isnan(*real);
}
void Settings::put(std::string_view key, Value value) {
  auto at = values.find(key);
  if (at == values.end())
    values.emplace(key, std::move(value));
  else if (at->second == value || (isNan(at->second) && isNan(value)))
    return;
  else
    at->second = std::move(value);
  changed.emplace(key);
  ++changes_;
}
void Settings::remove(std::string_view key) {
  auto at = values.find(key);
  if (at == values.end()) return;
  values.erase(at);
  changed.emplace(key);
  ++changes_;
}

// --- the file ----------------------------------------------------------------------------------------------------------------------------
bool Settings::open(const std::string& folder) {
  close();
  path = folder + "/settings.db";
  damage = Damage::None;
  found = 0;
  files::makeFolder(folder);
  keeps = lock();
  if (!keeps) {
    logWarning("Another running game uses " + folder);
    readWithoutWriting();
    return false;
  }
  try {
    store = std::make_unique<Store>(path, Store::Write);
    values = store->read();
    std::error_code ignored;
    // keepCopy() makes no copy of an empty store, so a copy beside an empty file tells that there
    // were values once.
    if (values.empty() && std::filesystem::exists(copyPath(), ignored)) throw StoreError{"it is empty", true};
    keepCopy();
  } catch (const StoreError& error) {
    store.reset();
    if (error.damaged) {
      rescue(error);
    } else {
      handle(error);
      readWithoutWriting();
    }
  }
  return true;
}

void Settings::close() {
  // Otherwise the pause after a failure could swallow the last flush.
  nextTry = 0;
  flush();
  if (store) keepCopy();
  store.reset();
  // Only after the store is closed, since giving up the lock lets another game open the file.
  if (lockFile >= 0) ::close(lockFile);
  lockFile = -1;
  keeps = inTrouble = false;
  path.clear();
  values.clear();
  changed.clear();
  ++changes_;
}

void Settings::flush() {
  if (!keeps || realTime() < nextTry) return;
  try {
    if (!changed.empty()) save();
    if (store) store->settle();
  } catch (const StoreError& error) {
    handle(error);
  }
}

void Settings::save() {
  try {
    if (!store) reconnect();
    if (!store) return;
    store->write(values, changed);
  } catch (const StoreError& error) {
    if (!error.damaged) throw;
    beginAgain(error);
  }
  // Reached only when the write or the new file succeeded; after a throw the keys stay noted for
  // the next try.
  changed.clear();
  if (inTrouble) logInfo("The settings are saved again.");
  inTrouble = false;
}

// False when another game has the folder. The lock ends with the process, however that ends.
bool Settings::lock() {
  int file = ::open((path + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) return true;  // nobody can write here
  if (::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    ::close(file);
    return false;
  }
  lockFile = file;
  return true;
}

// --- damage ------------------------------------------------------------------------------------------------------------------------------
std::string Settings::copyPath() const { return path + ".last-good"; }

std::vector<std::pair<std::string, Settings::Value>> Settings::all() const { return {values.begin(), values.end()}; }
std::unordered_set<std::string> Settings::allKeys() const {
  std::unordered_set<std::string> keys;
  for (auto& [key, value] : values) keys.insert(key);
  return keys;
}

bool Settings::copyIsTheSame() const {
  try {
    // Opening checks the copy as well, so a missing or broken one counts as different and is
    // written anew.
    return Store(copyPath(), Store::ReadFrozen).seal() == store->seal();
  } catch (const StoreError&) {
    return false;
  }
}

// What the game had at its last good start or end, in a file that is replaced whole.
bool Settings::keepCopy() {
  // With nothing in memory the older copy is left alone rather than replaced by an empty one.
  if (values.empty() || (store && copyIsTheSame())) return true;
  try {
    std::string beside = copyPath() + ".new";
    ::unlink(beside.c_str());
    // The temporary Store closes at the end of this statement, so the file is complete before
    // toDisk() and the rename.
    Store(beside, Store::Once).write(values, allKeys());
    if (files::toDisk(beside) && ::rename(beside.c_str(), copyPath().c_str()) == 0) return true;
    throw StoreError{std::strerror(errno), false};
  } catch (const StoreError& error) {
    logWarning("No copy of the settings can be kept as " + copyPath() + " (" + error.what + ")");
    return false;
  }
}

// Takes the keys from the copy, and over them what the damaged file still tells.
void Settings::rescue(const StoreError& error) {
  for (const std::string& from : {copyPath(), path}) {
    try {
      Store(from, Store::Salvage).salvage(values);
    } catch (const StoreError&) {
    }
  }
  damage = values.empty() ? Damage::Lost : Damage::Mended;
  try {
    beginAgain(error);
  } catch (const StoreError& next) {
    handle(next);
  }
}

// The file makes room for a new one with all that is in memory. A start after a kill in the middle finds the copy.
void Settings::beginAgain(const StoreError& error) {
  store.reset();
  // All keys are noted, so if a later step throws, the next save() still writes everything.
  changed = allKeys();
  if (!keepCopy()) throw StoreError{error.what + ", and there is no room for another", false};
  std::string aside = files::nameAside(path);
  if (::rename(path.c_str(), aside.c_str()) != 0) throw StoreError{error.what + ", and it can't be moved", false};
  ::rename((path + "-wal").c_str(), (aside + "-wal").c_str());
  ::unlink((path + "-shm").c_str());  // only an index of the other
  logError("The settings in " + path + " are damaged (" + error.what + "). They are kept as " + aside + ", and a new file is begun.");
  // A new file has the seal 0. If opening it fails now, reconnect() compares with this at the next
  // try.
  found = 0;
  store = std::make_unique<Store>(path, Store::Write);
  store->write(values, changed);
  changed.clear();
}

// --- when nothing can be written ---------------------------------------------------------------------------------------------------------
void Settings::readWithoutWriting() {
  std::error_code ignored;
  if (!std::filesystem::exists(path, ignored)) return;
  // ReadOnly comes first because it takes the log into account. Where SQLite can't make the files
  // it needs beside the database, ReadFrozen can still read it.
  for (Store::Mode mode : {Store::ReadOnly, Store::ReadFrozen}) {
    bool unsaved = std::filesystem::exists(path + "-wal", ignored) && std::filesystem::file_size(path + "-wal", ignored) > 0;
    if (mode == Store::ReadFrozen && unsaved) break;  // it would show an older state
    try {
      Store only(path, mode);
      values = only.read();
      // reconnect() compares with this before it writes, so that a file which changed in the
      // meantime isn't overwritten.
      found = only.seal();
      return;
    } catch (const StoreError&) {
    }
  }
  logError("The settings in " + path + " can't be read now. If there is anything in them, they are left alone.");
}

void Settings::reconnect() {
  files::makeFolder(std::filesystem::path(path).parent_path());
  if (lockFile < 0) keeps = lock();
  if (keeps) store = std::make_unique<Store>(path, Store::Write);
  // When nothing could be read, found is still 0, which a new or empty file matches.
  if (keeps && store->seal() == found) return;
  store.reset();
  // From now on flush() returns at once, until open() is called again.
  keeps = false;
  logError("The settings in " + path + " aren't those that this game began with: they are left alone, and what happens now won't be kept.");
}

// Says it once, and again only after things went well in between.
void Settings::handle(const StoreError& error) {
  nextTry = realTime() + kSecondsBetweenTries;
  if (inTrouble) return;
  inTrouble = true;
  logError("The settings can't be saved to " + path + " (" + error.what + "). The game goes on and tries again.");
}
