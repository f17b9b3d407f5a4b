/*
 * Saves settings to a real folder and then hurts them: processes are killed, bytes are changed,
 * disks fill up and folders become read-only. After each blow the store is opened again and its
 * values, its damage field, its saving() state and the logged errors are compared with what was
 * saved before. Values set reach the disk by flush() or close(), so the tests place those calls
 * with care. Time is moved by hand through clocks().real, and forked children play the part of
 * other games.
 */
#include "engine/state/settings.h"

#include <sqlite3.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "folder_fixture.h"

class SettingsTest : public FolderTest {
 protected:
  void TearDown() override {
    // The tests push the clocks forward, and these are shared by the whole process, so the next
    // test would start with the wrong time.
    clocks() = Clocks{};
    FolderTest::TearDown();
  }
  void reopen() {
    settings.close();
    EXPECT_TRUE(settings.open(folder));
  }
  // What a process of its own finds. A crash of it counts as false.
  static bool inAnotherProcess(const std::function<bool()>& check) {
    pid_t child = fork();
    // _exit() ends the child without running destructors or exit handlers, so its copy of the
    // fixture can't delete the folder that the parent still uses.
    if (child == 0) _exit(check() ? 0 : 1);
    int status = 1;
    waitpid(child, &status, 0);
    // The raw status is zero only after a normal exit with code 0; death by a signal gives another
    // number. It starts at 1, so a waitpid() that fails counts as false too.
    return status == 0;
  }

  Settings settings;
};

static int linesIn(const std::string& text) { return int(std::count(text.begin(), text.end(), '\n')); }

TEST_F(SettingsTest, KeepTheirKindAndValue) {
  ASSERT_TRUE(settings.open(folder));
  // Of the 17 bytes, 16 are written out and the last is the literal's own closing zero, so the
  // text has a zero byte in the middle and one at its end.
  const std::string text("caf\xc3\xa9 \0 'quoted'", 17);
  // Written as a subtraction because 2147483648 doesn't fit an int, so its negative wouldn't be an
  // int literal.
  settings.set("whole", -2147483647 - 1);
  settings.set("float", 0.1f);
  settings.set("round", 3.0f);
  settings.set("text", text);
  settings.set("digits", "12");
  settings.set("gone", 1);
  settings.flush();
  // It was flushed before, so the removal itself has to reach the file.
  settings.remove("gone");
  reopen();

  EXPECT_EQ(settings.get("whole", 0), -2147483647 - 1);
  EXPECT_EQ(settings.get("float", 0.0f), 0.1f);
  EXPECT_EQ(settings.get("round", 0.0f), 3.0f);
  EXPECT_EQ(settings.get("text", ""), text);
  EXPECT_FALSE(settings.has("gone"));
  // A value of another kind counts as absent: neither the text "12" nor the float 3.0 is converted
  // to a whole number, and the fallback 7 comes back.
  EXPECT_EQ(settings.get("digits", 7), 7);
  EXPECT_EQ(settings.get("round", 7), 7);
  EXPECT_EQ(settings.get("absent", "fallback"), "fallback");
  EXPECT_FALSE(settings.has("absent"));
}

