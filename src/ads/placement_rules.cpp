/*
 * Merges rules, given as JSON text, into those already there. A key may name several placements:
 * the first gets the members that are given and keeps its others, the rest get a copy. A bad entry
 * ends the reading with a warning, and what was read before it stays.
 */
#include "ads/placement_rules.h"

#include "base/pieces.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "sdk/remote_config.h"

void readPlacementRules(PlacementRules& rules, const std::string& text) {
  static const std::pair<const char*, int AdCfPlacement::*> kMembers[] = {
      {"flag", &AdCfPlacement::flagShow},    {"lv", &AdCfPlacement::lvStart},     {"num", &AdCfPlacement::maxShow},
      {"del_time", &AdCfPlacement::delTime}, {"type_ad", &AdCfPlacement::typeAd}, {"apply_interval", &AdCfPlacement::apply_interval}};
  try {
    Json given = parseJson(text);
    if (!given.is_object()) throw std::runtime_error("no JSON object");
    for (auto& [key, rule] : given.items()) {
      std::vector<std::string> names = pieces(key, ',');
      if (names.empty()) continue;
      if (!rule.is_object()) throw std::runtime_error(key + " is no object");
      AdCfPlacement& first = rules[names[0]];
      for (auto [member, field] : kMembers)
        if (rule.contains(member)) first.*field = remoteInt(rule[member]);
      // From "a,b" with lv 5 and type_ad 2, a new b gets lvStart 5 and typeAd 0.
      AdCfPlacement copy = first;
      copy.typeAd = 0;
      for (size_t i = 1; i < names.size(); ++i) rules.emplace(names[i], copy);  // whoever has a rule keeps it
    }
  } catch (const std::exception& e) {
    logWarning(std::string("trokit: ads helper parserConfigAdsPlacement ex=") + e.what());
  }
}
