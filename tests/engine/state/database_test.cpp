/*
 * Opens one SQLite file with differing table definitions, and expects DatabaseDamaged when a
 * column of the definition is absent, but no complaint about a surplus one.
 */
#include "engine/state/database.h"

#include <gtest/gtest.h>

#include "tests/temporary_folder.h"

TEST(DatabaseTest, AnotherThatTookItsPlaceIsNoticedAtOnce) {
  TemporaryFolder folder;
  std::string path = folder.path + "/players.db";
  { Database letters(path, "CREATE TABLE player (id TEXT PRIMARY KEY, joined INT)"); }
  EXPECT_THROW(Database(path, "CREATE TABLE player (id TEXT PRIMARY KEY, stars INT)"), DatabaseDamaged);
  EXPECT_NO_THROW(Database(path, "CREATE TABLE player (id TEXT PRIMARY KEY)")) << "a later version added something";
}
