// What the raid server knows: all players, and who attacked whom within the last week. A hundred of them are made up, and build on each
// day.
#pragma once
#include "engine/core/random.h"
#include "engine/state/database.h"
#include "island/records.h"

class RaidStore {
 public:
  explicit RaidStore(const std::string& path);  // an empty one: in memory only
  static RaidStore& ofServer();                 // in the data folder

  void save(DataUser user);
  void attack(const std::string& attacker, const std::string& target, int status, int pointMinus, int64_t time);
  void move(const std::string& from, const std::string& to);            // a player goes on under another id
  std::vector<DataUser> similar(const std::string& userId, int stars);  // with about as many stars, at random
  std::vector<DataUser> attackers(const std::string& userId, int64_t since);
  std::vector<DataUser> ranking();
  std::vector<DataUser> madeUp();

  // Some of the made-up ones have attacked this player since he asked last.
  void playOn(const std::string& userId, int64_t now);

 private:
  std::vector<DataUser> read(const char* sql, auto... values);
  void makeUp();
  void buildOn();  // all made-up ones, as far as they are today
  int64_t builtOn = -1;
  Database db;
  Random chance{20'261'223};
};
