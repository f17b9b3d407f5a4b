/*
 * Builds one table of texts for the current language and answers lookups from it. initRes settles
 * the language, from the player's stored choice or else from the device, loads its files and then
 * lets the default files fill the missing keys. setLang stores a new choice, runs initRes and only
 * then tells the listeners, who read the finished table. A lookup goes through getStringWithKey,
 * which finds the text, fills its places with fillPlaces and changes its letters with capitalised.
 */
#include "sdk/languages.h"

#include <clocale>
#include <cwctype>

#include "base/numbers.h"
#include "base/saved.h"
#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/utf8.h"
#include "engine/draw/text.h"
#include "sdk/game_helper.h"

ENUM(StateCapText, None, FirstCap, FirstCapOnly, AllCap, AllLow)
ENUM(FormatText, None, F_String, F_Int, F_Float)

static const Saved<std::string> chosen{"mem_set_lang", "default"};

MutilLanguage& MutilLanguage::Instance() {
  static MutilLanguage one;
  return one;
}

// Languages come from settings and devices: only plain codes may become part of a path.
static bool isCode(const std::string& language) {
  // Slashes and dots are refused, so "pt-BR" passes and "../x" doesn't.
  return !language.empty() && language.size() < 20 &&
         std::all_of(language.begin(), language.end(), [](char c) { return std::isalnum((unsigned char)c) || c == '-'; });
}
std::vector<std::string> MutilLanguage::filesOf(const std::string& language) {
  std::vector<std::string> files = assetsIn("Langs", ".json");
  // The slash added to the path makes one test cover both "Langs/en" and "Langs/en/shop", while
  // "Langs/en-GB" stays out when "en" is asked for.
  std::erase_if(files, [&](const std::string& path) { return !(path + "/").starts_with("Langs/" + language + "/"); });
  return files;
}
static void readFile(const std::string& language, std::map<std::string, std::string, std::less<>>& texts, bool replace) {
  if (!isCode(language)) return;
  for (const std::string& path : MutilLanguage::filesOf(language)) {
    const Json file = readAssetJson(path);
    for (auto& [key, text] : file.items()) {
      if (!text.is_string()) {
        logError(path + ".json: the text of \"" + key + "\" is no text");
      } else if (replace) {
        texts[key] = text.get<std::string>();
      } else {
        // Keeps a text that is already there. This is why the default files have to be read after
        // the language's own, which overwrite.
        texts.try_emplace(key, text.get<std::string>());
      }
    }
  }
}
static std::string deviceLanguage() {
  GameHelper* helper = GameHelper::Instance();
  return helper ? helper->languageCode : "default";
}

void MutilLanguage::initRes() {
  logInfo("trokit: mutil lang initRes 0");
  std::string language = chosen;
  if (language == "default") language = deviceLanguage();
  // The helper exists but its language code may still be empty; then the default texts serve
  // alone.
  if (language.empty()) language = "default";
  languageCode4mutil = language;
  dicStringCurr.clear();
  if (language != "default") readFile(language, dicStringCurr, true);
  readFile("default", dicStringCurr, false);
  logInfo("trokit: mutil lang initRes 1");
}
void MutilLanguage::setLang(const std::string& language) {
  if (!isCode(language)) return logWarning("no language code: " + language);
  // Stored before initRes, which reads the choice back from there. "default" is a valid code too
  // and returns the decision to the device.
  chosen = language;
  initRes();
  OnChange();
}
const std::map<std::string, MutilLanguage::Texts>& MutilLanguage::all() {
  // Read from the assets once, at the first call, and kept for the rest of the run; a later
  // setLang doesn't touch it.
  static const auto all = [] {
    std::map<std::string, Texts> found;
    for (const std::string& path : assetsIn("Langs", ".json")) {
      std::string code = path.substr(6);
      // Skipped as a language of its own, but not lost: readFile collects such files through
      // filesOf when it reads the language they belong to.
      if (code.find('/') != code.npos) continue;  // of one feature
      readFile(code, found[code], true);
      readFile("default", found[code], false);
    }
    return found;
  }();
  return all;
}
std::vector<std::string> MutilLanguage::languages() {
  std::vector<std::string> found{"en"};
  for (const std::string& path : assetsIn("Langs", ".json"))
    if (path != "Langs/default" && path.rfind('/') == 5) found.push_back(path.substr(6));
  return found;
}

