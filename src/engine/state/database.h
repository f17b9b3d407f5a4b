// An SQLite database: for what is too much for a file that is read whole.
//   Database db("players.db", "CREATE TABLE player (id TEXT PRIMARY KEY, stars INT)");
//   db.run("INSERT INTO player VALUES (?, ?)", id, 7);
//   db.rows("SELECT id FROM player WHERE stars > ?", [&](Database::Row row) { ids.push_back(row.text(0)); }, 5);
// Statements are kept ready; values go in as parameters only. Every failure throws; a damaged file does so when it is opened.
#pragma once
#include <functional>
#include <map>
#include <set>
#include <stdexcept>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

struct DatabaseDamaged : std::runtime_error {  // or its tables aren't those that are asked for
  using runtime_error::runtime_error;
};

class Database {
 public:
  class Row {
   public:
    int64_t number(int column) const;
    std::string text(int column) const;

   private:
    friend class Database;
    explicit Row(sqlite3_stmt* row) : row(row) {}
    sqlite3_stmt* row;
  };

  Database(const std::string& path, const std::string& schema);  // the schema is for a new file; an empty path stays in memory
  ~Database();
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  template <class... Values>
  void run(const char* sql, const Values&... values) {
    rows(
        sql, [](Row) {}, values...);
  }
  template <class... Values>
  void rows(const char* sql, const std::function<void(Row)>& each, const Values&... values) {
    sqlite3_stmt* statement = ready(sql);
    int at = 0;
    (bind(statement, ++at, values), ...);
    walk(statement, each);
  }
  void together(const std::function<void()>& changes);  // all of them or none

 private:
  sqlite3_stmt* ready(const char* sql);
  void bind(sqlite3_stmt* statement, int at, int64_t value);
  void bind(sqlite3_stmt* statement, int at, const std::string& value);
  void walk(sqlite3_stmt* statement, const std::function<void(Row)>& each);
  std::set<std::string> columns();  // with their tables
  void check(int result);
  void close();

  sqlite3* db = nullptr;
  std::map<std::string, sqlite3_stmt*> statements;
};
