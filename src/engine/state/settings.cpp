#include "engine/state/settings.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <future>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/state/files.h"

constexpr double kSecondsBetweenTries = 5;
constexpr int kMostPagesInLog = 1000;

struct StoreError {
  std::string what;
  bool damaged;
};

// The file behind the settings: one table in an SQLite database.
class Settings::Store {
 public:
  enum Mode { Write, ReadOnly, ReadFrozen };  // frozen: nobody can write there, so SQLite needs no files beside it

  Store(const std::string& path, Mode mode) {
    std::string uri = "file:";
    for (char c : path)
      c == '%' || c == '?' || c == '#' ? uri += '%', uri += "0123456789ABCDEF"[c >> 4], uri += "0123456789ABCDEF"[c & 15] : uri += c;
    if (mode == ReadFrozen) uri += "?immutable=1";
    int flags = mode == Write ? SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE : SQLITE_OPEN_READONLY;
    int result = sqlite3_open_v2(uri.c_str(), &db, flags | SQLITE_OPEN_URI, nullptr);
    try {
      check(result);
      sqlite3_busy_timeout(db, 100);
      prepare(mode);
    } catch (const StoreError&) {
      close();
      throw;
    }
  }
  ~Store() { close(); }

  Values read() {
    Values all;
    Statement rows = statement("SELECT key, value FROM settings");
    while (step(rows)) {
      sqlite3_stmt* row = rows.get();
      std::string key = text(row, 0);
      switch (sqlite3_column_type(row, 1)) {
        case SQLITE_INTEGER:
          all.emplace(key, sqlite3_column_int(row, 1));
          break;
        case SQLITE_FLOAT:
          all.emplace(key, float(sqlite3_column_double(row, 1)));
          break;
        case SQLITE_TEXT:
          all.emplace(key, text(row, 1));
          break;
        default:
          all.emplace(key, NAN);  // which SQLite keeps as NULL
      }
    }
    return all;
  }

  void write(const Values& values, const std::unordered_set<std::string>& changed) {
    run("BEGIN IMMEDIATE");
    try {
      for (const std::string& key : changed) {
        auto at = values.find(key);
        sqlite3_stmt* change = (at == values.end() ? remove : put).get();
        sqlite3_bind_text(change, 1, key.data(), int(key.size()), SQLITE_STATIC);
        if (at != values.end()) bind(change, at->second);
        int result = sqlite3_step(change);
        sqlite3_reset(change);
        if (result != SQLITE_DONE) check(result);
      }
      run("COMMIT");
      if (pagesInLog > kMostPagesInLog) emptyLog();
    } catch (const StoreError&) {
      sqlite3_exec(db, "ROLLBACK", nullptr, nullptr, nullptr);
      throw;
    }
  }

 private:
  struct Finalize {
    void operator()(sqlite3_stmt* s) const { sqlite3_finalize(s); }
  };
  using Statement = std::unique_ptr<sqlite3_stmt, Finalize>;

