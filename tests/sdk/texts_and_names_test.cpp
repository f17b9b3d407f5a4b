// Plain rules: texts with places, capitals, file names of downloads, countries, money and days.
#include <gtest/gtest.h>

#include "sdk/country_codes.h"
#include "sdk/downloads.h"
#include "sdk/languages.h"
#include "sdk/sdk_util.h"

TEST(Languages, FillTheirPlaces) {
  struct Case {
    const char *text, *value, *filled;
  };
  // The tie in 2.25 goes to the even digit, so {0:0.0} gives 2.2, not 2.3. Doubled braces stand
  // for plain ones, and the 0 between them isn't taken as a place.
  for (Case c : {Case{"Level {0}", "7", "Level 7"},
                 {"{0:000}", "7", "007"},
                 {"{0:0.0} s", "2.25", "2.2 s"},
                 {"{{0}}", "7", "{0}"},
                 {"{0} won", "אבא", "\u2068אבא\u2069 won"}}) {  // else the sentence ran from right to left, as it begins
    std::string text = c.text;
    EXPECT_TRUE(fillPlaces(text, {c.value})) << c.text;
    EXPECT_EQ(text, c.filled);
  }
  // A broken pattern gives false and leaves the text as it was. "{1}" is broken here since only
  // one value is handed in.
  for (const char* broken : {"a } stray one", "{0", "{1}", "{x}"}) {
    std::string text = broken;
    EXPECT_FALSE(fillPlaces(text, {"7"}));
    EXPECT_EQ(text, broken);
  }
}
TEST(Languages, Capitals) {
  EXPECT_EQ(capitalised("hELLO wORLD", StateCapText::FirstCapOnly), "Hello world");
  EXPECT_EQ(capitalised("hELLO wORLD", StateCapText::FirstCap), "HELLO wORLD");
  EXPECT_EQ(capitalised("đảo", StateCapText::AllCap), "ĐẢO");
  EXPECT_EQ(capitalised("", StateCapText::FirstCap), "");
}
TEST(Languages, AreOnlyTakenFromTheirFolder) {
  // The code is part of a path, so one with ../ in it must not become the language.
  MutilLanguage::Instance().setLang("../Remote/config");
  EXPECT_NE(MutilLanguage::Instance().languageCode4mutil, "../Remote/config");
}

TEST(Downloads, GiveAddressesFileNames) {
  struct Case {
    const char* url;
    int type;
    const char* name;
  };
  // An extension in the address is kept. Without one the type picks it: .txt for 0, .jpg for 1,
  // .dat for 2.
  for (Case c : {Case{"icons/tank.png", 1, "aWNvbnMvdGFuaw==.png"},
                 {"icons/tank", 1, "aWNvbnMvdGFuaw==.jpg"},
                 {"data/list", 0, "ZGF0YS9saXN0.txt"},
                 {"data/list", 2, "ZGF0YS9saXN0.dat"},
                 {"img/a?", 1, "aW1nL2E_.jpg"}})
    EXPECT_EQ(ImageLoader::url2nameData(c.url, c.type), c.name);
  // A slash would turn the name into a path through folders.
  EXPECT_EQ(ImageLoader::url2nameData("https://x.io/a", 1).find('/'), std::string::npos);
  // Common file systems take no name over 255 bytes, so a long address must be shortened.
  std::string address = "https://x.io/" + std::string(300, 'a') + ".png";
  EXPECT_LT(ImageLoader::url2nameData(address, 1).size(), 255u);
}

TEST(Countries, OfLanguages) { EXPECT_EQ(CountryCodeUtil::convertToCountryCode("ZH-HANS"), "cn"); }

TEST(Money, HasDots) {
  EXPECT_EQ(SdkUtil::converMoney(1'234'567), "1.234.567");
  // The minus isn't a digit to count, else this would read "-.123".
  EXPECT_EQ(SdkUtil::converMoney(-123), "-123");
}
