// Placements: the names of the places where ads show, and what remote configuration says of each.
#pragma once
#include <cstdint>
#include <map>
#include <string>

// Names begin with the kind of ad: "gift_", "full_", "bn_". Whoever asks may leave that out.
inline std::string withKind(const char* kind, const std::string& name) { return name.starts_with(kind) ? name : kind + name; }

struct AdCfPlacement {
  int flagShow = 2;                      // 0 off; for interstitials also which short list of networks, plus 1
  int lvStart = -1, maxShow = 100;       // from this level on; as often on one level
  int delTime = 5;                       // seconds between two
  int apply_interval = 0, typeAd = 0;    // 1: one in so many requests; not 0: the native kind is loaded ahead
  int64_t timeShow = 0;                  // of the last one, in seconds
  int lv4countShow = -1, countshow = 0;  // the level that is counted for, and the count
};
using PlacementRules = std::map<std::string, AdCfPlacement>;

void readPlacementRules(PlacementRules& rules, const std::string& text);  // {"full_win,full_endgame": {"flag": 2}}
