/*
 * Opens an SQLite database, refuses one that is damaged or lacks expected columns, and runs
 * statements on it. Each statement goes through ready(), bind() and walk(), while check() turns
 * result codes into exceptions. Statements stay prepared until close().
 */
#include "engine/state/database.h"

#include <sqlite3.h>

Database::Database(const std::string& path, const std::string& schema) {
  try {
    check(sqlite3_open(path.empty() ? ":memory:" : path.c_str(), &db));
    sqlite3_busy_timeout(db, 1000);
    run("PRAGMA journal_mode=WAL");
    run("PRAGMA synchronous=NORMAL");
    bool isNew = true;
    rows("SELECT 1 FROM sqlite_schema LIMIT 1", [&](Row) { isNew = false; });
    rows("PRAGMA quick_check(1)", [](Row verdict) {
      if (verdict.text(0) != "ok") throw DatabaseDamaged("the database: its pages don't fit together");
    });
    // One transaction, so a failing schema leaves no half-made tables. An existing file may have
    // more columns than the schema, but not fewer; only names are compared.
    if (isNew)
      check(sqlite3_exec(db, ("BEGIN IMMEDIATE;" + schema + ";COMMIT").c_str(), nullptr, nullptr, nullptr));
    else if (!std::ranges::includes(columns(), Database("", schema).columns()))
      throw DatabaseDamaged("the database: it is another one");
  } catch (...) {
    // The destructor doesn't run when a constructor throws.
    close();
    throw;
  }
}
Database::~Database() { close(); }
void Database::close() {
  // SQLite won't close a connection that still has statements.
  for (auto& [sql, statement] : statements) sqlite3_finalize(statement);
  statements.clear();
  sqlite3_close(std::exchange(db, nullptr));
}

std::set<std::string> Database::columns() {
  std::set<std::string> all;
  rows("SELECT t.name || '.' || c.name FROM sqlite_schema t, pragma_table_info(t.name) c", [&](Row row) { all.insert(row.text(0)); });
  return all;
}

void Database::check(int result) {
  if (result == SQLITE_OK) return;
  std::string what = std::string("the database: ") + (db ? sqlite3_errmsg(db) : "no memory");
  // The low byte is the primary code: 267 becomes 11, SQLITE_CORRUPT.
  int kind = result & 255;
  if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || kind == SQLITE_ERROR) throw DatabaseDamaged(what);
  throw std::runtime_error(what);
}
// The text of the SQL is the key, so equal texts share one statement.
sqlite3_stmt* Database::ready(const char* sql) {
  sqlite3_stmt*& statement = statements[sql];
  if (!statement) check(sqlite3_prepare_v3(db, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr));
  return statement;
}
void Database::bind(sqlite3_stmt* statement, int at, int64_t value) { check(sqlite3_bind_int64(statement, at, value)); }
void Database::bind(sqlite3_stmt* statement, int at, const std::string& value) {
  check(sqlite3_bind_text64(statement, at, value.data(), value.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
}
void Database::walk(sqlite3_stmt* statement, const std::function<void(Row)>& each) {
  // Resets even when the callback throws. The callback mustn't run the same SQL, as it would get
  // this very statement.
  struct Done {
    sqlite3_stmt* statement;
    ~Done() { sqlite3_reset(statement); }
  } done{statement};
  int result;
  while ((result = sqlite3_step(statement)) == SQLITE_ROW) each(Row(statement));
  if (result != SQLITE_DONE) check(result);
}
void Database::together(const std::function<void()>& changes) {
  run("BEGIN IMMEDIATE");
  try {
    changes();
    run("COMMIT");
  } catch (...) {
    // Not through run(), whose exception would replace the first one.
    sqlite3_exec(db, "ROLLBACK", nullptr, nullptr, nullptr);
    throw;
  }
}

int64_t Database::Row::number(int column) const { return sqlite3_column_int64(row, column); }
std::string Database::Row::text(int column) const {
  // NULL becomes an empty string.
  auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
  return bytes ? std::string(bytes, sqlite3_column_bytes(row, column)) : std::string();
}
