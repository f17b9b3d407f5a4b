// The raid server's answers.
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "island/raid_store.h"
#include "server/standin/standin.h"

RaidStore& RaidStore::ofServer() {
  constexpr const char* kFile = "raid-server.db";
  static std::string folder;
  static std::optional<RaidStore> players;
  // exchange() notes the current folder and hands back the former one, so a change of folder opens
  // the database that belongs there. If opening threw, players is empty and the next call tries
  // again.
  if (std::exchange(folder, files::folder()) == files::folder() && players) return *players;
  files::makeFolder(files::folder());
  std::string path = files::folder() + "/" + kFile;
  try {
    players.emplace(path);
  } catch (const DatabaseDamaged&) {  // others come in their place
    files::keepAside(kFile);
    // SQLite keeps these two beside the database. Left behind, they would belong to the damaged
    // file and not to the new one of the same name.
    for (const char* beside : {"-wal", "-shm"}) files::remove(std::string(kFile) + beside);
    players.emplace(path);
  }
  return *players;
}
static RaidStore& store() { return RaidStore::ofServer(); }
// The variable exists only so that its initializer registers the listener at program start.
[[maybe_unused]] static const bool moves = (onPlayerMoved.listenForever([](auto& from, auto& to) { store().move(from, to); }), true);
// Throws if the key is absent or its value doesn't begin with a number.
static int number(const ServerQuestion& asked, const char* key) { return std::stoi(asked.query.at(key)); }

static const ServerAnswer answers[] = {
    {"/api/save-user",
     [](const ServerQuestion& asked) {
       // "0" stands for a body that can't be read. A record that save() refuses throws instead.
       auto user = MasterHelper::JsonDeserialize<DataUser>(asked.body);
       if (user) store().save(*user);
       return std::string(user ? "1" : "0");
     }},
    {"/api/list-user-same-sumstar",
     [](const ServerQuestion& asked) { return store().similar(asked.query.at("userId"), number(asked, "sumStar")); }},
    {"/api/save-user-attack",
     [](const ServerQuestion& asked) {
       store().attack(asked.query.at("userId"), asked.query.at("userIdAttack"), number(asked, "statusAttack"), number(asked, "pointMinus"),
                      clocks().utc);
       return std::string("1");
     }},
    {"/api/list-user-attack",
     [](const ServerQuestion& asked) {
       // Must come before the list is read, so that raids made up for the time since the last
       // visit are already in it.
       store().playOn(asked.query.at("userId"), clocks().utc);
       return store().attackers(asked.query.at("userId"), clocks().utc - kWeek);
     }},
    {"/api/rankbysumstar", [](const ServerQuestion&) { return store().ranking(); }}};
