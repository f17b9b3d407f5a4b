// Between language-like codes and countries, and the flags of countries.
#pragma once
#include <string>

#include "engine/draw/picture.h"

namespace CountryCodeUtil {
std::string convertToCountryCode(std::string code);                          // "vi" gives "vn"
std::string getLanguageCodeFromCountryCode(const std::string& countryCode);  // "vn" gives "vi"; "default" when unknown
}  // namespace CountryCodeUtil

class FlagManager {
 public:
  static FlagManager& Instance();
  bool hasFlag(const std::string& countryCode) const;
  std::string getRanDomFlagSuport() const;
  Picture getFlagSprite(const std::string& countryCode, const std::string& defaultCode) const;  // none when both are missing

 private:
  std::vector<std::string> listFlagSuport;  // every packaged one
};
