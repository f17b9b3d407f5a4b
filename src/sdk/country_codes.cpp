#include "sdk/country_codes.h"

#include "base/lower_case.h"
#include "engine/core/assets.h"
#include "engine/core/random.h"

// The first tag that names a country gives its language.
static constexpr std::string_view kTags[] = {
    "af-ZA", "ar-AE", "ar-BH", "ar-DZ", "ar-EG",  "ar-IQ",  "ar-JO", "ar-KW", "ar-LB", "ar-LY", "ar-MA", "ar-OM", "ar-QA", "ar-SA", "ar-SY",
    "ar-TN", "ar-YE", "az-AZ", "az-AZ", "be-BY",  "bg-BG",  "bs-BA", "ca-ES", "cs-CZ", "cy-GB", "da-DK", "de-AT", "de-CH", "de-DE", "de-LI",
    "de-LU", "dv-MV", "el-GR", "en-AU", "en-BZ",  "en-CA",  "en-CB", "en-GB", "en-IE", "en-JM", "en-NZ", "en-PH", "en-TT", "en-US", "en-ZA",
    "en-ZW", "es-AR", "es-BO", "es-CL", "es-CO",  "es-CR",  "es-DO", "es-EC", "es-ES", "es-ES", "es-GT", "es-HN", "es-MX", "es-NI", "es-PA",
    "es-PE", "es-PR", "es-PY", "es-SV", "es-UY",  "es-VE",  "et-EE", "eu-ES", "fa-IR", "fi-FI", "fo-FO", "fr-BE", "fr-CA", "fr-CH", "fr-FR",
    "fr-LU", "fr-MC", "gl-ES", "gu-IN", "he-IL",  "hi-IN",  "hr-BA", "hr-HR", "hu-HU", "hy-AM", "id-ID", "is-IS", "it-CH", "it-IT", "ja-JP",
    "ka-GE", "kk-KZ", "kn-IN", "ko-KR", "kok-IN", "ky-KG",  "lt-LT", "lv-LV", "mi-NZ", "mk-MK", "mn-MN", "mr-IN", "ms-BN", "ms-MY", "mt-MT",
    "nb-NO", "nl-BE", "nl-NL", "nn-NO", "ns-ZA",  "pa-IN",  "pl-PL", "ps-AR", "pt-BR", "pt-PT", "qu-BO", "qu-EC", "qu-PE", "ro-RO", "ru-RU",
    "sa-IN", "se-FI", "se-FI", "se-FI", "se-NO",  "se-NO",  "se-NO", "se-SE", "se-SE", "se-SE", "sk-SK", "sl-SI", "sq-AL", "sr-BA", "sr-BA",
    "sr-SP", "sr-SP", "sv-FI", "sv-SE", "sw-KE",  "syr-SY", "ta-IN", "te-IN", "th-TH", "tl-PH", "tn-ZA", "tr-TR", "tt-RU", "uk-UA", "ur-PK",
    "uz-UZ", "uz-UZ", "vi-VN", "xh-ZA", "zh-CN",  "zh-HK",  "zh-MO", "zh-SG", "zh-TW", "zu-ZA"};

std::string CountryCodeUtil::convertToCountryCode(std::string code) {
  code = lowerCase(code);
  static const std::map<std::string, std::string> countries = {{"vi", "vn"}, {"sq", "al"}, {"ca", "ad"}, {"hy", "am"},
                                                               {"ar", "ae"}, {"ps", "af"}, {"fa", "af"}, {"zh-hans", "cn"}};
  auto found = countries.find(code);
  return found == countries.end() ? code : found->second;
}

std::string CountryCodeUtil::getLanguageCodeFromCountryCode(const std::string& countryCode) {
  std::string country = countryCode;
  for (char& c : country) c = char(std::toupper((unsigned char)c));
  if (!country.empty())
    for (std::string_view tag : kTags)
      if (tag.find(country) != tag.npos) return std::string(tag.substr(0, tag.find('-')));
  return "default";
}

FlagManager& FlagManager::Instance() {
  static FlagManager one = [] {
    FlagManager flags;
    for (const std::string& path : assetsIn("Flags", ".svg")) flags.listFlagSuport.push_back(path.substr(path.rfind('/') + 1));
    return flags;
  }();
  return one;
}
bool FlagManager::hasFlag(const std::string& code) const {
  return std::find(listFlagSuport.begin(), listFlagSuport.end(), code) != listFlagSuport.end();
}
std::string FlagManager::getRanDomFlagSuport() const { return listFlagSuport.empty() ? "" : looksRandom().pick(listFlagSuport); }
Picture FlagManager::getFlagSprite(const std::string& code, const std::string& defaultCode) const {
  for (const std::string& each : {code.empty() ? "default" : code, defaultCode})
    if (hasFlag(each)) return Picture::named("Flags/" + each);
  return {};
}
