/*
 * Writes, appends, removes and moves aside small files through the files functions, inside a
 * temporary data folder that FolderTest provides. Results are checked both through files::read and
 * directly on the disk with bytesOf. Where a call has to fail, the tests also look at what it
 * logged or at the old content, which must still be there.
 */
#include "engine/core/log.h"
#include "folder_fixture.h"

using FilesTest = FolderTest;

TEST_F(FilesTest, KeepWhatWasWritten) {
  // The length is given because the text has a zero byte after "any", where a plain literal would
  // end.
  const std::string bytes("any\0bytes\r\n\xff", 12);
  EXPECT_TRUE(files::write("caches/flags/fr.png", "an older and longer content"));
  EXPECT_TRUE(files::write("caches/flags/fr.png", bytes));
  EXPECT_EQ(files::read("caches/flags/fr.png"), bytes);

  EXPECT_TRUE(files::appendLine("log.dat", "one"));
  EXPECT_TRUE(files::appendLine("log.dat", "two"));
  EXPECT_EQ(files::read("log.dat"), "one\ntwo\n");

  EXPECT_TRUE(files::remove("log.dat"));
  // Removing what is already gone counts as success.
  EXPECT_TRUE(files::remove("log.dat"));
  EXPECT_FALSE(files::exists("log.dat"));
  EXPECT_EQ(files::read("log.dat"), std::nullopt);
}

TEST_F(FilesTest, NeverLeaveTheDataFolder) {
  using namespace std::literals;
  // The sv suffix keeps the zero byte, so the last name has three characters rather than one.
  for (std::string_view name : {""sv, "/etc/passwd"sv, "../x"sv, "a/../../x"sv, "a/.."sv, "."sv, "a/"sv, "a\0b"sv}) {
    EXPECT_FALSE(files::write(name, "x")) << name;
    EXPECT_FALSE(files::read(name)) << name;
    EXPECT_FALSE(takeErrors().empty()) << name;
  }
  EXPECT_TRUE(files::write("..odd..name", "x"));
}

TEST_F(FilesTest, AFailedWriteIsToldAndLeavesTheOldFile) {
  files::write("save/one", "old");
  std::filesystem::create_directory(folder + "/save/one.new");  // in the way of the new version
  EXPECT_FALSE(files::write("save/one", "new"));
  EXPECT_FALSE(files::write("save/one/below", "new"));
  EXPECT_NE(takeErrors().find("save/one"), std::string::npos);
  EXPECT_EQ(files::read("save/one"), "old");
}

TEST_F(FilesTest, ThePlayersOwnNeverReplaceEachOtherAndGoElsewhereWhenAFolderCantBeWritten) {
  // A plain file stands where the first folder's parent should be, so add() has to fall back to
  // the second.
  put("file", "in the way of a folder");
  std::vector<std::string> folders{folder + "/file/pictures", folder + "/pictures"};
  EXPECT_EQ(files::add(folders, "My tank", ".png", "first"), folder + "/pictures/My tank.png");
  EXPECT_EQ(files::add(folders, "My tank", ".png", "second"), folder + "/pictures/My tank 2.png");
  EXPECT_EQ(bytesOf("pictures/My tank.png"), "first");
  EXPECT_EQ(files::add({folders[0]}, "My tank", ".png", "third"), "");
}

TEST_F(FilesTest, KeptAsideFilesNeverReplaceEachOther) {
  for (std::string content : {"first", "second"}) {
    files::write("cache", content);
    EXPECT_TRUE(files::keepAside("cache"));
    EXPECT_FALSE(files::exists("cache"));
  }
  takeErrors();
  EXPECT_EQ(bytesOf("cache.damaged-1"), "first");
  EXPECT_EQ(bytesOf("cache.damaged-2"), "second");
}