// Each frame changes all keys to its number; some come and go. After a kill they must agree, and be no older than the last flush that
// ended.
TEST_F(SettingsTest, AKilledGameLeavesWholeFrames) {
  // The mapping is shared across fork(), so the parent can read how far a child got even after
  // killing it. It starts out as zero.
  auto* flushed = static_cast<std::atomic<int>*>(mmap(nullptr, 4096, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  Random random(5);
  int last = 0;
  for (int life = 0; life < 150; ++life) {
    pid_t child = fork();
    if (child == 0) {
      Settings game;
      game.open(folder);
      // Goes on from the frame that the previous life left behind, and has no end of its own: only
      // the kill below stops it.
      for (int frame = game.get("key0", 0) + 1;; ++frame) {
        for (int key = 0; key < 30; ++key) game.set("key" + std::to_string(key), frame);
        game.set("long", std::string(5000, char('a' + frame % 26)));
        frame % 2 ? game.set("odd", frame) : game.remove("odd");
        game.flush();
        *flushed = frame;
      }
    }
    // Every second life is left alone until it has ended at least one new flush, for at least ten
    // seconds if need be (100,000 waits of 100 microseconds).
    for (int i = 0; life % 2 && *flushed <= last && i < 100'000; ++i) usleep(100);  // the others may die while they start
    usleep(random.range(0, 8'000));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    ASSERT_TRUE(settings.open(folder));
    int frame = settings.get("key0", 0);
    // The stored frame may be newer than the counter, when the kill falls between the end of
    // flush() and the line that notes it.
    ASSERT_GE(frame, std::max<int>(last, *flushed));
    for (int key = 0; key < 30; ++key) ASSERT_EQ(settings.get("key" + std::to_string(key), 0), frame);
    ASSERT_EQ(settings.get("long", ""), frame ? std::string(5000, char('a' + frame % 26)) : "");
    ASSERT_EQ(settings.has("odd"), frame % 2 == 1);
    settings.close();
    last = frame;
  }
  // 75 of the 150 lives wait for a new frame, and each of those adds at least one.
  EXPECT_GE(last, 75);
  munmap(flushed, 4096);
}

TEST_F(SettingsTest, AFileThatIsNoStoreIsKeptAsideAndItsCopyCounts) {
  settings.open(folder);
  settings.set("gold", 5);
  settings.close();

  sqlite3* other;
  sqlite3_open((folder + "/other").c_str(), &other);
  // A sound SQLite file, but with another table: being readable as a database isn't enough to be
  // taken for a settings store.
  sqlite3_exec(other, "CREATE TABLE addresses (name, street); INSERT INTO addresses VALUES ('Ada', 'Elm')", nullptr, nullptr, nullptr);
  sqlite3_close(other);

  int number = 0;
  for (const std::string& broken : {std::string("{\"gold\": 3}"), std::string(), std::string(4096, '\0'), bytesOf("other")}) {
    put("settings.db", broken);
    EXPECT_TRUE(settings.open(folder));
    std::string aside = "settings.db.damaged-" + std::to_string(++number);
    EXPECT_NE(takeErrors().find(aside), std::string::npos);
    EXPECT_TRUE(bytesOf(aside) == broken || broken.empty());
    EXPECT_EQ(settings.damage, Settings::Damage::Mended);
    // Each round finds what the round before saved: 5 in the first, which then saves 6, and so 4 +
    // 2 = 6 in the second.
    EXPECT_EQ(settings.get("gold", 0), 4 + number);
    settings.set("gold", 5 + number);
    reopen();
    EXPECT_EQ(settings.damage, Settings::Damage::None);
    EXPECT_EQ(settings.get("gold", 0), 5 + number);
    settings.close();
  }
}

// Whatever a disk does to the file or its log, each key is as this session or the last one saved it; and unless the player is told, all
// keys are from one moment.
TEST_F(SettingsTest, DamageCostsLittleAndNeverShowsWhatWasNotSaved) {
  constexpr int kKeys = 400, kRounds = 90;
  // The text names its key and session, so a value that slipped to another key is noticed as well:
  // key 2 in session 1 is "15838 of session 1".
  auto text = [](int key, int session) { return std::to_string(key * 7919) + " of session " + std::to_string(session); };
  auto name = [](int key) { return "key" + std::to_string(1000 + key); };
  settings.open(folder);
  for (int key = 0; key < kKeys; ++key) settings.set(name(key), text(key, 1));
  reopen();
  for (int key = 0; key < kKeys; ++key) {
    settings.set(name(key), text(key, 2));
    // The second session is saved in four flushes of 100 keys. The check on a damaged log below
    // counts on this.
    if (key % 100 == 99) settings.flush();
  }
  clocks().real += 4;
  settings.flush();
  // Polls for about ten seconds until the last key's new text stands in the main file, not just in
  // the log.
  for (int i = 0; i < 1000 && bytesOf("settings.db").find(text(kKeys - 1, 2)) == std::string::npos; ++i) usleep(10'000);
  // Read while the store is still open, because SQLite normally deletes the write-ahead log when
  // the last connection closes.
  const std::string database = bytesOf("settings.db"), log = bytesOf("settings.db-wal"), copy = bytesOf("settings.db.last-good");
  settings.close();
  ASSERT_NE(database.find(text(kKeys - 1, 2)), std::string::npos) << "what was saved doesn't reach the database during play";

  Random random(3);
  int newest = 0;
  for (int round = 0; round < kRounds; ++round) {
    bool inLog = round % 3 == 0;
    std::string victim = inLog ? log : database;
    // The stretch to spoil starts at a random place and is cut off at the end of the file.
    int kind = random.range(0, 4), at = random.range(0, int(victim.size())),
        end = std::min<int>(victim.size(), at + (1 << random.range(0, 13)));
    if (kind == 0) victim.resize(at);
    if (kind == 1) victim[at] ^= 1 << random.range(0, 8);
    if (kind == 2) std::fill(victim.begin() + at, victim.begin() + end, '\0');
    if (kind == 3) std::generate(victim.begin() + at, victim.begin() + end, [&] { return char(random.range(0, 256)); });
    SCOPED_TRACE("round " + std::to_string(round) + (inLog ? ": log" : ": database") + " changed at " + std::to_string(at));
    // Starting from an empty folder keeps files set aside in one round from helping or disturbing
    // the next.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    put("settings.db", inLog ? database : victim);
    if (inLog) put("settings.db-wal", victim);
    put("settings.db.last-good", copy);

    ASSERT_TRUE(settings.open(folder));
    takeErrors();
    int second = 0, changes = 0;
    for (int key = 0, session = 2; key < kKeys; ++key) {
      std::string value = settings.get(name(key), "");
      int of = value == text(key, 2) ? 2 : 1;
      ASSERT_EQ(value, text(key, of));
      second += of == 2;
      // Counts how often the session changes along the keys, beginning with 2. A hundred new
      // values followed by 300 old ones give one change, and so do 400 old ones.
      changes += std::exchange(session, of) != of;
    }
    // A mixture without a report is accepted only for a damaged log, and only if it is a run of
    // whole flushes from the start: 0, 100, 200 or 300 new keys, then old ones.
    EXPECT_TRUE(settings.damage == Settings::Damage::Mended || second == kKeys || (inLog && changes <= 1 && second % 100 == 0));
    newest += second;
    settings.close();
  }
  // That is 18,000 of 36,000 values. Falling back to the older copy each time would pass the
  // checks above, but not this one.
  EXPECT_GT(newest, kRounds * kKeys / 2);
}

TEST_F(SettingsTest, ADamagedFileFromBeforeTheSealsGivesWhatCanBeRead) {
  constexpr int kKeys = 2000, kPage = 4096;
  sqlite3* old;
  sqlite3_open((folder + "/settings.db").c_str(), &old);
  // Builds the table directly with SQLite, without going through Settings. Key "key10001" holds 1,
  // "key10002" holds 2 and so on, so a value that was read can be checked against its key.
  sqlite3_exec(old,
               "CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID; WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 "
               "FROM n WHERE i < 2000) INSERT INTO settings SELECT 'key' || (10000 + i), i FROM n",
               nullptr, nullptr, nullptr);
  sqlite3_close(old);
  std::string bytes = bytesOf("settings.db");
  ASSERT_GT(bytes.size(), size_t(5 * kPage));
  // Blanks the fifth page, bytes 16,384 to 20,479. The size check above makes sure that it lies
  // inside the file.
  bytes.replace(4 * kPage, kPage, kPage, '\0');
  put("settings.db", bytes);

  settings.open(folder);
  takeErrors();
  EXPECT_EQ(settings.damage, Settings::Damage::Mended);
  int found = 0;
  for (int key = 1; key <= kKeys; ++key) found += settings.get("key" + std::to_string(10'000 + key), 0) == key;
  EXPECT_GT(found, kKeys / 2);
}

TEST_F(SettingsTest, ALongGameLeavesAShortLog) {
  settings.open(folder);
  for (int frame = 0; frame < 10'000; ++frame) {
    settings.set("gold", frame);
    settings.flush();
  }
  // The limit is 20 MiB after 10,000 flushes, so the log can't simply grow for as long as the game
  // is played.
  EXPECT_LT(std::filesystem::file_size(folder + "/settings.db-wal"), 20u << 20);
}

TEST_F(SettingsTest, AFullDiskLosesNothing) {
  settings.open(folder);
  settings.set("gold", 5);
  settings.flush();

  // Going over the file size limit sends SIGXFSZ, which would end the process. Once it is ignored,
  // the write fails with an error, much as on a full disk.
  auto old = signal(SIGXFSZ, SIG_IGN);
  rlimit before, small{1 << 20, RLIM_INFINITY};
  getrlimit(RLIMIT_FSIZE, &before);
  // The hard limit stays as it was, since an ordinary process that lowers it can't raise it again.
  small.rlim_max = before.rlim_max;
  setrlimit(RLIMIT_FSIZE, &small);
  settings.set("gold", 6);
  // At 2 MiB this can't fit under the limit of 1 MiB. Gold is changed before the same flush and
  // has to wait with it.
  settings.set("mail", std::string(2 << 20, 'm'));
  for (int frame = 0; frame < 3600; ++frame) {
    settings.flush();
    clocks().real += 1 / 60.0;
  }
  // A minute of failing frames, 3600 at 1/60 second, is told in a single line.
  EXPECT_EQ(linesIn(takeErrors()), 1);
  EXPECT_EQ(settings.get("gold", 0), 6);
  EXPECT_TRUE(inAnotherProcess([&] {
    Settings next;
    // open() returns false because this process still holds the store, but the gold of the last
    // flush that succeeded can be read.
    return !next.open(folder) && next.get("gold", 0) == 5;
  }));
  setrlimit(RLIMIT_FSIZE, &before);
  signal(SIGXFSZ, old);

  clocks().real += 10;
  settings.flush();
  reopen();
  EXPECT_EQ(settings.get("gold", 0), 6);
  EXPECT_EQ(settings.get("mail", "").size(), 2u << 20);
}

// Whatever kept a first start from saving: once it is gone, all of the game is saved.
TEST_F(SettingsTest, AFirstStartThatCannotSaveSaysSoAndRecovers) {
  namespace fs = std::filesystem;
  // Expects a store that is open but can't save. Gold is set before the obstacle goes and wood
  // after it, so the sum of 11 shows that the earlier value was kept in memory and written later.
  auto play = [&](const std::function<void()>& clear) {
    settings.set("gold", 5);
    settings.flush();
    EXPECT_FALSE(settings.saving());
    EXPECT_FALSE(takeErrors().empty());
    clear();
    clocks().real += 10;
    settings.set("wood", 6);
    settings.flush();
    EXPECT_TRUE(settings.saving());
    reopen();
    EXPECT_EQ(settings.get("gold", 0) + settings.get("wood", 0), 11);
    settings.close();
  };
  auto old = signal(SIGXFSZ, SIG_IGN);
  // The limits in bytes make the first save fail at different points, from the very first byte on.
  for (rlim_t room : {0, 5000, 20'000}) {
    rlimit before, small{room, RLIM_INFINITY};
    getrlimit(RLIMIT_FSIZE, &before);
    small.rlim_max = before.rlim_max;
    setrlimit(RLIMIT_FSIZE, &small);
    settings.open(folder);
    play([&] { setrlimit(RLIMIT_FSIZE, &before); });
    fs::remove_all(folder);
  }
  signal(SIGXFSZ, old);

  // A folder with something in it takes the log's place, so it can't be deleted like a file or an
  // empty folder.
  fs::create_directories(folder + "/settings.db-wal/in the way");
  settings.open(folder);
  play([&] { fs::remove_all(folder + "/settings.db-wal"); });

  fs::remove_all(folder);
  fs::create_directories(folder + "/settings.db/a folder");  // this one can be moved at once
  settings.open(folder);
  EXPECT_TRUE(settings.saving());
  EXPECT_EQ(linesIn(takeErrors()), 1);
}

TEST_F(SettingsTest, AReadOnlyFolderIsReadAndWrittenOnceItCanBe) {
  settings.open(folder);
  settings.set("gold", 5);
  // A NaN is saved alongside, so the opens below have to cope with it.
  settings.set("no number", NAN);
  settings.close();
  namespace fs = std::filesystem;
  fs::remove(folder + "/settings.db.lock");
  bool root = geteuid() == 0;  // who may write anywhere
  if (root) {
    ASSERT_EQ(chown(folder.c_str(), 65534, 65534), 0);
    // Root isn't bound by permission bits, so the child gives up root below. It must own the
    // folder to be able to change its permissions afterwards.
    ASSERT_EQ(chown((folder + "/settings.db").c_str(), 65534, 65534), 0);
  }
  // Runs in a child because a process that has given up all three user ids can't get root back.
  EXPECT_TRUE(inAnotherProcess([&] {
    if (root && setresuid(65534, 65534, 65534) != 0) return false;
    fs::permissions(folder, fs::perms(0555));
    Settings game;
    bool good = game.open(folder) && game.get("gold", 0) == 5;
    game.set("gold", 6);
    for (int frame = 0; frame < 1000; ++frame) {
      game.flush();
      clocks().real += 1 / 60.0;
    }
    // About 17 seconds of failed saving give one line, while the new value stays readable in
    // memory.
    good &= linesIn(takeErrors()) == 1 && game.get("gold", 0) == 6;
    fs::permissions(folder, fs::perms(0755));
    clocks().real += 10;
    game.flush();
    game.close();
    return good && game.open(folder) && game.get("gold", 0) == 6;
  }));
}

TEST_F(SettingsTest, ASecondGameReadsButKeepsNothing) {
  settings.open(folder);
  settings.set("gold", 5);
  settings.flush();
  EXPECT_TRUE(inAnotherProcess([&] {
    Settings second;
    bool alone = second.open(folder);
    bool reads = second.get("gold", 0) == 5;
    second.set("gold", 100);
    second.set("iron", 100);
    second.close();
    return !alone && reads;
  }));
  // The first game must still be able to save after the second has closed, and what the second set
  // must not turn up.
  settings.set("wood", 1);
  reopen();
  EXPECT_EQ(settings.get("gold", 0), 5);
  EXPECT_EQ(settings.get("wood", 0), 1);
  EXPECT_FALSE(settings.has("iron"));
}

TEST_F(SettingsTest, DamageDuringPlayIsMendedFromMemory) {
  settings.open(folder);
  auto fill = [&](char with) {
    // About 5.4 MB of values, so the data covers many pages beyond the two that are spared below.
    for (int i = 0; i < 6000; ++i) settings.set("key" + std::to_string(i), std::string(900, with));
  };
  fill('a');
  reopen();
  std::string damaged = bytesOf("settings.db");
  std::fill(damaged.begin() + 8192, damaged.end(), 'x');
  // Opening for both reading and writing overwrites the file in place without emptying it first,
  // so the running store's own file is what changes.
  std::fstream(folder + "/settings.db", std::ios::in | std::ios::out | std::ios::binary) << damaged;
  for (int i = 0; i < 3000; ++i) settings.set("key" + std::to_string(i), std::string(900, 'b'));
  settings.flush();
  EXPECT_NE(takeErrors().find("damaged-1"), std::string::npos);
  reopen();
  EXPECT_EQ(settings.get("key1", ""), std::string(900, 'b'));
  // This key wasn't set again after the damage, so it shows that the mended file holds all values
  // and not just the changed ones.
  EXPECT_EQ(settings.get("key5999", ""), std::string(900, 'a'));
}
