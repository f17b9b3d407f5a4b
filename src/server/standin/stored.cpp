#include "server/standin/stored.h"

#include "engine/state/files.h"

Database storedPlayers(const std::string& file, const std::string& schema) {
  files::makeFolder(files::folder());
  std::string path = files::folder() + "/" + file;
  try {
    return {path, schema};
  } catch (const DatabaseDamaged&) {
    files::keepAside(file);
    for (const char* beside : {"-wal", "-shm"}) files::remove(file + beside);
    return {path, schema};
  }
}
