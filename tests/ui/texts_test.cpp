// Every text that a screen or the code asks for must exist, in each language.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/json.h"
#include "sdk/languages.h"

namespace fs = std::filesystem;
using Texts = std::map<std::string, std::string>;

// Puts all files of a language together. emplace refuses a key that an earlier file has already
// brought, and that is reported, for otherwise one of the two texts would silently never show.
static Texts textsOf(const std::string& language) {
  Texts texts;
  for (const std::string& path : MutilLanguage::filesOf(language)) {
    const Json file = readAssetJson(path);
    for (auto& [key, text] : file.items()) EXPECT_TRUE(texts.emplace(key, text.get<std::string>()).second) << "twice: " << key;
  }
  return texts;
}

// Calls use with what follows each mark, up to the next end.
static void eachBetween(std::string_view text, std::string_view mark, std::string_view end,
                        const std::function<void(std::string_view)>& use) {
  for (size_t at = 0; (at = text.find(mark, at)) != text.npos;) {
    // Goes on right behind the mark and not behind the end, so a mark within what was just found
    // is found as well. If there is no end, the rest of the text is handed over.
    at += mark.size();
    use(text.substr(at, text.find(end, at) - at));
  }
}
static void eachFile(const char* folder, const char* ending,
                     const std::function<void(const std::string& text, const std::string& name)>& use) {
  for (const fs::path& file : fs::recursive_directory_iterator(folder)) {
    if (file.extension() != ending) continue;
    std::ifstream in(file);
    use({std::istreambuf_iterator<char>(in), {}}, file.string());
  }
}

static Texts keysInUse() {
  Texts keys;
  eachFile("assets", ".json", [&](const std::string& text, const std::string& file) {
    // The mark fits one way of spacing only; a file laid out differently would give no keys.
    eachBetween(text, "\"TextMutil\": { \"key\": \"", "\"", [&](std::string_view key) { keys.emplace(key, file); });
  });
  eachFile("src", ".cpp", [&](const std::string& code, const std::string& file) {
    auto isKey = [](std::string_view word) {  // one that ends in "_" is only the beginning of a key
      // "shop_title" is taken for a key; "x", "Frame/Body" and "quest_" are not.
      return word.size() > 1 && std::isalpha((unsigned char)word[0]) && word.back() != '_' &&
             std::all_of(word.begin(), word.end(), [](unsigned char c) { return std::isalnum(c) || c == '_'; });
    };
    // Takes everything up to the semicolon, so keys in nested calls and in both branches of a
    // choice are found too.
    for (const char* call : {"SetText(", "getStringWithKey(", "ShowToast(", "GetNoti(", "ShowPopNoti("})
      eachBetween(code, call, ";", [&](std::string_view arguments) {
        for (size_t quote = 0; (quote = arguments.find('"', quote)) != arguments.npos;) {
          size_t end = arguments.find('"', quote + 1);
          if (end == arguments.npos) break;
          // A name handed to child( is that of an object and has no text.
          bool isObject = arguments.substr(0, quote).ends_with("child(");
          if (std::string_view word = arguments.substr(quote + 1, end - quote - 1); isKey(word) && !isObject) keys.emplace(word, file);
          // Goes on behind the closing quote, or that one would be taken for the next opening one.
          quote = end + 1;
        }
      });
  });
  return keys;
}

TEST(Texts, AreThereForEveryKeyInUse) {
  Texts english = textsOf("default"), used = keysInUse();
  EXPECT_GT(used.size(), 40u);  // else they are written in another way than this looks for
  for (auto& [key, where] : used) EXPECT_TRUE(english.contains(key)) << where << " asks for \"" << key << "\"";
}

TEST(Texts, OfOtherLanguagesHaveTheSameKeysAndPlaces) {
  auto places = [](const std::string& text) {
    // Order doesn't matter but number does: "{0} of {1}" matches a translation that names {1}
    // first, but not one that has {0} twice.
    std::multiset<std::string> found;
    eachBetween(text, "{", "}", [&](std::string_view place) { found.emplace(place); });
    return found;
  };
  Texts english = textsOf("default"), texts = textsOf("vi");
  for (auto& [key, text] : english) {
    // Has to stop here, for texts[key] below would add a missing key with an empty text.
    ASSERT_TRUE(texts.contains(key)) << key;
    EXPECT_EQ(places(texts[key]), places(text)) << key;
  }
  // All English keys have been found by now, so equal sizes mean that the other language has none
  // of its own.
  EXPECT_EQ(texts.size(), english.size());
}
