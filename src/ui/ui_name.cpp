/*
 * Expands SCREENS twice more: into one string of names with a matching list of numbers for
 * registerEnum, and into the map that screenAsset searches, where an empty template counts as
 * none.
 */
#include "ui/ui_name.h"

#include <map>

#include "engine/core/type.h"

#define SCREEN_NAME(name, number, asset) "," #name
#define SCREEN_VALUE(name, number, asset) , number
[[maybe_unused]] static const int entered =
    registerEnum(typeid(UIName), "None" SCREENS(SCREEN_NAME), {int(UIName::None) SCREENS(SCREEN_VALUE)});

const char* screenAsset(UIName name) {
#define SCREEN_ASSET(name, number, asset) {UIName::name, asset},
  static const std::map<UIName, const char*> assets = {SCREENS(SCREEN_ASSET)};
  auto found = assets.find(name);
  return found == assets.end() || !*found->second ? nullptr : found->second;
}
