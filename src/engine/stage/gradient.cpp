/*
 * Reads, writes and mixes colours along a way. Places may repeat but not fall; if they fall, read
 * leaves its target as it was. Outside the keys, the colour of the nearer end holds.
 */
#include "engine/stage/gradient.h"

#include "engine/core/json.h"

Color Gradient::at(float fraction) const {
  if (keys.empty()) return {};
  size_t next = 0;
  while (next < keys.size() && keys[next].at <= fraction) ++next;
  if (next == 0) return keys.front().color;
  if (next == keys.size()) return keys.back().color;
  const Key &a = keys[next - 1], &b = keys[next];
  // Never divides by 0, as a.at <= fraction < b.at. With keys at 0, 0.5, 0.5 and 1, a fraction of
  // 0.5 takes the third key: a hard change of colour.
  return mix(a.color, b.color, (fraction - a.at) / (b.at - a.at));
}

void GradientType::read(void* to, const Json& from, Reader& reader) const {
  Gradient gradient;
  auto add = [&](float at, const Json& color) {
    typeOf<Color>().read(&gradient.keys.emplace_back(Gradient::Key{at, {}}).color, color, reader);
  };
  if (from.is_string()) {
    add(0, from);
  } else if (from.is_array()) {
    // A pair that begins with a number brings its own place; other entries go by their index,
    // three of them at 0, 0.5 and 1.
    for (size_t i = 0; i < from.size(); ++i)
      if (from[i].is_array() && from[i].size() == 2 && from[i][0].is_number())
        add(from[i][0].get<float>(), from[i][1]);
      else
        add(from.size() > 1 ? float(i) / float(from.size() - 1) : 0, from[i]);
  } else {
    return reader.problem("a gradient is written as a colour, a list of colours, or a list of [place, colour]");
  }
  for (size_t i = 1; i < gradient.keys.size(); ++i)
    if (gradient.keys[i].at < gradient.keys[i - 1].at) return reader.problem("the places in a gradient must rise");
  *static_cast<Gradient*>(to) = std::move(gradient);
}
void GradientType::write(const void* from, Json& to, JsonStyle) const {
  to = Json::array();
  for (const Gradient::Key& key : static_cast<const Gradient*>(from)->keys) to.push_back({key.at, toJson(key.color)});
}
