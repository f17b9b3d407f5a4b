/*
 * Loads the layer table once, on first use, and answers all lookups from it. The names are read
 * before the pairs, because the pairs refer to them. When the file holds no object, the names stay
 * empty and any two layers give Meeting::Nothing.
 */
#include "engine/core/layers.h"

#include "engine/core/json.h"
#include "engine/core/log.h"

namespace {
struct Layers {
  std::vector<std::string> names = std::vector<std::string>(32);
  Meeting meet[32][32] = {};

  Layers() {
    Json file = readAssetJson("layers");
    if (!file.is_object()) return;
    for (auto& [name, number] : file["numbers"].items()) {
      int n = number.is_number_integer() ? number.get<int>() : -1;
      if (n < 0 || n > 30)
        logError("layers.json: the number of \"" + name + "\" must be 0 to 30");
      else
        names[n] = name;
    }
    // Felt is read second, so a pair that stands in both sections ends up as Felt.
    read(file["solid"], Meeting::Solid);
    read(file["felt"], Meeting::Felt);
  }
  // { "Ground": ["Player", "Enemy"] } or "all"; works both ways, and later lines win.
  void read(const Json& pairs, Meeting how) {
    for (auto& [name, others] : pairs.items()) {
      int a = number(name);
      if (a < 0) {
        logError("layers.json: unknown layer \"" + name + "\"" + closestName(name, names));
        continue;
      }
      for (int b = 0; b < 32; ++b) {
        // Unused numbers have empty names and are passed over, even by "all".
        bool named = others == "all" || std::find(others.begin(), others.end(), Json(names[b])) != others.end();
        if (named && !names[b].empty()) meet[a][b] = meet[b][a] = how;
      }
    }
  }
  int number(std::string_view name) const {
    // An empty name would match the first unused number, so it is turned away before the search.
    auto found = name.empty() ? names.end() : std::find(names.begin(), names.end(), name);
    return found == names.end() ? -1 : int(found - names.begin());
  }
};
const Layers& layers() {
  static const Layers all;
  return all;
}
}  // namespace

int layerNumber(std::string_view name) { return layers().number(name); }
std::string layerName(int layer) { return layer >= 0 && layer < 32 ? layers().names[layer] : ""; }
std::vector<std::string> layerNames() {
  std::vector<std::string> names = layers().names;
  std::erase(names, "");
  return names;
}
LayerMask layerMask(std::initializer_list<std::string_view> names) {
  LayerMask mask;
  for (std::string_view name : names) {
    int layer = layerNumber(name);
    if (layer < 0) throw std::logic_error("unknown layer " + std::string(name));
    // Numbers end at 30, so the shift stays clear of the sign bit. Layers 0 and 3 give 1 | 8 = 9.
    mask.bits |= 1 << layer;
  }
  return mask;
}
Meeting layersMeet(int a, int b) { return a >= 0 && a < 32 && b >= 0 && b < 32 ? layers().meet[a][b] : Meeting::Nothing; }
