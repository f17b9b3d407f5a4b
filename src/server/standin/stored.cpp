/*
 * Keeps one open database for each path and opens it anew when the file there is no longer the one
 * it opened.
 */
#include "server/standin/stored.h"

#include <sys/stat.h>

#include <memory>

#include "engine/state/files.h"

// Opening one takes longer than most answers.
Database& storedPlayers(const std::string& file, const std::string& schema) {
  struct Open {
    std::unique_ptr<Database> database;
    dev_t disk = 0;
    ino_t number = 0;
  };
  static std::map<std::string, Open> all;
  files::makeFolder(files::folder());
  std::string path = files::folder() + "/" + file;
  Open& open = all[path];
  struct stat found {};
  // Disk and inode number together tell a file from another one under the same name.
  bool same = open.database && stat(path.c_str(), &found) == 0 && found.st_dev == open.disk && found.st_ino == open.number;
  if (same) return *open.database;  // else its folder went, or another file took its place
  // References handed out earlier for this path end here, so callers should ask again rather than
  // keep one.
  open.database.reset();
  try {
    open.database = std::make_unique<Database>(path, schema);
  } catch (const DatabaseDamaged&) {
    files::keepAside(file);
    // SQLite's side files belong to the damaged database and mustn't be applied to the new one.
    for (const char* beside : {"-wal", "-shm"}) files::remove(file + beside);
    open.database = std::make_unique<Database>(path, schema);
  }
  if (stat(path.c_str(), &found) == 0) open.disk = found.st_dev, open.number = found.st_ino;
  return *open.database;
}
