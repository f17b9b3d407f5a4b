/*
 * Holds one test per screen; badgesChanged runs them all and compares the answers with those of
 * its last call.
 */
#include "ui/badges.h"

#include <map>

#include "ui/ui_manager.h"

// Kept inside a function, so it exists before the first static EnterBadge enters its test.
static std::map<UIName, std::function<bool()>>& tests() {
  static std::map<UIName, std::function<bool()>> all;
  return all;
}
EnterBadge::EnterBadge(UIName screen, std::function<bool()> waits) { tests()[screen] = std::move(waits); }
bool hasBadge(UIName screen) {
  auto found = tests().find(screen);
  return found != tests().end() && UIManager::IsBuilt(screen) && found->second();
}
bool badgesChanged() {
  static std::map<UIName, bool> known;
  std::map<UIName, bool> now;
  for (auto& [screen, waits] : tests()) now[screen] = hasBadge(screen);
  std::swap(known, now);
  return known != now;
}
