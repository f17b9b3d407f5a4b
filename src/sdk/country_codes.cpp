/*
 * Turns some language codes into country codes and finds packaged flags by code. The flag names
 * are gathered once, at the first call of Instance, and getFlagSprite looks them up there before
 * it names a picture.
 */
#include "sdk/country_codes.h"

#include "base/lower_case.h"
#include "engine/core/assets.h"

// A code outside the table comes back in lower case: "FA" gives "af", "US" gives "us".
std::string CountryCodeUtil::convertToCountryCode(std::string code) {
  code = lowerCase(code);
  static const std::map<std::string, std::string> countries = {{"vi", "vn"}, {"sq", "al"}, {"ca", "ad"}, {"hy", "am"},
                                                               {"ar", "ae"}, {"ps", "af"}, {"fa", "af"}, {"zh-hans", "cn"}};
  auto found = countries.find(code);
  return found == countries.end() ? code : found->second;
}

FlagManager& FlagManager::Instance() {
  static FlagManager one = [] {
    FlagManager flags;
    // Keeps what follows the last slash; without a slash, npos + 1 is 0 and the whole path stays.
    for (const std::string& path : assetsIn("Flags", ".svg")) flags.listFlagSuport.push_back(path.substr(path.rfind('/') + 1));
    return flags;
  }();
  return one;
}
bool FlagManager::hasFlag(const std::string& code) const {
  return std::find(listFlagSuport.begin(), listFlagSuport.end(), code) != listFlagSuport.end();
}
Picture FlagManager::getFlagSprite(const std::string& code, const std::string& defaultCode) const {
  // An empty code asks for "default" first, then for defaultCode.
  for (const std::string& each : {code.empty() ? "default" : code, defaultCode})
    if (hasFlag(each)) return Picture::named("Flags/" + each);
  return {};
}
