// Colours along a way from 0 to 1: of a health bar, a sky, a particle's life.
// Files write one colour, a list of them at equal distances, or their places too: [[0, "#ffffff"], [0.2, "#ff9d2e"], [1, "#ff9d2e00"]].
#pragma once
#include "engine/core/type.h"

struct Gradient {
  struct Key {
    float at = 0;
    Color color = {};
  };
  std::vector<Key> keys;

  Gradient() = default;
  Gradient(Color all) : keys{{0, all}} {}
  Gradient(Color from, Color to) : keys{{0, from}, {1, to}} {}
  Gradient(std::vector<Key> keys) : keys(std::move(keys)) {}

  Color at(float fraction) const;  // white when there are no keys
};

class GradientType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override;
  void write(const void* from, Json& to, JsonStyle) const override;
  void copy(void* to, const void* from) const override { *static_cast<Gradient*>(to) = *static_cast<const Gradient*>(from); }
};
template <>
struct TypeFor<Gradient> {
  using type = GradientType;
};
