/*
 * Gives parseJson() texts that are too deep, too long or cut short, and fromJson() numbers that
 * don't fit their fields. Without a name, a refused text comes back as discarded; with one, it
 * comes back as null and the log names the line.
 */
#include "engine/core/json.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"

namespace {
// All fields start at 7, so that one left alone can be told from one read as 0.
struct Numbers {
  int whole = 7;
  uint8_t small = 7;
  int64_t large = 7;
  float real = 7;
};
RECORD(Numbers, whole, small, large, real)

std::string members(int count) {
  std::string text = "{";
  for (int i = 0; i < count; ++i) text += "\"" + std::to_string(i) + "\": 0,";
  return text + "\"last\": 0}";
}
std::string repeated(const std::string& text, int count) {
  std::string all;
  for (int i = 0; i < count; ++i) all += text;
  return all;
}
}  // namespace

TEST(JsonTexts, NoneFromOutsideEndsOrHoldsUpTheGame) {
  // The longest has about 40 million bytes. Depth, the number of members and sheer length must
  // each be refused.
  for (const std::string& text : {repeated("[", 100'000) + repeated("]", 100'000), repeated("{\"a\":", 1000) + "0" + repeated("}", 1000),
                                  members(200'000), "[" + repeated("0,", 20 << 20) + "0]", std::string("{\"half"), std::string("/")})
    EXPECT_TRUE(parseJson(text).is_discarded()) << text.substr(0, 20);
  // Brackets inside a string don't count as depth. The escaped quote before them must not be taken
  // for its end.
  for (const std::string& text : {repeated("[", 150) + repeated("]", 150), members(5000), "[\"\\\"" + repeated("[{:", 1000) + "\"]"})
    EXPECT_FALSE(parseJson(text).is_discarded()) << text.substr(0, 20);

  EXPECT_TRUE(parseJson("[ // [[ \" \n" + repeated("[", 1000), "deep").is_null());
  EXPECT_NE(takeErrors().find("deep:2: "), std::string::npos);
}

TEST(JsonTexts, NumbersWithoutRoomEndAtTheNearest) {
  struct Case {
    const char* number;
    int whole;
    uint8_t small;
    int64_t large;
  };
  // 3'000'000'000 is too large for an int and a byte, which end at their greatest values, but fits
  // 64 bits. Quoted numbers are read alike, fractions are cut off, and a word leaves the field as
  // it was.
  for (Case c : {Case{"3000000000", INT32_MAX, 255, 3'000'000'000},
                 {"\"3000000000\"", INT32_MAX, 255, 3'000'000'000},
                 {"-3000000000", INT32_MIN, 0, -3'000'000'000},
                 {"18446744073709551615", INT32_MAX, 255, INT64_MAX},
                 {"\"99999999999999999999\"", INT32_MAX, 255, INT64_MAX},
                 {"-1e300", INT32_MIN, 0, INT64_MIN},
                 {"200.5", 200, 200, 200},
                 {"\"many\"", 7, 7, 7}}) {
    Numbers read;
    std::string n = c.number;
    fromJson(read, parseJson("{\"whole\":" + n + ",\"small\":" + n + ",\"large\":" + n + ",\"real\":" + n + "}"), "", JsonRules::Lenient);
    EXPECT_EQ(read.whole, c.whole) << n;
    EXPECT_EQ(read.small, c.small) << n;
    EXPECT_EQ(read.large, c.large) << n;
    // -1e300 is beyond a float and must not become infinite.
    EXPECT_TRUE(std::isfinite(read.real)) << n;
  }
}
