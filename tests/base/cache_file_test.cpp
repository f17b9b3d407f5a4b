// The files that earlier versions wrote must stay readable, byte for byte.
#include "base/cache_file.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "tests/engine/state/folder_fixture.h"

namespace {
enum class Colour { red, green };
struct Inner {
  float size = 1;
};
// The first values matter: a field that the JSON lacks must keep them, as "none" shows below.
struct Note {
  int a = 0;
  Colour colour = Colour::red;
  std::string text = "none";
  std::vector<Inner> all;
  std::map<std::string, int> counts;
};
struct One {
  int a = 0;
};
}  // namespace
ENUM(Colour, red, green)
RECORD(Inner, size)
RECORD(Note, a, colour, text, all, counts)
RECORD(One, a)

class CacheFiles : public FolderTest {};

TEST_F(CacheFiles, Bytes) {
  const char kExample[] = "\x00\x01\x00\x00\x00\xff\xff\xff\xff\x01\x00\x00\x00\x00\x00\x00\x00\x06\x01\x00\x00\x00\x07{\"a\":1}\x0b";
  // The length is given because the text holds zero bytes, and a plain C string would end at the
  // first.
  const std::string example(kExample, 31);
  EXPECT_TRUE(S_BinaryU::SaveData(One{1}, "one"));
  EXPECT_EQ(bytesOf("one"), example);
  EXPECT_TRUE(S_BinaryU::SaveClassData(One{1}, "one"));
  EXPECT_EQ(bytesOf("one"), example);
  EXPECT_EQ(S_BinaryU::LoadData<One>("one")->a, 1);

  // The length before the text takes seven bits a byte, lowest first, and the high bit says that
  // another byte follows. So 300 is 2 * 128 + 44, written as 0xac (44 + 128) and 0x02.
  struct {
    size_t length;
    std::string prefix;
  } cases[] = {{127, "\x7f"}, {128, "\x80\x01"}, {300, "\xac\x02"}, {16384, "\x80\x80\x01"}};
  for (auto& [length, prefix] : cases) {
    std::string text(length, 'x'), bytes = S_BinaryU::wrap(text);
    EXPECT_EQ(bytes.substr(22, prefix.size()), prefix);
    // 22 bytes stand before the length and one after the text. For One{1} that is 23 + 1 + 7 = 31.
    EXPECT_EQ(bytes.size(), 23 + prefix.size() + length);
    EXPECT_EQ(S_BinaryU::unwrap(bytes), text);
  }
}

TEST_F(CacheFiles, RecordsComeBack) {
  Note note{3, Colour::green, "caf\xc3\xa9", {{0.5f}, {2}}, {{"x", 1}}};
  // The longer note goes first, so that a save which left the old tail in place would be noticed.
  S_BinaryU::SaveData(Note{1, Colour::red, std::string(500, 'x'), {}, {}}, "note");
  S_BinaryU::SaveData(note, "note");
  auto read = S_BinaryU::LoadData<Note>("note");
  ASSERT_TRUE(read);
  EXPECT_EQ(toJson(*read), toJson(note));

  // Other versions' fields are ignored, absent ones keep their first value, and an enumeration may come by its name.
  put("old", S_BinaryU::wrap(R"({"A":4,"colour":"green","weight":1.5,"more":{"x":[1]}})"));
  // The capital "A" fills the field a, so the case of a name doesn't matter.
  read = S_BinaryU::LoadData<Note>("old");
  ASSERT_TRUE(read);
  EXPECT_EQ(read->a, 4);
  EXPECT_EQ(read->colour, Colour::green);
  EXPECT_EQ(read->text, "none");

  // What was never filled is written as null.
  put("nulls", S_BinaryU::wrap(R"({"a":4,"text":null,"all":null,"counts":null})"));
  read = S_BinaryU::LoadData<Note>("nulls");
  // A null for a text, a list or a map must not make the whole load fail.
  ASSERT_TRUE(read);
  EXPECT_EQ(read->a, 4);
}

TEST_F(CacheFiles, WhatCantBeReadCountsAsMissing) {
  EXPECT_FALSE(S_BinaryU::LoadData<One>("absent"));
  EXPECT_FALSE(files::exists("absent"));

  const std::string good = S_BinaryU::wrap(R"({"a":1})");
  std::string otherRoot = good;
  // One changed byte ahead of the length is enough to refuse the file.
  otherRoot[18] = 2;
  // In order: empty, cut before the length, without its last byte, one byte too long, another
  // header, broken JSON, and a list where a record belongs.
  const std::string damaged[] = {"",        good.substr(0, 20),         good.substr(0, 30),    good + "x",
                                 otherRoot, S_BinaryU::wrap("{\"a\":"), S_BinaryU::wrap("[1]")};
  for (size_t i = 0; i < std::size(damaged); ++i) {
    std::string name = "damaged" + std::to_string(i);
    put(name, damaged[i]);
    EXPECT_FALSE(S_BinaryU::LoadClassData<One>(name)) << i;
    EXPECT_FALSE(files::exists(name)) << i << ": it was kept aside";
  }
  size_t kept = 0;
  for (auto& each : std::filesystem::directory_iterator(folder)) kept += each.is_regular_file();
  // Each of the seven damaged files must still exist under a name of its own, so none may
  // overwrite another. The absent one adds nothing.
  EXPECT_EQ(kept, std::size(damaged));
  EXPECT_NE(takeErrors(), "");

  // These take bare JSON without the wrapping, and give nothing for text that can't be read.
  EXPECT_FALSE(MasterHelper::JsonDeserialize<One>(""));
  EXPECT_FALSE(MasterHelper::JsonDeserialize<One>("{a"));
  EXPECT_EQ(MasterHelper::JsonDeserialize<One>(MasterHelper::JsonSerializeObject(One{5}))->a, 5);
}