// "00" pads a whole number, "0.0" gives so many decimals, "#" stands for a digit that may be missing.
static std::string formatted(const std::string& value, std::string_view how) {
  char* end = nullptr;
  double number = std::strtod(value.c_str(), &end);
  // A value that isn't a number through to its end, such as "12 km", goes in as it is.
  if (how.empty() || value.empty() || *end) return value;
  size_t dot = how.find('.');
  size_t whole = std::count(how.begin(), how.begin() + std::min(dot, how.size()), '0');
  size_t decimals = dot == how.npos ? 0 : how.size() - dot - 1;
  // The decimals written as 0 must stay; the others may be dropped. With "0.##", 1.5 is first
  // printed as "1.50" and cut to "1.5", and 2 goes from "2.00" to "2." and then to "2".
  size_t needed = dot == how.npos ? 0 : std::count(how.begin() + dot, how.end(), '0');
  char text[64];
  std::snprintf(text, sizeof text, "%.*f", int(decimals), number);
  std::string result = text;
  for (size_t spare = decimals - needed; spare && result.back() == '0'; --spare) result.pop_back();
  if (result.back() == '.') result.pop_back();
  bool minus = result[0] == '-';
  size_t digits = std::min(result.find('.'), result.size()) - minus;
  // The zeros go in behind a minus sign: with "000", -5 has one digit, lacks two and becomes
  // "-005".
  if (digits < whole) result.insert(minus, whole - digits, '0');
  return result;
}
bool fillPlaces(std::string& text, const std::vector<std::string>& values) {
  std::string filled;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (c != '{' && c != '}') {
      filled += c;
    } else if (i + 1 < text.size() && text[i + 1] == c) {
      filled += c;
      ++i;
    } else {
      size_t close = c == '{' ? text.find('}', i) : text.npos;
      if (close == text.npos) return false;
      std::string place = text.substr(i + 1, close - i - 1), how;
      if (size_t colon = place.find(':'); colon != place.npos) how = place.substr(colon + 1), place.resize(colon);
      // At most two digits are accepted, which also keeps stoul below from overflowing.
      if (place.empty() || place.find_first_not_of("0123456789") != place.npos || place.size() > 2) return false;
      size_t n = std::stoul(place);
      if (n >= values.size()) return false;
      filled += keptApart(formatted(values[n], how));
      i = close;
    }
  }
  // The text is replaced only here, after the last brace has fitted, so a failure on the way
  // leaves the caller's text whole.
  text = std::move(filled);
  return true;
}

// Letters of Latin, Greek and Cyrillic with their upper and lower forms; other scripts have none.
static char32_t changeCase(char32_t c, bool upper) {
  // Made once and kept, so that the result doesn't depend on the locale the program runs in. Where
  // the system can't supply it, only ASCII letters change.
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  if (!unicode) return c < 128 ? char32_t(upper ? std::toupper(int(c)) : std::tolower(int(c))) : c;
  return upper ? char32_t(towupper_l(wint_t(c), unicode)) : char32_t(towlower_l(wint_t(c), unicode));
}
// FirstCap leaves the rest alone, FirstCapOnly lowers it: "hELLO wORLD" becomes "HELLO wORLD" or
// "Hello world". The first character of the whole text counts, not that of each word, and a
// leading digit or sign uses up the turn.
std::string capitalised(const std::string& text, StateCapText how) {
  if (how == StateCapText::None) return text;
  std::string result;
  bool first = true;
  for (size_t i = 0; i < text.size();) {
    char32_t c = readLetter(text, i);
    bool isFirst = std::exchange(first, false);
    if (how == StateCapText::AllCap || (isFirst && how != StateCapText::AllLow))
      c = changeCase(c, true);
    else if (how != StateCapText::FirstCap)
      c = changeCase(c, false);
    addLetter(result, c);
  }
  return result;
}

static void tellMissing(std::string_view key) {
  static std::set<std::string, std::less<>> told;
  if (told.emplace(key).second) logWarning("assets/Langs has no text \"" + std::string(key) + "\"");
}
std::string MutilLanguage::getStringWithKey(std::string_view key, const std::map<std::string, std::string, std::less<>>& texts,
                                            StateCapText cap, FormatText format, const std::vector<std::string>& values,
                                            const std::string& initial) {
  auto found = texts.find(key);
  std::string text = found == texts.end() ? initial : found->second;
  if (text.empty() && found == texts.end() && !key.empty()) tellMissing(key);
  // Only a text that was found is filled; the initial one keeps its braces but is still
  // capitalised below. Any format other than None has the same effect.
  if (found != texts.end() && format != FormatText::None && !fillPlaces(text, values))
    logWarning("the text \"" + std::string(key) + "\" can't be filled: " + text);
  return capitalised(text, cap);
}
std::string MutilLanguage::getStringWithKey(std::string_view key, StateCapText cap, FormatText format,
                                            const std::vector<std::string>& values, const std::string& initial) {
  return getStringWithKey(key, Instance().dicStringCurr, cap, format, values, initial);
}
std::string timeLeftText(int64_t milliseconds) {
  // Below one day the clock form is used. From there on the remainder gives the hours: 56 hours
  // are 2 days and 8 hours.
  if (milliseconds < kDay) return clockText(milliseconds);
  return MutilLanguage::getStringWithKey("days_hours", StateCapText::None, FormatText::F_String,
                                         {std::to_string(milliseconds / kDay), std::to_string(milliseconds % kDay / kHour)});
}
