// Settings that the service layer and the ads share: what remote configuration, the device and the player said of ads.
#pragma once
#include "base/saved.h"

namespace adKept {
inline const Saved<std::string> placementRules{"cf_ads_placement", ""};
inline const Saved<std::string> lowFloorUnits{"mem_ad_placement_low", ""}, inWorldUnits{"mem_list_ids_low", ""};
inline const Saved<std::string> nativeFullTimes{"mem_cf_ntfull_lic", "30,105,70,2,10"};
inline const Saved<std::string> openAdUnit{"mem_df0_open_id", ""};                             // none: the packaged one
inline const Saved<int> firstAdMayBeLow{"cf_open_newlogic", 1};                                // from the network of last resort
inline const Saved<std::string> consent{"mem_iab_tcv2", ""};                                   // the player's, as its text
inline const Saved<int> consentShown{"mem_show_CMP", 0}, mayTrack{"user_allow_track_ads", 0};  // 1 yes, -1 no

// Of ads at the start: kept with the other AdSettings, but also read before these are there.
inline constexpr const char *kOpenType = "cf_open_ad_type", *kOpenFrom = "cf_open_ad_showat", *kOpenFirst = "cf_open_ad_show_firstopen",
                            *kOpenLevel = "cf_open_ad_level_show";
}  // namespace adKept
