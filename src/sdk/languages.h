// The localised texts: assets/Langs/<language>.json over assets/Langs/default.json, which fills the gaps. A feature may bring its own in
// files of folders with these names. Screens ask by key.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"

enum class StateCapText { None, FirstCap, FirstCapOnly, AllCap, AllLow };
enum class FormatText { None, F_String, F_Int, F_Float };

class MutilLanguage {
 public:
  static MutilLanguage& Instance();

  std::string languageCode4mutil = "default";
  std::map<std::string, std::string, std::less<>> dicStringCurr;
  Event<> OnChange;  // the texts are new: labels fill themselves again

  static std::vector<std::string> filesOf(const std::string& language);
  void initRes();
  void setLang(const std::string& language);  // chosen by the player; kept

  // The default text is never formatted. A text whose braces make no sense is shown as it stands, and logged.
  static std::string getStringWithKey(std::string_view key, StateCapText cap = StateCapText::None, FormatText format = FormatText::None,
                                      const std::vector<std::string>& values = {}, const std::string& initial = "");
  static std::string getStringWithKey(std::string_view key, const std::map<std::string, std::string, std::less<>>& texts, StateCapText cap,
                                      FormatText format, const std::vector<std::string>& values, const std::string& initial);
  using Texts = std::map<std::string, std::string, std::less<>>;
  static const std::map<std::string, Texts>& all();  // of each language, by its code: for what is written once and read in any of them
  static std::vector<std::string> languages();       // to choose from; "en" stands for the default texts, whatever the device speaks
};

// Fills "{0}", "{1:00}", "{0:0.0}" and the like. False, and the text unchanged, when a brace doesn't fit.
bool fillPlaces(std::string& text, const std::vector<std::string>& values);
std::string timeLeftText(int64_t milliseconds);  // 2d:8h, and on the last day 07:05:09
std::string capitalised(const std::string& utf8, StateCapText how);
