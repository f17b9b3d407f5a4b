// From language-like codes to countries, and the flags of countries.
#pragma once
#include <string>

#include "engine/draw/picture.h"

namespace CountryCodeUtil {
std::string convertToCountryCode(std::string code);  // "vi" gives "vn"
}  // namespace CountryCodeUtil

class FlagManager {
 public:
  static FlagManager& Instance();
  bool hasFlag(const std::string& countryCode) const;
  Picture getFlagSprite(const std::string& countryCode, const std::string& defaultCode) const;  // none when both are missing

 private:
  std::vector<std::string> listFlagSuport;  // every packaged one
};