  void prepare(Mode mode) {
    Statement tables = statement("SELECT count(*) FROM sqlite_schema");
    step(tables);
    bool empty = sqlite3_column_int(tables.get(), 0) == 0;
    tables.reset();
    if (mode == Write) {
      if (sqlite3_db_readonly(db, "main")) throw StoreError{"the file is read-only", false};
      if (empty) run("PRAGMA journal_mode=WAL; CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
      run("PRAGMA synchronous=NORMAL");
      sqlite3_wal_hook(db, noteLog, this);
    } else if (empty) {
      throw StoreError{"it is empty", true};
    }
    try {
      statement("SELECT key, value FROM settings");
    } catch (const StoreError&) {
      throw StoreError{"it isn't a settings store", true};
    }
    Statement verdict = statement("PRAGMA quick_check(1)");
    if (!step(verdict) || text(verdict.get(), 0) != "ok") throw StoreError{"its pages don't fit together", true};
    if (mode != Write) return;
    put = statement("INSERT INTO settings VALUES (?1, ?2) ON CONFLICT (key) DO UPDATE SET value = ?2");
    remove = statement("DELETE FROM settings WHERE key = ?1");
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

  static int noteLog(void* store, sqlite3*, const char*, int pages) {
    static_cast<Store*>(store)->pagesInLog = pages;
    return SQLITE_OK;
  }
  // Copying the log into the database waits for the disk, 25 ms and more: a thread of its own does it, or the game would stutter.
  void emptyLog() {
    if (emptying.valid() && emptying.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    emptying = std::async(std::launch::async, [path = std::string(sqlite3_db_filename(db, "main"))] {
      sqlite3* second = nullptr;
      if (sqlite3_open_v2(path.c_str(), &second, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK)
        sqlite3_wal_checkpoint_v2(second, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
      sqlite3_close(second);
    });
  }

  void check(int result) {
    if (result == SQLITE_OK) return;
    int kind = result & 255;
    damaged |= kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB;
    throw StoreError{db ? sqlite3_errmsg(db) : "out of memory", damaged};
  }
  void run(const char* sql) { check(sqlite3_exec(db, sql, nullptr, nullptr, nullptr)); }
  Statement statement(const char* sql) {
    sqlite3_stmt* made = nullptr;
    check(sqlite3_prepare_v2(db, sql, -1, &made, nullptr));
    return Statement(made);
  }
  bool step(Statement& s) {
    int result = sqlite3_step(s.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) check(result);
    return result == SQLITE_ROW;
  }
  void close() {
    if (emptying.valid()) emptying.wait();
    if (damaged) sqlite3_db_config(db, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    put.reset();
    remove.reset();
    sqlite3_close_v2(db);
  }

  sqlite3* db = nullptr;
  bool damaged = false;  // then it is closed as it is
  Statement put, remove;
  int pagesInLog = 0;
  std::future<void> emptying;
};

// --- the keys ----------------------------------------------------------------------------------------------------------------------------
Settings& settings() {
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
void Settings::put(std::string_view key, Value value) {
  auto at = values.find(key);
  if (at == values.end())
    values.emplace(key, std::move(value));
  else if (at->second == value)
    return;
  else
    at->second = std::move(value);
  changed.emplace(key);
}
void Settings::remove(std::string_view key) {
  auto at = values.find(key);
  if (at == values.end()) return;
  values.erase(at);
  changed.emplace(key);
}

// --- the file ----------------------------------------------------------------------------------------------------------------------------
bool Settings::open(const std::string& folder) {
  close();
  path = folder + "/settings.db";
  files::makeFolder(folder);
  keeps = lock();
  if (!keeps) {
    logWarning("Another running game uses " + folder);
    readWithoutWriting();
    return false;
  }
  try {
    values = connect();
  } catch (const StoreError& error) {
    handle(error);
    readWithoutWriting();
  }
  return true;
}

void Settings::close() {
  nextTry = 0;
  flush();
  store.reset();
  if (lockFile >= 0) ::close(lockFile);
  lockFile = -1;
  keeps = inTrouble = false;
  values.clear();
  found.clear();
  changed.clear();
}

void Settings::flush() {
  if (changed.empty() || !keeps || realTime() < nextTry) return;
  try {
    if (!store) reconnect();
    if (!store) return;
    try {
      store->write(values, changed);
    } catch (const StoreError& error) {
      if (!error.damaged) throw;
      beginAgain(error);  // with all keys, since they are in memory
      for (auto& [key, value] : values) changed.insert(key);
      store->write(values, changed);
    }
    changed.clear();
    if (inTrouble) logInfo("The settings are saved again.");
    inTrouble = false;
  } catch (const StoreError& error) {
    handle(error);
  }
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

// Opens the store for writing and gives what is in it. A file that can't be one makes room for a new store.
Settings::Values Settings::connect() {
  try {
    store = std::make_unique<Store>(path, Store::Write);
    return store->read();
  } catch (const StoreError& error) {
    if (!error.damaged) throw;
    beginAgain(error);
    return {};
  }
}

void Settings::beginAgain(const StoreError& error) {
  store.reset();
  std::string aside = files::nameAside(path);
  if (::rename(path.c_str(), aside.c_str()) != 0) throw StoreError{error.what + ", and it can't be moved", false};
  ::rename((path + "-wal").c_str(), (aside + "-wal").c_str());
  ::unlink((path + "-shm").c_str());  // only an index of the other
  logError("The settings in " + path + " are damaged (" + error.what + "). They are kept as " + aside + ", and a new file is begun.");
  store = std::make_unique<Store>(path, Store::Write);
}

void Settings::reconnect() {
  if (lockFile < 0) keeps = lock();
  if (keeps && connect() == found) return;
  store.reset();
  keeps = false;
  logError("The settings in " + path + " have changed meanwhile: they are left alone, and what happens in this game won't be kept.");
}

void Settings::readWithoutWriting() {
  std::error_code ignored;
  if (!std::filesystem::exists(path, ignored)) return;
  for (Store::Mode mode : {Store::ReadOnly, Store::ReadFrozen}) {
    bool unsaved = std::filesystem::exists(path + "-wal", ignored) && std::filesystem::file_size(path + "-wal", ignored) > 0;
    if (mode == Store::ReadFrozen && unsaved) break;  // it would show an older state
    try {
      values = found = Store(path, mode).read();
      return;
    } catch (const StoreError&) {
    }
  }
  keeps = false;
  logError("The settings in " + path + " can't be read now. They are left alone, and what happens in this game won't be kept.");
}

// Says it once, and again only after things went well in between.
void Settings::handle(const StoreError& error) {
  nextTry = realTime() + kSecondsBetweenTries;
  if (inTrouble) return;
  inTrouble = true;
  logError("The settings can't be saved to " + path + " (" + error.what + "). The game goes on and tries again.");
}
